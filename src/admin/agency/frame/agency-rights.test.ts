/*
 * Checks who counts as an administrator by sending backend answers through the real store and
 * agency service, with agnes logged in.
 */
import { TestBed } from '@angular/core/testing';
import type { LoginService } from '@core/session/login.service';
import { provideStoreWith } from '@core/store/entity-store.testing';
import { AgencyService } from '@repositories/agency/agency.service';
import { filter, firstValueFrom } from 'rxjs';
import { mayAdminister } from './agency-rights';

/**
 * The admins list is left out for users who see only public fields, which must not count as having
 * rights.
 */
const agency = (fields: object) => ({ success: true, model: { agencyId: 'townway', mtime: 1, ...fields } });

it.each([
  ['an administrator', agency({ admins: ['olga', 'agnes'] }), true],
  ['somebody who has just been removed', agency({ admins: ['olga'] }), false],
  ['somebody who sees only what everybody may see', agency({}), false],
  ['somebody who is refused', { success: false, reason: 'FORBIDDEN' }, false],
  ['an administrator of an agency that was deleted', { success: false, reason: 'NOT_FOUND' }, false],
  ['anybody, for as long as the backend does not answer', undefined, true],
])('lets %s into the back office: %s', async (_, answer, expected) => {
  // Without an answer the whole request fails, unlike a refusal for one agency. Only the latter
  // takes rights away.
  const reply = answer ? { success: true, agencyById: { townway: answer } } : { success: false };
  TestBed.configureTestingModule({ providers: [provideStoreWith(() => reply)] });
  const source = TestBed.inject(AgencyService).agencySource('townway', true);
  // Skips the undefined that stands for an agency not yet read.
  const read = await firstValueFrom(source.pipe(filter((it) => !!it)));
  expect(mayAdminister(read, { accountId: () => 'agnes' } as LoginService)).toBe(expected);
});
