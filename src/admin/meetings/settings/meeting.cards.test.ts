/*
 * Checks the settings cards for meetings with exhibitors and for networking: what a form built
 * from a card sends, which controls it offers, and which booked meetings a change leaves behind.
 * `eventOf` makes an event in which both kinds of meetings have the same config, and `formOf` puts
 * a card's form on top of it. Most tests patch the form and compare `changes()`, which shows both
 * what is sent and that nothing else is. The last one calls the `losses` of a card directly with a
 * change made by hand.
 */
import { TestBed } from '@angular/core/testing';
import { RecordForm } from '@core/forms/record-form';
import { TranslatedText } from '@core/locale/translated-text.api';
import { TimedPeriod } from '@core/time/period.api';
import { MINUTE } from '@core/time/time-units';
import { readOrganizationSource } from '@repositories/organization/organization-model';
import type { OrganizationJson } from '@repositories/organization/organization.api';
import { MeetingsAheadService } from '@repositories/spot/meetings-ahead.service';
import type { CardChange } from '../../card/settings-card';
import type { EventSource } from '../../frame/console-page';
import { networkingCards, onSiteCard, virtualCard } from './meeting.cards';

/**
 * Months count from zero in `Date.UTC`, so this is 16 June, 8:00 to 15:00.
 */
const [start, end] = [Date.UTC(2026, 5, 16, 8), Date.UTC(2026, 5, 16, 15)];
/**
 * A meeting of 20 minutes and a break of 10 put a slot at every half hour: 0, 30, 60 minutes after
 * the start and so on. The counts in the last test rest on this.
 */
const config = {
  ...{ duration: 20, pad: 10, defaultSlots: 1, autoConfirm: true, isAnswerRequired: false, questionSource: { EN_US: 'Why?' } },
  ...{ times: [{ start, end }], ticketsWhitelist: ['day'] },
};
const eventOf = (own: Partial<OrganizationJson> = {}) =>
  readOrganizationSource(
    { orgId: 'expo', mtime: 1, nameSource: {}, eventBoothConfig: config, eventPhoneBoothConfig: config, tickets: ['day', 'vip'], ...own },
    'expo',
  ) as unknown as EventSource;

function formOf(card: typeof onSiteCard, event = eventOf()) {
  const form = new RecordForm(card.fields, event);
  // The values are not used; the form just needs a subscriber to `edits`.
  form.edits.subscribe();
  return form;
}

// `partnersDeactivate` is the reverse of what is stored, so switching it on sends `autoConfirm:
// false`. The times differ by one millisecond, which already has to count as a change.
it.each<[string, Record<string, unknown>, object]>([
  ['the tickets', { tickets: new Set(['vip']) }, { ticketsWhitelist: ['vip'] }],
  ['that exhibitors confirm', { partnersDeactivate: true }, { autoConfirm: false }],
  [
    'the length and the question',
    { duration: 45, question: TranslatedText.fromJson({ EN_US: 'Who?' }) },
    { duration: 45, question: { EN_US: 'Who?' } },
  ],
  ['the times', { times: [TimedPeriod.fromDates(new Date(start), new Date(end + 1))] }, { times: [{ start, end: end + 1 }] }],
])('a card changes %s for its own kind of meetings, and nothing else', (_, entered, sent) => {
  for (const [card, kind] of [
    [onSiteCard, 'eventBoothConfig'],
    [virtualCard, 'eventPhoneBoothConfig'],
  ] as const) {
    const form = formOf(card);
    form.group.patchValue(entered);
    // The key is the config of the card's own kind. The other kind holds equal values, so a mix-up
    // would show here.
    expect([form.group.valid, form.changes()]).toEqual([true, { [kind]: sent }]);
    form.reset();
    expect(form.group.dirty).toBe(false);
  }
});

// Of each field, the values just outside its range come first, then both ends of the range, which
// are still allowed.
it.each([
  ['duration', [0, 61], [1, 60]],
  ['pad', [-1, 61], [0, 60]],
  ['defaultSlots', [0, 51], [1, 50]],
])('%s has its limits', (name, refused, accepted) => {
  const form = formOf(onSiteCard);
  const isValid = (value: number) => {
    form.group.patchValue({ [name]: value });
    return form.group.valid;
  };
  expect([...refused.map(isValid), ...accepted.map(isValid)]).toEqual([false, false, true, true]);
});

it('what the backend has locked stays, and the rest can be changed', () => {
  const form = formOf(onSiteCard, eventOf({ eventBoothConfig: { ...config, isConfigLocked: true } }));
  // A field that is not shown has a disabled control, so the enabled ones are what the page
  // offers.
  const shown = Object.entries(form.group.controls).flatMap(([name, it]) => (it.enabled ? name : []));
  expect(shown).toEqual(expect.arrayContaining(['durationLocked', 'padLocked', 'defaultSlotsLocked', 'question']));
  // The length is patched as well, but its control is disabled under the lock and stays out of the
  // changes.
  form.group.patchValue({ duration: 45, isAnswerRequired: true });
  expect(form.changes()).toEqual({ eventBoothConfig: { isAnswerRequired: true } });
});

it('an event without tickets and categories of exhibitors offers neither', () => {
  const { controls } = formOf(virtualCard, eventOf({ tickets: [] })).group;
  expect([controls['tickets']!.enabled, controls['vendorRoles']!.enabled]).toEqual([false, false]);
});

it('of the categories that take meetings, only the list that was changed is sent', () => {
  const form = formOf(onSiteCard, eventOf({ sponsorOrder: ['gold'], sponsorLabels: { gold: 'Gold' } }));
  // The list of exhibitors is empty before and after, so it must not be sent along with the
  // sponsors.
  form.group.patchValue({ vendorRoles: { sponsors: ['gold'], exhibitors: [] } });
  expect(form.changes()).toEqual({ eventBoothConfig: { sponsorsWhitelist: ['gold'] } });
});

it('the times of meetings on site and in video calls are changed apart from each other', () => {
  const periods = [TimedPeriod.fromDates(new Date(start), new Date(end))];
  const sent = networkingCards.map((card) => {
    const form = formOf(card);
    form.group.patchValue({ times: periods });
    return form.changes();
  });
  // The times on site lie at the top level of the organization, those of video calls one level
  // down in `phones`.
  expect(sent).toEqual([{ networking: [{ start, end }] }, { phones: { networking: [{ start, end }] } }]);
});

// With 15 minutes, slots start every 25, so the meetings at 0 and 30 both fall out. Without a
// break they start every 20: 0 stays and 30 falls out. From 25 back to 20, neither was allowed
// before, so none counts. In the last case the slots of 25 minutes fit no meeting either, but the
// one at 0 was within the times and no longer is.
it.each([
  ['shorter than before', { duration: 20 }, { duration: 15 }, 2],
  ['after a mistake, as they were', { duration: 25 }, { duration: 20 }, 0],
  ['with another break', {}, { pad: 0 }, 1],
  ['later', {}, { times: [TimedPeriod.fromDates(new Date(start + 30 * MINUTE), new Date(end))] }, 1],
  ['later, after another length', { duration: 25 }, { times: [TimedPeriod.fromDates(new Date(start + 30 * MINUTE), new Date(end))] }, 1],
])('counts the meetings that new rules no longer allow: %s', async (_, before, after, count) => {
  // Two by the rules of the event, and one that was an exception already.
  const meetings = [0, 30, 65].map((minutes) => TimedPeriod.fromStartDate(new Date(start + minutes * MINUTE), 20));
  TestBed.configureTestingModule({ providers: [{ provide: MeetingsAheadService, useValue: { times: async () => meetings } }] });
  // `losses` injects its service when it is called; the function it returns can then run anywhere.
  const describe = TestBed.runInInjectionContext(() => onSiteCard.losses!());
  const stored = { ...formOf(onSiteCard).values, ...before };
  const change: CardChange = {
    from: eventOf(),
    stored,
    values: { ...stored, ...after },
    // Has to agree with `after`, since the card asks this before it looks at the values.
    isChanged: (name: string) => name in after,
    isOff: () => false,
    labelOf: String,
  };
  // The first text is the count of meetings. A second one, about times opened earlier, may follow
  // and is left aside. An empty text means there is nothing to tell.
  const [text] = await Promise.all(describe(change));
  expect(text).toEqual(count ? expect.stringContaining(`do not fit this: ${count}.`) : '');
});
