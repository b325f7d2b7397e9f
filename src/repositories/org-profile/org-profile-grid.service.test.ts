/*
 * Checks that `selected` gathers the ids of an ALL_BUT selection across pages, and gives undefined
 * when a later page fails. `post` stands in for the backend and slices 1,100 people by the `skip`
 * and `take` of each request.
 */
import { TestBed } from '@angular/core/testing';
import { HttpApiCallService } from '@core/requests/http-api-call.service';
import { firstValueFrom, of } from 'rxjs';
import type { GridRequest } from '../grid/grid.api';
import { OrgProfileGridService } from './org-profile-grid.service';
import { OrgProfileService } from './org-profile.service';

it('finds out who is selected when that is all but some, on all pages', async () => {
  const people = Array.from({ length: 1_100 }, (_, i) => ({ profileId: `${i}` }));
  let isBroken = false;
  // When broken, only requests with a `skip` above 0 fail, so the first page still arrives and a
  // partial result would be possible.
  const post = vi.fn((_: object, { state: { skip, take } }: GridRequest) =>
    of(isBroken && skip ? { success: false } : { success: true, orgProfiles: people.slice(skip, skip + take), more: skip + take < 1_100 }),
  );
  TestBed.configureTestingModule({
    providers: [
      { provide: HttpApiCallService, useValue: { post } },
      { provide: OrgProfileService, useValue: {} },
    ],
  });
  const filter = { logic: 'and', filters: [{ field: 'isSpeaker', operator: 'eq', value: true }] } as const;
  const selected = () =>
    firstValueFrom(TestBed.inject(OrgProfileGridService).selected('expo', { mode: 'ALL_BUT', ids: ['3', '700'], filter }));

  const found = await selected();
  // 1,100 people less the two excluded ids, 3 and 700.
  expect(found).toHaveLength(1_098);
  expect(found!.filter(({ profileId }) => ['3', '700'].includes(profileId))).toEqual([]);
  // Each page has to be read with the selection's own filter, or `skip` would count through other
  // rows.
  expect(post.mock.calls.every(([, { state }]) => state.filter === filter)).toBe(true);

  // Part of them would be wrong.
  isBroken = true;
  expect(await selected()).toBeUndefined();
});
