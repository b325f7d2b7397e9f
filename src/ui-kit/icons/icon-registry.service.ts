import { type EnvironmentProviders, inject, Injectable, provideEnvironmentInitializer } from '@angular/core';
import { MatIconRegistry } from '@angular/material/icon';
import { DomSanitizer } from '@angular/platform-browser';
import { log } from '@core/log/logger';
import { concatMap, from, type Observable, tap } from 'rxjs';
import { icons } from './icons';

@Injectable({ providedIn: 'root' })
export class IconRegistryService {
  private readonly registry = inject(MatIconRegistry);
  private readonly sanitizer = inject(DomSanitizer);
  private readonly names = new Set<string>();

  /** Takes pairs of name and URL, or of name and markup. A file is fetched when its icon is first shown. */
  registerAllIconUrls(icons: Iterable<readonly [name: string, address: string]>): void {
    for (const [name, address] of icons) {
      // eslint-disable-next-line no-restricted-syntax -- the markup is that of our own icon files
      if (address.startsWith('<')) this.registry.addSvgIconLiteral(name, this.sanitizer.bypassSecurityTrustHtml(address));
      else this.registry.addSvgIcon(name, this.sanitizer.bypassSecurityTrustResourceUrl(address));
      this.names.add(name);
    }
  }

  debugGetAllIconNames(): readonly string[] {
    return [...this.names];
  }

  /** Fetches one icon after the other, and fails with the first that cannot be shown. */
  debugLoadIcons(): Observable<SVGElement> {
    return from(this.names).pipe(
      concatMap((name) =>
        this.registry.getNamedSvgIcon(name).pipe(
          tap({
            next: () => log.debug(`* icon: ${name} loaded successfully`),
            error: () => log.error(`* icon: ${name} not found`),
          }),
        ),
      ),
    );
  }
}

export function provideIcons(): EnvironmentProviders {
  return provideEnvironmentInitializer(() => inject(IconRegistryService).registerAllIconUrls(Object.entries(icons)));
}
