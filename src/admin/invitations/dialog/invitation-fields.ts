/*
 * Translates between a stored invitation and the fields of a form. `newInvitation` and
 * `inviteFieldsOf` give the complete record a form starts from, and `invitationFields` pairs a
 * `read` with a `send` for each field. The form shows null as an empty string and lists as sets or
 * text, so each `send` has to restore the stored shape. Otherwise an untouched field would come
 * back different from what was stored.
 */
import { OrgVendorId } from '@core/ids/org-ids';
import { isWebAddress } from '@core/links/web-address';
import { Locale } from '@core/locale/locale.api';
import type { InviteFields } from '@repositories/invite/invite.api';
import type { OrgInviteModel } from '@repositories/invite/invite.service';
import { Course } from '@repositories/organization/course';
import { categoryChoices, courseChoices, ticketChoices } from '../../card/event-choices';
import { NoTicketsComponent } from '../../card/no-tickets.component';
import { type CardField, type CardFields, choice, emailField, ownField, textField, toggle } from '../../card/settings-card';
import type { EventSource } from '../../frame/console-page';

type Changes = Partial<InviteFields>;
/**
 * The names whose stored value is a plain string, which `text` can read and send without
 * conversion. `extUserId` is not among them because it may be null.
 */
type TextName = 'firstName' | 'lastName' | 'jobTitle' | 'companyName' | 'location' | 'website';

/** What a new invitation begins with. */
export function newInvitation({ locales }: Pick<EventSource, 'locales'>): InviteFields {
  // A complete record, as it is also the base that a new invitation is saved on. The language is
  // the event's first one, or EN_US if the event has none.
  return {
    ...{ firstName: '', lastName: '', email: '', jobTitle: '', companyName: '', location: '', website: '' },
    ...{ ticket: null, category: null, extUserId: null, lectures: [], vendors: [], extVendors: [] },
    locale: Locale.toJson(locales[0] ?? Locale.EN_US),
    course: 'HYBRID',
    isVip: false,
  };
}

/** What is stored of an invitation, as updates send it. */
export function inviteFieldsOf(invite: OrgInviteModel): InviteFields {
  // Members are picked by name, so the rest of the model, such as its id, status and personal
  // code, stays out of the update.
  const { firstName, lastName, email, jobTitle, companyName, location, website, lectures, vendors, extVendors, isVip } = invite;
  // What the model leaves undefined becomes null, the form in which `InviteFields` expresses
  // "none". A missing course becomes HYBRID, the same value that new invitations begin with.
  return {
    ...{ firstName, lastName, email, jobTitle, companyName, location, website, lectures, vendors, extVendors, isVip },
    ticket: invite.ticket ?? null,
    category: invite.category ?? null,
    extUserId: invite.extUserId ?? null,
    locale: Locale.toJson(invite.locale),
    course: Course.toJson(invite.course ?? Course.HYBRID),
  };
}

/** A value of null would show nothing. */
const none = { value: '', label: $localize`:@@none:None` };

/**
 * The options are spread first, so a caller can add a heading or validators but cannot replace the
 * label, the length limit, `read` or `send`.
 */
function text(name: TextName, label: string, options: Partial<CardField<string, InviteFields, Changes>> = {}) {
  return textField<InviteFields, Changes>({
    ...options,
    label,
    maxlength: 250,
    read: (invite) => invite[name],
    send: (value) => ({ [name]: value }),
  });
}

/** What organisers enter about somebody whom they invite. `nameOf` gives the name of a language. */
export function invitationFields(
  orgId: string,
  event: Parameters<typeof ticketChoices>[0] & Parameters<typeof categoryChoices>[0] & Pick<EventSource, 'locales'>,
  { locale }: InviteFields,
  nameOf: (locale: Locale) => string,
): CardFields<InviteFields, Changes> {
  // The invitation's own language is added, as it may not be one of the event's: DE_DE for the
  // event and FR_FR stored give two choices. Without it the stored language would have no entry to
  // be shown by. The set removes the repetition where both are the same.
  const locales = [...new Set([...event.locales, Locale.fromJson(locale)])];
  return {
    firstName: text('firstName', $localize`:@@first_name:First name`),
    lastName: text('lastName', $localize`:@@last_name:Last name`),
    email: emailField<InviteFields, Changes>({
      label: $localize`:@@org_admin.tickets.email:Email`,
      required: true,
      maxlength: 250,
      read: ({ email }) => email,
      send: (email) => ({ email }),
    }),
    locale: choice<InviteFields['locale'], InviteFields, Changes>({
      label: $localize`:@@org_admin.invite.language:Email language`,
      choices: locales.map((it) => ({ value: Locale.toJson(it), label: nameOf(it) })),
      // The choices carry the JSON form of the language, which is also what is stored, so nothing
      // is converted here.
      read: (invite) => invite.locale,
      send: (value) => ({ locale: value }),
    }),

    ticket: choice<string, InviteFields, Changes>({
      heading: $localize`:@@org_admin.invite.participation:Participation`,
      label: $localize`:@@org_admin.tickets.ticket:Ticket`,
      choices: [none, ...ticketChoices(event)],
      ifEmpty: NoTicketsComponent,
      // Null is read as an empty string, which is the value of `none`, so "None" appears as the
      // selected choice.
      read: ({ ticket }) => ticket ?? '',
      // The way back: an empty string is stored as null, not as a ticket without a name.
      // `category` and `extUserId` follow the same rule.
      send: (ticket) => ({ ticket: ticket || null }),
    }),
    category: choice<string, InviteFields, Changes>({
      label: $localize`:@@participant_lib.hint.category:Category`,
      choices: [none, ...categoryChoices(event)],
      read: ({ category }) => category ?? '',
      send: (category) => ({ category: category || null }),
    }),
    course: choice<InviteFields['course'], InviteFields, Changes>({
      label: $localize`:@@org_admin.tickets.course:Attendance`,
      choices: courseChoices,
      read: ({ course }) => course,
      send: (course) => ({ course }),
    }),
    isVip: toggle<InviteFields, Changes>({
      label: $localize`:@@org_admin.invite.vip:VIP`,
      read: ({ isVip }) => isVip,
      send: (isVip) => ({ isVip }),
    }),
    lectures: ownField<ReadonlySet<string>, InviteFields, Changes>({
      label: '',
      // The multi-select works with sets. A set keeps the order of insertion, so the list comes
      // back in its stored order, though without duplicates.
      read: ({ lectures }) => new Set(lectures),
      send: (lectures) => ({ lectures: [...lectures] }),
    }),
    vendors: ownField<ReadonlySet<OrgVendorId>, InviteFields, Changes>({
      label: '',
      // The record holds vendor ids without the event's id, while the select works with complete
      // ones. The event's id is therefore added on reading and removed on sending, and both
      // directions must use the same `orgId`.
      read: ({ vendors }) => new Set(OrgVendorId.addCommonOrgId(orgId, vendors)),
      send: (vendors) => ({ vendors: OrgVendorId.removeCommonOrgId(orgId, [...vendors]) }),
    }),

    jobTitle: text('jobTitle', $localize`:@@onboard_lib.step_work.job_title:Job title`, {
      heading: $localize`:@@org_admin.invite.profile:Profile`,
    }),
    companyName: text('companyName', $localize`:@@company:Company`),
    location: text('location', $localize`:@@org_admin.invite.location:Location`),
    website: text('website', $localize`:@@org_admin.invite.website:Website`, { validators: [isWebAddress] }),

    extUserId: textField<InviteFields, Changes>({
      heading: $localize`:@@org_admin.invite.outside:In other systems`,
      label: $localize`:@@org_admin.invite.ext_user_id:ID of the person`,
      maxlength: 250,
      read: ({ extUserId }) => extUserId ?? '',
      send: (extUserId) => ({ extUserId: extUserId || null }),
    }),
    extVendors: textField<InviteFields, Changes>({
      label: $localize`:@@org_admin.invite.ext_vendors:IDs of exhibitors, separated by commas`,
      // The array is edited as one line of text: X1 and X2 are shown as "X1, X2".
      read: ({ extVendors }) => extVendors.join(', '),
      // Spaces and empty parts are dropped: "X1, ,X2," splits into four parts, of which X1 and X2
      // remain. `flatMap` leaves out the empty array that stands for a blank part, so an empty
      // field is stored as an empty list and not as one blank id.
      send: (ids) => ({ extVendors: ids.split(',').flatMap((id) => id.trim() || []) }),
    }),
  };
}
