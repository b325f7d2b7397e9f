/*
 * Checks the calendar files over HTTP by parsing them with ical.js, so what counts is how another
 * program understands them. The tests change sample records through backend.control, fetch a file,
 * and compare times, texts, places and statuses. Addresses for an account come from calendarOf and
 * contain its pass, while the event's own calendar has a fixed address.
 */
import ICAL from 'ical.js';
import { accountApi } from '../../../src/repositories/account/account.api';
import { expect, type SampleBackend, test } from '../../fixtures';

/** The events of a calendar file, as another program reads them. */
function eventsIn(file: string): readonly ICAL.Event[] {
  return new ICAL.Component(ICAL.parse(file)).getAllSubcomponents('vevent').map((it) => new ICAL.Event(it));
}

/**
 * The sv locale writes a time as 2027-01-15 09:00, which is easy to compare. The time zone is
 * fixed so that the result does not depend on the machine.
 */
function inBremen(time: ICAL.Time): string {
  return time.toJSDate().toLocaleString('sv', { timeZone: 'Europe/Berlin', dateStyle: 'short', timeStyle: 'short' });
}

/**
 * Reads the account as its owner, then builds an address without a file name. The tests append
 * mivora.ics for the whole agenda, or an event id for one entry.
 */
async function calendarOf(backend: SampleBackend, name: string): Promise<string> {
  const account = await backend.post(accountApi.read, {}, await backend.as(name));
  if (!account.success) throw new Error(account.reason);
  return `/ical/${account.accountId}/${account.calendarPass}`;
}

// Both starts are 09:00 in Bremen: 08:00 UTC in winter, one hour behind, and 07:00 UTC in summer,
// two hours behind. A fixed offset would fail one of them.
for (const { season, start, times } of [
  { season: 'winter', start: '2027-01-15T08:00Z', times: ['2027-01-15 09:00', '2027-01-15 09:45'] },
  { season: 'summer', start: '2027-07-15T07:00Z', times: ['2027-07-15 09:00', '2027-07-15 09:45'] },
])
  test(`a session is in the calendar at the hour of its event, in ${season}`, async ({ backend, request }) => {
    const period = { start: Date.parse(start), end: Date.parse(start) + 45 * 60_000 };
    await backend.control('change', { kind: 'session', id: 'session7', fields: { period } });
    const [session] = eventsIn(await (await request.get(`${await calendarOf(backend, 'anna')}/session7`)).text());
    expect([session!.startDate, session!.endDate].map(inBremen)).toEqual(times);
  });

test('texts reach another program as they were written, in the language of the account', async ({ backend, request }) => {
  // Semicolon, comma and backslash have a meaning of their own in iCalendar text, so they come
  // back intact only if they are escaped.
  const title = 'Kühlung; Lüftung, Dämmung \\ Öl';
  // Long enough to need folding over several lines, with umlauts that take two bytes each in
  // UTF-8.
  const sentence = 'Für größere Höfe übernehmen vier Städte künftig sämtliche Gebühren. '.repeat(4).trim();
  await backend.control('change', {
    kind: 'session',
    id: 'session7',
    fields: {
      name: { DE_DE: title },
      description: { DE_DE: `<p>${sentence}</p><p>Straße &amp; Hof<br>ab 9 Uhr</p>` },
      descriptionIsMarkdown: false,
    },
  });
  const address = `${await calendarOf(backend, 'ben')}/session7`;
  const file = await (await request.get(address)).text();
  const [session] = eventsIn(file);
  expect(session).toMatchObject({ summary: title, description: `${sentence}\n\nStraße & Hof\nab 9 Uhr` });
  expect(session!.location).toContain('Hafenhalle, Bremen');
  // A line may have 75 bytes, not characters. Exactly 75 shows that no line exceeds the limit and
  // that folding makes full use of it.
  expect(Math.max(...file.split('\r\n').map((line) => Buffer.byteLength(line)))).toBe(75);

  // A second fetch must give the same UID, or programs would add a copy instead of replacing the
  // entry.
  const [again] = eventsIn(await (await request.get(address)).text());
  expect(again!.uid).toBe(session!.uid);
});

test("only the account's own secret opens its calendar, which has its sessions and meetings", async ({ backend, request }) => {
  const [anna, olga] = [await calendarOf(backend, 'anna'), await calendarOf(backend, 'olga')];
  const events = eventsIn(await (await request.get(`${anna}/mivora.ics`)).text());
  const titles = events.map(({ summary }) => summary);
  expect(titles).toEqual(expect.arrayContaining(['Build a kerb plan in ninety minutes', 'Coffee at the loading dock']));
  expect(titles).not.toContain('Dinner by the harbour'); // its time is not decided
  const statuses = new Map(events.map((it) => [it.summary, it.component.getFirstPropertyValue('status')]));
  expect([statuses.get('Coffee at the loading dock'), statuses.get('Two empty depots')]).toEqual(['TENTATIVE', 'CONFIRMED']);
  const atSpot = events.find(({ summary }) => summary === 'Anna Wintermoor – Sam Kilbride');
  expect(atSpot?.location).toBe('Rope loft, for quiet talks, Harbour Hall, Bremen');

  await backend.control('change', { kind: 'meeting', id: 'meeting3', fields: { eventType: 'EventType.BOOTH' } });
  const [atBooth] = eventsIn(await (await request.get(`${await calendarOf(backend, 'sam')}/meeting3`)).text());
  expect(atBooth?.location).toBe('Hall 1, A10, Harbour Hall, Bremen');
  // Nobody else comes any more.
  await backend.control('change', { kind: 'meeting', id: 'meeting4', fields: { rsvp: { person2: 'NO' } } });
  const [refused] = eventsIn(await (await request.get(`${anna}/meeting4`)).text());
  expect(refused?.component.getFirstPropertyValue('status')).toBe('CANCELLED');

  const statusOf = async (address: string) => (await request.get(address)).status();
  expect(await statusOf(`${anna}/meeting0`)).toBe(200);
  expect(await statusOf(`${olga}/meeting0`)).toBe(403);
  // Anna's account with Olga's pass. A wrong pass looks like a missing calendar, whereas Olga's
  // own pass on a meeting that she may not see gives 403.
  expect(await statusOf(`${olga.replace('olga', 'anna')}/meeting0`)).toBe(404);
});

test('an event has a calendar of its public programme, which an invitation opens if the event is closed', async ({ backend, request }) => {
  const address = '/api/v1/org/ical/expo/DE_DE';
  const titles = eventsIn(await (await request.get(address)).text()).map(({ summary }) => summary);
  expect(titles).toContain('Kühlketten, warme Städte');
  expect(titles).not.toContain('Mittagstisch: das erste Jahr in einer neuen Stadt'); // by invitation

  await backend.control('change', { kind: 'event', id: 'expo', fields: { isPublic: false } });
  const statusOf = async (query: string, headers = {}) => (await request.get(address + query, { headers })).status();
  expect(await statusOf('')).toBe(403);
  expect(await statusOf('', await backend.as('anna'))).toBe(200);
  // The redirect is not followed, since the invitation is the last segment of its location header.
  const invitation = (await request.get('/join/EXPO', { maxRedirects: 0 })).headers()['location']!.split('/').at(-1);
  expect(await statusOf(`?hyperlink=${invitation}`)).toBe(200);
  expect(await statusOf('?hyperlink=made-up')).not.toBe(200);
});
