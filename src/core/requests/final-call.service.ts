/*
 * Posts a request with `fetch` instead of Angular's client and returns at once, without a result
 * for the caller.
 */
import { inject, Injectable } from '@angular/core';
import { AbsoluteUrlService } from '../config/absolute-url.service';
import { log } from '../log/logger';
import { AuthPersistenceService } from '../session/auth-persistence.service';
import type { Call } from './call';

/** Sends what the backend has to know of a page that closes. No answer arrives. */
@Injectable({ providedIn: 'root' })
export class FinalCallService {
  private readonly absoluteUrl = inject(AbsoluteUrlService);
  private readonly auth = inject(AuthPersistenceService);

  post<Req extends object, N extends string, R extends string>(call: Call<Req, object, N, R>, request: NoInfer<Req>): void {
    const headers = { 'Content-Type': 'application/json', Authorization: `Bearer ${this.auth.getAuth()?.encoded}` };
    // With `keepalive` the browser can finish the request after the page is gone; such bodies are
    // limited to 64 KiB.
    const options = { method: 'POST', keepalive: true, headers, body: JSON.stringify(request) };
    // An error status does not reject the promise, so this logs just a `fetch` that itself fails.
    fetch(this.absoluteUrl.uriFor(call.url), options).catch(() => log.debug(`${call.log}: not sent`));
  }
}
