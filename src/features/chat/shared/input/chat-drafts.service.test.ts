import { TestBed } from '@angular/core/testing';
import { ChatId } from '@core/ids/chat-id';
import { fakePhoneShell } from '@core/phone-shell/phone-shell.testing';
import { AuthPersistenceService } from '@core/session/auth-persistence.service';
import type { TokenClaims } from '@core/session/claims.api';
import { type AccountJwt, makeJwt } from '@core/session/jwt';
import { encodeJwt } from '@core/session/jwt.testing';
import { WantedPlaceService } from '@core/session/wanted-place.service';
import { UnsentTextsService } from '@repositories/chat/unsent-texts.service';
import { firstValueFrom } from 'rxjs';
import { ChatDraftsService } from './chat-drafts.service';

const visit = (sessionId: string) => ({ sub: 'anon', orgId: 'expo', sessionId });
const account = (accountId: string) => ({ accountId, profileId: accountId });
const chat = (id: string) => ChatId.parse(`VENDOR_${id}`);

/** Begins a session, and loads the page anew. */
function begin(claims: Partial<TokenClaims>): ChatDraftsService {
  TestBed.resetTestingModule();
  const jwt = makeJwt(encodeJwt(claims));
  if (claims.accountId) TestBed.inject(WantedPlaceService).arrive(jwt as AccountJwt);
  TestBed.inject(AuthPersistenceService).setAuth(jwt);
  TestBed.resetTestingModule();
  TestBed.inject(WantedPlaceService).beginHere();
  return TestBed.inject(ChatDraftsService);
}

afterEach(() => {
  localStorage.clear();
  sessionStorage.clear();
});

it.each([
  ['a visitor logs in', visit('one'), 'ANON-expo-booth-one', account('kim'), 'USER-expo-booth-kim'],
  ['a visitor comes again', visit('one'), 'ANON-expo-booth-one', visit('two'), 'ANON-expo-booth-two'],
  ["an exhibitor's session is renewed", account('vera'), 'ANON-expo-booth-one', account('vera'), 'ANON-expo-booth-one'],
])('what was not sent is in the chat with the same partner when %s', async (_, before, written, after, found) => {
  begin(before).set(chat(written), 'Ask for Tom');
  TestBed.inject(UnsentTextsService).put({ progressId: 'p', chatId: `${chat(written)}`, text: 'Call me', time: 0, error: 'No.' });
  const drafts = begin(after);
  expect(await firstValueFrom(drafts.unsentText(chat(found)))).toBe('Call me\n\nAsk for Tom');
});

it('is still there in a phone app when the app starts anew', () => {
  const shell = fakePhoneShell();
  const start = () => {
    TestBed.resetTestingModule();
    TestBed.configureTestingModule({ providers: shell.providers });
    TestBed.inject(AuthPersistenceService).setAuth(makeJwt(encodeJwt(account('kim'))));
    return { unsent: TestBed.inject(UnsentTextsService), drafts: TestBed.inject(ChatDraftsService) };
  };
  const { unsent, drafts } = start();
  unsent.put({ progressId: 'p', chatId: 'PAIR-anna-kim', text: 'Call me', time: 0 });
  drafts.set(ChatId.parse('PAIR-anna-kim'), 'Or write');
  sessionStorage.clear();
  const next = start();
  expect(next.unsent.all()).toHaveLength(1);
  expect(next.drafts.get(ChatId.parse('PAIR-anna-kim'))).toBe('Or write');
});

it('is not in the chat of somebody who comes by another link', async () => {
  begin(visit('one')).set(chat('ANON-expo-booth-one'), 'Ask for Tom');
  TestBed.inject(UnsentTextsService).put({ progressId: 'p', chatId: `${chat('ANON-expo-booth-one')}`, text: 'Call me', time: 0 });
  TestBed.inject(WantedPlaceService).leave();
  expect(await firstValueFrom(begin(visit('two')).unsentText(chat('ANON-expo-booth-two')))).toBe('');
});
