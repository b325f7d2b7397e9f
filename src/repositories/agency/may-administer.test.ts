/*
 * Checks who gets into the back office, with a store whose backend is a function. The table runs
 * mayAdminister on the first source that arrives; the last test runs mayEnterAgency twice against
 * one store while the answer changes in between.
 */
import { TestBed } from '@angular/core/testing';
import type { LoginService } from '@core/session/login.service';
import { provideStoreWith } from '@core/store/entity-store.testing';
import { filter, firstValueFrom } from 'rxjs';
import { AgencyService } from './agency.service';
import { mayAdminister, mayEnterAgency } from './may-administer';

const agency = (fields: object) => ({ success: true, model: { agencyId: 'townway', mtime: 1, ...fields } });

it.each([
  ['an administrator', true, agency({ admins: ['olga', 'agnes'] })],
  ['somebody who has just been removed', false, agency({ admins: ['olga'] })],
  ['somebody who sees only what everybody may see', false, agency({})],
  ['somebody who is refused', false, { success: false, reason: 'FORBIDDEN' }],
  ['an administrator of an agency that was deleted', false, { success: false, reason: 'NOT_FOUND' }],
  ['anybody, for as long as the backend does not answer', true, undefined],
])('the back office is open to %s: %s', async (_, expected, answer) => {
  // Without an answer the whole request fails, whereas a refusal is a successful request with a
  // failed entry for townway. Only the first of the two lets agnes in.
  const reply = answer ? { success: true, agencyById: { townway: answer } } : { success: false };
  TestBed.configureTestingModule({ providers: [provideStoreWith(() => reply)] });
  const source = TestBed.inject(AgencyService).agencySource('townway', true);
  const read = await firstValueFrom(source.pipe(filter((it) => !!it)));
  expect(mayAdminister(read, { accountId: () => 'agnes' } as LoginService)).toBe(expected);
});

it('whoever was refused before enters as soon as they administer the agency', async () => {
  let answer: object = { success: false, reason: 'FORBIDDEN' };
  TestBed.configureTestingModule({ providers: [provideStoreWith(() => ({ success: true, agencyById: { townway: answer } }))] });
  const mayEnter = () => mayEnterAgency('townway', TestBed.inject(AgencyService), { accountId: () => 'agnes' } as LoginService);
  expect(await mayEnter()).toBe(false);
  // The reply function looks at this variable on each call, so the same store gets the new answer.
  // The second entry succeeds only if the agency is read again after the refusal.
  answer = agency({ admins: ['agnes'] });
  expect(await mayEnter()).toBe(true);
});
