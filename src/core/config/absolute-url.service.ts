import { inject, Injectable } from '@angular/core';
import { ConfigService } from './config.service';

@Injectable({ providedIn: 'root' })
export class AbsoluteUrlService {
  private readonly server = inject(ConfigService).backendServer || location.origin;

  /** The whole address of a backend path like "/api/v1/rtc/config". Works without its service, as a function value. */
  readonly uriFor = (path: string): string => this.server + path;
}
