import { inject, Injectable } from '@angular/core';
import { AgencyEmailId, OrgEmailId } from '@core/ids/org-ids';
import { Locale } from '@core/locale/locale.api';
import { TranslatedText } from '@core/locale/translated-text.api';
import { HttpApiCallService } from '@core/requests/http-api-call.service';
import { entityService, type ModelOf } from '@core/store/entity-service';
import { followMutation, type Mutation } from '@core/store/mutation';
import type { StatusArray } from '@core/store/status-array';
import { type Observable, switchMap } from 'rxjs';
import { type EmailSection, emailSection, emailSectionToJson } from './email-section';
import {
  agencyEmailTemplateApi,
  type EmailSendPolicy,
  EmailTargetGroup,
  type EmailTemplateFields,
  type EmailTemplateJson,
  orgEmailApi,
  orgEmailTemplateApi,
} from './email-template.api';

/** The e-mails of an event or of an agency. */
export type EmailDomain = { readonly orgId: string } | { readonly agencyId: string };
export type EmailTemplateId = OrgEmailId | AgencyEmailId;

const declaration = {
  empty: {
    emailId: '',
    mtime: 0,
    name: '',
    targetGroup: 'AGENCY',
    emailSendPolicy: 'ONE_TIME',
    subjectLine: '',
    fromDisplayName: '',
    isError: true,
    sentAt: null,
  },
  model: ({ name, subjectLine, fromDisplayName, isError, targetGroup, emailSendPolicy, sentAt }: EmailTemplateJson) => ({
    ...{ name, subjectLine, fromDisplayName, isError, emailSendPolicy },
    targetGroup: EmailTargetGroup.fromJson(targetGroup),
    sentAt: sentAt ? new Date(sentAt) : undefined,
  }),
  source: ({ subjectLineSource, fromDisplayNameSource, sections }: EmailTemplateJson) =>
    sections && {
      subjectLineSource: TranslatedText.fromJson(subjectLineSource ?? {}),
      fromDisplayNameSource: TranslatedText.fromJson(fromDisplayNameSource ?? {}),
      sections: sections.map(emailSection),
    },
  sort: (a: { readonly name: string }, b: { readonly name: string }) => a.name.localeCompare(b.name),
  pageSize: 100,
  reloadOn: 'LOOK',
} as const;

@Injectable({ providedIn: 'root' })
export class OrgEmailTemplateService extends entityService({
  name: 'template',
  id: OrgEmailId,
  api: orgEmailTemplateApi,
  ...declaration,
}) {}

@Injectable({ providedIn: 'root' })
export class AgencyEmailTemplateService extends entityService({
  name: 'template',
  id: AgencyEmailId,
  api: agencyEmailTemplateApi,
  ...declaration,
}) {}

export type EmailTemplateModel = ModelOf<OrgEmailTemplateService> | ModelOf<AgencyEmailTemplateService>;
export type OrgEmailSource = ModelOf<OrgEmailTemplateService, 'source'>;
export type EmailTemplateSource = OrgEmailSource | ModelOf<AgencyEmailTemplateService, 'source'>;

/** What the editor saves. */
export interface EmailTemplateContent {
  readonly name: string;
  readonly targetGroup: EmailTargetGroup;
  readonly emailSendPolicy: EmailSendPolicy;
  readonly subjectLine: TranslatedText;
  readonly fromDisplayName: TranslatedText;
  readonly sections: readonly EmailSection[];
}

export function contentOf(template: EmailTemplateSource): EmailTemplateContent {
  const { name, targetGroup, emailSendPolicy, subjectLineSource: subjectLine, fromDisplayNameSource: fromDisplayName, sections } = template;
  return { name, targetGroup, emailSendPolicy, subjectLine, fromDisplayName, sections };
}

/** An e-mail as it is being designed, for a reader of `locale`. */
export interface EmailDraft extends Omit<EmailTemplateContent, 'name' | 'emailSendPolicy'> {
  /** The event whose branding it has. */
  readonly orgId: string | null;
  readonly locale: Locale;
  /** For texts that are missing in `locale`. */
  readonly fallbackLocale: Locale;
  /** The same one gives the same sample values for variables. */
  readonly seed: number;
}

/** The e-mails that organisers and agencies design. The system's own e-mails have the `CustomEmailService`. */
@Injectable({ providedIn: 'root' })
export class EmailTemplateService {
  private readonly http = inject(HttpApiCallService);
  private readonly ofEvents = inject(OrgEmailTemplateService);
  private readonly ofAgencies = inject(AgencyEmailTemplateService);

  /** Begins with what the backend has now, as no message tells what others have changed since it was read before. */
  source(id: EmailTemplateId): Observable<EmailTemplateSource | undefined> {
    return id instanceof OrgEmailId
      ? this.ofEvents.readAnew(id).pipe(switchMap(() => this.ofEvents.templateSource(id, true)))
      : this.ofAgencies.readAnew(id).pipe(switchMap(() => this.ofAgencies.templateSource(id, true)));
  }

  /** An e-mail of an event as the backend has it now; undefined if it cannot be read. Emits once. */
  newest(id: OrgEmailId): Observable<OrgEmailSource | undefined> {
    return this.ofEvents.readAnew(id);
  }

  /** Reads it again, after a failure. */
  reload(id: EmailTemplateId): void {
    if (id instanceof OrgEmailId) this.ofEvents.reload([id]);
    else this.ofAgencies.reload([id]);
  }

  list(domain: EmailDomain): Observable<StatusArray<EmailTemplateModel>> {
    return 'orgId' in domain ? this.ofEvents.list(domain.orgId, true) : this.ofAgencies.list(domain.agencyId, true);
  }

  retryList(domain: EmailDomain): void {
    if ('orgId' in domain) this.ofEvents.retryList(domain.orgId);
    else this.ofAgencies.retryList(domain.agencyId);
  }

  create(domain: EmailDomain, content: EmailTemplateContent, progressId?: string): Observable<Mutation<EmailTemplateModel>> {
    const fields = toJson(content);
    return 'orgId' in domain
      ? this.ofEvents.create({ ...domain, ...fields }, progressId)
      : this.ofAgencies.create({ ...domain, ...fields }, progressId);
  }

  /** Takes the changed fields only. */
  update(id: EmailTemplateId, changes: Partial<EmailTemplateContent>): Observable<Mutation<EmailTemplateModel>> {
    return id instanceof OrgEmailId ? this.ofEvents.update(id, toJson(changes)) : this.ofAgencies.update(id, toJson(changes));
  }

  remove(id: EmailTemplateId): Observable<Mutation> {
    return id instanceof OrgEmailId ? this.ofEvents.remove(id) : this.ofAgencies.remove(id);
  }

  preview(draft: EmailDraft) {
    const { fallbackLocale, seed } = draft;
    return this.http.post(orgEmailApi.preview, { ...draftJson(draft), fallbackLocale: Locale.toJson(fallbackLocale), seed });
  }

  /** Sends the e-mail to the user. */
  sendSample(draft: EmailDraft) {
    return this.http.post(orgEmailApi.sendSample, draftJson(draft));
  }

  /** Sends it to everybody in its target group. Only events do that. */
  send(id: OrgEmailId): Observable<Mutation> {
    const { orgId, emailId } = id;
    // It may have been sent although the answer was lost.
    const reload = () => this.ofEvents.reload([id]);
    return followMutation(this.http.post(orgEmailApi.send, { orgId, customEmailId: emailId }), reload, reload);
  }
}

function draftJson({ orgId, locale, targetGroup, subjectLine, fromDisplayName, sections }: EmailDraft) {
  return { ...toJson({ targetGroup, subjectLine, fromDisplayName, sections }), orgId, locale: Locale.toJson(locale) };
}

/** Only what is given: an update leaves the rest as it is. */
function toJson<C extends Partial<EmailTemplateContent>>(content: C) {
  const { targetGroup, subjectLine, fromDisplayName, sections, ...plain } = content;
  return {
    ...plain,
    ...(targetGroup && { targetGroup: EmailTargetGroup.toJson(targetGroup) }),
    ...(subjectLine && { subjectLine: subjectLine.toJson() }),
    ...(fromDisplayName && { fromDisplayName: fromDisplayName.toJson() }),
    ...(sections && { sections: sections.map(emailSectionToJson) }),
  } as Pick<EmailTemplateFields, keyof C & keyof EmailTemplateFields>;
}
