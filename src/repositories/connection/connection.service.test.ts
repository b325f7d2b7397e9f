import { TestBed } from '@angular/core/testing';
import { IncomingMessageService } from '@core/messages/incoming-message.service';
import { HttpApiCallService } from '@core/requests/http-api-call.service';
import { OnlineFacade } from '@core/requests/online.facade';
import { BehaviorSubject, of } from 'rxjs';
import { ConnectionService } from './connection.service';

it('lists the accounts of an event again when they change, and keeps them when a read fails', () => {
  const account = { connectionId: 'a', connectionType: 'ZOOM', name: 'a@sample.test', isOk: true };
  let reply: object = { success: true, connections: [account] };
  const post = vi.fn(() => of(reply));
  TestBed.configureTestingModule({
    providers: [
      { provide: HttpApiCallService, useValue: { post } },
      { provide: OnlineFacade, useValue: { connectedAt: new BehaviorSubject(new Date()) } },
    ],
  });
  const service = TestBed.inject(ConnectionService);
  const shown: string[] = [];
  service.list('expo').subscribe(({ array, status }) => shown.push(`${status} ${array.map((it) => `${it.connectionType}/${it.name}`)}`));
  const change = (orgId: string) => TestBed.inject(IncomingMessageService).handleReply([{ type: 'CONNECTION_CHANGE', data: { orgId } }]);

  reply = { success: true, connections: [account, { ...account, connectionType: 'NEW', name: 'b' }] };
  change('summit');
  expect(shown.at(-1)).toBe('COMPLETE ConnectionType.ZOOM/a@sample.test');
  change('expo');
  expect(shown.at(-1)).toBe('COMPLETE ConnectionType.ZOOM/a@sample.test,NEW/b');
  reply = { success: false };
  change('expo');
  expect(shown.at(-1)).toBe('ERROR ConnectionType.ZOOM/a@sample.test,NEW/b');
  expect(post).toHaveBeenCalledTimes(3);
});
