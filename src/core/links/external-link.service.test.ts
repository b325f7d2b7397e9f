/*
 * Runs the service with a fake config and watches both ways in which it opens a tab: the click on
 * a link element, which `noteOpenedTabs` records, and `window.open`, which is mocked. A test that
 * needs a tab prepared in advance supplies a fake one and reads from it what the service wrote.
 * Places inside the app show in `location.hash` instead.
 */
import type { Provider } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { APP_CONFIG } from '../config/config.service';
import { fakePhoneShell } from '../phone-shell/phone-shell.testing';
import { BlockedTabError, ExternalLinkService } from './external-link.service';
import { noteOpenedTabs } from './opened-tabs.testing';

const page = 'https://harbour.example/visit';
const token = `e30.e30.${'x'.repeat(43)}`;

describe('ExternalLinkService', () => {
  const windowOpen = vi.spyOn(window, 'open');
  // Has just what the service touches. `opener` starts as the app's window, so that a test can see
  // it being cleared.
  const tab = () => ({ opener: window, location: { href: '' }, close: vi.fn() });
  // By default the browser blocks every tab; a test that wants one sets its own return value. The
  // reset also clears the calls counted so far.
  beforeEach(() => void windowOpen.mockReset().mockReturnValue(null));
  afterEach(() => void (location.hash = ''));

  function links(providers: Provider[] = [{ provide: APP_CONFIG, useValue: { frontendServer: 'https://mivora.test' } }]) {
    TestBed.configureTestingModule({ providers });
    return TestBed.inject(ExternalLinkService);
  }

  it('opens a new tab during the press, which cannot reach the app, also where a tool blocks `window.open`', () => {
    const opened = noteOpenedTabs();
    // Not awaited on purpose: the method gets to the click before its first `await`, so the tab
    // opens while the browser still counts the press.
    void links().open('harbour.example/visit');
    expect(opened).toEqual([page]);
  });

  it('opens an address that comes later in the tab of the click', async () => {
    const prepared = tab();
    windowOpen.mockReturnValue(prepared as unknown as Window);
    const service = links();
    const popup = service.preparePopupBlocker();
    expect(prepared.opener).toBeNull();
    await service.openIndirect(page, popup);
    expect(prepared.location.href).toBe(page);
    expect(windowOpen).toHaveBeenCalledTimes(1);
  });

  it('tries a new tab when the browser blocked the first, and says so when it blocks that as well', async () => {
    const service = links();
    // The blocked first try yields a `PopupTab` without a tab, which makes `openIndirect` call
    // `window.open` once more; only when that returns null too does it reject.
    await expect(service.openIndirect(page, service.preparePopupBlocker())).rejects.toThrow(BlockedTabError);
    const late = tab();
    windowOpen.mockReturnValue(late as unknown as Window);
    await service.openIndirect(page, {});
    expect([late.opener, late.location.href]).toEqual([null, page]);
  });

  it('refuses a script, and leaves no empty tab behind', async () => {
    const prepared = tab();
    const service = links();
    // With "//" after the colon the text passes as a complete address, so it is the list of
    // allowed schemes that has to refuse it.
    const script = 'javascript://%0aalert(1)';
    const opened = noteOpenedTabs();
    await expect(service.open(script)).rejects.toThrow('refused');
    await expect(service.navigateTo(script)).rejects.toThrow('refused');
    await expect(service.openIndirect(script, { tab: prepared as unknown as Window })).rejects.toThrow('refused');
    expect(prepared.close).toHaveBeenCalled();
    expect([opened, windowOpen.mock.calls]).toEqual([[], []]);
  });

  it('uses the system browser in the phone shell, without a tab of its own', async () => {
    const shell = fakePhoneShell();
    const service = links(shell.providers);
    shell.ready();
    await service.openIndirect(page, service.preparePopupBlocker());
    expect(shell.browser.openInSystemBrowser).toHaveBeenCalledExactlyOnceWith(page);
    expect(windowOpen).not.toHaveBeenCalled();
  });

  // Of an address of the app, the path after "#" or the path with its query is kept as it is,
  // still encoded. A token under "/mail/" moves to "/action/".
  it.each([
    ['/go/help/42/admin/ORG_NAME', '/go/help/42/admin/ORG_NAME'],
    ['https://mivora.test/#/program/lecture/7', '/program/lecture/7'],
    [`https://mivora.test/link/DE_DE/${token}?from=mail`, `/link/DE_DE/${token}?from=mail`],
    ['https://mivora.test/link/ada/CHAT/7?email=a%2Bb@c.test', '/link/ada/CHAT/7?email=a%2Bb@c.test'],
    [`https://mivora.test/mail/${token}`, `/action/${token}`],
  ])('opens its own link %s inside the app', async (link, place) => {
    const prepared = tab();
    await links().openIndirect(link, { tab: prepared as unknown as Window });
    expect(location.hash).toBe(`#${place}`);
    expect(prepared.close).toHaveBeenCalled();
  });

  // The first has the right origin but names no place in the app, the second merely begins like
  // the app's host, and the third has a foreign origin.
  it.each(['https://mivora.test/terms', 'https://mivora.test.other.test/go/expo', `https://other.test/#/action/${token}`])(
    'opens %s outside of the app',
    async (link) => {
      const opened = noteOpenedTabs();
      await links().open(link);
      expect(opened).toEqual([link]);
    },
  );
});
