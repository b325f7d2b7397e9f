import type { TranslatedTextJson } from '@core/locale/translated-text.api';
import type { Locale } from '@core/locale/locale.api';
import { call } from '@core/requests/call';
import { reasonEnum } from '@core/requests/reason-enum';
import { type EnumValue, stringEnum } from '@core/values/string-enum';

/** The e-mails that the system sends by itself. They are named by their whole values, as in "CustomEmail.ORG_INVITATION". */
export const CustomEmail = stringEnum(
  'CustomEmail',
  [
    'TEST',
    'ORG_INVITATION',
    'ORG_INVITATION_WITH_TICKET',
    'ORG_INVITATION_SPEAKER',
    'ORG_INVITATION_REMINDER',
    'ORG_INVITATION_VENDOR_ADMIN',
    'ORG_INVITATION_TEAM',
    'SPEAKER_FORM_INVITATION',
    'SPEAKER_FORM_REMINDER',
    'EDIT_VENDOR_FORM_INVITATION',
    'VENDOR_SPEAKER_FORM_INVITATION',
    'VENDOR_SPEAKER_FORM_CONFIRMATION',
    'CREATE_VENDOR_FORM_INVITATION',
    'PROPOSAL_FORM_CONFIRMATION',
    'BOOKING_FORM_CONFIRMATION',
    'AGENCY_FORM_ORG',
    'LECTURE_FORM_INVITATION',
    'PURCHASE_CREATE_VENDOR',
    'PURCHASE_CREATE_VENDOR_ACCEPT',
    'PURCHASE_CREATE_VENDOR_REJECT',
    'LEAD_LIST',
  ],
  'TEST',
);
export type CustomEmail = EnumValue<typeof CustomEmail>;

interface EmailOfEvent {
  readonly orgId: string;
  readonly customEmail: CustomEmail;
}

/** The body is markdown. Both can name variables in braces, such as {event_name}. */
export interface EmailTextsJson {
  readonly subject: TranslatedTextJson;
  readonly body: TranslatedTextJson;
}

/** The event's own texts, which are empty as long as the built-in ones are sent, and those. */
export interface CustomEmailJson extends EmailTextsJson {
  readonly mtime: number;
  readonly templateSubject: TranslatedTextJson;
  readonly templateBody: TranslatedTextJson;
}

type InLocale = { readonly locale: ReturnType<typeof Locale.toJson> };

export const customEmailApi = {
  names: { id: 'customEmail' },
  read: call<EmailOfEvent, CustomEmailJson>()({
    url: '/api/v1/custom-email/read',
    log: 'Read email customization',
    reasonEnum: reasonEnum('ReadCustomEmailReason'),
    payload: ['templateSubject', 'templateBody'],
  }),
  change: call<EmailOfEvent & EmailTextsJson>()({
    url: '/api/v1/custom-email/update',
    log: 'Update email customization',
    reasonEnum: reasonEnum('UpdateCustomEmailReason'),
  }),
  /** Sends the e-mail with these texts to the caller. */
  sendSample: call<EmailOfEvent & EmailTextsJson & InLocale>()({
    url: '/api/v1/custom-email/sample',
    log: 'Send custom preview email',
    reasonEnum: reasonEnum('SendCustomEmailSampleReason'),
    skipRetry: true,
    isEmailToUser: true,
  }),
};

/** Answers a form with a page that shows the e-mail. */
export const emailPreviewPath = '/api/v1/custom-email/preview';

export interface EmailPreviewParams extends EmailOfEvent, EmailTextsJson, InLocale {
  readonly accountId: string;
  readonly device: 'desktop' | 'mobile';
}

/** The fields of that form, as in the forms of exports. */
export interface EmailPreviewForm {
  readonly orgId: string;
  readonly jwt: string;
  /** `EmailPreviewParams` as JSON. */
  readonly data: string;
}
