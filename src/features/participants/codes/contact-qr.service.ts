import { inject, Injectable } from '@angular/core';
import { hyperlinkApi } from '@core/hyperlinks/hyperlink-calls.api';
import { readHyperlink } from '@core/hyperlinks/read-hyperlink';
import { HttpApiCallService } from '@core/requests/http-api-call.service';
import { CurrentTimeFacade } from '@core/time/current-time.facade';
import { MINUTE } from '@core/time/time-units';
import { map, type Observable, of } from 'rxjs';

/** So that there is time to scan it. */
const LEAST_VALIDITY = 10 * MINUTE;

/** The links by which others add the user to their contacts. One that is still valid is shown again, which also works without a connection. */
@Injectable({ providedIn: 'root' })
export class ContactQrService {
  private readonly api = inject(HttpApiCallService);
  private readonly time = inject(CurrentTimeFacade);
  /** By event. */
  private readonly tokens = new Map<string, string>();

  /** Emits once: undefined if there is none. */
  token(orgId: string): Observable<string | undefined> {
    const held = this.tokens.get(orgId);
    if (held && this.isValid(held)) return of(held);
    return this.api.post(hyperlinkApi.contactQrCode, { orgId }).pipe(
      map((reply) => {
        if (!reply.success) return undefined;
        this.tokens.set(orgId, reply.hyperlink);
        return reply.hyperlink;
      }),
    );
  }

  private isValid(token: string): boolean {
    const link = readHyperlink(token);
    return !!link && (link.expires ?? Infinity) > this.time.now.getTime() + LEAST_VALIDITY;
  }
}
