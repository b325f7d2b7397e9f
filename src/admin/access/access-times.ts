import type { ValidationErrors } from '@angular/forms';
import type { Day } from '@core/time/day.api';
import type { GridCondition, GridFilter } from '@repositories/grid/grid-state.api';
import { isParticipant } from '@repositories/org-profile/org-profile-grid.service';
import type { OrganizationFields } from '@repositories/organization/organization.api';
import type { EventSource } from '../frame/console-page';

/** From this day on, holders of a ticket category or members of a participant category get in. */
export interface EarlyAccess {
  readonly day: Day | undefined;
  /** Empty if it does not matter. */
  readonly ticket: string;
  readonly category: string;
}

/** When participants get into an event. */
export interface AccessTimes {
  /** For everybody; undefined if the event is open from the beginning. */
  readonly general: Date | undefined;
  readonly early: readonly EarlyAccess[];
  /** The days begin at midnight in this time zone. Empty for that of the device. */
  readonly zone: string;
}

export function readAccessTimes({ openingDate, timezone }: Pick<EventSource, 'openingDate' | 'timezone'>): AccessTimes {
  const { general, early } = openingDate;
  return { general: general.getTime() ? general : undefined, early, zone: timezone };
}

export function sendAccessTimes({ general, early }: AccessTimes): Pick<OrganizationFields, 'openingDate'> {
  return {
    openingDate: {
      general: general?.getTime() ?? null,
      early: early.flatMap(({ day, ticket, category }) =>
        day ? { day: day.toJson(), ticket: ticket || null, category: category || null } : [],
      ),
    },
  };
}

export function isSameTimes(a: AccessTimes, b: AccessTimes): boolean {
  return JSON.stringify(sendAccessTimes(a)) === JSON.stringify(sendAccessTimes(b));
}

/** What is wrong with the early access. */
export function checkAccessTimes({ general, early, zone }: AccessTimes): ValidationErrors | null {
  const isEarly = ({ day }: EarlyAccess) => !!day && !!general && day.startDate(zone) < general;
  const errors = {
    ...(!early.every(({ ticket, category }) => ticket || category) && { noCategorySelected: true }),
    ...(!early.every(isEarly) && { noValidDateSelected: true }),
  };
  return Object.keys(errors).length ? errors : null;
}

export const afterEnd = $localize`:@@org_admin.access_times.after_end:By then, the event is over.`;

/** Whether the event opens only after it has ended. */
export function isAfterEnd({ general }: AccessTimes, { occurs }: Pick<EventSource, 'occurs'>): boolean {
  return !!general && !occurs.isEmpty() && general >= occurs.end;
}

/** Whether everybody gets in at that time, also visitors without an account. */
export function isOpenAt({ general }: AccessTimes, now: Date): boolean {
  return !general || general <= now;
}

/** The participants who can open the event now, and no longer with the new times. Undefined if there is nobody. Organisers always can. */
export function lockedOut(before: AccessTimes, after: AccessTimes, now: Date): GridFilter | undefined {
  if (isOpenAt(after, now)) return undefined;
  const groups = ({ early, zone }: AccessTimes, operator: 'eq' | 'neq'): readonly GridCondition[] =>
    early
      .filter(({ day }) => day && day.startDate(zone) <= now)
      .flatMap(({ ticket, category }) => [
        ...(ticket ? [{ field: 'ticket', operator, value: ticket }] : []),
        ...(category ? [{ field: 'category', operator, value: category }] : []),
      ]);
  const inside = groups(before, 'eq');
  const wasOpen = isOpenAt(before, now);
  if (!wasOpen && !inside.length) return undefined;
  return {
    logic: 'and',
    filters: [isParticipant, ...(wasOpen ? [] : [{ logic: 'or' as const, filters: inside }]), ...groups(after, 'neq')],
  };
}
