/*
 * Checks, through the sample backend's own calls, what exhibitors learn about their visitors and
 * what visitors may give to exhibitors. The tests act as named people: vera administers
 * exhibitor0, olga organises the event, and anna and ben take part in it. Most tests read a figure
 * or list, let somebody act, and read it again, so they compare with what was there before rather
 * than with fixed totals. Refusals are tested beside the allowed cases, as a reason in a reply or
 * as a status of a download.
 */
import type { APIRequestContext } from '@playwright/test';
import { analyticsApi, type ViewJson } from '../../../src/core/analytics/analytics.api';
import { vendorExportPaths } from '../../../src/core/files/vendor-export.api';
import { DAY } from '../../../src/core/time/time-units';
import { chatApi } from '../../../src/repositories/chat/chat.api';
import { contactApi } from '../../../src/repositories/contact/contact.api';
import { creditApi, creditConfigApi } from '../../../src/repositories/credit/credit.api';
import { signedUrlApi } from '../../../src/repositories/file/signed-url.api';
import { orgProfileApi } from '../../../src/repositories/org-profile/org-profile.api';
import { vendorAnalyticsApi } from '../../../src/repositories/vendor/vendor-analytics.api';
import { vendorApi } from '../../../src/repositories/vendor/vendor.api';
import { clock, expect, type SampleBackend, test, visitor } from '../../fixtures';

const orgId = 'expo';
const vendorId = 'exhibitor0';
/**
 * A base that tests spread and override. As it stands it asks for totals and days without the list
 * of visitors, and null sets no limit.
 */
const figures = { orgId, vendorId, visitors: false, visitorsByDay: true, visitorsTotal: true, limit: null } as const;

/**
 * Gives the lines of the spreadsheet, headings first, or the bare status number if the download is
 * refused. Callers must be ready for both.
 */
async function download(backend: SampleBackend, request: APIRequestContext, name: string, path: string, options: object) {
  // Downloads expect the token as a form field and without its scheme, so the prefix is cut off.
  const jwt = (await backend.as(name)).authorization.replace('Bearer ', '');
  const answer = await request.post(path, {
    form: { orgId, jwt, data: JSON.stringify({ vendorId, ...options }), spreadsheetFormat: 'CSV' },
  });
  return answer.ok() ? (await answer.text()).trim().split('\r\n') : answer.status();
}

test("the lead list has who wants to hear from the exhibitor, for the exhibitor's admins", async ({ backend, request }) => {
  const leads = (name: string, options: object) => download(backend, request, name, vendorExportPaths.leads, options);
  // Works for lines and for a status alike: a refusal becomes the text '403', which contains no
  // address.
  const isListed = async (options: object) => (await leads('vera', options)).toString().includes('anna@sample.test');
  const join = (isInLeadList: boolean) =>
    backend.as('anna').then((anna) => backend.post(vendorApi.rate, { orgId, vendorId, isInLeadList }, anna));
  // Two filters that are switched on one at a time, so that each way onto the list is tested
  // alone: asking to be on it, or having a chat with vera.
  const [asked, wrote] = [
    { profileId: 'veraPrf', chat: false, profile: true },
    { profileId: 'veraPrf', chat: true, profile: false },
  ];

  expect(await isListed(asked)).toBe(false);
  await join(true);
  expect(await isListed(asked)).toBe(true);
  await join(false);
  expect(await isListed(asked)).toBe(false);
  // Anna has just left the lead list, so only the chat can be what keeps her here.
  expect(await isListed(wrote)).toBe(true); // they have a chat
  // The chats that count are those of the profile in the options, not of the person who downloads.
  expect(await isListed({ ...wrote, profileId: 'person29Prf' })).toBe(false);
  const first = { chatId: `VENDOR_USER-${orgId}-${vendorId}-ben`, progressId: '1' };
  const blurb = { blurbType: 'TEXT', preview: 'Hello', fulltext: null } as const;
  const hasBen = async () => (await leads('vera', wrote)).toString().includes('ben@sample.test');
  // Vera writes first on purpose. A chat that only the exhibitor's side has written in must not
  // reveal ben's address; his own message does.
  await backend.post(chatApi.addBlurb, { ...first, blurb }, await backend.as('vera'));
  expect(await hasBen()).toBe(false); // he has given nothing away yet
  await backend.post(chatApi.addBlurb, { ...first, blurb }, await backend.as('ben'));
  expect(await hasBen()).toBe(true);
  for (const name of ['anna', 'ben']) expect(await leads(name, asked)).toBe(403);
});

test('views count for the exhibitor, and only its admins learn how many', async ({ backend }) => {
  const [anna, vera] = [await backend.as('anna'), await backend.as('vera')];
  const read = async () => {
    const reply = await backend.post(vendorAnalyticsApi.search, figures, vera);
    if (!reply.success) throw new Error(reply.reason);
    // The days run up to today, so the last one is today's.
    return { ...reply.visitorsTotal, today: reply.visitorsByDay.at(-1)!.visitors };
  };
  const before = await read();
  // One view for each figure under test: the page, a product and a session of the exhibitor.
  const views: readonly ViewJson[] = [
    { type: 'AppVendor', orgId, vendorId },
    { type: 'AppProduct', orgId, catalogId: 'innovations', productId: 'product0' },
    { type: 'AppLecture', orgId, eventId: 'session0', eventState: 'CONFIRMED' },
  ];
  const events = views.map((view) => ({ ...view, duration: 1000, isLocal: false, timestampOffset: 0 }));
  await backend.post(analyticsApi.send, { events }, anna);
  // The id of a document can only be learned from the exhibitor's page, so that is read before the
  // download.
  const reply = await backend.post(vendorApi.read, { orgId, vendorIdList: [vendorId] }, anna);
  const page = reply.success && reply.vendorById[vendorId];
  const fileId = (page && page.success && page.model.portfolio?.items[0]?.preview?.fileId) || '';
  // Both get the file, but only anna's download may raise the count, by one and not by two.
  for (const user of [anna, vera]) expect(await backend.post(signedUrlApi.orgFile, { orgId, fileId }, user)).toMatchObject({ file: {} });
  // Turns an existing meeting into one in a phone booth, which is what onlineSpots is expected to
  // count.
  await backend.control('change', { kind: 'meeting', id: 'meeting3', fields: { eventType: 'EventType.PHONE_BOOTH' } });
  const { fileDownloads, onlineSpots, productViews, sessionVisitors, today } = await read();
  expect(fileDownloads).toBe(before.fileDownloads + 1); // its own people do not count
  expect(onlineSpots).toBe(before.onlineSpots + 1);
  expect(productViews['innovations']).toBe(before.productViews['innovations']! + 1);
  // Anna has sent three views, yet today grows by one: days count visitors, not views.
  expect([sessionVisitors, today]).toEqual([before.sessionVisitors + 1, before.today + 1]);

  expect(await backend.post(vendorAnalyticsApi.search, figures, anna)).toMatchObject({ reason: 'FORBIDDEN' });
});

test("an exhibitor's admins learn who is on its page, and nobody else does", async ({ backend }) => {
  const visitors = async (name: string, before?: number) =>
    backend.post(vendorAnalyticsApi.visitors, { ...figures, visitors: true, limit: 3, before }, await backend.as(name));
  const look = async (user: Readonly<Record<string, string>>) => {
    // Sent twice below, so each person's total is 2 × 15,000 = 30,000 milliseconds.
    const event = { type: 'AppVendor', orgId, vendorId, duration: 15_000, isLocal: false, timestampOffset: 15_000 } as const;
    await backend.post(analyticsApi.send, { events: [event, event] }, user);
  };
  // Four people look, but only two new entries are expected, with the latest visitor first. Vera
  // belongs to the exhibitor and must not appear; the third entry is somebody from the sample
  // views.
  await look(visitor);
  await look(await backend.as('nina')); // who takes no part in the event
  await look(await backend.as('anna'));
  await look(await backend.as('vera'));
  for (const name of ['vera', 'olga']) {
    const reply = await visitors(name);
    expect(reply.success && reply.visitors).toMatchObject([
      { userType: 'PROFILE', profileId: 'annaPrf', totalDuration: 30_000 },
      { userType: 'ANONYMOUS', totalDuration: 30_000 },
      { userType: 'PROFILE', profileId: expect.stringContaining('person') },
    ]);
    const [, , last] = reply.success ? reply.visitors : [];
    // Asking again from the last visitor's time returns that visitor once more, followed by two
    // others. An empty object matches any entry, but the length of the list has to be three.
    expect(await visitors(name, last!.lastSeen)).toMatchObject({ visitors: [last, {}, {}] });
  }
  expect(await visitors('anna')).toMatchObject({ reason: 'FORBIDDEN' });

  // Moves the opening to tomorrow. Vera can then still read the profile of anna, who was on her
  // page, but not that of olga.
  await backend.control('change', { kind: 'event', id: orgId, fields: { openingDate: { general: clock.now() + DAY } } });
  const people = await backend.post(orgProfileApi.read, { orgId, profileIdList: ['annaPrf', 'olgaPrf'] }, await backend.as('vera'));
  expect(people).toMatchObject({ profileById: { annaPrf: { success: true }, olgaPrf: { reason: 'FORBIDDEN' } } });
});

test('spreadsheets of visitors are part of some packages, and have those of the screen, without its own people', async ({
  backend,
  request,
}) => {
  const visitors = (name: string, type: string) => download(backend, request, name, vendorExportPaths.visitors, { type });
  // Collects three values to compare: visitors on the screen, rows of the personal sheet without
  // its headings, and the last line of the sheet by day. Wrapping each download in a list and
  // flattening it lets a status number pass as a single line.
  const seen = async () => {
    const reply = await backend.post(vendorAnalyticsApi.visitors, { ...figures, visitors: true }, await backend.as('vera'));
    const count = (reply.success && reply.visitors.length) || 0;
    return [count, [await visitors('vera', 'PERSONALIZED')].flat().length - 1, [await visitors('vera', 'AGGREGATED')].flat().at(-1)];
  };
  const view = { orgId, duration: 60_000, isLocal: false, timestampOffset: 0 } as const;
  const look = async (name: string) =>
    backend.post(
      analyticsApi.send,
      {
        events: [
          { ...view, type: 'AppVendor', vendorId },
          { ...view, type: 'AppLecture', eventId: 'session0', eventState: 'CONFIRMED' },
        ],
      },
      await backend.as(name),
    );
  const before = await seen();
  // Screen and sheet must agree before anything happens, or the later comparisons would prove
  // little.
  expect(before[0]).toBe(before[1]);
  // Views by the exhibitor's own people must leave all three values as they were.
  await look('vera');
  expect(await seen()).toEqual(before);
  await look('anna');
  // Anna sends two views but is one more visitor. The third value is left out of the comparison
  // because her visit may change that line.
  expect((await seen()).slice(0, 2)).toEqual([Number(before[0]) + 1, Number(before[1]) + 1]);
  expect((await visitors('vera', 'PERSONALIZED')).toString()).toMatch(/Anna,Wintermoor,[^,]*,[^,]*,1\b/);
  expect((await visitors('vera', 'AGGREGATED')).toString()).toMatch(/Day,Visitors,20\d\d-/);
  expect((await visitors('vera', 'PERSONALIZED')).toString()).toContain('Minutes');
  expect(await visitors('anna', 'AGGREGATED')).toBe(403);
  // Takes the personal sheet out of the exhibitor's package. Vera is still an admin, so the 403
  // that follows comes from the package and not from her role.
  await backend.control('change', {
    kind: 'exhibitor',
    id: vendorId,
    fields: { quota: { dashboardV2: { isPersonalizedAnalyticsEnabled: false } } },
  });
  expect(await visitors('vera', 'PERSONALIZED')).toBe(403);
});

test('nobody gives exhibitors more than their credit', async ({ backend }) => {
  const anna = await backend.as('anna');
  const rate = (id: string, rating: number) => backend.post(vendorApi.rate, { orgId, vendorId: id, rating }, anna);
  const left = async () => {
    const reply = await backend.post(creditApi.read, { orgId }, anna);
    return reply.success && reply.credit.voteVendor;
  };
  expect(await left()).toEqual({ initial: 20, remaining: 20 });
  await rate('exhibitor1', 100);
  await rate('exhibitor2', 80);
  // The two ratings have used 18 of the 20 credits, 10 for 100 and 8 for 80. A rating of 30 would
  // need 3 and is refused.
  expect(await left()).toMatchObject({ remaining: 2 });
  expect(await rate('exhibitor3', 30)).toMatchObject({ reason: 'LIMIT' });
  expect(await rate('exhibitor2', 100)).toMatchObject({ success: true }); // its own credits count again
  expect(await left()).toMatchObject({ remaining: 0 });

  // Lowers the allowance below what anna has already given: 5 - 18 - 2 = -15.
  const lower = { orgId, voteVendor: { initial: { amount: 5 }, price: {} } };
  expect(await backend.post(creditConfigApi.update, lower, await backend.as('olga'))).toMatchObject({ success: true });
  expect(await left()).toMatchObject({ remaining: -15 });
  expect(await rate('exhibitor1', 50)).toMatchObject({ success: true }); // what is too much can be taken back in steps
  // Halving the rating gave back 5, which leaves -10. Even a single credit more is still too much.
  expect(await rate('exhibitor1', 60)).toMatchObject({ reason: 'LIMIT' });
});

test('visitors learn which of the staff can be reached', async ({ backend }) => {
  const online = async (user: Readonly<Record<string, string>>) => {
    const reply = await backend.post(contactApi.presence, {}, user);
    return reply.success ? reply.online : [];
  };
  // Others may be online as well, so the test asks only that these two are among them. Anna must
  // be missing here, while ben, who has an account in the event, sees her.
  expect(await online(visitor)).toEqual(expect.arrayContaining(['veraPrf', 'person23Prf']));
  expect(await online(visitor)).not.toContain('annaPrf');
  expect(await online(await backend.as('ben'))).toContain('annaPrf');
  // Nina takes part in no event, so she gets an empty list and not merely a shorter one.
  expect(await online(await backend.as('nina'))).toEqual([]);
});
