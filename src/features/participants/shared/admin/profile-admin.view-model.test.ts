/*
 * Runs the view model against a store that answers from a table of URLs, and watches what it
 * shows, copies and reports. The set-up subscribes to the view before a test acts, so the recorded
 * views keep the order of stored state, pending change and return.
 */
import { TestBed } from '@angular/core/testing';
import { OrgProfileId } from '@core/ids/org-ids';
import { provideStoreWith } from '@core/store/entity-store.testing';
import { orgProfileApi } from '@repositories/org-profile/org-profile.api';
import { organizationApi } from '@repositories/organization/organization.api';
import { ClipboardService } from '@ui-kit/clipboard/clipboard.service';
import { ErrorNotificationService } from '@ui-kit/error-notification/error-notification.service';
import type { ProfileAdminView } from './profile-admin-view';
import { ProfileAdminViewModel } from './profile-admin.view-model';

/**
 * `answers` adds replies by URL, or replaces those of the two reads. A URL found in neither gets a
 * bare refusal.
 */
function setUp(answers: Readonly<Record<string, object>>) {
  const ann = { profileId: 'ann', mtime: 1, tickets: [], isVip: false };
  const read = {
    [orgProfileApi.read.url]: { success: true, profileById: { ann: { success: true, model: ann } } },
    [organizationApi.read.url]: { success: true, organizationById: { expo: { success: true, model: { orgId: 'expo', mtime: 1 } } } },
  };
  // Holds the last request for each URL, as a later one overwrites it.
  const requests = new Map<string, object>();
  TestBed.configureTestingModule({
    providers: [
      ProfileAdminViewModel,
      provideStoreWith(({ url }, request) => {
        requests.set(url, request);
        return { ...read, ...answers }[url] ?? { success: false };
      }),
    ],
  });
  // Both spies replace the real method, so nothing is copied or popped up while the tests run.
  const copy = vi.spyOn(TestBed.inject(ClipboardService), 'copyText').mockReturnValue();
  const popup = vi.spyOn(TestBed.inject(ErrorNotificationService), 'showErrorPopup').mockResolvedValue();
  const viewModel = TestBed.inject(ProfileAdminViewModel);
  viewModel.params.set({ orgProfileId: OrgProfileId.make('expo', 'ann') });
  const views: ProfileAdminView[] = [];
  viewModel.view.subscribe((view) => views.push(view));
  return { viewModel, views, requests, copy, popup };
}

// Waits for the stored `isVip: false` first. The check for true follows `handle` without waiting,
// so the change has to show synchronously; the refusal then brings false back.
it('takes a refused change back, and says so', async () => {
  const { viewModel, views, popup } = setUp({ [orgProfileApi.adminUpdate.url]: { success: false, message: 'Not now' } });
  await vi.waitFor(() => expect(views.at(-1)?.isVip).toBe(false));
  viewModel.handle({ type: 'CHANGE', changes: { isVip: true } });
  expect(views.at(-1)?.isVip).toBe(true);
  await vi.waitFor(() => expect(views.at(-1)?.isVip).toBe(false));
  expect(popup).toHaveBeenCalledExactlyOnceWith('Not now');
});

// Each row gives the reply, the texts copied and the popup's calls. The last is a list of argument
// lists, hence the nesting around 'Not now'.
it.each([
  [{ success: true, link: 'https://mivora.test/form' }, ['https://mivora.test/form'], []],
  [{ success: false, message: 'Not now' }, [], [['Not now']]],
])('copies a link, or says why there is none: %j', async (reply, copied, said) => {
  const path = '/api/v1/config/form-link/read';
  const { viewModel, requests, copy, popup } = setUp({ [path]: reply });
  // There is no wait for a view first, since copying a link needs just the params and the event.
  viewModel.handle({ type: 'COPY_LINK', linkType: 'SPEAKER' });
  await vi.waitFor(() => expect([copy.mock.calls.map(([text]) => text), popup.mock.calls]).toEqual([copied, said]));
  expect(requests.get(path)).toEqual({ linkType: 'SPEAKER', orgId: 'expo', profileId: 'ann' });
});
