/*
 * Checks how both proposal services turn replies into models and scores into requests, and that a
 * change message makes them read again. A mock function stands in for the backend behind the
 * store. Each test therefore sets the mock's reply first and only then subscribes or sends, and
 * `beforeEach` resets it so that no reply carries over.
 */
import { TestBed } from '@angular/core/testing';
import { OrgProposalId } from '@core/ids/org-ids';
import { IncomingMessageService } from '@core/messages/incoming-message.service';
import { LoginService } from '@core/session/login.service';
import { provideStoreWith } from '@core/store/entity-store.testing';
import { filter, firstValueFrom } from 'rxjs';
import { adminProposalApi, proposalApi } from './proposal.api';
import { AdminProposalService, ProposalService } from './proposal.service';

const id = OrgProposalId.make('expo', 'tram');
/**
 * Has both `profileId` and `accountId`, so that the same reply suits the participants' service and
 * the organisers'.
 */
const listed = { proposalId: 'tram', profileId: 'ida', accountId: 'ida', isPublished: true, mtime: 1 };
const answer = vi.fn<(url: string, request: object) => object>();

beforeEach(() => {
  answer.mockReset();
  TestBed.configureTestingModule({
    providers: [
      ...provideStoreWith(({ url }, request) => answer(url, request)),
      { provide: LoginService, useValue: { isLoggedIn: () => false } },
    ],
  });
});

/**
 * The `description` matters: without that key `model` gives undefined, and the tests that filter
 * for a model would wait in vain.
 */
const replyWith = (json: object) =>
  answer.mockReturnValue({ success: true, proposalById: { tram: { success: true, model: { ...listed, description: 'Bread', ...json } } } });

// The 0 guards against a truthiness check, which would turn the lowest rating into none.
it.each([
  [{ ownRating: 80 }, 0.8],
  [{ ownRating: 0 }, 0],
  [{ ownRating: null }, undefined],
])("reads a participant's %j, a percentage, as %s", async (json, score) => {
  replyWith(json);
  const proposal = await firstValueFrom(
    TestBed.inject(ProposalService)
      .proposalModel(id, true)
      .pipe(filter((it) => !!it)),
  );
  expect(proposal.ownRating).toBe(score);
});

it.each([
  [
    { ownRating: 0.8, rating: { score: 0.6, count: 3 } },
    { ownRating: 0.8, rating: { score: 0.6, count: 3 } },
  ],
  [
    { ownRating: null, score: 0.6 },
    { ownRating: undefined, rating: { score: 0.6 } },
  ],
  [{}, { rating: undefined }],
])("reads an organiser's %j, parts of one, as %j", async (json, model) => {
  replyWith(json);
  const proposal = await firstValueFrom(
    TestBed.inject(AdminProposalService)
      .proposalModel(id, true)
      .pipe(filter((it) => !!it)),
  );
  expect(proposal).toMatchObject(model);
});

// 0.125 makes 12.5 percent, which is rounded up to 13.
it.each([
  [0.125, 13],
  [1, 100],
])('sends a rating of %s as %s', (score, rating) => {
  answer.mockReturnValue({ success: true, proposal: { ...listed, description: '', ownRating: rating } });
  TestBed.inject(ProposalService).rate(id, score).subscribe();
  expect(answer).toHaveBeenCalledWith(proposalApi.rate.url, { orgId: 'expo', proposalId: 'tram', rating });
});

it('reads what others have changed again, for participants and for organisers', async () => {
  replyWith({});
  TestBed.inject(ProposalService).proposalModel(id, true).subscribe();
  TestBed.inject(AdminProposalService).proposalModel(id, true).subscribe();
  await vi.waitFor(() => expect(answer).toHaveBeenCalledTimes(2));
  // The first two reads must be over and forgotten by now, or they would satisfy the expectation
  // below without any reload.
  answer.mockClear();
  const data = { orgId: 'expo', proposalIdList: ['tram'] };
  TestBed.inject(IncomingMessageService).handleReply([{ type: 'PROPOSAL_CHANGE', data }]);
  await vi.waitFor(() => {
    for (const { url } of [proposalApi.read, adminProposalApi.read]) expect(answer).toHaveBeenCalledWith(url, data);
  });
});
