/*
 * Loads and changes the texts of an event's system e-mails, sends samples of them and fetches a
 * rendered preview. Reading goes through the entity store, and `change` writes its result back
 * there. `sendSample` and `preview` work on the texts they are handed and leave the store alone.
 */
import { HttpClient, HttpContext } from '@angular/common/http';
import { inject, Injectable } from '@angular/core';
import { AbsoluteUrlService } from '@core/config/absolute-url.service';
import { orgPartId } from '@core/ids/composite-id';
import { Locale } from '@core/locale/locale.api';
import { TranslatedText } from '@core/locale/translated-text.api';
import { DEADLINE } from '@core/requests/call';
import { CALL, HttpApiCallService } from '@core/requests/http-api-call.service';
import { AuthPersistenceService } from '@core/session/auth-persistence.service';
import { entityService, type ModelOf } from '@core/store/entity-service';
import { followMutation, type Mutation } from '@core/store/mutation';
import { catchError, map, type Observable, of, timeout } from 'rxjs';
import { CustomEmail, customEmailApi, type EmailPreviewForm, type EmailPreviewParams, emailPreviewPath } from './custom-email.api';

/** One of the system's e-mails, as an event sends it. */
export class OrgCustomEmailId extends orgPartId('OrgCustomEmailId', 'customEmail') {}

export interface EmailTexts {
  readonly subject: TranslatedText;
  readonly body: TranslatedText;
}

/** The texts of the e-mails that the system sends by itself. */
@Injectable({ providedIn: 'root' })
export class CustomEmailService extends entityService({
  name: 'customEmail',
  id: OrgCustomEmailId,
  api: customEmailApi,
  empty: { mtime: 0, subject: {}, body: {}, templateSubject: {}, templateBody: {} },
  // The read call names only the templates in its `payload`; the event's own texts may be missing
  // and then become empty ones.
  model: (json) => ({
    subject: TranslatedText.fromJson(json.subject ?? {}),
    body: TranslatedText.fromJson(json.body ?? {}),
    templateSubject: TranslatedText.fromJson(json.templateSubject),
    templateBody: TranslatedText.fromJson(json.templateBody),
  }),
}) {
  private readonly http = inject(HttpApiCallService);
  private readonly pages = inject(HttpClient);
  private readonly absoluteUrl = inject(AbsoluteUrlService);
  private readonly session = inject(AuthPersistenceService);

  /** Sends both texts, so `email` has to be read anew before. */
  change(email: CustomEmailModel, changes: Partial<EmailTexts>): Observable<Mutation> {
    const address = addressOf(email.getId());
    // With only `subject` in `changes`, the body of `email` is sent along as it is, so an outdated
    // `email` would overwrite a newer body.
    const texts = textsJson({ ...email, ...changes });
    // The request does not carry the templates, but the stored record needs them: `model` reads
    // both without a fallback.
    const templates = { templateSubject: email.templateSubject.toJson(), templateBody: email.templateBody.toJson() };
    return followMutation(
      this.http.post(customEmailApi.change, { ...address, ...texts }, `customEmail ${email.getId()}`),
      ({ atime = Date.now() }) => {
        // The answer does not repeat the texts.
        this.put(address.orgId, [{ ...address, ...texts, ...templates, mtime: atime }], { atime });
      },
      () => this.reload([email.getId()]),
    );
  }

  /** Sends an e-mail with these texts to the user, whether they are saved or not. */
  sendSample(id: OrgCustomEmailId, locale: Locale, texts: EmailTexts) {
    return this.http.post(customEmailApi.sendSample, { ...addressOf(id), ...textsJson(texts), locale: Locale.toJson(locale) });
  }

  /** The e-mail as the backend renders it: a page of HTML. Undefined on failure. */
  preview(params: EmailPreviewParams): Observable<string | undefined> {
    // `orgId` is sent twice, as a field of its own and within the JSON of `data`.
    const fields: EmailPreviewForm = { orgId: params.orgId, jwt: this.session.getAuth()?.encoded ?? '', data: JSON.stringify(params) };
    // Asks for the whole response, as the check below needs its headers. The spread turns `fields`
    // into a plain object type that `URLSearchParams` accepts.
    const answer = this.pages.post(this.absoluteUrl.uriFor(emailPreviewPath), new URLSearchParams({ ...fields }), {
      headers: { 'Content-Type': 'application/x-www-form-urlencoded' },
      context: new HttpContext().set(CALL, { log: 'Preview email customization' }),
      observe: 'response',
      responseType: 'text',
    });
    // `catchError` comes last so that it also covers the timeout. "text/html; charset=utf-8"
    // passes the check; an empty page counts as a failure.
    return answer.pipe(
      timeout(DEADLINE),
      // A refusal is JSON.
      map(({ headers, body }) => (headers.get('content-type')?.startsWith('text/html') && body) || undefined),
      catchError(() => of(undefined)),
    );
  }
}

export type CustomEmailModel = ModelOf<CustomEmailService>;

/**
 * Picks the two fields that the requests need from the id, whose `customEmail` has to be turned
 * back into the enum's value.
 */
export function addressOf({ orgId, customEmail }: OrgCustomEmailId) {
  return { orgId, customEmail: CustomEmail.fromJson(customEmail) };
}

/**
 * Takes a whole model as well, of which only the subject and the body are sent.
 */
export function textsJson({ subject, body }: EmailTexts) {
  return { subject: subject.toJson(), body: body.toJson() };
}
