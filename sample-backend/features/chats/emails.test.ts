/*
 * Follows one email from the list of a chat to its page and its attachment. The calls come first,
 * to check who may read and which ids are refused; then the signed addresses are opened over HTTP,
 * once intact, once altered and once expired. The lifetime is changed last because it affects
 * addresses made from then on.
 */
import { MINUTE } from '../../../src/core/time/time-units';
import { chatApi } from '../../../src/repositories/chat/chat.api';
import { expect, test } from '../../fixtures';

const chatId = 'PAIR-anna-ben';

test('an email is for those who read its chat, and so is what came with it', async ({ backend, request }) => {
  const [anna, sam] = [await backend.as('anna'), await backend.as('sam')];
  const page = await backend.post(chatApi.blurbs, { chatId, cursor: null, blurbType: 'EMAIL', limit: 1 }, anna);
  const [listed] = page.success ? page.chat.blurbs : [];
  expect(listed).toMatchObject({ preview: expect.stringMatching(/^<div.*Dear Ms Wintermoor,/) });
  expect(listed).not.toHaveProperty('fulltext');
  const { blurbId } = listed!;
  const read = (headers: typeof anna, changes = {}) => backend.post(chatApi.readEmail, { chatId, blurbId, ...changes }, headers);
  expect(await read(sam)).toMatchObject({ reason: 'FORBIDDEN' });
  // This id is no email of the chat, which is refused as not found rather than as forbidden.
  expect(await read(anna, { blurbId: 'message1' })).toMatchObject({ reason: 'NOT_FOUND' });
  // A file of another message.
  expect(await read(anna, { contentRef: 'hallPhoto' })).toMatchObject({ reason: 'NOT_FOUND' });

  const email = await read(anna);
  if (!email.success) throw new Error(email.reason);
  const [offer] = email.email!.attachments;
  expect(offer).toMatchObject({ filename: 'Offer for the trial in Elmsund.pdf', isVisible: true });
  const attachment = await read(anna, { contentRef: offer!.contentRef });
  const get = async (url = '') => {
    const answer = await request.get(url);
    return [answer.status(), answer.headers()['content-type']];
  };
  expect(await get((attachment.success && attachment.signedUrl) || '')).toEqual([200, 'application/pdf']);
  expect(await get(email.signedUrl!)).toEqual([200, 'text/html; charset=utf-8']);
  // The signature is the last parameter, so this spoils it alone. URLSearchParams writes a tilde
  // as %7E, so the last character was a different one before.
  expect(await get(email.mobileUrl!.replace(/.$/, '~'))).toContain(403);
  // With a negative lifetime a new address has expired the moment it is made, so the test need not
  // wait.
  await backend.control('storage', { lifetime: -MINUTE });
  const expired = await read(anna);
  expect(await get((expired.success && expired.signedUrl) || '')).toContain(403);
});
