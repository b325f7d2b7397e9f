import { TestBed } from '@angular/core/testing';
import { OrgLivestreamId } from '@core/ids/org-ids';
import { IncomingMessageService } from '@core/messages/incoming-message.service';
import { provideStoreWith } from '@core/store/entity-store.testing';
import { LivestreamService } from './livestream.service';

it('reads the livestreams of an event again when one changes, with their key only for whoever has asked for it', async () => {
  vi.useFakeTimers();
  const sent: string[] = [];
  TestBed.configureTestingModule({
    providers: provideStoreWith(({ url }, request) => {
      sent.push(`${url.split('livestream/')[1]} ${(request as { readonly livestreamIdList: readonly string[] }).livestreamIdList}`);
      return { success: false, reason: 'GENERIC' };
    }),
  });
  const livestreams = TestBed.inject(LivestreamService);
  const stream = { rtmp: 'rtmps://live.test', key: 'secret' };
  livestreams.put('expo', [{ livestreamId: 'edited', mtime: 1, name: 'Stage', stream }], {});
  livestreams.put('fair', [{ livestreamId: 'watched', mtime: 1, stream }], {});
  let seen: object | undefined;
  livestreams.livestreamModel(OrgLivestreamId.make('fair', 'watched'), false).subscribe((it) => (seen = it));
  expect(JSON.stringify(seen)).not.toContain('secret');

  const change = async (orgId: string) => {
    TestBed.inject(IncomingMessageService).handleReply([{ type: 'LIVESTREAM_CHANGE', data: { orgId } }]);
    await vi.runOnlyPendingTimersAsync();
    return sent.splice(0);
  };
  expect(await change('expo')).toEqual(['read/admin edited']);
  expect(await change('fair')).toEqual(['read watched']);
  vi.useRealTimers();
});
