import { TestBed } from '@angular/core/testing';
import { firstValueFrom } from 'rxjs';
import { APP_CONFIG } from '../config/config.service';
import { log } from '../log/logger';
import { NativeInAppBrowserService } from './native-in-app-browser.service';
import { NativeReadyService } from './native-ready.service';
import { fakePhoneShell } from './phone-shell.testing';

describe('NativeReadyService', () => {
  it('holds back what the app wants from the shell until its plugins can be used', async () => {
    const { browser, providers, ready } = fakePhoneShell('ios');
    TestBed.configureTestingModule({ providers });
    const opened = TestBed.inject(NativeInAppBrowserService).openInSystemBrowser('https://mivora.test');
    await Promise.resolve();
    expect(browser.openInSystemBrowser).not.toHaveBeenCalled();

    ready();
    await opened;
    expect(browser.openInSystemBrowser).toHaveBeenCalledExactlyOnceWith('https://mivora.test');
    const late = firstValueFrom(TestBed.inject(NativeReadyService).deviceready);
    await expect(late).resolves.toMatchObject({ platform: 'ios' });
  });

  it('fails at once in a browser for who waits for a result, and does nothing for who does not', async () => {
    const native = TestBed.inject(NativeReadyService);
    const order = vi.fn();
    native.tell(order);
    await expect(native.shell()).rejects.toThrow('not available');
    expect(order).not.toHaveBeenCalled();
    expect(native).toMatchObject({ isAvailable: false, platform: 'android' });
  });

  it('goes by the shell that is there, and logs when the build was made for something else', async () => {
    const error = vi.spyOn(log, 'error').mockReturnValue();
    TestBed.configureTestingModule({ providers: [{ provide: APP_CONFIG, useValue: { isNativeShell: true } }] });
    const native = TestBed.inject(NativeReadyService);
    expect(native.isAvailable).toBe(false);
    await expect(native.shell()).rejects.toThrow('not available');
    expect(error).toHaveBeenCalledExactlyOnceWith('Config mismatch:', { isAvailable: false, isNativeShell: true });
    error.mockRestore();
  });

  it('logs the failure of an order that nobody waits for', async () => {
    const error = vi.spyOn(log, 'error').mockReturnValue();
    const { providers, ready } = fakePhoneShell();
    TestBed.configureTestingModule({ providers });
    TestBed.inject(NativeReadyService).tell(() => Promise.reject(new Error('no such plugin')));
    ready();
    await vi.waitFor(() => expect(error).toHaveBeenCalledTimes(1));
    error.mockRestore();
  });
});
