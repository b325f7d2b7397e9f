/*
 * Runs `FullProfileService` against a store whose backend is a plain function, so each test
 * decides what the calls answer. `read` takes the longer way, by account id: one answer resolves
 * the account to the profile id `ann`, and the next gives the profile itself. The second test goes
 * by profile id, because there it matters which answer comes first and which later.
 */
import { TestBed } from '@angular/core/testing';
import { IncomingMessageService } from '@core/messages/incoming-message.service';
import type { Call } from '@core/requests/call';
import { provideStoreWith } from '@core/store/entity-store.testing';
import { firstValueFrom, skipWhile } from 'rxjs';
import { profileApi } from '../org-profile/profile.api';
import { fullProfileApi, type FullProfileJson } from './full-profile.api';
import { type FullProfileModel, FullProfileService } from './full-profile.service';

describe('FullProfileService', () => {
  const ann = { profileId: 'ann', accountId: 'a1', firstName: 'Ann' };

  function read(json: Partial<FullProfileJson> | { readonly reason: string }): Promise<FullProfileModel | undefined> {
    // Serves both calls of the lookup, told apart by their `url`. A `json` with a `reason` becomes
    // a failed reply; other fields are laid over those of `ann`.
    const answer = ({ url }: Call<object, object>) => {
      if (url === profileApi.readByAccount.url) return { success: true, profileById: { a1: { success: true, model: ann } } };
      return 'reason' in json ? { success: false, ...json } : { success: true, atime: 5, ...ann, ...json };
    };
    TestBed.configureTestingModule({ providers: provideStoreWith(answer) });
    // The service emits undefined while it loads, and `firstValueFrom` would settle for that, so
    // such values are skipped.
    return firstValueFrom(
      TestBed.inject(FullProfileService)
        .fullProfileByAccountId('a1', true)
        .pipe(skipWhile((it) => !it)),
    );
  }

  it('reads what a person shows in every event, and in those that the reader is in', async () => {
    const entry = { organization: { orgId: 'expo', name: 'Expo' }, keywords: ['trams'], text: 'Hello', textHtml: '<p>Hello</p>' };
    const profile = await read({ isReachable: true, profiles: [entry] });
    expect(profile).toMatchObject({
      fullName: 'Ann',
      isReachableVideo: true,
      isReachableChat: false,
      workingDay: { start: { hour: 0, minute: 0 }, end: { hour: 24, minute: 0 } },
      portfolio: { items: [], config: { storage: { profileId: 'ann' } } },
      gallery: { items: [], config: { storage: { profileId: 'ann' } } },
    });
    expect(profile!.orgOverviewById.get('expo')).toMatchObject({ keywords: ['trams'], textMarkdown: { html: '<p>Hello</p>' } });
  });

  it('follows a person who has left the event that they changed last', async () => {
    // The second answer has the lower `mtime`, 0 after 9, and must still replace the first. It can
    // because the model puts the current time in place of the answer's `mtime`. It also lacks a
    // company, which is read as an empty string.
    const answers: Partial<FullProfileJson>[] = [{ mtime: 9, companyName: 'Depot' }, { mtime: 0 }];
    const answer = () => ({ success: true, atime: 5, ...ann, ...answers.shift() });
    TestBed.configureTestingModule({ providers: provideStoreWith(answer) });
    const companies: (string | undefined)[] = [];
    TestBed.inject(FullProfileService)
      .fullProfileByProfileId('ann', true)
      .subscribe((it) => companies.push(it?.companyName));
    await vi.waitFor(() => expect(companies.at(-1)).toBe('Depot'));
    // The `profileId` in the data picks the profile to reload, by way of `reloadOn`.
    TestBed.inject(IncomingMessageService).handleReply([{ type: 'PROFILE_CHANGE', data: { orgId: 'expo', profileId: 'ann' } }]);
    await vi.waitFor(() => expect(companies.at(-1)).toBe(''));
  });

  it('tells when a person is gone', async () => {
    // A person who is gone comes as a model that is not normal, rather than as undefined, so
    // `read` does resolve.
    const profile = await read({ reason: fullProfileApi.read.reasonEnum.NOT_FOUND });
    expect([profile!.isNormal(), profile!.isSpecialExists(), profile!.fullName]).toEqual([false, true, '']);
  });
});
