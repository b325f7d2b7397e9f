import { inject, Injectable } from '@angular/core';
import { ConfigService } from './config.service';

@Injectable({ providedIn: 'root' })
export class AbsoluteUrlService {
  private readonly server = inject(ConfigService).backendServer || location.origin;

  /** The absolute URL of a backend path like "/api/v1/rtc/config". An arrow function, so that it can be passed as a callback. */
  readonly uriFor = (path: string): string => this.server + path;
}
