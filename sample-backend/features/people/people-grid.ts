/*
 * Tells the generic grid how to read a person: fields gives the value of each column, and labels
 * gives the readable text for columns whose values are ids. Both share one index of exhibitors by
 * staff member, built before the page is made. The filtering, sorting and paging are left to
 * gridPageOf, which gets all people of the event.
 */
import type { GridState } from '../../../src/repositories/grid/grid-state.api';
import type { PersonColumn } from '../../../src/repositories/org-profile/org-profile-grid.api';
import { recordsIn } from '../../records/entities';
import { type GridFields, gridPageOf } from '../../records/grid';
import { translate } from '../../records/present';
import type { Caller } from '../../server/protocol';
import { labelFields } from '../events/event-labels';
import type { Exhibitor } from '../exhibitors/exhibitors.data';
import { averageRating } from '../../records/average-rating';
import type { Person } from './people.data';

/** A page of the organisers' tables of people and speakers. */
export function peopleGrid(caller: Caller, orgId: string, state: GridState) {
  const say = translate(caller, orgId);
  // Maps a profile id to the exhibitors whose staff it belongs to. Built once, it saves a search
  // through all exhibitors for each person. Somebody on the staff of two exhibitors gets a list of
  // both.
  const exhibitors = new Map<string, readonly Exhibitor[]>();
  for (const exhibitor of recordsIn(caller.world.exhibitor, orgId))
    for (const id of exhibitor.staff ?? []) exhibitors.set(id, [...(exhibitors.get(id) ?? []), exhibitor]);
  const fields: GridFields<Person, PersonColumn> = {
    // The double negation makes a missing flag count as false, so that the column has two values
    // and not three. The same goes for the other flags.
    isParticipant: (it) => !!it.isParticipant,
    isSpeaker: (it) => !!it.isSpeaker,
    isPublished: (it) => !!it.isPublished,
    isHighlight: (it) => !!it.isHighlight,
    isRegistered: (it) => !!it.isRegistered,
    isFirstRun: (it) => !!it.isFirstRun,
    // The optional chain leaves the cell without a value where there is no average, which keeps an
    // unrated person apart from one who was rated 0.
    rating: (it) => averageRating(Object.values(it.ratings ?? {}))?.score,
    firstName: (it) => it.firstName,
    lastName: (it) => it.lastName,
    email: (it) => it.email,
    category: (it) => it.category,
    ticket: (it) => it.tickets,
    isVip: (it) => !!it.isVip,
    // Job, company and location are stored as texts by language, so the column works on the
    // translated text.
    jobTitle: (it) => say(it.jobTitleSource),
    companyName: (it) => say(it.companyNameSource),
    location: (it) => say(it.locationSource),
    website: (it) => it.website,
    extId: (it) => it.extId,
    // Gives ids, for which labels below has the names. It is undefined for people who belong to no
    // exhibitor.
    vendors: ({ profileId }) => exhibitors.get(profileId)?.map((it) => it.vendorId),
    locale: (it) => it.locale,
  };
  const labels: GridFields<Person> = {
    ...labelFields(caller, orgId),
    // Stands after the spread, so it takes precedence over a label of the same name from there. It
    // lists the exhibitors in the same order as the ids above.
    vendors: ({ profileId }) => exhibitors.get(profileId)?.map((it) => say(it.nameSource)),
  };
  return gridPageOf(recordsIn(caller.world.person, orgId), state, fields, labels);
}
