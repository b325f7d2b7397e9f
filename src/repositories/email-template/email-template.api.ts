import type { Locale } from '@core/locale/locale.api';
import type { TranslatedTextJson } from '@core/locale/translated-text.api';
import { type ById, call } from '@core/requests/call';
import { reasonEnum } from '@core/requests/reason-enum';
import { type EnumValue, stringEnum } from '@core/values/string-enum';
import type { EmailSectionJson } from './email-section';

/** Who gets the e-mails that are made from a template. One with a group of a newer version cannot be edited: it would be saved for others. */
export const EmailTargetGroup = stringEnum('EmailTargetGroup', ['AGENCY', 'ORG', 'SPEAKER', 'VENDOR', 'ADMIN']);
export type EmailTargetGroup = EnumValue<typeof EmailTargetGroup>;

/** ONE_TIME: each recipient gets it once. This version changes none, and sends back others that it does not know. */
export type EmailSendPolicy = string;

export interface EmailTemplateFields {
  /** For the list of templates; recipients never see it. */
  readonly name: string;
  readonly targetGroup: ReturnType<typeof EmailTargetGroup.toJson>;
  readonly emailSendPolicy: EmailSendPolicy;
  /** Variables stand in braces. */
  readonly subjectLine: TranslatedTextJson;
  readonly fromDisplayName: TranslatedTextJson;
  readonly sections: readonly EmailSectionJson[];
}

export interface EmailTemplateJson extends Omit<EmailTemplateFields, 'subjectLine' | 'fromDisplayName' | 'sections'> {
  readonly emailId: string;
  readonly mtime: number;
  /** In the reader's language. */
  readonly subjectLine: string;
  readonly fromDisplayName: string;
  readonly isError: boolean;
  /** Null before it is sent. */
  readonly sentAt: number | null;
  /** For the editor. */
  readonly subjectLineSource?: TranslatedTextJson;
  readonly fromDisplayNameSource?: TranslatedTextJson;
  readonly sections?: readonly EmailSectionJson[];
}

type Page = { readonly cursor: string | null; readonly limit: number };

export type EmailTemplateApi<O extends { readonly orgId: string } | { readonly agencyId: string }> = ReturnType<
  ReturnType<typeof templateCalls<O>>
>;

/** The same calls for the templates of an event and for those of an agency. */
function templateCalls<O extends { readonly orgId: string } | { readonly agencyId: string }>() {
  return <const N extends object>(path: '/api/v1/org/email' | '/api/v1/agency/email', owner: N) => ({
    names: { id: 'emailId', byId: 'customEmailById', one: 'customEmail', many: 'customEmailArray', ...owner } as const,
    read: call<
      O & { readonly emailIdList: readonly string[]; readonly source: boolean },
      { readonly customEmailById: ById<EmailTemplateJson> }
    >()({
      url: `${path}/read`,
      log: 'Read agency email template',
      reasonEnum: reasonEnum('ReadCustomEmailTemplateReason'),
      payload: ['customEmailById'],
    }),
    list: call<
      O & Page,
      { readonly customEmailArray: readonly EmailTemplateJson[]; readonly cursor?: string | null; readonly more: boolean }
    >()({
      url: `${path}/list`,
      log: 'List email templates',
      reasonEnum: reasonEnum('ListCustomEmailTemplateReason'),
      payload: ['customEmailArray'],
    }),
    create: call<O & EmailTemplateFields, { readonly customEmail: EmailTemplateJson }>()({
      url: `${path}/create`,
      log: 'Create agency email template',
      reasonEnum: reasonEnum('CreateCustomEmailTemplateReason'),
      payload: ['customEmail'],
      skipRetry: true,
    }),
    update: call<O & { readonly emailId: string } & Partial<EmailTemplateFields>, { readonly customEmail: EmailTemplateJson }>()({
      url: `${path}/update`,
      log: 'Update agency email template',
      reasonEnum: reasonEnum('UpdateCustomEmailTemplateReason'),
      payload: ['customEmail'],
    }),
    remove: call<O & { readonly emailId: string }>()({
      url: `${path}/delete`,
      log: 'Delete email template',
      reasonEnum: reasonEnum('DeleteCustomEmailTemplateReason'),
      doneReasons: ['NOT_FOUND'],
    }),
  });
}

export const orgEmailTemplateApi = templateCalls<{ readonly orgId: string }>()('/api/v1/org/email', {});
export const agencyEmailTemplateApi = templateCalls<{ readonly agencyId: string }>()('/api/v1/agency/email', { owner: 'agencyId' });

/** Where a variable can stand. */
export const EmailVariableContext = stringEnum('EmailVariableContext', ['IMAGE', 'ACTION_URL', 'TEXT']);
export type EmailVariableContext = EnumValue<typeof EmailVariableContext>;

/** Something that the backend fills in for each recipient. */
export interface EmailVariableJson {
  readonly contexts: readonly ReturnType<typeof EmailVariableContext.toJson>[];
  readonly name: string;
  /** What it is, in the user's language. */
  readonly help: string;
  readonly sample: string;
}

export const EmailInterpolationErrorType = stringEnum('EmailInterpolationErrorType', ['UNKNOWN_VARIABLE', 'UNBALANCED_BRACE']);
export type EmailInterpolationErrorType = EnumValue<typeof EmailInterpolationErrorType>;

/** A fault in a text with variables; `locale` names the translation that has it. */
export interface EmailInterpolationErrorJson {
  readonly errorType: ReturnType<typeof EmailInterpolationErrorType.toJson>;
  readonly variable: string;
  readonly locale?: ReturnType<typeof Locale.toJson> | null;
}

/** A fault in a section's MJML. */
export interface MjmlErrorJson {
  readonly message: string;
}

/** The faults of one section. Those of the texts are absent for a section of MJML. */
export interface EmailSectionErrorsJson {
  readonly sectionId: string;
  readonly mjml: readonly MjmlErrorJson[];
  /** In the layout or the MJML itself. */
  readonly interpolation: readonly EmailInterpolationErrorJson[];
  readonly title?: readonly EmailInterpolationErrorJson[];
  readonly body?: readonly EmailInterpolationErrorJson[];
  readonly secondaryBody?: readonly EmailInterpolationErrorJson[];
  readonly button?: readonly EmailInterpolationErrorJson[];
  readonly secondaryButton?: readonly EmailInterpolationErrorJson[];
}

export interface InterpolatedTextJson {
  readonly value: string;
  readonly errors: readonly EmailInterpolationErrorJson[];
}

interface EmailContentJson extends Pick<EmailTemplateFields, 'targetGroup' | 'subjectLine' | 'fromDisplayName' | 'sections'> {
  /** The event whose branding the e-mail has. */
  readonly orgId: string | null;
  readonly locale: ReturnType<typeof Locale.toJson>;
}

type TargetGroupJson = EmailTemplateFields['targetGroup'];

export interface EmailPreviewJson {
  /** The whole e-mail. Each section is in a `<section>` element with the id `emailSectionPrefix` and the section's id. */
  readonly html: string;
  readonly mjml: string;
  readonly version: string;
  readonly subjectLine: InterpolatedTextJson;
  readonly fromDisplayName: InterpolatedTextJson;
  /** Only of the sections that have any. */
  readonly errors: readonly EmailSectionErrorsJson[];
  readonly variables: readonly EmailVariableJson[];
  readonly targetGroup: { readonly current: TargetGroupJson; readonly available: readonly TargetGroupJson[] };
}

export const emailSectionPrefix = 'kiv-email-sect-';

/** Also for the templates of agencies. */
export const orgEmailApi = {
  preview: call<EmailContentJson & { readonly fallbackLocale: EmailContentJson['locale']; readonly seed: number }, EmailPreviewJson>()({
    url: '/api/v1/org/email/preview',
    log: 'Org email preview',
    reasonEnum: reasonEnum('PreviewOrgEmailReason'),
    payload: ['html', 'errors', 'variables'],
    isBackground: true,
  }),
  /** Sends the e-mail to the caller. */
  sendSample: call<EmailContentJson>()({
    url: '/api/v1/org/email/sample',
    log: 'Send sample email',
    reasonEnum: reasonEnum('SendSampleOrgEmailReason'),
    skipRetry: true,
    isEmailToUser: true,
  }),
  /** Sends the e-mail to everybody in its target group. */
  send: call<{ readonly orgId: string; readonly customEmailId: string }, { readonly queue?: unknown }>()({
    url: '/api/v1/org/email/send',
    log: 'Send e-mails for org',
    reasonEnum: reasonEnum('SendCustomEmailReason'),
    skipRetry: true,
  }),
};
