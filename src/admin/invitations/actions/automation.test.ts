/*
 * Runs the change of the sending policy against a store that is answered by a stub, and checks
 * which calls go out, how the change ends and whether an error popup appears. The stub records
 * each URL in order, so the expected list also proves that sending comes after the update.
 */
import { TestBed } from '@angular/core/testing';
import type { Call } from '@core/requests/call';
import { provideStoreWith } from '@core/store/entity-store.testing';
import { inviteApi, inviteConfigApi } from '@repositories/invite/invite.api';
import { ErrorNotificationService } from '@ui-kit/error-notification/error-notification.service';
import { lastValueFrom } from 'rxjs';
import { inviteConfigChange } from './automation';

const [update, send] = [inviteConfigApi.update.url, inviteApi.send.url];

it.each([
  ['AUTOMATIC', undefined, 'SUCCESS', [update, send], 0],
  ['AUTOMATIC', update, 'ERROR', [update], 0],
  // The settings are stored all the same.
  ['AUTOMATIC', send, 'SUCCESS', [update, send], 1],
  ['MANUAL', undefined, 'SUCCESS', [update], 0],
] as const)('%s sending, while %s is refused, ends with %s', async (inviteSendPolicy, refused, status, calls, popups) => {
  const sent: string[] = [];
  const inviteConfig = {
    mtime: 1,
    attachIcal: true,
    isAutoBooking: false,
    isTicketEmbedded: true,
    sendPolicy: inviteSendPolicy,
    linkButton: [],
  };
  const answer = ({ url }: Call<object, object>) => {
    sent.push(url);
    // Where `refused` is undefined it equals no URL, so every call succeeds.
    return url === refused ? { success: false } : { success: true, inviteConfig };
  };
  TestBed.configureTestingModule({ providers: provideStoreWith(answer) });
  const popup = vi.spyOn(TestBed.inject(ErrorNotificationService), 'showErrorPopup').mockResolvedValue();
  const change = TestBed.runInInjectionContext(inviteConfigChange)('expo', { inviteSendPolicy });
  expect(await lastValueFrom(change)).toMatchObject({ status });
  // The change does not wait for the sending it starts, so that call and its popup may come after
  // the stream has completed. Hence the polling.
  await vi.waitFor(() => expect([sent, popup.mock.calls.length]).toEqual([calls, popups]));
});
