/*
 * Drives the update alert through a list of steps and compares what the user would notice after
 * each. The helper `shown` replaces config, dialogs, toasts, reload and links with stubs that
 * write a word into one shared list, while the real BackendVersionService takes the heartbeats.
 * Fake timers stand for the hours between them. The last test calls the helper repeatedly over the
 * same localStorage, as successive page loads would.
 */
import { TestBed } from '@angular/core/testing';
import { APP_CONFIG } from '@core/config/config.service';
import { ExternalLinkService } from '@core/links/external-link.service';
import { log } from '@core/log/logger';
import { BackendVersionService } from '@core/push/backend-version.service';
import type { BackendVersionJson } from '@core/push/channel.api';
import { ReloadService } from '@core/session/reload.service';
import { HOUR } from '@core/time/time-units';
import { WhitelabelConfigService } from '@repositories/whitelabel/whitelabel-config.service';
import { GenericDialogService } from '@ui-kit/dialogs/generic-dialog.service';
import { ToastService } from '@ui-kit/toasts/toast.service';
import { of } from 'rxjs';
import { VersionUpdateAlertService } from './version-update-alert.service';

/** A heartbeat response, or a number of hours that pass. */
type Step = Partial<BackendVersionJson> | number;

describe('VersionUpdateAlertService', () => {
  /** Returns what each step shows or triggers, in an app of build 5 that starts at 22:00. */
  async function shown(
    target: string,
    steps: readonly Step[],
    { answer = 'skip-update', whitelabel = undefined as object | undefined } = {},
  ) {
    let seen: string[] = [];
    const config = { versionInt: 5, target, isNativeShell: target !== 'web', appleStoreUrl: 'apple', googleStoreUrl: 'google' };
    TestBed.configureTestingModule({
      providers: [
        { provide: APP_CONFIG, useValue: config },
        { provide: WhitelabelConfigService, useValue: { whitelabel } },
        { provide: ToastService, useValue: { simple: () => seen.push('toast') } },
        { provide: GenericDialogService, useValue: { open: () => (seen.push('popup'), of(answer)) } },
        { provide: ReloadService, useValue: { loadRoot: () => seen.push('reload') } },
        { provide: ExternalLinkService, useValue: { open: (store: string) => seen.push(store) } },
      ],
    });
    TestBed.inject(VersionUpdateAlertService).waitForUpdates();
    // Steps are merged into this object, so a field keeps its last value until a step changes it,
    // and `{}` repeats the heartbeat before it.
    let version = { version: '', versionInt: 5, minVersionInt: 1, appVersionInt: 1 };
    const shown: string[] = [];
    for (const step of steps) {
      // The stubs write to the variable, not to one fixed array, so a new array here is enough to
      // separate the steps.
      seen = [];
      if (typeof step !== 'number') TestBed.inject(BackendVersionService).setBackendVersion((version = { ...version, ...step }));
      // Zero hours still lets pending promises run, so a reload behind the awaited leave check
      // counts for the same step.
      await vi.advanceTimersByTimeAsync(typeof step === 'number' ? step * HOUR : 0);
      shown.push(seen.join());
    }
    return shown;
  }

  beforeEach(() => {
    localStorage.clear();
    vi.useFakeTimers({ now: new Date(2030, 4, 6, 22) });
    vi.spyOn(log, 'debug').mockReturnValue();
  });

  afterEach(() => {
    vi.useRealTimers();
    vi.unstubAllGlobals();
    vi.restoreAllMocks();
  });

  // The clock starts at 22:00: 4.9 hours lead to 02:54 and 0.1 more to 03:00, when the popup is
  // due. The default answer skips the update, so no reload follows. `distinct` lets one popup
  // through for each value of `isCritical`, hence two at most.
  it.each<[string, string, Step[], string[]]>([
    ['mentions each new version once', 'web', [{}, { versionInt: 6 }, {}, { versionInt: 7 }], ['', 'toast', '', 'toast']],
    ['asks at three in the night, once', 'web', [{ versionInt: 6 }, 4.9, 0.1, 48, { versionInt: 7 }], ['toast', '', 'popup', '', '']],
    [
      'asks once below its own minimum',
      'web',
      [{ appVersionInt: 6 }, { minVersionInt: 6 }, { minVersionInt: 7 }, 5],
      ['', 'popup', '', ''],
    ],
    ['asks again when it becomes critical', 'web', [{ versionInt: 6 }, 5, { minVersionInt: 6 }], ['toast', 'popup', 'popup']],
    ['asks only below its own minimum', 'ios', [{ versionInt: 6 }, 5, { minVersionInt: 6 }, { appVersionInt: 6 }], ['', '', '', 'popup']],
  ])('%s, on %s', async (_, target, steps, expected) => expect(await shown(target, steps)).toEqual(expected));

  // Both minimums are raised to 6 below, because the web goes by `minVersionInt` and the phone
  // apps by `appVersionInt`.
  it.each([
    { target: 'web', way: 'reload' },
    { target: 'android', way: 'google' },
    { target: 'ios', way: 'edition', whitelabel: { appleStoreUrl: 'edition' } },
  ])('updates on $target by $way', async ({ target, way, whitelabel }) => {
    expect(await shown(target, [{ minVersionInt: 6, appVersionInt: 6 }], { answer: 'update-an-app', whitelabel })).toEqual([
      `popup,${way}`,
    ]);
  });

  it('offers no update again that has changed nothing, until the server has another version', async () => {
    const page = (script: string) => vi.stubGlobal('fetch', () => Promise.resolve(new Response(`<kiv-mivora-app>${script}`)));
    const script = Object.assign(document.createElement('script'), { type: 'test' });
    script.setAttribute('src', 'main-1.js');
    document.head.append(script);
    onTestFinished(() => script.remove());
    const load = () => {
      // New services over the old storage are what a reload leaves behind.
      TestBed.resetTestingModule();
      return shown('web', [{ minVersionInt: 6 }], { answer: 'update-an-app' });
    };
    page('"main-1.js"');
    // The first load stores build 5 and reloads. The second finds that 5 is still running, so it
    // compares the served page, which names the same script, and stays silent.
    expect([await load(), await load()]).toEqual([['popup,reload'], ['']]);
    page('"main-2.js"');
    expect(await load()).toEqual(['popup,reload']);
  });
});
