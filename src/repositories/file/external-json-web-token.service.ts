import { inject, Injectable } from '@angular/core';
import { HttpApiCallService } from '@core/requests/http-api-call.service';
import { map, type Observable, of } from 'rxjs';
import { signedUrlApi } from './signed-url.api';

/** Stands for the user's token in an address; names the event's API client for the other service. */
const PLACEHOLDER = /\{jwt:([^{}]+)\}/;

/** Lets the user into the pages of other services that an event shows. */
@Injectable({ providedIn: 'root' })
export class ExternalJsonWebTokenService {
  private readonly api = inject(HttpApiCallService);

  /**
   * Fills the user's token into an address like "https://quiz.example/play?token={jwt:quiz}", where "quiz" is the id of the API client. An
   * address without placeholder stays as it is. Emits once; undefined if the backend has given no token.
   */
  replaceUrlTemplate(orgId: string, urlTemplate: string): Observable<string | undefined> {
    const [placeholder, clientId] = PLACEHOLDER.exec(urlTemplate) ?? [];
    if (!placeholder || !clientId) return of(urlTemplate);
    return this.api
      .post(signedUrlApi.createExternalJwt, { orgId, clientId })
      .pipe(map((reply) => (reply.success ? urlTemplate.replaceAll(placeholder, encodeURIComponent(reply.jwt)) : undefined)));
  }
}
