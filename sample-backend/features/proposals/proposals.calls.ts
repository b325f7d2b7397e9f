/*
 * Answers the requests about proposals, for participants and for organisers. The participants'
 * calls rely on isListed and visibleProposal, while those for organisers run checkOrganiser before
 * they touch a record. A change is made on a copy, which is saved and then shown in the reply, so
 * the caller sees the new state.
 */
import { signedUrlApi } from '../../../src/repositories/file/signed-url.api';
import { adminProposalApi, proposalApi } from '../../../src/repositories/proposal/proposal.api';
import { readEach, recordIn, recordsIn } from '../../records/entities';
import { withPictures } from '../../records/media';
import { changed } from '../../records/present';
import { clock } from '../../server/clock';
import { on, refuse } from '../../server/protocol';
import { checkOrganiser, mayEnter, profileIdOf } from '../../records/event-access';
import { signedFile } from '../../records/files';
import { isListed, showProposal, showToOrganisers, visibleProposal } from './proposal-access';

on(proposalApi.list, ['LOGIN', 'ORG_ANON'], ({ orgId }, caller) => {
  // No single proposal is asked for here, so the gate of visibleProposal is repeated for the event
  // as a whole.
  if (!mayEnter(caller, orgId) || !caller.world.event.get(orgId)?.isProposalEnabled) return refuse('FORBIDDEN');
  // Organisers also get just published proposals and their own from this call;
  // adminProposalApi.list has the others.
  const proposals = recordsIn(caller.world.proposal, orgId).filter((it) => isListed(caller, it));
  return { proposals: proposals.map((it) => showProposal(caller, it, false)) };
});

// A proposal that visibleProposal refuses gets its reason under its own id, and the others in the
// list are still answered.
on(proposalApi.read, ['LOGIN', 'ORG_ANON'], ({ orgId, proposalIdList }, caller) => ({
  proposalById: readEach(proposalIdList, (id) => showProposal(caller, visibleProposal(caller, orgId, id), true)),
}));

on(proposalApi.rate, ['LOGIN'], ({ orgId, proposalId, rating }, caller) => {
  const proposal = visibleProposal(caller, orgId, proposalId);
  // Authors cannot rate their own proposal, published or not.
  if (proposal.accountId === caller.account.id) return refuse('FORBIDDEN');
  // Whole percentages from 0 to 100 pass, both ends included; 120, 79.5 and NaN do not.
  if (!Number.isInteger(rating) || rating < 0 || rating > 100) return refuse('BAD_REQUEST');
  // Keyed by account, so rating again replaces the earlier value and nobody counts twice.
  const saved = { ...proposal, mtime: clock.now(), ratings: { ...proposal.ratings, [caller.account.id]: rating } };
  caller.backend.save('proposal', saved);
  return { proposal: showProposal(caller, saved, true) };
});

// Gives the stored percentages undivided, unlike showToOrganisers, and names the raters by profile
// instead of account.
on(proposalApi.ratings, ['LOGIN'], ({ orgId, proposalId }, caller) => {
  checkOrganiser(caller, orgId);
  const { ratings } = recordIn(caller.world.proposal, orgId, proposalId);
  return { ratings: Object.entries(ratings).map(([id, rating]) => ({ profileId: profileIdOf(id), rating })) };
});

on(signedUrlApi.proposal, ['LOGIN', 'ORG_ANON'], ({ orgId, proposalId, customId }, caller) => {
  // Checked before the file is looked for, so a hidden proposal gives FORBIDDEN whether or not it
  // has that file.
  const { files } = visibleProposal(caller, orgId, proposalId);
  const file = caller.world.file.get(files.find((it) => it.customId === customId)?.fileId ?? '');
  return file ? signedFile(caller.backend, file) : refuse('NOT_FOUND');
});

on(adminProposalApi.list, ['LOGIN'], ({ orgId }, caller) => {
  checkOrganiser(caller, orgId);
  return { proposals: recordsIn(caller.world.proposal, orgId).map((it) => showToOrganisers(caller, it, false)) };
});

on(adminProposalApi.read, ['LOGIN'], ({ orgId, proposalIdList }, caller) => ({
  proposalById: readEach(proposalIdList, (id) => {
    // Runs inside readEach, so a refusal is reported for each proposal and not for the request as
    // a whole.
    checkOrganiser(caller, orgId);
    return showToOrganisers(caller, recordIn(caller.world.proposal, orgId, id), true);
  }),
}));

// deleteBackgroundImage is an instruction, not a field, and is split off so that it is not stored
// with the rest.
on(adminProposalApi.update, ['LOGIN'], ({ orgId, proposalId, deleteBackgroundImage, ...fields }, caller) => {
  checkOrganiser(caller, orgId);
  const proposal = recordIn(caller.world.proposal, orgId, proposalId);
  // An event without topics accepts none. A topic that is left out or empty skips this check.
  if (fields.topic && !caller.world.event.get(orgId)?.topics?.includes(fields.topic)) return refuse('BAD_REQUEST');
  // One text that is not blank is enough, so a name may lack a translation; a name that is not
  // sent is not checked.
  if (fields.name && !Object.values(fields.name).some((it) => it.trim())) return refuse('BAD_REQUEST');
  // The deletion is spread last, so it wins over a new picture sent in the same request.
  const saved = changed(proposal, {
    ...withPictures(caller, fields, 'backgroundImage'),
    ...(deleteBackgroundImage && { backgroundImage: null }),
  });
  caller.backend.save('proposal', saved);
  return { proposal: showToOrganisers(caller, saved, true) };
});

on(adminProposalApi.remove, ['LOGIN'], ({ orgId, proposalId }, caller) => {
  checkOrganiser(caller, orgId);
  caller.backend.remove('proposal', recordIn(caller.world.proposal, orgId, proposalId));
  return {};
});
