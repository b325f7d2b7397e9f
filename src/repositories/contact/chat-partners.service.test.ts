import { TestBed } from '@angular/core/testing';
import type { Call } from '@core/requests/call';
import { HttpApiCallService } from '@core/requests/http-api-call.service';
import { AuthPersistenceService } from '@core/session/auth-persistence.service';
import { provideStoreWith } from '@core/store/entity-store.testing';
import { type Observable, of, Subject } from 'rxjs';
import { chatApi } from '../chat/chat.api';
import { eventApi } from '../event/event.api';
import { filofaxApi } from '../filofax/filofax.api';
import { ChatPartnersService } from './chat-partners.service';
import { contactApi } from './contact.api';

const none = { agencies: [], organizations: [], pinnedOrganizations: [], pinnedAgencies: [] };
const members: Readonly<Record<string, readonly string[]>> = { 'GROUP-crew': ['me', 'ada'], 'GROUP-choir': ['me', 'bo'] };

it('knows the people of meetings and groups, and reads one group after the other', () => {
  vi.useFakeTimers();
  const chats: { readonly chatId: string; readonly answer: () => void }[] = [];
  const asked = new Set<string>();
  const answers = (url: string, ids: readonly string[]): object => {
    switch (url) {
      case filofaxApi.read.url:
        return { ...none, groups: ['crew', 'choir'], events: ['lunch'] };
      case chatApi.list.url:
        return { chats: [] };
      case eventApi.read.url:
        return {
          eventById: {
            lunch: { success: true, model: { eventId: 'lunch', mtime: 1, eventType: 'GENERIC', rsvp: { me: 'YES', cleo: 'NO' } } },
          },
        };
      case contactApi.read.url:
        ids.forEach((id) => asked.add(id));
        return { contactById: Object.fromEntries(ids.map((accountId) => [accountId, { success: true, model: { accountId } }])) };
      default:
        return {};
    }
  };
  const post = (
    { url }: Call<object, object>,
    request: { readonly chatId: string; readonly accountIdList?: readonly string[] },
  ): Observable<object> => {
    if (url !== chatApi.blurbs.url) return of({ success: true, ...answers(url, request.accountIdList ?? []) });
    const { chatId } = request;
    const reply = new Subject<object>();
    const chat = {
      chatId,
      members: members[chatId],
      latest: { blurbType: 'NONE', accountId: 'me', time: 0 },
      time: 1,
      sortTime: 1,
      blurbs: [],
    };
    chats.push({
      chatId,
      answer: () => reply.next({ success: true, atime: 1, chat: { ...chat, newsCount: 0, newsTime: 0, isVisible: true } }),
    });
    return reply;
  };
  const session = { getAuth: () => ({ accountId: 'me', decoded: { accountId: 'me' } }), getEmail: () => undefined };
  TestBed.configureTestingModule({
    providers: [
      provideStoreWith(),
      { provide: HttpApiCallService, useValue: { post } },
      { provide: AuthPersistenceService, useValue: session },
    ],
  });
  let isReading: boolean | undefined;
  TestBed.inject(ChatPartnersService).isReading.subscribe((it) => (isReading = it));
  const state = () => {
    vi.advanceTimersByTime(1000); // requests are gathered
    return [chats.map(({ chatId }) => chatId), [...asked].sort(), isReading];
  };
  expect(state()).toEqual([['GROUP-crew'], ['cleo', 'me'], true]);
  chats[0]!.answer();
  expect(state()).toEqual([['GROUP-crew', 'GROUP-choir'], ['ada', 'cleo', 'me'], true]);
  chats[1]!.answer();
  expect(state()).toEqual([['GROUP-crew', 'GROUP-choir'], ['ada', 'bo', 'cleo', 'me'], false]);
  vi.useRealTimers();
});
