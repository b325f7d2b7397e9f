/*
 * Puts the time since a form was edited into words and offers filters for the same ages. Both
 * sides share `yearBefore` and the labels for "never" and "over a year", so that a row's text and
 * the filter that finds it agree. Ages below a day are exact spans of time, longer ones go by
 * calendar days.
 */
import { Day } from '@core/time/day.api';
import type { GridOperator } from '@repositories/grid/grid-state.api';
import { differenceInMinutes, subHours, subMinutes } from 'date-fns';
import type { FilterChoice } from '../../table/admin-table';

const never = $localize`:@@org_admin.vendors.form.never:Never`;
const yearsAgo = $localize`:@@org_admin.vendors.form.years_ago:> 1 y ago`;

/**
 * From 16 June at 10:30, 7 days lead to the start of 9 June, whatever the hour.
 */
const daysBefore = (now: Date, days: number) => Day.makeFutureDay(Day.fromDate(now), -days).startDate();
const yearBefore = (now: Date) => Day.fromDate(now).monthsLater(-12).startDate();

/** How long ago an exhibitor's page was edited by its link, if ever. */
export function formAge(mtime: Date | undefined, now: Date): string {
  // Catches a missing time as well as time 0.
  if (!mtime?.getTime()) return never;
  // A time slightly ahead of `now` would give negative minutes; it shows as 0.
  const minutes = Math.max(0, differenceInMinutes(now, mtime));
  const hours = Math.floor(minutes / 60);
  if (hours < 1) return $localize`:@@org_admin.vendors.form.minutes_ago:${minutes}:minutes: min ago`;
  if (hours < 24) return $localize`:@@org_admin.vendors.form.hours_ago:${hours}:hours: h ago`;
  if (mtime <= yearBefore(now)) return yearsAgo;
  // Counts calendar days, not spans of 24 hours: seen on 16 June at 10:30, an edit on 14 June at
  // 23:00 is 35 hours old but reads 2 days.
  return $localize`:@@org_admin.vendors.form.days_ago:${Day.fromDate(now).daysSince(Day.fromDate(mtime))}:days: d ago`;
}

const periods: readonly (readonly [label: string, start: (now: Date) => Date])[] = [
  [$localize`:@@org_admin.vendors.form.minutes_10:< 10 min ago`, (now) => subMinutes(now, 10)],
  [$localize`:@@org_admin.vendors.form.minutes_30:< 30 min ago`, (now) => subMinutes(now, 30)],
  [$localize`:@@org_admin.vendors.form.minutes_60:< 60 min ago`, (now) => subMinutes(now, 60)],
  [$localize`:@@org_admin.vendors.form.hours_12:< 12 h ago`, (now) => subHours(now, 12)],
  [$localize`:@@org_admin.vendors.form.hours_24:< 1 d ago`, (now) => subHours(now, 24)],
  [$localize`:@@org_admin.vendors.form.days_7:< 7 d ago`, (now) => daysBefore(now, 7)],
  [$localize`:@@org_admin.vendors.form.days_30:< 30 d ago`, (now) => daysBefore(now, 30)],
  [$localize`:@@org_admin.vendors.form.days_180:< 180 d ago`, (now) => daysBefore(now, 180)],
  [$localize`:@@org_admin.vendors.form.year:< 1 y ago`, yearBefore],
];

/** Filters by that age. The backend compares times in milliseconds; 0 stands for never. */
export function formAgeChoices(field: string, now: () => Date): readonly FilterChoice[] {
  const compare = (operator: GridOperator, value: number) => ({ field, operator, value });
  return [
    ...periods.map(([label, start]) => ({ label, condition: () => compare('gt', start(now()).getTime()) })),
    {
      label: yearsAgo,
      // Without the lower bound, pages that were never edited, stored as 0, would count as over a
      // year old.
      condition: () => ({ logic: 'and', filters: [compare('gt', 0), compare('lte', yearBefore(now()).getTime())] }),
    },
    { label: never, value: 0 },
  ];
}
