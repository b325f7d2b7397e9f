/*
 * Produces the two spreadsheets an exhibitor can download: its leads and its visitors. Both first
 * pass `administered`, so an edit link alone is refused, and then gather profile ids that `people`
 * turns into rows. Only the aggregated visitor list skips that step, as its rows are days and not
 * persons.
 */
import type { LeadListOptions, VisitorListOptions } from '../../../src/core/files/vendor-export.api';
import { MINUTE } from '../../../src/core/time/time-units';
import type { Columns } from '../../records/columns';
import { present } from '../../records/present';
import { type Caller, refuse } from '../../server/protocol';
import type { Export } from '../exports/exports';
import { spreadsheet } from '../exports/spreadsheet';
import type { Person } from '../people/people.data';
import { personId } from '../../records/event-access';
import { administered } from './exhibitor-access';
import { chatLeadsOf, leadsOf, visitorsByDay, visitorsOf } from './visitors';

/** Who may be contacted. With `chat`, those who have written to the exhibitor, and got an answer by the given member of its staff. */
export const leadList: Export<LeadListOptions> = (caller, orgId, { vendorId = '', profileId, chat, profile }, format) => {
  const exhibitor = administered(caller, orgId, vendorId);
  const written = chat ? chatLeadsOf(caller.world, exhibitor, profileId) : [];
  // The two sources add up and do not narrow each other. Somebody found in both gets one row, and
  // with neither option the list has no people.
  const asked = profile ? leadsOf(exhibitor) : [];
  return spreadsheet(caller, 'leads', people(caller, orgId, [...asked, ...written]), contactColumns, format);
};

export const visitorList: Export<VisitorListOptions> = (caller, orgId, { vendorId = '', type }, format) => {
  const exhibitor = administered(caller, orgId, vendorId);
  const { isAggregatedAnalyticsEnabled, isPersonalizedAnalyticsEnabled } = exhibitor.quota?.dashboardV2 ?? {};
  // Each kind of list has its own switch in the package. Without a quota or dashboard settings
  // both switches are undefined, so both lists are refused.
  if (type === 'AGGREGATED' ? !isAggregatedAnalyticsEnabled : !isPersonalizedAnalyticsEnabled) throw refuse('FORBIDDEN');
  if (type === 'AGGREGATED') {
    const columns = { Day: ({ day }) => day.toString(), Visitors: ({ visitors }) => visitors } satisfies Columns<Visits>;
    return spreadsheet(caller, 'visitors', visitorsByDay(caller.world, exhibitor), columns, format);
  }
  // Visitors without a profile id are left out here, since they cannot be named.
  const durations = new Map(visitorsOf(caller.world, exhibitor).flatMap((it) => (it.profileId ? [[it.profileId, it.totalDuration]] : [])));
  // Rounds down to whole minutes: 1.9 minutes become 1, and less than one becomes 0. The lookup
  // succeeds because the rows are fetched by the keys of `durations`.
  const minutes = ({ profileId }: Person) => Math.floor(durations.get(profileId)! / MINUTE);
  return spreadsheet(caller, 'visitors', people(caller, orgId, [...durations.keys()]), { ...nameColumns, Minutes: minutes }, format);
};

type Visits = ReturnType<typeof visitorsByDay>[number];

const nameColumns: Columns<Person> = {
  'First name': ({ firstName }) => firstName,
  'Last name': ({ lastName }) => lastName,
  'Job title': ({ jobTitle }) => jobTitle,
  Company: ({ companyName }) => companyName,
};
/**
 * Only the lead list gives e-mail addresses; the visitor list uses `nameColumns` and its minutes.
 */
const contactColumns: Columns<Person> = { ...nameColumns, 'E-mail': ({ email }) => email };

/**
 * Keeps the first occurrence of each id, in the given order. Ids without a person in this event
 * are dropped silently, so there can be fewer rows than ids.
 */
function people(caller: Caller, orgId: string, profileIds: readonly string[]): readonly Person[] {
  return [...new Set(profileIds)].flatMap((profileId) => {
    const person = caller.world.person.get(personId(orgId, profileId));
    return person ? present(person, caller, false) : [];
  });
}
