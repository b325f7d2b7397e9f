/*
 * Holds the list of built-in e-mails that organisers can reword, with the rules for when an event
 * sends each and which variables its texts can use. builtInEmails narrows the list to one event by
 * asking the isSent of the entries. variablesOf joins the common variables with those of an entry,
 * and unknownVariables builds on it to find names in braces that the e-mail does not know. The
 * filter keeps the order of the list, so its first entry is what the page selects at the start.
 */
import { Locale } from '@core/locale/locale.api';
import type { TranslatedText } from '@core/locale/translated-text.api';
import { CustomEmail } from '@repositories/custom-email/custom-email.api';
import type { EmailInterpolationErrorJson } from '@repositories/email-template/email-template.api';
import type { MarkdownVariable } from '@ui-kit/markdown/markdown-toolbar.component';
import type { EventSource } from '../../frame/console-page';

/**
 * One entry of the page. The kind tells entries apart, both in the selection and in the id that
 * the texts of an event are stored under.
 */
export interface BuiltInEmail {
  readonly kind: CustomEmail;
  /**
   * Title of the editor's card and header of its preview.
   */
  readonly name: string;
  /** What its texts can name, besides the recipient and the event. */
  readonly variables?: readonly MarkdownVariable[];
  /** Without it, every event sends the e-mail. */
  readonly isSent?: (event: EventSource, isTicketEmbedded: boolean) => boolean;
}

/**
 * A key is what stands between the braces in a text: event_name is typed as {event_name}.
 */
const common: readonly MarkdownVariable[] = [
  { key: 'name', label: $localize`:@@org_admin.emails.variable.name:Recipient’s name, e.g. Maria Lopes` },
  { key: 'event_name', label: $localize`:@@org_admin.emails.variable.event:Name of the event, e.g. Spring Fair` },
];
/**
 * Shared by the entries about exhibitors and partners, which list it among their variables.
 */
const company = { key: 'company', label: $localize`:@@org_admin.emails.variable.company:Name of the company, e.g. Lopes & Sons` };
const ticket = { key: 'ticket', label: $localize`:@@org_admin.emails.variable.ticket:Name of the ticket, e.g. Day visitor` };

/**
 * Either feature is enough: with sponsors alone, an event still sends both e-mails that use this
 * condition.
 */
const hasExhibitors = ({ isSponsorEnabled, isVendorEnabled }: EventSource) => isSponsorEnabled || isVendorEnabled;
const hasSessionBookings = ({ isVendorSpeakerEnabled }: EventSource) => isVendorSpeakerEnabled;
const hasPartnerBookings = ({ isCreateVendorFormEnabled }: EventSource) => isCreateVendorFormEnabled;

/** The e-mails whose texts organisers can change, in the order of the page. */
const emails: readonly BuiltInEmail[] = [
  { kind: CustomEmail.SPEAKER_FORM_INVITATION, name: $localize`:@@org_admin.emails.speaker_form:Form for speakers` },
  {
    kind: CustomEmail.SPEAKER_FORM_REMINDER,
    name: $localize`:@@org_admin.emails.speaker_form_reminder:Form for speakers: reminder`,
    // Files or parts of sessions bring in the reminder; the form itself goes out without either.
    isSent: ({ isLectureFilesEnabled, isLecturePartsEnabled }) => isLectureFilesEnabled || isLecturePartsEnabled,
  },
  { kind: CustomEmail.LECTURE_FORM_INVITATION, name: $localize`:@@org_admin.emails.session_form:Form for sessions` },
  { kind: CustomEmail.ORG_INVITATION, name: $localize`:@@org_admin.emails.invitation:Invitation` },
  {
    kind: CustomEmail.ORG_INVITATION_WITH_TICKET,
    name: $localize`:@@org_admin.emails.invitation_with_ticket:Invitation with a ticket`,
    variables: [ticket],
    // Both must hold. An event with ticketing whose invitations carry no ticket does not get this
    // e-mail, nor does one without ticketing.
    isSent: ({ ticketingConfig }, isTicketEmbedded) => ticketingConfig.isEnabled && isTicketEmbedded,
  },
  { kind: CustomEmail.ORG_INVITATION_SPEAKER, name: $localize`:@@org_admin.emails.invitation_speaker:Speaker invitation` },
  { kind: CustomEmail.ORG_INVITATION_REMINDER, name: $localize`:@@org_admin.emails.invitation_reminder:Invitation reminder` },
  {
    kind: CustomEmail.ORG_INVITATION_VENDOR_ADMIN,
    name: $localize`:@@org_admin.emails.invitation_exhibitor:Exhibitor invitation`,
    variables: [company],
    isSent: hasExhibitors,
  },
  {
    kind: CustomEmail.BOOKING_FORM_CONFIRMATION,
    name: $localize`:@@org_admin.emails.registration_received:Registration received`,
    isSent: ({ isBookingEnabled }) => isBookingEnabled,
  },
  {
    kind: CustomEmail.PROPOSAL_FORM_CONFIRMATION,
    name: $localize`:@@org_admin.emails.proposal_received:Proposal received`,
    isSent: ({ isProposalEnabled }) => isProposalEnabled,
  },
  {
    kind: CustomEmail.EDIT_VENDOR_FORM_INVITATION,
    name: $localize`:@@org_admin.emails.exhibitor_form:Form for exhibitors`,
    variables: [company],
    isSent: hasExhibitors,
  },
  {
    kind: CustomEmail.VENDOR_SPEAKER_FORM_INVITATION,
    name: $localize`:@@org_admin.emails.exhibitor_speaker_form:Form for exhibitors’ speakers`,
    variables: [company],
    isSent: hasSessionBookings,
  },
  {
    kind: CustomEmail.VENDOR_SPEAKER_FORM_CONFIRMATION,
    name: $localize`:@@org_admin.emails.exhibitor_speaker_received:Exhibitor’s speaker received`,
    variables: [company],
    isSent: hasSessionBookings,
  },
  {
    kind: CustomEmail.PURCHASE_CREATE_VENDOR,
    name: $localize`:@@org_admin.emails.partner_booking_received:Partner booking received`,
    variables: [company],
    isSent: hasPartnerBookings,
  },
  {
    kind: CustomEmail.PURCHASE_CREATE_VENDOR_ACCEPT,
    name: $localize`:@@org_admin.emails.partner_booking_accepted:Partner booking accepted`,
    variables: [company],
    isSent: hasPartnerBookings,
  },
  {
    kind: CustomEmail.PURCHASE_CREATE_VENDOR_REJECT,
    name: $localize`:@@org_admin.emails.partner_booking_rejected:Partner booking rejected`,
    variables: [company],
    isSent: hasPartnerBookings,
  },
];

/** The e-mails that this event sends. */
export function builtInEmails(event: EventSource, isTicketEmbedded: boolean): readonly BuiltInEmail[] {
  // An entry without isSent gives undefined, which ?? turns into true. A false from isSent stays
  // false; with || it would become true, and the e-mail would be listed after all.
  return emails.filter(({ isSent }) => isSent?.(event, isTicketEmbedded) ?? true);
}

/**
 * The common variables come first: an exhibitor invitation has name, event_name and company, in
 * this order.
 */
export function variablesOf({ variables = [] }: BuiltInEmail): readonly MarkdownVariable[] {
  return [...common, ...variables];
}

/**
 * The variables in a text that do not exist, and would go out as they were typed. `builtIn` are the texts that come with the e-mail: they may
 * use some that are not offered.
 */
export function unknownVariables(
  text: TranslatedText,
  locales: readonly Locale[],
  email: BuiltInEmail,
  builtIn: readonly TranslatedText[],
): readonly EmailInterpolationErrorJson[] {
  // Goes through all languages of the built-in texts, so a variable that occurs in just one of
  // them is accepted in the others, too.
  const used = builtIn.flatMap((it) => [...it.toEntries().values()].flatMap(variablesIn));
  // Names are compared exactly. With the key name, both {Name} and { name } count as unknown.
  const known = new Set([...variablesOf(email).map(({ key }) => key), ...used]);
  // Reports a variable once per language: typed twice in English and once in German, it gives two
  // entries. Languages outside the list are not looked at, even if the text has them.
  return locales.flatMap((locale) =>
    [...new Set(variablesIn(text.getText(locale)))]
      .filter((it) => !known.has(it))
      .map((variable) => ({ errorType: 'UNKNOWN_VARIABLE', variable, locale: Locale.toJson(locale) }) as const),
  );
}

function variablesIn(text: string): readonly string[] {
  // Takes what stands between two braces with no brace inside: {event name} gives “event name”,
  // {{name}} gives “name”, and {} gives nothing. The group takes part in every match, which is why
  // name! holds. The g flag has to stay, as matchAll throws without it.
  return [...text.matchAll(/\{([^{}]+)\}/g)].map(([, name]) => name!);
}
