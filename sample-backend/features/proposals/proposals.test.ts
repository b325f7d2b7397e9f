/*
 * Checks the rules of access, rating and files by posting to the backend as different callers.
 * Anna is the author of a waiting proposal, Ben a participant without a part in it, Olga an
 * organiser, and visitor has no account. The expected values rest on proposalRows.
 */
import { signedUrlApi } from '../../../src/repositories/file/signed-url.api';
import { adminProposalApi, proposalApi } from '../../../src/repositories/proposal/proposal.api';
import { expect, test, visitor } from '../../fixtures';

/**
 * The event that makeProposals puts all its proposals in.
 */
const orgId = 'expo';
const published = { orgId, proposalId: 'proposal0' };
/** Anna's own. */
const waiting = { orgId, proposalId: 'proposal10' };

test('participants get what is published and their own, organisers all', async ({ backend }) => {
  const [anna, ben, olga] = [await backend.as('anna'), await backend.as('ben'), await backend.as('olga')];
  // Gives false when the request fails, so a refusal cannot pass for an empty list.
  const ids = async (caller: typeof anna) => {
    const reply = await backend.post(proposalApi.list, { orgId }, caller);
    return reply.success && reply.proposals.map((it) => it.proposalId);
  };
  expect(await ids(anna)).toContain('proposal10');
  expect(await ids(ben)).not.toContain('proposal10');
  // Of the twelve rows, proposal10 and proposal11 are waiting.
  expect(await ids(visitor)).toHaveLength(10);
  const read = (caller: typeof anna) => backend.post(proposalApi.read, { orgId, proposalIdList: ['proposal10'] }, caller);
  // The request as a whole succeeds; the refusal stands under the id.
  expect(await read(ben)).toMatchObject({ proposalById: { proposal10: { reason: 'FORBIDDEN' } } });
  // Organisers may read a waiting proposal through the participants' call as well, though its list
  // omits it.
  expect(await read(olga)).toMatchObject({ proposalById: { proposal10: { model: { isPublished: false, profileId: 'annaPrf' } } } });

  // Removal comes last, because the update before it needs the proposal.
  const administer = async (caller: typeof anna) => {
    const replies = [
      await backend.post(adminProposalApi.list, { orgId }, caller),
      await backend.post(proposalApi.ratings, published, caller),
      await backend.post(adminProposalApi.update, { ...waiting, isPublished: true }, caller),
      await backend.post(adminProposalApi.remove, waiting, caller),
    ];
    return replies.map((reply) => reply.success || reply.reason);
  };
  // Anna goes first: being the author gives her no organiser's rights, and her refused removal
  // leaves proposal10 in place for Olga.
  expect(await administer(anna)).toEqual(Array(4).fill('FORBIDDEN'));
  expect(await administer(olga)).toEqual(Array(4).fill(true));
});

test('a rating comes back as a percentage to participants, and as a part of the average to organisers', async ({ backend }) => {
  const [anna, olga] = [await backend.as('anna'), await backend.as('olga')];
  // proposal9 has no stars in its row, so Anna's rating is the only one.
  const rate = (rating: number) => backend.post(proposalApi.rate, { orgId, proposalId: 'proposal9', rating }, anna);
  expect(await rate(80)).toMatchObject({ proposal: { ownRating: 80 } });
  expect(await rate(120)).toMatchObject({ reason: 'BAD_REQUEST' });
  expect(await backend.post(proposalApi.rate, { ...waiting, rating: 100 }, anna)).toMatchObject({ reason: 'FORBIDDEN' });
  const seen = await backend.post(adminProposalApi.read, { orgId, proposalIdList: ['proposal9'] }, olga);
  // 80 turns into 0.8, and the count of 1 shows that the refused 120 was not stored. Olga has not
  // rated, hence null.
  expect(seen).toMatchObject({ proposalById: { proposal9: { model: { rating: { score: 0.8, count: 1 }, ownRating: null } } } });
});

test('the poster of a proposal is for those who may read the proposal', async ({ backend }) => {
  const address = async (proposalId: string, customId: string) =>
    backend.post(signedUrlApi.proposal, { orgId, proposalId, customId }, await backend.as('ben'));
  expect(await address('proposal0', 'poster')).toMatchObject({ file: { filename: 'Who stands in the loading bay.pdf' } });
  expect(await address('proposal9', 'poster')).toMatchObject({ reason: 'NOT_FOUND' });
  // proposal10 has no poster either, but access is checked first.
  expect(await address('proposal10', 'poster')).toMatchObject({ reason: 'FORBIDDEN' });
});
