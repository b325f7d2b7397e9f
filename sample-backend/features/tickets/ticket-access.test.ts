/*
 * Sends ticket calls to a sample backend and checks who gets to see, use or pass on a ticket or an
 * invitation. The tests rely on its sample people and records, such as Nina with ticket `T1002` of
 * the expo, and use `backend.control` to bring a record into the state they need. Steps inside a
 * test build on each other, so their order matters: many expectations check what the call before
 * them has changed. `toMatchObject` compares just the fields that are named, so a reply may hold
 * more.
 */
import { encodeHyperlink } from '../../../src/core/hyperlinks/hyperlink.api';
import { inviteApi } from '../../../src/repositories/invite/invite.api';
import { orgProfileApi } from '../../../src/repositories/org-profile/org-profile.api';
import { organizationApi } from '../../../src/repositories/organization/organization.api';
import { ticketAccessApi } from '../../../src/repositories/ticket/ticket-access.api';
import { expect, test } from '../../fixtures';
import type { Mail } from '../../server/backend';
import { invite } from '../invitations/invitations.testing';

/**
 * Keeps what follows `#/action/`, which is the form that `authLink` expects. A mail without a link
 * gives an empty token.
 */
const tokenOf = ({ link = '' }: Mail) => link.replace(/^.*#\/action\//, '');
/**
 * `as const` keeps `TICKET` a literal type, which the request needs to tell a ticket from a code.
 */
const nina = { email: 'nina@sample.test', ticket: { accessType: 'TICKET', orgTicketId: 'expo-MIVORA-T1002' } } as const;

test('tells the tickets of an address only to who has proved it', async ({ backend }) => {
  const asNina = await backend.as('nina');
  const count = { resultType: 'TICKET_COUNT', nTickets: 1 };
  const list = { resultType: 'TICKET_LIST', tickets: [{ ticketId: 'T1002', email: nina.email, firstName: 'Nina' }] };
  // Spaces and a capital letter check that the address is normalized. Nobody is logged in, so only
  // the number of tickets is told.
  expect(await backend.post(ticketAccessApi.findNoAuth, { text: ' Nina@sample.test ' })).toMatchObject(count);
  expect(await backend.post(ticketAccessApi.findAuth, { text: nina.email }, asNina)).toMatchObject(list);
  // Being logged in proves Nina's own address, not Anna's.
  expect(await backend.post(ticketAccessApi.findAuth, { text: 'anna@sample.test' }, asNina)).toMatchObject(count);
  expect(await backend.post(ticketAccessApi.createHyperlinkNoAuth, { orgId: 'expo', orgAccess: nina.ticket })).toMatchObject({
    reason: 'FORBIDDEN',
  });

  // Needs no proof, because the mail reaches nobody but the owner of the address. Its token then
  // serves as proof without a login.
  await backend.post(ticketAccessApi.sendListEmail, { email: nina.email });
  const authLink = tokenOf(await backend.newestMail());
  expect(await backend.post(ticketAccessApi.findNoAuth, { text: nina.email, authLink })).toMatchObject(list);
  // The token is good for one address only, so Anna's tickets are still just counted.
  expect(await backend.post(ticketAccessApi.findNoAuth, { text: 'anna@sample.test', authLink })).toMatchObject(count);
  // It names the right address but was not made by the backend. The call has to be refused, not
  // answered with a count as if no link had been sent.
  const forged = encodeHyperlink({ actionType: 'TICKET_SEARCH', email: nina.email }, 'x'.repeat(43), { to: nina.email });
  expect(await backend.post(ticketAccessApi.findNoAuth, { text: nina.email, authLink: forged })).toMatchObject({
    reason: 'HYPERLINK_INVALID',
  });
});

test('knows the holder of a ticket by each address of the account', async ({ backend }) => {
  // With Nina's address as an alias, Ben's account proves it, although the ticket itself is
  // unchanged.
  await backend.control('change', { kind: 'account', id: 'ben', fields: { alias: [nina.email] } });
  const asBen = await backend.as('ben');
  expect(await backend.post(ticketAccessApi.findAuth, { text: nina.email }, asBen)).toMatchObject({ resultType: 'TICKET_LIST' });
  // Joining goes by the same addresses: her business ticket now counts for Ben.
  expect(await backend.post(orgProfileApi.join, { orgId: 'expo', auth: {} }, asBen)).toMatchObject({
    profile: { tickets: expect.arrayContaining(['business']) },
  });
});

test('hides whose ticket it is from who only knows its number', async ({ backend }) => {
  // The search was by number, so the reply is a list with a masked owner and not a count.
  const tickets = [{ ticketId: 'T1006', email: 'p***@sample.test', firstName: null, isMasked: true }];
  expect(await backend.post(ticketAccessApi.findNoAuth, { text: 't1006' })).toMatchObject({ resultType: 'TICKET_LIST', tickets });
});

test('asks for no ticket at an open event, nor from the participants of another', async ({ backend }) => {
  const find = (orgId: string, text: string) => backend.post(ticketAccessApi.findNoAuth, { text, orgId });
  const nobody = 'nobody@sample.test';
  // The expo is open to all, so even an unknown address needs no ticket.
  expect(await find('expo', nobody)).toMatchObject({ isTicketRequired: false });
  // Anna takes part in the summit already. Ben, in the next step, has a ticket for it but has not
  // joined, so he still needs that ticket.
  expect(await find('summit', 'anna@sample.test')).toMatchObject({ isTicketRequired: false });
  expect(await find('summit', 'Ben@sample.test')).toMatchObject({ isTicketRequired: true, nTickets: 1 });
  expect(await find('summit', nina.email)).toMatchObject({ isTicketRequired: true, nTickets: 0 }); // her ticket is for the expo
  // Naming the event leaves out her expo ticket, and invitations are not looked up either, so
  // there is nothing to send.
  expect(await backend.post(ticketAccessApi.sendListEmail, { email: nina.email, orgId: 'summit' })).toMatchObject({ reason: 'NOT_FOUND' });
});

test('who searches for an invitation gets it once more, until it is taken up', async ({ backend }) => {
  const mara = 'mara@sample.test';
  const { inviteId } = await invite(backend, { email: mara });
  const search = (orgId?: string) => backend.post(ticketAccessApi.findNoAuth, { text: mara, orgId });
  // Sets the state directly, in place of sending the invitation or taking it up.
  const status = (status: string) => backend.control('change', { kind: 'invite', id: inviteId, fields: { status } });
  // The new invitation has not been sent yet, so neither the search nor the mail may reveal it.
  expect(await search()).toMatchObject({ nTickets: 0 });
  expect(await backend.post(ticketAccessApi.sendListEmail, { email: mara })).toMatchObject({ reason: 'NOT_FOUND' });
  await status('SUCCESS');
  expect(await search()).toMatchObject({ nTickets: 1 });
  // Invitations count only in a search across all events.
  expect(await search('expo')).toMatchObject({ nTickets: 0 });
  await backend.post(ticketAccessApi.sendListEmail, { email: mara });
  expect(await backend.newestMail()).toMatchObject({ to: mara, subject: expect.stringContaining('invited') });
  // Once taken up, the invitation disappears from the search again.
  await status('REGISTERED');
  expect(await search()).toMatchObject({ nTickets: 0 });
});

test('finds what somebody can use at once', async ({ backend }) => {
  const asNina = await backend.as('nina');
  // The empty text asks for everything that belongs to the caller's proved addresses.
  const own = { text: '', orgId: 'expo', onlyValidated: true };
  // `toMatchObject` wants arrays of equal length, so one ticket too many fails the test as well.
  const numbers = (tickets: readonly string[]) => ({ tickets: tickets.map((ticketId) => expect.objectContaining({ ticketId })) });
  expect(await backend.post(ticketAccessApi.findOwn, own, asNina)).toMatchObject(numbers(['T1002']));
  // The same request without a login proves no address and therefore finds nothing.
  expect(await backend.post(ticketAccessApi.findNoAuth, own)).toMatchObject({ nTickets: 0 });
  // `T1006` belongs to somebody else. Without `onlyValidated` it would be listed with a masked
  // address; here it is dropped.
  expect(await backend.post(ticketAccessApi.findAuth, { text: 'T1006', onlyValidated: true }, asNina)).toMatchObject({ nTickets: 0 });
  expect(await backend.post(ticketAccessApi.findAuth, { text: 'T1007', onlyValidated: true }, asNina)).toMatchObject(numbers(['T1007']));
});

test('finds the tickets of events with and without dates, but not of past ones', async ({ backend }) => {
  const occursOf = (id: string, occurs: readonly object[] | null) => backend.control('change', { kind: 'event', id, fields: { occurs } });
  const found = async () => {
    const reply = await backend.post(ticketAccessApi.findOwn, { text: '' }, await backend.as('nina'));
    // A reply without a list gives `false`, which fails the comparison in a readable way.
    return 'tickets' in reply && reply.tickets.map(({ orgId }) => orgId);
  };
  // Gives Nina a second ticket, so that the order of two events can be checked.
  await backend.control('change', { kind: 'ticket', id: 'summit-MIVORA-T1008', fields: { email: nina.email } });
  // An empty list and null both mean an event without dates. It sorts last, so the summit comes
  // after the expo.
  for (const none of [[], null]) {
    await occursOf('summit', none);
    expect(await found()).toEqual(['expo', 'summit']);
  }
  // An end at 9 lies far before the present, so the expo ticket drops out.
  await occursOf('expo', [{ start: 5, end: 9 }]);
  expect(await found()).toEqual(['summit']);
});

test('tells whose ticket an invitation belongs to', async ({ backend }) => {
  const asNina = await backend.as('nina');
  const invitation = await backend.post(ticketAccessApi.createHyperlinkAuth, { orgId: 'expo', orgAccess: nina.ticket }, asNina);
  const hyperlink = invitation.success ? invitation.hyperlink : '';
  // Read without a login, yet the address is in full: the link was made for it and counts as
  // proof.
  expect(await backend.post(ticketAccessApi.readHyperlink, { hyperlink })).toMatchObject({
    ticket: { ticketId: 'T1002', email: nina.email },
  });
});

test('lets into an event only who has a ticket or an invitation', async ({ backend }) => {
  const [nina, ben] = await Promise.all(['nina', 'ben'].map((name) => backend.login(name)));
  const join = (who: typeof nina, orgId: string, auth: object = {}) =>
    backend.post(orgProfileApi.join, { orgId, auth }, { authorization: `Bearer ${who?.success && who.jwt}` });
  // Makes a link from the public code of the expo. The name hides the imported `invite` inside
  // this test.
  const invite = async () => {
    const reply = await backend.post(ticketAccessApi.createHyperlinkNoAuth, {
      orgId: 'expo',
      orgAccess: { accessType: 'CONFERENCE_CODE', conferenceCode: 'EXPO' },
    });
    return reply.success ? reply.hyperlink : '';
  };
  expect(await join(nina, 'summit')).toMatchObject({ reason: 'FORBIDDEN' });
  // The link is for the expo and must not open the summit.
  expect(await join(nina, 'summit', { hyperlink: await invite() })).toMatchObject({ reason: 'FORBIDDEN' });
  expect(await join(nina, 'closed')).toMatchObject({ reason: 'FORBIDDEN' });
  // Her own ticket is enough; no link is needed.
  expect(await join(nina, 'expo')).toMatchObject({ profile: { profileId: 'ninaPrf', tickets: ['business'] } });
  expect(await join(ben, 'expo', { hyperlink: await invite() })).toMatchObject({ success: true });
});

test('the personal code of an invitation lets in only whom it is for, and does not tell the address', async ({ backend }) => {
  const [olga, asNina, asDora] = [await backend.as('olga'), await backend.as('nina'), await backend.as('dora')];
  // Has to come before the invitation is made, so that it gets a personal code of 9 characters.
  // The event's own code is emptied.
  await backend.post(organizationApi.updateCode, { orgId: 'expo', conferenceCode: '', personalCodeLength: 9 }, olga);
  // A function, because the state of the invitation is read again after each attempt to join.
  const invitation = async () => {
    const reply = await backend.post(inviteApi.grid, { orgId: 'expo', state: { skip: 0, take: 1, sort: [] } }, olga);
    return reply.success ? reply.invites[0]! : undefined;
  };
  const { personalCode, inviteId } = await invite(backend, { email: nina.email });
  expect(personalCode).toHaveLength(9);
  // Typed in lower case, as somebody might do; the reply has the code as it was given out.
  const found = await backend.post(ticketAccessApi.findNoAuth, { text: `${personalCode}`.toLowerCase() });
  expect(found).toMatchObject({ resultType: 'CONFERENCE_CODE', orgId: 'expo', conferenceCode: personalCode });
  const orgAccess = { accessType: 'CONFERENCE_CODE', conferenceCode: `${personalCode}` } as const;
  const made = await backend.post(ticketAccessApi.createHyperlinkNoAuth, { orgId: 'expo', orgAccess });
  const hyperlink = made.success ? made.hyperlink : '';
  // The link can be decoded by whoever holds it. It therefore carries the id of the invitation,
  // and the next step checks that no part of it contains her name.
  expect(Buffer.from(hyperlink.split('.')[1] ?? '', 'base64url').toString()).toContain(inviteId);
  expect(hyperlink.split('.').map((it) => Buffer.from(it, 'base64url').toString())).not.toContainEqual(expect.stringContaining('nina'));

  expect(await backend.post(ticketAccessApi.readHyperlink, { hyperlink })).toMatchObject({ invite: { email: 'n***@sample.test' } });

  const join = (who: typeof olga) => backend.post(orgProfileApi.join, { orgId: 'expo', auth: { orgId: 'expo', hyperlink } }, who);
  await backend.control('change', { kind: 'ticket', id: 'expo-MIVORA-T1002', fields: { email: null } }); // or she needs no invitation
  // The link alone does not let Dora in, and her attempt must not use up the invitation, which
  // still has its first state afterwards.
  expect(await join(asDora)).toMatchObject({ reason: 'FORBIDDEN' });
  expect(await invitation()).toMatchObject({ status: 'NOT_SEND' });
  expect(await join(asNina)).toMatchObject({ profile: { profileId: 'ninaPrf' } });
  expect(await invitation()).toMatchObject({ status: 'REGISTERED' });
  // Having been taken up by Nina does not open the invitation to others.
  expect(await join(asDora)).toMatchObject({ reason: 'FORBIDDEN' });

  await backend.post(inviteApi.remove, { orgId: 'expo', inviteId }, olga);
  // With the invitation gone, the link itself counts as expired, so the reason differs from the
  // refusals above.
  expect(await join(asDora)).toMatchObject({ reason: 'HYPERLINK_EXPIRED' });
});

test('adds a further ticket to who takes part already, and to nobody else after that', async ({ backend }) => {
  const [anna, nina] = [await backend.as('anna'), await backend.as('nina')];
  // Gives the ticket a category that Anna lacks, so that it shows in her profile next to
  // `visitor`.
  await backend.control('change', { kind: 'ticket', id: 'expo-MIVORA-T1007', fields: { tickets: ['business'] } });
  const orgAccess = { accessType: 'TICKET', orgTicketId: 'expo-MIVORA-T1007' } as const;
  const invitation = await backend.post(ticketAccessApi.createHyperlinkAuth, { orgId: 'expo', orgAccess }, anna);
  const hyperlink = invitation.success ? invitation.hyperlink : '';
  const join = (who: typeof anna) => backend.post(orgProfileApi.join, { orgId: 'expo', auth: { hyperlink } }, who);
  const isUsed = (isUsed: boolean) => ({ ticket: { ticketId: 'T1007', isUsed } });
  // Joining another event with this link must not use the ticket, which the next step confirms.
  await backend.post(orgProfileApi.join, { orgId: 'summit', auth: { hyperlink } }, anna);
  expect(await backend.post(ticketAccessApi.readHyperlink, { hyperlink }, anna)).toMatchObject(isUsed(false));
  // Anna keeps the profile she has; the ticket is added to it.
  expect(await join(anna)).toMatchObject({ profile: { profileId: 'annaPrf', tickets: ['visitor', 'business'] } });
  expect(await backend.post(ticketAccessApi.readHyperlink, { hyperlink }, anna)).toMatchObject(isUsed(true));
  // The ticket is used by now, so the same link no longer lets Nina in.
  expect(await join(nina)).toMatchObject({ reason: 'FORBIDDEN' });
});
