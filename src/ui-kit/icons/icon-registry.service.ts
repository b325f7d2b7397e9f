import { HttpErrorResponse, type HttpInterceptorFn, HttpResponse } from '@angular/common/http';
import { type EnvironmentProviders, inject, Injectable, provideEnvironmentInitializer } from '@angular/core';
import { MatIconRegistry } from '@angular/material/icon';
import { DomSanitizer } from '@angular/platform-browser';
import { OnlineFacade } from '@core/requests/online.facade';
import { SECOND } from '@core/time/time-units';
import { merge, retry, skip, tap, throwError, timer } from 'rxjs';
import { icons } from './icons';

const PAUSE = 30 * SECOND;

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

  /** From now on these files, by their address, are not fetched: there may be no connection when their icon is first shown. */
  keepFiles(files: Readonly<Record<string, string>>): void {
    this.registerAllIconUrls(
      Object.entries(icons).flatMap(([name, address]) => (address in files ? [[name, files[address]!] as const] : [])),
    );
  }
}

/** Icons that cannot be fetched come when there is a connection again. */
export const iconInterceptor: HttpInterceptorFn = (request, next) => {
  if (!Object.values(icons).includes(request.url)) return next(request);
  const { connectedAt } = inject(OnlineFacade);
  return next(request).pipe(
    tap((event) => {
      // The login page of a Wi-Fi answers for every address.
      if (event instanceof HttpResponse && !`${event.body}`.includes('<svg')) throw new Error('no icon');
    }),
    retry({
      delay: (error) =>
        error instanceof HttpErrorResponse && error.status === 404
          ? throwError(() => error)
          : merge(connectedAt.pipe(skip(1)), timer(PAUSE)),
    }),
  );
};

export function provideIcons(): EnvironmentProviders {
  return provideEnvironmentInitializer(() => inject(IconRegistryService).registerAllIconUrls(Object.entries(icons)));
}
