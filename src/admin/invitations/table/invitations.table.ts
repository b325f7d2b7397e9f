/*
 * Describes the invitation table as data: the columns with their titles, widths, values and
 * filters, and the words for statuses and delivery errors. `invitationsTable` needs the event for
 * the names of tickets and categories, and a language service for locales. Values are read from an
 * `InvitationRow`, which pairs the invitation with exhibitor names that are looked up separately.
 * The status labels serve the cells as well as the filter choices, so both use the same words.
 */
import type { LocaleNameService } from '@core/locale/locale-name.service';
import { Locale } from '@core/locale/locale.api';
import { InviteBounceSubType, InviteBounceType, type InviteColumn, OrgInviteStatus } from '@repositories/invite/invite.api';
import type { OrgInviteError, OrgInviteModel } from '@repositories/invite/invite.service';
import { categoryLabel } from '@repositories/organization/category-label';
import { categoryChoices, courseChoices, courseLabels, ticketChoices } from '../../card/event-choices';
import type { EventSource } from '../../frame/console-page';
import type { AdminTable } from '../../table/admin-table';

/**
 * Exhibitor names are kept beside the invitation, because the model itself holds only their ids.
 */
export interface InvitationRow {
  readonly invite: OrgInviteModel;
  /** The names of those that the person works for, and then of those that the person administers; undefined while they are not known. */
  readonly vendors: readonly string[] | undefined;
}

export const inviteStatusLabels: Readonly<Record<OrgInviteStatus, string>> = {
  [OrgInviteStatus.NOT_SEND]: $localize`:@@org_admin.invite.status.not_sent:Not sent`,
  [OrgInviteStatus.ERROR]: $localize`:@@org_admin.invite.status.error:Error`,
  [OrgInviteStatus.SUCCESS]: $localize`:@@org_admin.invite.status.sent:Sent`,
  [OrgInviteStatus.REMINDED]: $localize`:@@org_admin.invite.status.reminded:Reminded`,
  [OrgInviteStatus.REGISTERED]: $localize`:@@org_admin.invite.status.registered:Registered`,
};

/**
 * First half of the message about a bounce; `causeLabels` supplies the second half after a colon.
 */
const bounceLabels: Readonly<Record<InviteBounceType, string>> = {
  [InviteBounceType.UNKNOWN]: $localize`:@@org_admin.invite.bounce.unknown:The email bounced`,
  [InviteBounceType.PERMANENT]: $localize`:@@org_admin.invite.bounce.permanent:The email cannot be delivered`,
  [InviteBounceType.TEMPORARY]: $localize`:@@org_admin.invite.bounce.temporary:The email cannot be delivered at the moment`,
};

/**
 * An unknown cause has no words, so the message then consists of the bounce label alone.
 */
const causeLabels: Readonly<Record<InviteBounceSubType, string>> = {
  [InviteBounceSubType.UNKNOWN]: '',
  [InviteBounceSubType.NO_SUCH_ADDRESS]: $localize`:@@org_admin.invite.bounce.address:there is no such address`,
  [InviteBounceSubType.MAILBOX_FULL]: $localize`:@@org_admin.invite.bounce.full:the mailbox is full`,
  [InviteBounceSubType.TOO_LARGE]: $localize`:@@org_admin.invite.bounce.size:it is too large`,
  [InviteBounceSubType.REJECTED]: $localize`:@@org_admin.invite.bounce.rejected:the receiver refuses it`,
};

/** Why the last e-mail has failed, in words, with what the mail servers have said. */
export function errorText(error: OrgInviteError | undefined): string {
  if (!error) return '';
  // Both kinds of error are brought into one shape: the parts of the sentence, and a technical
  // detail for the brackets. A SEND_ERROR uses its own message and exception type, a bounce the
  // two label tables and the code of the mail server.
  const [cause, details] =
    error.errorType === 'SEND_ERROR'
      ? [[$localize`:@@org_admin.invite.send_error:The email could not be sent`, error.message], error.exceptionType]
      : [[bounceLabels[error.bounceType], causeLabels[error.bounceSubType]], error.diagnosticCode];
  // TEMPORARY with MAILBOX_FULL and '452' gives "The email cannot be delivered at the moment: the
  // mailbox is full (452)". Empty parts are removed before joining, so no stray colon or empty
  // brackets remain.
  return `${cause.filter(Boolean).join(': ')}${details ? ` (${details})` : ''}`;
}

/**
 * Each name is both a column id and a property of the invitation, which is what lets `textColumn`
 * read the value by its id.
 */
type TextName = 'firstName' | 'lastName' | 'email' | 'jobTitle' | 'companyName' | 'location' | 'website' | 'extId' | 'extUserId';

/**
 * `as const` keeps 'TEXT' and the other fixed values as literal types, which the check against
 * `AdminTable` relies on. Callers spread the result and override single fields, such as the width
 * of 260 for the e-mail.
 */
function textColumn(id: TextName, title: string) {
  return { id, title, width: 200, value: ({ invite }: InvitationRow) => invite[id], filter: { kind: 'TEXT' } } as const;
}

/** The event has the names of tickets and categories. */
export function invitationsTable(
  event: Pick<EventSource, 'tickets' | 'ticketLabels' | 'categories' | 'categoryLabels' | 'categoryShortLabels'>,
  languages: Pick<LocaleNameService, 'translated'>,
) {
  // `satisfies` at the end checks the columns against `AdminTable` without widening the type that
  // callers see.
  return {
    key: 'INVITATION',
    rowId: ({ invite }) => invite.orgInviteId.inviteId,
    isSelectable: true,
    columns: [
      textColumn('firstName', $localize`:@@first_name:First name`),
      { ...textColumn('lastName', $localize`:@@last_name:Last name`), isTitle: true },
      { ...textColumn('email', $localize`:@@org_admin.tickets.email:Email`), width: 260 },
      {
        id: 'status',
        title: $localize`:@@org_admin.invite.status:Status`,
        width: 200,
        // An invitation without a status gives an empty cell. The filter works with the JSON form
        // of the status, while the cell uses the enum value.
        value: ({ invite: { status } }) => status && inviteStatusLabels[status],
        filter: {
          kind: 'CHOICE',
          choices: OrgInviteStatus.values.map((it) => ({ value: OrgInviteStatus.toJson(it), label: inviteStatusLabels[it] })),
        },
      },
      {
        id: 'error',
        title: $localize`:@@org_admin.invite.error:Reason for the error`,
        width: 200,
        isHidden: true,
        isSortable: false,
        // The text is composed here from several fields of the error, and the column is neither
        // sortable nor shown at first.
        value: ({ invite }) => errorText(invite.error),
      },
      {
        id: 'category',
        title: $localize`:@@participant_lib.hint.category:Category`,
        width: 200,
        // A category for which the event has no label is shown by its raw key, so the cell does
        // not look empty.
        value: ({ invite: { category } }) => category && (categoryLabel(event, category) ?? category),
        filter: { kind: 'CHOICE', choices: categoryChoices(event), canBeEmpty: true },
      },
      {
        id: 'ticket',
        title: $localize`:@@org_admin.tickets.ticket:Ticket`,
        width: 200,
        // `||` falls back to the ticket key for an empty label as well as for a missing one.
        value: ({ invite: { ticket } }) => ticket && (event.ticketLabels.get(ticket) || ticket),
        filter: { kind: 'CHOICE', choices: ticketChoices(event), canBeEmpty: true },
      },
      {
        id: 'course',
        title: $localize`:@@org_admin.tickets.course:Attendance`,
        width: 150,
        value: ({ invite: { course } }) => course && courseLabels[course],
        filter: { kind: 'CHOICE', choices: courseChoices, canBeEmpty: true },
      },
      {
        id: 'isVip',
        title: $localize`:@@org_admin.invite.vip:VIP`,
        width: 120,
        value: ({ invite }) => invite.isVip,
        filter: { kind: 'YES_NO' },
      },
      textColumn('jobTitle', $localize`:@@onboard_lib.step_work.job_title:Job title`),
      textColumn('companyName', $localize`:@@company:Company`),
      textColumn('location', $localize`:@@org_admin.invite.location:Location`),
      textColumn('website', $localize`:@@org_admin.invite.website:Website`),
      textColumn('extId', $localize`:@@org_admin.invite.ext_id:External ID`),
      { ...textColumn('extUserId', $localize`:@@org_admin.invite.ext_user:External ID of the person`), isHidden: true },
      {
        id: 'vendors',
        title: $localize`:@@org_admin.menu.vendors:Exhibitors`,
        width: 200,
        value: ({ vendors }) => vendors,
        // Tells names that are still undefined from an empty list: the latter is known, and means
        // that there are no exhibitors to show.
        isKnown: ({ vendors }) => !!vendors,
        filter: { kind: 'EXHIBITOR' },
      },
      {
        id: 'locale',
        title: $localize`:@@org_admin.invite.locale:Language`,
        width: 100,
        value: ({ invite }) => languages.translated(invite.locale),
        filter: { kind: 'CHOICE', choices: Locale.values.map((it) => ({ value: Locale.toJson(it), label: languages.translated(it) })) },
      },
    ],
  } satisfies AdminTable<InvitationRow, InviteColumn>;
}
