import { hyperlinkApi } from '../../../src/core/hyperlinks/hyperlink-calls.api';
import { DAY } from '../../../src/core/time/time-units';
import { blockApi } from '../../../src/repositories/block/block.api';
import { chatApi } from '../../../src/repositories/chat/chat.api';
import { type AddressBookEntryJson, contactApi, orgContactApi } from '../../../src/repositories/contact/contact.api';
import { orgProfileApi } from '../../../src/repositories/org-profile/org-profile.api';
import { clock, expect, type SampleBackend, test } from '../../fixtures';

async function callerOf(backend: SampleBackend, name: string) {
  const headers = await backend.as(name);
  const read = async (...accountIdList: string[]) => {
    const answer = await backend.post(contactApi.read, { accountIdList }, headers);
    return Object.values(answer.success ? answer.contactById : {}).map((it) => (it.success ? it.model.email : it.reason));
  };
  const add = (entry: Partial<AddressBookEntryJson>) => {
    const contact = { accountId: null, firstName: '', lastName: '', email: null, source: 'NONE' as const, ...entry };
    return backend.post(contactApi.manage, { contacts: { add: [contact], remove: [] } }, headers);
  };
  return { headers, read, add };
}

test('people at the same event are open to each other, their e-mail addresses to those they trust', async ({ backend }) => {
  const [anna, nina] = [await callerOf(backend, 'anna'), await callerOf(backend, 'nina')];
  expect(await anna.read('ben', 'sam', 'nina', 'nobody')).toEqual(['ben@sample.test', '', 'NOT_FOUND', 'NOT_FOUND']);
  expect(await nina.read('anna')).toEqual(['NOT_FOUND']);
  expect(await nina.add({ accountId: 'anna' })).toMatchObject({ reason: 'NOT_FOUND' });

  await anna.add({ accountId: 'vera' });
  expect(await anna.read('vera')).toEqual(['']);
  await anna.add({ email: 'Vera@sample.test ' });
  expect(await anna.read('vera')).toEqual(['vera@sample.test']);

  const asOrganiser = (headers: Record<string, string>) =>
    backend.post(orgContactApi.read, { accountIdList: ['sam', 'agnes', 'tessa'], auth: { orgId: 'expo' } }, headers);
  expect(await asOrganiser(anna.headers)).toMatchObject({ contactById: { sam: { reason: 'FORBIDDEN' } } });
  expect(await asOrganiser((await callerOf(backend, 'olga')).headers)).toMatchObject({
    contactById: {
      sam: { model: { email: 'sam@sample.test' } },
      agnes: { model: { email: 'agnes@sample.test' } }, // organises the event, and does not take part
      tessa: { reason: 'NOT_FOUND' },
    },
  });
});

test('an agency and the other organisers see who organises an event, also before somebody has an account', async ({ backend }) => {
  const [agnes, olga] = [await callerOf(backend, 'agnes'), await callerOf(backend, 'olga')];
  const added = await olga.add({ email: 'lina@sample.test', firstName: 'Lina' });
  const lina = added.success ? added.add[0]! : '';
  await backend.control('change', { kind: 'event', id: 'summit', fields: { admins: ['olga', lina] } });
  await backend.control('change', { kind: 'event', id: 'forum', fields: { admins: ['olga'], agencies: [] } });
  const read = async ({ headers }: typeof agnes, orgId: string, ...accountIdList: string[]) => {
    const reply = await backend.post(orgContactApi.read, { accountIdList, auth: { orgId } }, headers);
    return Object.values(reply.success ? reply.contactById : {}).map((it) => (it.success ? it.model.firstName : it.reason));
  };
  expect(await read(agnes, 'summit', 'olga', lina, 'anna')).toEqual(['Olga', 'Lina', 'FORBIDDEN']);
  expect(await read(olga, 'summit', lina)).toEqual(['Lina']);
  expect(await read(agnes, 'forum', 'olga')).toEqual(['FORBIDDEN']);
});

test('chats keep the names of those who are in no common event any more', async ({ backend }) => {
  const [ben, olga, nina] = [await backend.as('ben'), await backend.as('olga'), await backend.as('nina')];
  const names = async (headers: typeof ben, ...accountIdList: string[]) => {
    const answer = await backend.post(contactApi.read, { accountIdList }, headers);
    return Object.values(answer.success ? answer.contactById : {}).map((it) => (it.success ? it.model.firstName : it.reason));
  };
  const write = (headers: typeof ben, chatId: string) => {
    const blurb = { blurbType: 'TEXT', preview: 'Hello!', fulltext: null } as const;
    return backend.post(chatApi.addBlurb, { chatId, progressId: chatId, blurb }, headers);
  };
  await write(olga, 'PAIR-ben-olga');
  await write(olga, 'PAIR-olga-person41');
  const before = await names(olga, 'ben', 'person41');
  await backend.post(orgProfileApi.leave, { orgId: 'expo' }, ben);
  await backend.post(orgProfileApi.adminRemove, { orgId: 'expo', profileId: 'person41Prf' }, olga);
  expect([await names(olga, 'ben', 'person41'), await names(ben, 'olga', 'agnes')]).toEqual([before, ['Olga', 'NOT_FOUND']]);
  expect(await names(nina, 'ben', 'person41')).toEqual(['NOT_FOUND', 'NOT_FOUND']);

  const anna = await backend.as('anna');
  await backend.control('change', { kind: 'event', id: 'expo', fields: { isDisabled: true } });
  const list = await backend.post(chatApi.list, { cursor: null, since: null, limit: 100 }, anna);
  const partners = (list.success ? list.chats : []).flatMap(({ chatId }) => chatId.match(/^PAIR-anna-(.+)$/)?.[1] ?? []);
  expect(partners.length).toBeGreaterThan(6);
  expect(await names(anna, ...partners)).not.toContain('NOT_FOUND');
});

test('somebody can be added by e-mail address, once', async ({ backend }) => {
  const anna = await callerOf(backend, 'anna');
  const add = async (email: string, firstName = '') => {
    const reply = await anna.add({ email, firstName });
    return reply.success ? reply.add[0]! : reply.reason;
  };
  expect([await add('anna@sample.test'), await add('nobody'), await add('')]).toEqual(['BAD_REQUEST', 'BAD_REQUEST', 'BAD_REQUEST']);
  expect(await add('VERA@sample.test')).toBe('vera');

  const invited = await add('mail@elsewhere.test', 'Mail');
  expect([await add('Mail@elsewhere.test'), await add('mail@elsewhere.test', 'Maila')]).toEqual([invited, invited]);
  const reply = await backend.post(contactApi.read, { accountIdList: [invited] }, anna.headers);
  expect(reply).toMatchObject({ contactById: { [invited]: { model: { firstName: 'Maila', isRegistered: false, isOwn: true } } } });
});

test('an address book is its owner’s', async ({ backend }) => {
  const [anna, ben] = [await callerOf(backend, 'anna'), await callerOf(backend, 'ben')];
  const list = async ({ headers }: typeof anna, limit: number, cursor = '') => {
    const reply = await backend.post(contactApi.list, { limit, cursor }, headers);
    return reply.success ? { ...reply, contacts: reply.contacts.map(({ accountId }) => accountId) } : reply;
  };
  expect(await list(anna, 3)).toMatchObject({ contacts: ['ben', 'sam', 'person7'], more: true, cursor: '3' });
  expect(await list(anna, 2, '3')).toMatchObject({ contacts: ['person12', 'tessa'], more: true });

  await backend.post(contactApi.manage, { contacts: { add: [], remove: ['ben', 'vera'] } }, anna.headers);
  expect(await list(ben, 9)).toMatchObject({ contacts: ['anna', 'vera'], more: false });
  expect(await backend.post(contactApi.update, { accountId: 'ben', isFavorite: true }, anna.headers)).toMatchObject({
    reason: 'NOT_FOUND',
  });
  expect(await backend.post(contactApi.update, { accountId: 'anna', firstName: 'Annie' }, ben.headers)).toMatchObject({
    contact: { firstName: 'Annie', lastName: 'Wintermoor' },
  });
});

test('a scanned badge adds its owner', async ({ backend }) => {
  const { headers } = await callerOf(backend, 'ben');
  const scan = async (code: string, orgId = 'expo') => {
    const reply = await backend.post(contactApi.accept, { code, orgId }, headers);
    return reply.success ? reply.contact.accountId : reply.reason;
  };
  expect([await scan('t1002 '), await scan('T1005'), await scan('T1007'), await scan('T1'), await scan('T1004', 'summit')]).toEqual([
    'nina',
    'UNKNOWN_EXT_USER_ID',
    'TICKET_NOT_PERSONALIZED',
    'TICKET_NOT_FOUND',
    'TICKET_NOT_FOUND',
  ]);
});

test('a code that somebody shows makes both contacts, for a day', async ({ backend }) => {
  const [olga, sam, nina] = [await callerOf(backend, 'olga'), await callerOf(backend, 'sam'), await callerOf(backend, 'nina')];
  const codeOf = ({ headers }: typeof olga, orgId = 'expo') => backend.post(hyperlinkApi.contactQrCode, { orgId }, headers);
  const scan = async (code: string, { headers }: typeof olga) => {
    const reply = await backend.post(contactApi.accept, { code, orgId: 'expo' }, headers);
    return reply.success ? reply.contact.accountId : reply.reason;
  };
  expect(await codeOf(nina)).toMatchObject({ reason: 'FORBIDDEN' });
  const made = await codeOf(olga);
  const code = made.success ? made.hyperlink : '';
  expect([await scan(code, olga), await scan(`${code.slice(0, -1)}_`, sam), await scan('https://other.test/', sam)]).toEqual([
    'BAD_REQUEST',
    'HYPERLINK_UNSUPPORTED',
    'HYPERLINK_UNSUPPORTED',
  ]);
  expect([await olga.read('sam'), await scan(code, sam), await olga.read('sam')]).toEqual([[''], 'olga', ['sam@sample.test']]);
  const vera = await callerOf(backend, 'vera');
  const blocks = { blockAccounts: ['vera'], unblockAccounts: [], blockProfiles: [], unblockProfiles: [] };
  await backend.post(blockApi.update, blocks, olga.headers);
  expect([await scan(code, vera), await vera.read('olga')]).toEqual(['olga', ['']]);
  clock.set(clock.now() + DAY + 1);
  expect(await scan(code, sam)).toBe('HYPERLINK_EXPIRED');
});
