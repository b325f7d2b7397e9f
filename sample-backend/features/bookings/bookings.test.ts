/*
 * Tests the registrations and purchases of the expo: who may see and change them, which mails go
 * out, how pages follow one another, what a decision on a company brings about, and what the
 * export contains. They work on sample records known by their ids. One test deletes 'booking0' or
 * accepts 'partner1' and another starts from them untouched, so each needs sample data in its
 * first state.
 */
import { orgExportPaths } from '../../../src/core/files/org-export.api';
import { bookingApi } from '../../../src/repositories/booking/booking.api';
import { orgContactApi } from '../../../src/repositories/contact/contact.api';
import { purchaseApi } from '../../../src/repositories/purchase/purchase.api';
import { vendorApi } from '../../../src/repositories/vendor/vendor.api';
import { expect, test } from '../../fixtures';

const orgId = 'expo';
/**
 * The ids have to belong together: a purchase that is found by its id is still refused if its
 * order ID is another.
 */
const reference = { orgId, purchaseOrderId: 'EXPO-0412-02', purchaseId: 'partner1' };

test('registrations and purchases are for organisers', async ({ backend }) => {
  const [olga, anna] = [await backend.as('olga'), await backend.as('anna')];
  const booking = { orgId, bookingId: 'booking0' };
  // The order matters for olga, whose calls take effect. Removing 'booking0' has to follow its
  // other calls, and the decision has to follow `updateCreateVendor`, which is refused once
  // 'partner1' is decided.
  const calls = [
    [bookingApi.list, { orgId, limit: 100, cursor: null }],
    [bookingApi.read, { orgId, bookingIdList: ['booking0'] }],
    [bookingApi.update, { ...booking, isPaid: true }],
    [bookingApi.remove, booking],
    [purchaseApi.list, { orgId, purchaseType: 'MANUAL', cursor: null, limit: 100 }],
    [purchaseApi.read, reference],
    [purchaseApi.updateCreateVendor, { ...reference, phone: '1' }],
    [purchaseApi.decide, { ...reference, isAccepted: true }],
  ] as const;
  for (const [call, request] of calls) {
    // Anna goes first, so she is refused while the record is still there. The casts are needed
    // because the list mixes calls with different types of request.
    expect(await backend.post(call as never, request as never, anna)).toMatchObject({ reason: 'FORBIDDEN' });
    expect(await backend.post(call as never, request as never, olga)).toMatchObject({ success: true });
  }
});

test('only an approval invites somebody who has registered, and only once', async ({ backend, request }) => {
  const olga = await backend.as('olga');
  const update = (fields: object) => backend.post(bookingApi.update, { orgId, bookingId: 'booking0', ...fields }, olga);
  // Counting the mails also reveals one too many, which a look at the newest mail would not.
  const sent = async () => (await (await request.get('/sample/outbox')).json()).length;
  await update({ isPaid: true });
  await update({ inviteState: 'REJECTED' });
  expect(await sent()).toBe(0);
  expect(await update({ inviteState: 'INVITED', category: null })).toMatchObject({ booking: { inviteState: 'INVITED', category: null } });
  // The state is already 'INVITED', so this must not send a second mail, and the count stays at 1.
  await update({ inviteState: 'INVITED' });
  expect(await sent()).toBe(1);
  expect(await backend.newestMail()).toMatchObject({ to: 'booking0@sample.test', link: expect.any(String) });
  expect(await update({ ticket: 'unknown' })).toMatchObject({ reason: 'BAD_REQUEST' });
});

test('purchases come in pages', async ({ backend }) => {
  const olga = await backend.as('olga');
  const page = (cursor: string | null) => backend.post(purchaseApi.list, { orgId, purchaseType: 'VENDOR_SESSION', cursor, limit: 5 }, olga);
  const first = await page(null);
  expect(first).toMatchObject({ purchases: { length: 5 }, more: true });
  // Five purchases on the first page and three here make eight. Had the first call failed, the
  // cursor would be null, and the first page would come again and not match.
  expect(await page((first.success && first.cursor) || null)).toMatchObject({
    purchases: [{ purchase: { purchaseId: 'slot5' } }, {}, {}],
    more: false,
  });
});

test('a company that is accepted is an exhibitor with its own admin, and nobody can decide again', async ({ backend }) => {
  const [olga, nina] = [await backend.as('olga'), await backend.as('nina')];
  // Done before the decision, to show that the exhibitor takes over the changed phone number.
  await backend.post(purchaseApi.updateCreateVendor, { ...reference, phone: '+34 555 9' }, olga);
  const reply = await backend.post(purchaseApi.decide, { ...reference, isAccepted: true }, olga);
  expect(reply).toMatchObject({ purchase: { zygote: { state: 'ACCEPTED' } }, vendor: { vendorId: 'partner1', phone: '+34 555 9' } });
  expect((await backend.newestMail()).to).toBe('nina@sample.test');
  // Nina, who made the request, can read the source as the admin of the new exhibitor. It starts
  // unpublished.
  expect(await backend.post(vendorApi.readSource, { orgId, vendorIdList: ['partner1'] }, nina)).toMatchObject({
    vendorById: { partner1: { success: true, model: { nameSource: { DE_DE: 'Salz & Segel' }, sponsor: 'silver', isPublished: false } } },
  });
  // Even the opposite answer is refused, so an acceptance cannot be turned into a rejection
  // afterwards.
  expect(await backend.post(purchaseApi.decide, { ...reference, isAccepted: false }, olga)).toMatchObject({ reason: 'CONFLICT' });
});

test('organisers can read who has bought something, and nobody else from outside the event', async ({ backend }) => {
  const olga = await backend.as('olga');
  const read = { accountIdList: ['nina', 'nobody'], auth: { orgId } };
  // The unknown id fails only in its own entry, and the call still answers for nina.
  expect(await backend.post(orgContactApi.read, read, olga)).toMatchObject({
    contactById: { nina: { model: { email: 'nina@sample.test' } }, nobody: { success: false } },
  });
});

test('the spreadsheet of purchases has one kind', async ({ backend, request }) => {
  // The export is requested by posting a form, so the token travels as a field, without the prefix
  // that it has in the header.
  const jwt = (await backend.as('olga')).authorization.replace('Bearer ', '');
  const form = { orgId, jwt, data: JSON.stringify({ purchaseType: 'CREATE_VENDOR' }), spreadsheetFormat: 'CSV' };
  const text = await (await request.post(orgExportPaths.purchases, { form })).text();
  // These are the last three columns, Company, State and E-mail. The state is there because the
  // kind is 'CREATE_VENDOR', and an undecided request reads 'To decide'.
  expect(text).toContain('Weserbote Kurier,To decide,ben@sample.test');
  expect(text).not.toContain('EXPO-0733');
});
