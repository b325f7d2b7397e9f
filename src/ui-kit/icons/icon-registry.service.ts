import { type EnvironmentProviders, inject, Injectable, provideEnvironmentInitializer } from '@angular/core';
import { MatIconRegistry } from '@angular/material/icon';
import { DomSanitizer } from '@angular/platform-browser';
import { icons } from './icons';

@Injectable({ providedIn: 'root' })
export class IconRegistryService {
  private readonly registry = inject(MatIconRegistry);
  private readonly sanitizer = inject(DomSanitizer);

  /** Takes pairs of name and URL, or of name and markup. A file is fetched when its icon is first shown. */
  registerAllIconUrls(icons: Iterable<readonly [name: string, address: string]>): void {
    for (const [name, address] of icons) {
      // eslint-disable-next-line no-restricted-syntax -- the markup is that of our own icon files
      if (address.startsWith('<')) this.registry.addSvgIconLiteral(name, this.sanitizer.bypassSecurityTrustHtml(address));
      else this.registry.addSvgIcon(name, this.sanitizer.bypassSecurityTrustResourceUrl(address));
    }
  }
}

export function provideIcons(): EnvironmentProviders {
  return provideEnvironmentInitializer(() => inject(IconRegistryService).registerAllIconUrls(Object.entries(icons)));
}
