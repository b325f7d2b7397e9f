import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { provideHttpClient } from '@angular/common/http';
import { TestBed } from '@angular/core/testing';
import { call } from '@core/requests/call';
import { HttpApiCallService } from '@core/requests/http-api-call.service';
import { ERROR_NOTIFICATION } from '@core/requests/interceptors';
import { NetworkConnectionStatusChangeService } from '@core/requests/online.facade';
import { reasonEnum } from '@core/requests/reason-enum';
import { ThemeLibService } from '@ui-kit/theme/theme-lib.service';
import { DebugSettingsService } from './debug-settings.service';

/** Each time another one: an equal one would join what still runs. */
let attempts = 0;
const save = call()({ url: '/save', log: 'Save', reasonEnum: reasonEnum('SaveReason'), skipRetry: true });

describe('The settings of the debug menu', () => {
  /** As a page load does. */
  const restart = () => {
    TestBed.resetTestingModule();
    TestBed.configureTestingModule({
      providers: [
        provideHttpClient(),
        provideHttpClientTesting(),
        { provide: ERROR_NOTIFICATION, useValue: {} },
        { provide: ThemeLibService, useValue: {} },
      ],
    });
    return TestBed.inject(DebugSettingsService);
  };
  const isOnline = () => TestBed.inject(NetworkConnectionStatusChangeService).isOnline.value;
  const answers = () => {
    const replies: unknown[] = [];
    TestBed.inject(HttpApiCallService)
      .post(save, { attempt: ++attempts })
      .subscribe((reply) => replies.push(reply));
    return replies;
  };
  const sent = () => TestBed.inject(HttpTestingController).match('http://localhost:3000/save').length;

  beforeEach(() => {
    vi.useFakeTimers();
    sessionStorage.clear();
    restart();
  });
  afterEach(() => {
    TestBed.inject(DebugSettingsService).update({ isOnline: true });
    vi.useRealTimers();
  });

  it('take the app offline, also after a reload', () => {
    TestBed.inject(DebugSettingsService).update({ isOnline: false });
    const settings = restart();
    expect([isOnline(), answers(), sent()]).toEqual([false, [expect.objectContaining({ success: false })], 0]);
    settings.update({ isOnline: true });
    answers();
    expect([isOnline(), sent()]).toEqual([true, 1]);
  });

  it('slow calls down, or refuse them, also after a reload', () => {
    TestBed.inject(DebugSettingsService).update({ slowBackend: true });
    const settings = restart();
    answers();
    vi.advanceTimersByTime(4900);
    expect(sent()).toBe(0);
    vi.advanceTimersByTime(100);
    expect(sent()).toBe(1);
    settings.update({ slowBackend: false, failures: 'ApiErrorState.REASON_CYCLE' });
    expect(answers()).toMatchObject([{ success: false, reason: expect.stringContaining('SaveReason.') }]);
  });

  it('are forgotten when they cannot be read', () => {
    sessionStorage.setItem('mivora-debug-overlay-lib', '{');
    expect([restart().state.value.isOnline, sessionStorage.length]).toEqual([true, 0]);
  });
});
