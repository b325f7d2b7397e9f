import { TestBed } from '@angular/core/testing';
import { HOUR } from '../time/time-units';
import { AccountStorageService } from './account-storage.service';
import { AuthPersistenceService } from './auth-persistence.service';
import { encodeJwt } from './jwt.testing';
import { WantedPlaceService } from './wanted-place.service';

afterEach(() => {
  vi.restoreAllMocks();
  localStorage.clear();
  sessionStorage.clear();
});

it('gives the place once, and not to somebody who logs in much later', () => {
  const wanted = TestBed.inject(WantedPlaceService);
  wanted.remember('/org/expo/home');
  expect([wanted.take(), wanted.take()]).toEqual(['/org/expo/home', undefined]);

  wanted.remember('/org/expo/home');
  vi.spyOn(Date, 'now').mockReturnValue(Date.now() + HOUR);
  expect(wanted.take()).toBeUndefined();
});

it.each([
  ['the one who has entered it', 'Kim@example.test', true],
  ['whoever logs in, if nobody is named', '', true],
  ['nobody else', 'ben@example.test', false],
])('keeps what was entered there for %s', (_, email, isFound) => {
  TestBed.inject(WantedPlaceService).remember('/ngx-shop/expo', { key: 'Mivora-ticket-shop-expo', value: { tickets: 2 }, email });
  const found = () => TestBed.inject(AccountStorageService).get('Mivora-ticket-shop-expo', 'TAB');
  expect(found()).toBeUndefined();

  TestBed.inject(AuthPersistenceService).setAuthStr(encodeJwt({ accountId: 'k', profileId: 'k', email: 'kim@example.test' }));
  expect(TestBed.inject(WantedPlaceService).take()).toBe('/ngx-shop/expo');
  expect(found()).toEqual(isFound ? { tickets: 2 } : undefined);
  expect(JSON.stringify({ ...localStorage })).not.toContain('tickets');
});

it('keeps the questions of each event until they are answered, and the place behind them, but not after a logout', () => {
  const [expo, summit] = ['expo', 'summit'].map((orgId) => ({ orgId, params: { orgId } }));
  const wanted = TestBed.inject(WantedPlaceService);
  wanted.remember('/org/expo/home');
  TestBed.inject(AuthPersistenceService).setAuthStr(encodeJwt({ accountId: 'k', profileId: 'k' }));
  wanted.keepQuestions(expo!);
  wanted.keepQuestions(summit!);
  vi.spyOn(Date, 'now').mockReturnValue(Date.now() + HOUR);
  expect([wanted.questions(), wanted.questions('expo'), wanted.isIn('summit')]).toEqual([summit, expo, false]);
  wanted.closeQuestions('summit');
  expect([wanted.questions(), wanted.take(), wanted.questions()]).toEqual([expo, '/org/expo/home', expo]);

  TestBed.inject(AuthPersistenceService).clearAuth();
  expect([wanted.questions(), wanted.place]).toEqual([undefined, undefined]);
});

it('leaves a login its questions while the session of an edit link is in force', () => {
  const questions = { orgId: 'expo', params: { orgId: 'expo' } };
  TestBed.inject(AuthPersistenceService).setAuthStr(encodeJwt({ accountId: 'k', profileId: 'k' }));
  TestBed.inject(WantedPlaceService).keepQuestions(questions);

  TestBed.resetTestingModule();
  const session = TestBed.inject(AuthPersistenceService);
  session.setAuthStr(encodeJwt({ sub: 'edit', orgId: 'expo', accountId: 'guest', profileId: 'guest' }));
  expect(TestBed.inject(WantedPlaceService).questions()).toBeUndefined();
  session.clearAuth();

  TestBed.resetTestingModule();
  expect(TestBed.inject(WantedPlaceService).questions()).toEqual(questions);
});

it('deletes at the next start what nobody has come back for', () => {
  TestBed.inject(WantedPlaceService).remember('/ngx-shop/expo', { key: 'Mivora-ticket-shop-expo', value: { name: 'Kim' } });
  TestBed.resetTestingModule();
  vi.spyOn(Date, 'now').mockReturnValue(Date.now() + HOUR);
  TestBed.inject(WantedPlaceService);
  expect(JSON.stringify({ ...localStorage })).not.toContain('Kim');
});
