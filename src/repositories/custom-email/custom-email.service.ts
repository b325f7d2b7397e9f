import { inject, Injectable } from '@angular/core';
import { orgPartId } from '@core/ids/composite-id';
import { Locale } from '@core/locale/locale.api';
import { TranslatedText } from '@core/locale/translated-text.api';
import { HttpApiCallService } from '@core/requests/http-api-call.service';
import { entityService, type ModelOf } from '@core/store/entity-service';
import type { Mutation } from '@core/store/entity-store';
import { followMutation } from '@core/store/mutation';
import type { Observable } from 'rxjs';
import { CustomEmail, customEmailApi } from './custom-email.api';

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
  model: (json) => ({
    subject: TranslatedText.fromJson(json.subject ?? {}),
    body: TranslatedText.fromJson(json.body ?? {}),
    templateSubject: TranslatedText.fromJson(json.templateSubject),
    templateBody: TranslatedText.fromJson(json.templateBody),
  }),
}) {
  private readonly http = inject(HttpApiCallService);

  change(email: CustomEmailModel, changes: Partial<EmailTexts>): Observable<Mutation> {
    const address = addressOf(email.getId());
    const texts = textsJson({ ...email, ...changes });
    const templates = { templateSubject: email.templateSubject.toJson(), templateBody: email.templateBody.toJson() };
    return followMutation(
      this.http.post(customEmailApi.change, { ...address, ...texts }),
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
}

export type CustomEmailModel = ModelOf<CustomEmailService>;

export function addressOf({ orgId, customEmail }: OrgCustomEmailId) {
  return { orgId, customEmail: CustomEmail.fromJson(customEmail) };
}

export function textsJson({ subject, body }: EmailTexts) {
  return { subject: subject.toJson(), body: body.toJson() };
}
