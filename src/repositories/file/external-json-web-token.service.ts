import { inject, Injectable } from '@angular/core';
import { OrgApiClientId } from '@core/ids/org-ids';
import { map, Observable, of } from 'rxjs';
import { SignedUrlService } from './signed-url.service';

/** Stands for the user's token in an address; names the event's API client for the other service. */
const PLACEHOLDER = /\{jwt:([^{}]+)\}/;

/** Lets the user into the pages of other services that an event shows. */
@Injectable({ providedIn: 'root' })
export class ExternalJsonWebTokenService {
  private readonly signed = inject(SignedUrlService);

  /**
   * Fills the user's token into an address like "https://quiz.example/play?token={jwt:quiz}", where "quiz" is the id of the API client.
   * Undefined until there is a token. An address without placeholder stays as it is.
   */
  replaceUrlTemplate(orgId: string, urlTemplate: string): Observable<string | undefined> {
    const [placeholder, clientId] = PLACEHOLDER.exec(urlTemplate) ?? [];
    if (!placeholder || !clientId) return of(urlTemplate);
    return this.signed
      .externalJwt(OrgApiClientId.make(orgId, clientId), true)
      .pipe(map((token) => token && urlTemplate.replaceAll(placeholder, encodeURIComponent(token.jwt))));
  }
}
