import { Provider } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { APP_CONFIG } from '../config/config.service';
import { fakePhoneShell } from '../phone-shell/phone-shell.testing';
import { EXTERNAL_LINK_IMPLEMENTATION_SERVICE, ExternalLinkService } from './external-link.service';

const page = 'https://harbour.example/visit';

describe('ExternalLinkService', () => {
  const windowOpen = vi.spyOn(window, 'open');
  const tab = () => ({ opener: window, location: { href: '' }, close: vi.fn() });
  beforeEach(() => void windowOpen.mockReset().mockReturnValue(null));

  function links(providers: Provider[] = [{ provide: APP_CONFIG, useValue: { frontendServer: 'https://mivora.test' } }]) {
    TestBed.configureTestingModule({ providers });
    return TestBed.inject(ExternalLinkService);
  }

  it('opens a new tab, which cannot reach the app', async () => {
    await links().open('harbour.example/visit');
    expect(windowOpen).toHaveBeenCalledExactlyOnceWith(page, '_blank', 'noopener');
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

  it('tries a new tab when the browser blocked the first', async () => {
    const service = links();
    await service.openIndirect(page, service.preparePopupBlocker());
    expect(windowOpen).toHaveBeenLastCalledWith(page, '_blank', 'noopener');
  });

  it('refuses a script, and leaves no empty tab behind', async () => {
    const prepared = tab();
    const service = links();
    const script = 'javascript://%0aalert(1)';
    await expect(service.open(script)).rejects.toThrow('refused');
    await expect(service.navigateTo(script)).rejects.toThrow('refused');
    await expect(service.openIndirect(script, { tab: prepared as unknown as Window })).rejects.toThrow('refused');
    expect(prepared.close).toHaveBeenCalled();
    expect(windowOpen).not.toHaveBeenCalled();
  });

  it('uses the system browser in the phone shell, without a tab of its own', async () => {
    const shell = fakePhoneShell();
    const service = links(shell.providers);
    shell.ready();
    await service.openIndirect(page, service.preparePopupBlocker());
    expect(shell.browser.openInSystemBrowser).toHaveBeenCalledExactlyOnceWith(page);
    expect(windowOpen).not.toHaveBeenCalled();
  });

  it('leaves whole addresses to an implementation that knows the app’s own links', async () => {
    const openImpl = vi.fn();
    const service = links([
      { provide: APP_CONFIG, useValue: { frontendServer: 'https://mivora.test' } },
      { provide: EXTERNAL_LINK_IMPLEMENTATION_SERVICE, useValue: { openImpl } },
    ]);
    await service.open('/go/help/42/admin/ORG_NAME');
    await service.navigateTo(page);
    expect(openImpl.mock.calls).toEqual([
      ['https://mivora.test/go/help/42/admin/ORG_NAME', undefined],
      [page, window],
    ]);

    const prepared = tab() as unknown as Window;
    openImpl.mockRejectedValue(new Error('no such event'));
    await expect(service.openIndirect(page, { tab: prepared })).rejects.toThrow('no such event');
    expect(prepared.close).toHaveBeenCalled();
  });
});
