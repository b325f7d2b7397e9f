/*
 * Plays an organiser and guests against the invitation calls of the event `expo`, and judges the
 * results by the replies, the invitation grid and the outbox. Calls go through `backend.post` with
 * the headers that `backend.as` gives for a person. Sending, reminding, importing and removing a
 * selection go on in a queue after the reply, so the tests wait with `expectDone` before they look
 * at lists or mails. A new invitation is expected at the top of the grid, which is why a page of
 * one is enough to learn its id.
 */
import { orgExportPaths } from '../../../src/core/files/org-export.api';
import { inviteApi, inviteConfigApi, type InviteFields } from '../../../src/repositories/invite/invite.api';
import { newSpeaker } from '../../../src/repositories/org-profile/new-speaker';
import { orgProfileApi } from '../../../src/repositories/org-profile/org-profile.api';
import { ticketAccessApi } from '../../../src/repositories/ticket/ticket-access.api';
import { ticketApi } from '../../../src/repositories/ticket/ticket.api';
import { expect, type SampleBackend, test } from '../../fixtures';

const orgId = 'expo';
/**
 * Without a sort the grid keeps its own order, the newest first, on which the tests rely. Those
 * that need the whole list raise `take` to 500.
 */
const firstPage = { skip: 0, take: 50, sort: [] };
/**
 * Several tests depend on these values: `DE_DE` for the German e-mail, `town`, `business`, `isVip`
 * and the job title for the profile that comes from the invitation.
 */
const nina: InviteFields = {
  ...{ firstName: 'Nina', lastName: 'Caruana', email: 'nina@sample.test', locale: 'DE_DE', ticket: 'business', category: 'town' },
  ...{ jobTitle: 'Planner', companyName: '', location: '', website: '', lectures: ['session0'], vendors: ['exhibitor1'], extVendors: [] },
  ...{ course: 'HYBRID', isVip: true, extUserId: null },
};

type Headers = Awaited<ReturnType<SampleBackend['as']>>;

/** Waits until the queue has done all its work. */
async function expectDone(backend: SampleBackend, as: Headers): Promise<void> {
  // A task has up to three parts with a second's pause before each, so one look at the queue is
  // not enough. Both conditions must hold in the same reply.
  await expect
    .poll(() => backend.post(inviteApi.queue, { orgId }, as))
    .toMatchObject({ queueStatus: { pendingOperation: 'NONE', stats: { isRunning: false } } });
}

/**
 * Gives the whole outbox, whoever the mails are for; the last one is taken as the newest. The cast
 * names just the two fields that the tests read themselves, while matchers also look at `subject`
 * and `text`.
 */
async function mailsTo(request: { get(url: string): Promise<{ json(): Promise<unknown> }> }) {
  const mails = (await (await request.get('/sample/outbox')).json()) as readonly { readonly to: string; readonly link: string }[];
  return mails;
}

test('only organisers see, change and send invitations', async ({ backend }) => {
  const anna = await backend.as('anna');
  const selection = { mode: 'PICKED', ids: ['invite0'] } as const;
  // The calls can run side by side because each is to be refused and so none changes what another
  // one sees.
  const replies = await Promise.all([
    backend.post(inviteApi.grid, { orgId, state: firstPage }, anna),
    backend.post(inviteApi.read, { orgId, inviteIdList: ['invite0'], source: false }, anna),
    backend.post(inviteApi.invite, { orgId, ...nina }, anna),
    backend.post(inviteApi.update, { orgId, inviteId: 'invite0', ...nina }, anna),
    backend.post(inviteApi.remove, { orgId, inviteId: 'invite0' }, anna),
    backend.post(inviteApi.removeSelected, { orgId, selection }, anna),
    backend.post(inviteApi.addCsv, { orgId, data: 'data:,' }, anna),
    backend.post(inviteApi.send, { orgId, selection: null }, anna),
    backend.post(inviteApi.remind, { orgId, selection }, anna),
    backend.post(inviteApi.forceJoin, { orgId, inviteId: 'invite0' }, anna),
    backend.post(inviteApi.queue, { orgId }, anna),
    backend.post(inviteConfigApi.read, { orgId }, anna),
    backend.post(inviteConfigApi.update, { orgId, attachIcal: false }, anna),
  ]);
  for (const reply of replies) expect(reply).toMatchObject({ reason: 'FORBIDDEN' });
});

test('an invited person gets one e-mail, whose link leads into the event with all that was entered', async ({ backend, request }) => {
  const [olga, asNina] = [await backend.as('olga'), await backend.as('nina')];
  const invite = (fields: Partial<InviteFields>) => backend.post(inviteApi.invite, { orgId, ...nina, ...fields }, olga);
  expect(await invite({ email: 'nina' })).toMatchObject({ reason: 'INVALID_EMAIL' });
  expect(await invite({ email: ' Nina@sample.test' })).toMatchObject({ success: true });
  expect(await invite({})).toMatchObject({ reason: 'ALREADY_INVITED' });
  await backend.post(inviteConfigApi.update, { orgId, isAutoBooking: true }, olga);
  // Neither inviting nor changing the settings may send anything here; the mail has to wait for
  // the call of `send`.
  expect(await mailsTo(request)).toEqual([]);

  // Asks the backend anew each time, as the status of the same invitation moves from `SUCCESS` to
  // `REGISTERED` in the course of the test.
  const newest = async () => {
    const reply = await backend.post(inviteApi.grid, { orgId, state: { ...firstPage, take: 1 } }, olga);
    return reply.success ? reply.invites[0]! : undefined;
  };
  const selection = { mode: 'PICKED', ids: [(await newest())!.inviteId] } as const;
  expect(await backend.post(inviteApi.send, { orgId, selection }, olga)).toMatchObject({ success: true });
  // This look comes in time because the queue pauses before it works: one item makes one part,
  // which is carried out a second after the request.
  expect(await backend.post(inviteApi.queue, { orgId }, olga)).toMatchObject({
    queueStatus: { pendingOperation: 'SENDING', stats: { isRunning: true } },
  });
  await expectDone(backend, olga);
  expect(await newest()).toMatchObject({ email: 'nina@sample.test', status: 'SUCCESS' });
  const [mail, ...others] = await mailsTo(request);
  expect(others).toEqual([]);
  expect(mail).toMatchObject({ to: 'nina@sample.test', subject: 'Einladung: Sample Expo', text: expect.stringContaining('Fachbesuch') });

  // The token is the last segment of the link in the mail. Together with the event it forms the
  // `auth` that joining needs.
  const auth = { orgId, hyperlink: mail!.link.split('/').at(-1)! };
  // What the organiser entered must arrive in the profile, with the single ticket `business`
  // turned into the list `['business']`.
  expect(await backend.post(orgProfileApi.join, { orgId, auth }, asNina)).toMatchObject({
    profile: { category: 'town', isVip: true, tickets: ['business'], jobTitle: 'Planner' },
  });
  expect(await newest()).toMatchObject({ status: 'REGISTERED' });

  // Whoever is no longer in the event cannot come back with the same e-mail, only with a new one.
  const prefill = (hyperlink: string) => backend.post(orgProfileApi.prefill, { orgId, auth: { orgId, hyperlink } }, asNina);
  expect(await backend.post(orgProfileApi.remove, { orgId, profileId: 'ninaPrf' }, olga)).toMatchObject({ success: true });
  expect(await prefill(auth.hyperlink)).toMatchObject({ reason: 'HYPERLINK_EXPIRED' });
  // Two ways to take an invitation back: giving it another address, and removing it. After either,
  // the link that was already sent must be dead.
  for (const withdraw of [
    (inviteId: string) => backend.post(inviteApi.update, { orgId, inviteId, ...nina, email: 'caruana@sample.test' }, olga),
    (inviteId: string) => backend.post(inviteApi.removeSelected, { orgId, selection: { mode: 'PICKED', ids: [inviteId] } }, olga),
  ]) {
    expect(await invite({})).toMatchObject({ success: true });
    const { inviteId } = (await newest())!;
    await backend.post(inviteApi.send, { orgId, selection: { mode: 'PICKED', ids: [inviteId] } }, olga);
    await expectDone(backend, olga);
    // Mails of earlier rounds stay in the outbox, so the link has to come from the last one.
    const hyperlink = (await mailsTo(request)).at(-1)!.link.split('/').at(-1)!;
    // The link must work before the withdrawal, or its expiry afterwards would prove nothing.
    expect(await prefill(hyperlink)).toMatchObject({ success: true });
    expect(await withdraw(inviteId)).toMatchObject({ success: true });
    await expectDone(backend, olga);
    expect(await prefill(hyperlink)).toMatchObject({ reason: 'HYPERLINK_EXPIRED' });
  }
});

test('a selection of all but some is by the filter; reminders go only to those who were invited and have not come', async ({
  backend,
  request,
}) => {
  const olga = await backend.as('olga');
  // The filter matches German invitations of every status, so it is wider than the group that may
  // be reminded.
  const german = { logic: 'and', filters: [{ field: 'locale', operator: 'eq', value: 'DE_DE' }] } as const;
  const find = async () => {
    const reply = await backend.post(inviteApi.grid, { orgId, state: { ...firstPage, take: 500, filter: german } }, olga);
    return reply.success ? reply.invites : [];
  };
  const open = (await find()).filter(({ status }) => status === 'SUCCESS' || status === 'REMINDED');
  // The first open invitation is the exception in both selections below. The others are the
  // expected receivers, in the order of the list.
  const [left, ...reminded] = open;
  expect(reminded.length).toBeGreaterThan(1);
  // With `ALL_BUT` the ids name those to leave out, and the filter says out of which list. Unsent,
  // failed and registered invitations match it too, but must get no reminder.
  await backend.post(inviteApi.remind, { orgId, selection: { mode: 'ALL_BUT', ids: [left!.inviteId], filter: german } }, olga);
  await expectDone(backend, olga);
  expect((await mailsTo(request)).map(({ to }) => to)).toEqual(reminded.map(({ email }) => email));

  // The same selection means more here than for reminders: removal takes all that match the
  // filter, whatever their status, so just the excepted one remains.
  await backend.post(inviteApi.removeSelected, { orgId, selection: { mode: 'ALL_BUT', ids: [left!.inviteId], filter: german } }, olga);
  await expectDone(backend, olga);
  expect(await find()).toMatchObject([{ inviteId: left!.inviteId }]);
});

test('a sheet with faults names all of them and adds nobody; an exported list can be imported again', async ({ backend, request }) => {
  const olga = await backend.as('olga');
  // Takes text as well as the bytes of a workbook, and wraps both into a base64 data URL, the form
  // in which the call expects a file.
  const add = (content: Buffer | string) =>
    backend.post(inviteApi.addCsv, { orgId, data: `data:;base64,${Buffer.from(content).toString('base64')}` }, olga);
  // Leaves out `mtime`, so that lists can be compared by content even if an import has written the
  // records again.
  const all = async () => {
    const reply = await backend.post(inviteApi.grid, { orgId, state: { ...firstPage, take: 500 } }, olga);
    return reply.success ? reply.invites.map(({ mtime: _, ...it }) => it) : [];
  };
  const before = await all();
  const head = 'First name,Last name,E-mail,Ticket';
  // Rows are counted with the head as row 1, so Ada is in row 2. The address in row 4 differs from
  // hers just in its capitals and still counts as a duplicate, although row 2 is faulty itself.
  // `Besuch` is no fault: German ticket names are understood too.
  const broken = [head, 'Ada,Lind,ada@sample.test,Gold', 'Bo,Falk,bo at home,Visitor', 'Cy,Moor,ADA@sample.test,Besuch'].join('\n');
  expect(await add(broken)).toMatchObject({
    reason: 'INVALID_VALUE',
    message: [
      'Row 2: There is no “Gold” for “Ticket”. There are: Visitor, Business, One day, Night tour.',
      'Row 3: “bo at home” is not an e-mail address.',
      'Row 4: “ada@sample.test” is there twice.',
    ].join('\n'),
  });
  expect(await add(head)).toMatchObject({ reason: 'INVALID_CSV' });
  expect(await all()).toEqual(before);

  // The event now has other languages than its invitations. The export must still carry each
  // invitation's own language in a way that the import reads back unchanged.
  await backend.control('change', { kind: 'event', id: orgId, fields: { locales: ['FR_FR', 'PT_PT'] } });
  // The export is requested like a submitted form, so the token goes in a field, without the
  // `Bearer ` of the header.
  const form = { orgId, jwt: olga.authorization.replace('Bearer ', ''), data: '{}', spreadsheetFormat: 'XLSX' };
  expect(await add(await (await request.post(orgExportPaths.invites, { form })).body())).toMatchObject({ tasks: [{}] });
  await expectDone(backend, olga);
  // Known addresses are matched with their invitations, neither doubled nor altered.
  expect(await all()).toEqual(before);

  expect(await add(`${head},Language\nAda,Lind,ada@sample.test,Besuch,deutsch`)).toMatchObject({ success: true });
  await expectDone(backend, olga);
  expect(await all()).toMatchObject([{ email: 'ada@sample.test', ticket: 'visitor', locale: 'DE_DE', status: 'NOT_SEND' }, ...before]);
  const [first] = before;
  // The head may also say `Email`, and columns that are missing leave their fields alone. Just the
  // company may change.
  await add(`Email,Company,Category\n${first!.email},Harbour Office,`); // an empty cell removes nothing
  await expectDone(backend, olga);
  // Ada was added on top, so the former first invitation is at index 1; being updated does not
  // move it up.
  expect((await all())[1]).toEqual({ ...first, companyName: 'Harbour Office' });
});

test('when invitations are sent automatically, new ones go out at once, and the waiting ones on demand', async ({ backend, request }) => {
  const olga = await backend.as('olga');
  const reply = await backend.post(inviteConfigApi.update, { orgId, inviteSendPolicy: 'AUTOMATIC' }, olga);
  expect(reply).toMatchObject({ inviteConfig: { sendPolicy: 'AUTOMATIC', isTicketEmbedded: true } });
  await backend.post(inviteApi.invite, { orgId, ...nina }, olga);
  await expectDone(backend, olga);
  // Exactly one mail: the change to `AUTOMATIC` alone has not sent the invitations that were
  // waiting before it.
  expect(await mailsTo(request)).toMatchObject([{ to: 'nina@sample.test' }]);

  // Asked for twice, they are still sent once.
  await backend.post(inviteApi.send, { orgId, selection: null }, olga);
  await backend.post(inviteApi.send, { orgId, selection: null }, olga);
  await expectDone(backend, olga);
  const receivers = (await mailsTo(request)).map(({ to }) => to);
  // Makes sure that the waiting ones were really sent; with Nina's mail alone, the comparison
  // below would hold anyway.
  expect(receivers.length).toBeGreaterThan(5);
  expect(new Set(receivers).size).toBe(receivers.length);
});

test('a guest who reads of a ticket is found at the door, also before they join', async ({ backend }) => {
  const olga = await backend.as('olga');
  const find = () => backend.post(ticketApi.search, { orgId, text: 'Ada Lind', isLocal: true, limit: 5, cursor: null }, olga);
  expect(await find()).toMatchObject({ orgTickets: [] });
  // With this policy the invitation below goes out without a call of `send`, and its mail tells of
  // the ticket.
  await backend.post(inviteConfigApi.update, { orgId, inviteSendPolicy: 'AUTOMATIC' }, olga);
  await backend.post(inviteApi.invite, { orgId, ...nina, firstName: 'Ada', lastName: 'Lind', email: 'ada@sample.test' }, olga);
  await expectDone(backend, olga);
  expect(await backend.newestMail()).toMatchObject({ to: 'ada@sample.test', text: expect.stringContaining('Ticket') });
  expect(await find()).toMatchObject({ orgTickets: [{ email: 'ada@sample.test', tickets: ['business'] }] });
});

test('people who have an account can be let into the event without being asked', async ({ backend }) => {
  const [olga, asNina] = [await backend.as('olga'), await backend.as('nina')];
  // Invites the address first, then reads the id off the top of the grid, as the next call needs
  // an id and not an address.
  const idOf = async (email: string) => {
    await backend.post(inviteApi.invite, { orgId, ...nina, email }, olga);
    const reply = await backend.post(inviteApi.grid, { orgId, state: { ...firstPage, take: 1 } }, olga);
    return reply.success ? reply.invites[0]!.inviteId : '';
  };
  const join = async (email: string) => backend.post(inviteApi.forceJoin, { orgId, inviteId: await idOf(email) }, olga);
  // `letIn` needs an account to make a member of, and nobody has one with this address.
  expect(await join('ada@sample.test')).toMatchObject({ reason: 'NO_ACCOUNT' });
  expect(await join(nina.email)).toMatchObject({ success: true });
  const own = { orgId, profileIdList: ['ninaPrf'], source: false };
  // Nina reads her own profile; `town` can come just from the invitation, by way of `asInvited`.
  expect(await backend.post(orgProfileApi.read, own, asNina)).toMatchObject({ profileById: { ninaPrf: { model: { category: 'town' } } } });
});

test('who is in the event already gets no invitation, and who is deleted from it keeps none', async ({ backend, request }) => {
  const olga = await backend.as('olga');
  const invitationsTo = async (email: string) => {
    const filter = { logic: 'and', filters: [{ field: 'email', operator: 'contains', value: email }] } as const;
    const reply = await backend.post(inviteApi.grid, { orgId, state: { ...firstPage, filter } }, olga);
    // A failed call gives `undefined`, which is not equal to `[]`, so it cannot pass for an empty
    // list below.
    return reply.success ? reply.invites : undefined;
  };
  const [held] = (await invitationsTo('anna@sample.test'))!;
  // Anna's existing invitation has to go first, or the new one would be refused as a duplicate.
  await backend.post(inviteApi.remove, { orgId, inviteId: held!.inviteId }, olga);
  await backend.post(inviteApi.invite, { orgId, ...nina, email: 'anna@sample.test' }, olga);
  const again = await invitationsTo('anna@sample.test');
  // She is a member already, so her new invitation starts as `REGISTERED`, and sending it on
  // purpose must still produce no mail.
  expect(again).toMatchObject([{ status: 'REGISTERED' }]);
  await backend.post(inviteApi.send, { orgId, selection: { mode: 'PICKED', ids: [again![0]!.inviteId] } }, olga);
  await expectDone(backend, olga);
  expect(await mailsTo(request)).toEqual([]);

  for (const [profileId, email] of [
    ['annaPrf', 'anna@sample.test'],
    ['person39Prf', 'person39@sample.test'], // has no account
  ] as const) {
    // One invitation beforehand shows that the empty list afterwards is the work of the deletion.
    expect(await invitationsTo(email)).toHaveLength(1);
    await backend.post(orgProfileApi.adminRemove, { orgId, profileId }, olga);
    expect(await invitationsTo(email)).toEqual([]);
  }
});

test('links that anybody may use go on working when a speaker without an address is deleted', async ({ backend }) => {
  const olga = await backend.as('olga');
  const orgAccess = { accessType: 'CONFERENCE_CODE', conferenceCode: 'EXPO' } as const;
  // Made without a login and before the speaker exists, so the link belongs to no address.
  const made = await backend.post(ticketAccessApi.createHyperlinkNoAuth, { orgId, orgAccess });
  // The speaker gets just a first name. Deleting people also ends the links sent to them, and a
  // missing address must not be taken for a match with links that have none.
  const created = await backend.post(orgProfileApi.create, newSpeaker(orgId, { firstName: 'Ida' }), olga);
  const profileId = created.success ? created.profile.profileId : '';
  expect(await backend.post(orgProfileApi.adminRemove, { orgId, profileId }, olga)).toMatchObject({ success: true });
  const hyperlink = made.success ? made.hyperlink : '';
  expect(await backend.post(ticketAccessApi.readHyperlink, { hyperlink })).toMatchObject({ success: true });
});
