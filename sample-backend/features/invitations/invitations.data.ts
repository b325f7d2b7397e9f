/*
 * Defines the records for invitations, their settings and their queues, and makes the ones a
 * sample world starts with. newInvite fills in the defaults for sample invitations as well as for
 * those added later through the calls. The sample list joins people who have yet to answer with
 * the event's participants, whose invitations count as registered. Settings and queues are made
 * once for each event and carry its id.
 */
import { createHash } from 'node:crypto';
import { searchText } from '../../../src/core/values/search-text';
import type { InviteConfigJson, InviteJson, InviteQueueStatusJson } from '../../../src/repositories/invite/invite.api';
import type { Exhibitor } from '../exhibitors/exhibitors.data';
import { exhibitorRows } from '../exhibitors/exhibitors.rows';
import type { Person } from '../people/people.data';
import { employers } from '../people/people.rows';
import { invitationErrors, invitedRows } from './invitations.rows';

/**
 * The id repeats inviteId, as newInvite sets it, and is the key in the world. The orgId ties the
 * invitation to its event.
 */
export interface Invite extends InviteJson {
  readonly id: string;
  readonly orgId: string;
}

/**
 * Here the id is that of the event, so settings are found by orgId.
 */
export interface InviteConfig extends InviteConfigJson {
  readonly id: string;
}

/** Work on some invitations of an event. */
export interface InviteTask {
  readonly taskId: string;
  readonly operation: InviteQueueStatusJson['pendingOperation'];
  /**
   * The steps of the work, as functions without arguments; whatever a step needs must be bound
   * into it beforehand.
   */
  readonly parts: readonly (() => void)[];
}

export interface InviteQueue {
  readonly id: string;
  /** The first is being carried out. */
  readonly tasks: readonly InviteTask[];
  /** Why the last one has failed. */
  readonly lastError?: string | null;
}

/**
 * The given fields are spread last and win over every default, even where one is explicitly
 * undefined. The code is cut from a hash of inviteId, so the same id gives the same code each
 * time; a hash has 64 hex digits, which limits codeLength.
 */
export function newInvite(fields: Partial<Invite> & Pick<Invite, 'orgId' | 'inviteId' | 'email'>, codeLength = 6): Invite {
  return {
    id: fields.inviteId,
    mtime: 0,
    ...{ firstName: '', lastName: '', status: 'NOT_SEND', course: 'HYBRID', isVip: false, isCheckedIn: false },
    ...{ jobTitle: '', companyName: '', location: '', website: '' },
    ...{ tickets: [], lectures: [], vendors: [], extVendors: [], vendorAdmin: [] },
    personalCode: createHash('sha256').update(fields.inviteId).digest('hex').slice(0, codeLength).toUpperCase(),
    ...fields,
  };
}

/**
 * People in these towns get their invitation in German, the others in English.
 */
const inGerman = ['Elmsund', 'Tessbrück', 'Bremen'];

/** Everybody who takes part in the Sample Expo was invited before, and some people have yet to answer. */
export function makeInvites(people: readonly Person[], exhibitors: readonly Exhibitor[]): readonly Invite[] {
  const orgId = 'expo';
  // The index spreads the variety evenly. Row 0 is a VIP with a business ticket and INV-1204, row
  // 1 a visitor with INV-1211; every third row is business and every ninth a VIP.
  const waiting = invitedRows.map(([name, jobTitle, companyName, status, course], i) => {
    // Only the first two words of a name are used.
    const [firstName = '', lastName = ''] = name.split(' ');
    // Matches the company by its exact English name. Exhibitors found this way also become the
    // invitation's vendors.
    const exhibitor = exhibitors.find((it) => it.orgId === orgId && it.nameSource?.['EN_US'] === companyName);
    // A company listed in employers brings its own category and town. Any other counts as a
    // supplier, with the town of its exhibitor if there is one.
    const [category, location] = employers[companyName] ?? ['supplier', exhibitorRows[exhibitor?.vendorId ?? '']?.town ?? ''];
    return newInvite({
      ...{ orgId, inviteId: `invite${i}`, firstName, lastName, jobTitle, companyName, category, location, status },
      email: `${searchText(firstName)}.${searchText(lastName)}@sample.test`,
      locale: inGerman.includes(location) ? 'DE_DE' : 'EN_US',
      ticket: i % 3 ? 'visitor' : 'business',
      course: course ?? 'HYBRID',
      isVip: i % 9 === 0,
      extId: `INV-${1204 + 7 * i}`,
      vendors: exhibitor ? [exhibitor.vendorId] : [],
      error: invitationErrors[name],
    });
  });
  // One registered invitation for each participant, taking over their tickets, category and
  // language. Only the first hyphen is dropped from the id, so a profile "a-1" becomes
  // "invitea-1". The index counts after the filter, starting at INV-1001.
  const joined = people
    .filter((it) => it.orgId === orgId && it.isParticipant)
    .map(({ profileId, email, firstName, lastName, ...person }, i) => {
      // Invitations hold plain text where people have texts by language, so the English one is
      // taken; a missing text gives undefined.
      const inEnglish = (texts?: Readonly<Record<string, string>> | null) => texts?.['EN_US'];
      return newInvite({
        ...{ orgId, inviteId: `invite-${profileId}`.replace('-', ''), firstName: firstName ?? '', lastName: lastName ?? '' },
        ...{ email: email ?? '', status: 'REGISTERED', ticket: person.tickets?.[0], tickets: person.tickets ?? [] },
        ...{ category: person.category, isVip: !!person.isVip, locale: person.locale as Invite['locale'] },
        jobTitle: inEnglish(person.jobTitleSource),
        companyName: inEnglish(person.companyNameSource),
        location: inEnglish(person.locationSource),
        extId: `INV-${1001 + i}`,
        vendors: exhibitors.filter((it) => it.orgId === orgId && it.staff?.includes(profileId)).map((it) => it.vendorId),
      });
    });
  // The newest are last, as those that are added later.
  return [...waiting, ...joined].reverse();
}

/** By event. */
export function makeInviteConfigs(events: Iterable<string>): readonly InviteConfig[] {
  // With MANUAL, new invitations wait until an organiser sends them.
  return [...events].map((id) => ({
    ...{ id, mtime: 0, attachIcal: true, isAutoBooking: false, isTicketEmbedded: true },
    ...{ sendPolicy: 'MANUAL', linkButton: ['OPEN_EVENT'] },
  }));
}

/**
 * Queues start empty, which the queue call reports as NONE.
 */
export function makeInviteQueues(events: Iterable<string>): readonly InviteQueue[] {
  return [...events].map((id) => ({ id, tasks: [] }));
}
