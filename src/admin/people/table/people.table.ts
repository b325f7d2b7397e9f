/*
 * Builds the column definitions of two tables over the same kind of row, one for everybody in an
 * event and one for speakers. Both first call the same function, which makes a fresh record of
 * columns for the event, and then pick from that record by key, hiding or widening some on the
 * way. Labels and choices that come from the event are partly read while the record is built, so a
 * table has to be built again when the event changes. Cells are computed later from a PersonRow,
 * parts of which can still be undefined while other records load.
 */
import { Locale } from '@core/locale/locale.api';
import type { LocaleNameService } from '@core/locale/locale-name.service';
import type { PersonColumn } from '@repositories/org-profile/org-profile-grid.api';
import type { OrgProfileSource } from '@repositories/org-profile/org-profile.service';
import { categoryLabel } from '@repositories/organization/category-label';
import { categoryChoices, ticketChoices } from '../../card/event-choices';
import type { EventSource } from '../../frame/console-page';
import type { AdminTable, TableColumn } from '../../table/admin-table';
import { averageStars } from '../../table/average-stars';
import type { PersonRow } from './person-rows';

type Column = TableColumn<PersonRow, PersonColumn>;
type Names = Pick<LocaleNameService, 'availableFrontend' | 'translated'>;
/**
 * Maps each field of a person to its own name if its type fits V and to never if not, then joins
 * the results. A text field given to flag, or a boolean given to text, therefore fails to compile.
 */
type Key<V> = { readonly [K in keyof OrgProfileSource]: OrgProfileSource[K] extends V ? K : never }[keyof OrgProfileSource] & PersonColumn;

function flag(id: Key<boolean>, title: string): Column {
  return { id, title, width: 100, value: ({ person }) => person[id], filter: { kind: 'YES_NO' } };
}

function text(id: Key<string | undefined>, title: string): Column {
  return { id, title, width: 200, value: ({ person }) => person[id], filter: { kind: 'TEXT' } };
}

/** The event has the names of the kinds of tickets, and of the categories of participants. */
function columnsOf(event: EventSource, names: Names) {
  // The satisfies at the end checks the entries as columns but keeps the exact keys. Typed as a
  // Partial record instead, it.rating could be undefined and the tables below would not compile.
  return {
    isParticipant: flag('isParticipant', $localize`:@@org_admin.people.participant:Participant`),
    isSpeaker: flag('isSpeaker', $localize`:@@lecture_participant_lib.role.speaker:Speaker`),
    isPublished: flag('isPublished', $localize`:@@org_admin.vendors.status.published:Published`),
    isHighlight: flag('isHighlight', $localize`:@@org_admin.people.highlight:Highlight`),
    isRegistered: flag('isRegistered', $localize`:@@org_admin.people.registered:Registered`),
    isFirstRun: flag('isFirstRun', $localize`:@@org_admin.people.first_run:Not set up`),
    isVip: flag('isVip', $localize`:@@org_admin.ticket_category.vip:VIP`),
    firstName: text('firstName', $localize`:@@first_name:First name`),
    lastName: { ...text('lastName', $localize`:@@last_name:Last name`), isTitle: true },
    jobTitle: text('jobTitle', $localize`:@@onboard_lib.step_work.job_title:Job title`),
    companyName: text('companyName', $localize`:@@company:Company`),
    location: text('location', $localize`:@@org_admin.people.location:Location`),
    website: text('website', $localize`:@@onboard_lib.step_social.website:Website`),
    extId: text('extId', $localize`:@@org_admin.rooms.external_id:External ID`),
    email: {
      id: 'email',
      title: $localize`:@@org_admin.tickets.email:Email`,
      width: 260,
      value: ({ email }) => email,
      // An empty string counts as known: it stands for a person without an address, while
      // undefined means that the contact record is still awaited.
      isKnown: ({ email }) => email !== undefined,
      filter: { kind: 'TEXT' },
    },
    rating: {
      id: 'rating',
      title: $localize`:@@org_admin.people.rating:Rating`,
      width: 100,
      value: ({ person }) => person.rating.pub?.score,
      // The value is the bare score, whereas the text is made from the whole rating. Without
      // rating.pub the value is undefined and the text empty.
      text: ({ person: { rating } }) => (rating.pub ? averageStars(rating.pub) : ''),
    },
    category: {
      id: 'category',
      title: $localize`:@@participant_lib.hint.category:Category`,
      width: 200,
      // An unset category is passed on without a lookup. One that the event has no label for shows
      // its raw value.
      value: ({ person: { category } }) => category && (categoryLabel(event, category) ?? category),
      filter: { kind: 'CHOICE', choices: categoryChoices(event), canBeEmpty: true },
    },
    ticket: {
      id: 'ticket',
      title: $localize`:@@org_admin.tickets.ticket:Ticket`,
      width: 200,
      // With || an empty label falls back to the ticket's own id too, not just a missing one.
      value: ({ person }) => person.tickets.map((it) => event.ticketLabels.get(it) || it),
      filter: { kind: 'CHOICE', choices: ticketChoices(event), canBeEmpty: true },
    },
    vendors: {
      id: 'vendors',
      title: $localize`:@@org_admin.menu.vendors:Exhibitors`,
      width: 200,
      value: ({ vendors }) => vendors,
      // An empty list is truthy and so counts as known: the person works for no exhibitor.
      isKnown: ({ vendors }) => !!vendors,
      filter: { kind: 'EXHIBITOR' },
    },
    locale: {
      id: 'locale',
      title: $localize`:@@language:Language`,
      width: 100,
      // The cell holds the translated name, and the filter labels its choices through the same
      // call, so both read alike. The filter's values are locale names instead.
      value: ({ person }) => names.translated(person.locale),
      filter: {
        kind: 'CHOICE',
        choices: names.availableFrontend().map((it) => ({ value: Locale.getName(it), label: names.translated(it) })),
      },
    },
  } satisfies Partial<Record<PersonColumn, Column>>;
}

const common = { rowId: ({ person }: PersonRow) => person.profileId, isSelectable: true };

/** Everybody in an event. */
export function peopleTable(event: EventSource, names: Names): AdminTable<PersonRow, PersonColumn> {
  const it = columnsOf(event, names);
  return {
    ...common,
    key: 'PERSON',
    columns: [
      ...[it.isParticipant, it.isSpeaker, it.isRegistered, it.isFirstRun, it.firstName, it.lastName, it.email, it.category, it.ticket],
      ...[{ ...it.isVip, width: 120 }, it.jobTitle, it.companyName, it.location, it.website, it.extId, it.vendors, it.locale],
    ],
  };
}

/** The same for speakers, who are rated in some events. */
export function speakersTable(event: EventSource, names: Names): AdminTable<PersonRow, PersonColumn> {
  const it = columnsOf(event, names);
  // Copies the columns rather than changing them, so the record keeps its own entries as they
  // were.
  const hidden = (...columns: readonly Column[]) => columns.map((column) => ({ ...column, isHidden: true }));
  // Without speaker ratings an empty array is spread, which leaves no gap among the columns.
  // Category and isParticipant are not offered here.
  return {
    ...common,
    key: 'SPEAKER',
    columns: [
      ...hidden(it.isPublished),
      ...(event.isSpeakerRatingEnabled ? [it.rating] : []),
      it.isHighlight,
      ...hidden(it.isFirstRun, it.isRegistered),
      ...[it.firstName, it.lastName, it.email],
      ...hidden(it.jobTitle, it.companyName, it.location, it.website, it.ticket, it.isVip, it.vendors, it.extId, it.locale),
    ],
  };
}
