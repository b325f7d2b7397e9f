/*
 * Checks how owners, meeting lengths and form fields of a spot are worked out, and how the table
 * loads a long list. The first tests call the plain functions with fixed times. The others run the
 * real form and the real service, the latter against a store whose answers are made up here.
 */
import { TestBed } from '@angular/core/testing';
import { RecordForm } from '@core/forms/record-form';
import { TranslatedText } from '@core/locale/translated-text.api';
import { provideStoreWith } from '@core/store/entity-store.testing';
import { PeriodCollection, TimedPeriod } from '@core/time/period.api';
import { MINUTE } from '@core/time/time-units';
import { firstPage } from '@repositories/grid/grid-state.api';
import { SpotService } from '@repositories/spot/spot.service';
import type { TablePage } from '../../table/admin-table';
import { inMemory } from '../../table/table-rows';
import { type EditedOwner, newSpot, nextOwner, spotFields, withOfferedDuration } from './spot-fields';
import { spotsTable } from './spots.table';

const ten = Date.parse('2026-06-16T10:00+02:00');
/**
 * The 30 seconds are there on purpose: they show that a start taken from the clock is rounded down
 * to the minute.
 */
const now = new Date('2026-06-01T08:15:30Z');
/**
 * Minutes after ten as the JSON of a period, in milliseconds.
 */
const range = (from: number, to: number) => ({ start: ten + from * MINUTE, end: ten + to * MINUTE });
const event = { orgId: 'expo', occurs: new PeriodCollection([TimedPeriod.fromStartDate(new Date(ten), 480)]) };
/**
 * An event without any period, so `nextOwner` has to take the clock.
 */
const later = { ...event, occurs: new PeriodCollection([]) };

it('owners follow each other, twenty minutes each, from the start of the event on', () => {
  const owners: EditedOwner[] = [];
  for (let i = 0; i < 3; i++) owners.push(nextOwner(event, owners, now));
  expect(owners.map(({ time }) => time.toJson())).toEqual([range(0, 20), range(20, 40), range(40, 60)]);
  expect(nextOwner(later, [], now).time.start).toEqual(new Date('2026-06-01T08:15Z'));

  // A new owner never gets the key of one that is still there.
  const [first, , last] = owners;
  // The keys 0 and 2 are left, so the new one is 3. Counting the owners would give 2, which is
  // taken.
  const keys = [first!, last!, nextOwner(event, [first!, last!], now)].map(({ key }) => key);
  expect(new Set(keys).size).toBe(3);
});

it('the length that was chosen last is the usual one', () => {
  // 60 comes first although it is the longest: the order is that of choice, not of size.
  expect(withOfferedDuration([30, 15], 60, true)).toEqual([60, 30, 15]);
  expect(withOfferedDuration([60, 30, 15], 30, false)).toEqual([60, 15]);
});

it('a new spot is sent whole, and a change keeps the people who hold the spot', () => {
  const form = new RecordForm(spotFields, newSpot);
  const name = TranslatedText.fromJson({ EN_US: 'Pier' });
  // Both required fields, name and priority, are still empty.
  expect(form.group.valid).toBe(false);
  form.group.patchValue({ name, priority: 3 });
  // Empty numbers are sent as null, not left out.
  expect([form.group.valid, form.all()]).toEqual([true, { name: { EN_US: 'Pier' }, priority: 3, capacity: null, limit: null, owners: [] }]);

  const owner = { orgId: 'expo', vendors: ['quayline'], profiles: ['anna'], isVip: false, durations: [] };
  // Stored owners have no `key`; the form adds it when it reads them.
  const stored = { ...newSpot, nameSource: name, priority: 3, owners: [{ ...owner, time: TimedPeriod.fromJson(range(0, 20)) }] };
  form.follow(stored);
  // Following a stored spot with the same values leaves nothing to send.
  expect(form.changes()).toEqual({});
  // Key 0 is what the form gave the first owner. Only `owners` is sent, without the key, and
  // `anna` is still among the profiles.
  form.group.patchValue({ owners: [{ ...stored.owners[0], key: 0, vendors: ['quayline', 'tern'] }] });
  expect(form.changes()).toEqual({ owners: [{ ...owner, vendors: ['quayline', 'tern'], time: range(0, 20) }] });
});

it('600 spots come in three requests, with their numbers to choose from', () => {
  // The priorities run from 0 to 10. Only the first spot has the capacity 0, which has to show up
  // as `None` below.
  const spots = Array.from({ length: 600 }, (_, i) => ({
    spotId: `${i}`,
    mtime: 1,
    name: `Table ${i}`,
    priority: i % 11,
    capacity: i && 2,
  }));
  const sent: object[] = [];
  const answer = (_: object, request: { readonly cursor?: string | null; readonly limit?: number }) => {
    sent.push(request);
    // The first request has a null cursor and starts at 0. The third starts at 500, gets the last
    // 100 spots, and `more` is false because 750 is not below 600.
    const [from, limit] = [Number(request.cursor ?? 0), request.limit!];
    return { success: true, models: spots.slice(from, from + limit), more: from + limit < 600, cursor: `${from + limit}` };
  };
  TestBed.configureTestingModule({ providers: provideStoreWith(answer) });
  let page: TablePage<unknown> | undefined;
  // Nothing is awaited before the checks, so all answers have to arrive during `subscribe`.
  inMemory(TestBed.inject(SpotService).list('expo', true), spotsTable)(firstPage).subscribe((it) => (page = it));
  expect(sent).toEqual([null, '250', '500'].map((cursor) => ({ orgId: 'expo', limit: 250, cursor })));
  expect(page).toMatchObject({ status: 'READY', total: 600 });
  const labels = page?.status === 'READY' ? page.labels : undefined;
  // The labels are in the order of text, which puts 10 between 1 and 2.
  expect(labels?.get('priority')).toEqual(['0', '1', '10', '2', '3', '4', '5', '6', '7', '8', '9']);
  expect(labels?.get('capacity')).toEqual(['2', 'None']);
});
