import { TestBed } from '@angular/core/testing';
import { AccountStorageService } from '@core/session/account-storage.service';
import { AuthPersistenceService } from '@core/session/auth-persistence.service';
import { SESSION_STORAGE_KEY } from '@core/session/claims.api';
import { encodeJwt } from '@core/session/jwt.testing';
import { ReloadService } from '@core/session/reload.service';
import { VisitService } from '@core/session/visit.service';
import { WantedPlaceService } from '@core/session/wanted-place.service';
import type { AccountKeys } from '@core/storage/storage-keys';
import type { StoragePlace } from '@core/storage/storage.service';
import { GenericDialogService } from '@ui-kit/dialogs/generic-dialog.service';
import { of } from 'rxjs';
import { EarlierVisitQuestionService } from './earlier-visit-question.service';
import { EntranceService } from './entrance.service';

afterEach(() => {
  localStorage.clear();
  sessionStorage.clear();
});

it.each<[string, AccountKeys[StoragePlace], StoragePlace, object]>([
  ['an order', 'Mivora-ticket-shop-expo', 'TAB', { items: ['ticket'], order: { status: 'INITIAL' } }],
  ['a chat with an exhibitor', 'Mivora-visitor-chats', 'DEVICE', { 'VENDOR_ANON-expo-booth-one': 0 }],
])('does not give somebody %s of a visitor before them, which the page still has', async (_, key, place, value) => {
  const load = vi.fn();
  const start = () => {
    TestBed.resetTestingModule();
    const dialogs = { provide: GenericDialogService, useValue: { open: () => of('DELETE') } };
    const entrance = { provide: EntranceService, useValue: { link: () => Promise.reject(new Error('offline')) } };
    TestBed.configureTestingModule({ providers: [dialogs, entrance, { provide: ReloadService, useValue: { load, baseUrl: '/' } }] });
    TestBed.inject(AuthPersistenceService).setAuthStr(encodeJwt({ sub: 'anon', orgId: 'expo', configId: 'visitors', sessionId: 'carla' }));
    TestBed.inject(WantedPlaceService).beginHere();
    return TestBed.inject(AccountStorageService);
  };
  start().set<StoragePlace>(key, value, place);
  TestBed.inject(WantedPlaceService).leave();
  const entries = start();
  entries.set('Mivora-favorites-expo', ['star']);

  expect(await TestBed.inject(EarlierVisitQuestionService).mayGoOn('/login')).toBe(false);
  entries.set<StoragePlace>(key, value, place);
  expect(load.mock.calls).toEqual([['/#/login']]);
  expect({ ...localStorage, ...sessionStorage }).not.toHaveProperty(key);
  expect({ ...localStorage }).not.toHaveProperty(SESSION_STORAGE_KEY);
  start();
  expect(TestBed.inject(VisitService).isUnsure).toBe(false);
});
