import { TestBed } from '@angular/core/testing';
import { IncomingMessageService } from '@core/messages/incoming-message.service';
import { provideStoreWith } from '@core/store/entity-store.testing';
import type { EventJson } from './event.api';
import { EventService } from './event.service';

describe('EventService', () => {
  const read = vi.fn(() => ({ success: false }));
  let events: EventService;
  const put = (json: Partial<EventJson>) => events.put('', [{ eventId: 'a', mtime: 1, eventType: 'GENERIC', ...json }], {})[0]!;

  beforeEach(() => {
    read.mockClear();
    TestBed.configureTestingModule({ providers: provideStoreWith(read) });
    events = TestBed.inject(EventService);
  });

  it('has the chat of each kind', () => {
    expect(`${put({ orgId: 'expo' }).chatId} ${put({ orgId: 'expo', eventType: 'MEET' }).chatId}`).toBe('LECTURE-expo-a EVENT-a');
  });

  it('reads again what others have changed, if somebody has asked for it', () => {
    vi.useFakeTimers();
    put({});
    const channel = [
      { type: 'EVENT_DELETE' as const, data: { eventIds: ['b'] } },
      { type: 'LECTURE_CHANGE' as const, data: { orgId: 'expo', eventId: 'a' } },
    ];
    TestBed.inject(IncomingMessageService).handleReply(channel);
    vi.runOnlyPendingTimers();
    vi.useRealTimers();
    expect(read.mock.calls).toEqual([[expect.anything(), expect.objectContaining({ eventIdList: ['a'] })]]);
  });
});
