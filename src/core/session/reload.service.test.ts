/*
 * Checks how page loads are started, held back and followed by changes of session or state,
 * without unloading the test page. `fakePage` stands in for the document and lists the loads in
 * `loads`; its window is the real one, so that events can be dispatched there. `setup` adds a
 * router with two states and a fake `waitForNetwork`, and leaves session, storage, network status
 * and unfinished work to the real services. The tests start a load, then compare `loads` and what
 * the session or the router still accepts.
 */
import { DOCUMENT } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { memoryLocationPlugin, servicesPlugin, UIRouter } from '@uirouter/angular';
import { APP_CONFIG } from '../config/config.service';
import { Unfinished } from '../leaving/unfinished';
import { ERROR_NOTIFICATION } from '../requests/interceptors';
import { NetworkConnectionStatusChangeService } from '../requests/online.facade';
import { AuthPersistenceService } from './auth-persistence.service';
import { encodeJwt } from './jwt.testing';
import { ReloadService } from './reload.service';

/** A fake page that navigates like a browser. Where only the part after "#" differs, `assign` loads nothing. */
function fakePage(address: string, base?: string) {
  const loads: string[] = [];
  const url = new URL(address);
  const location = {
    protocol: url.protocol,
    host: url.host,
    pathname: url.pathname,
    href: url.href,
    assign(to: string) {
      const next = new URL(to, base ?? location.href);
      if (next.hash && next.href.split('#')[0] === location.href.split('#')[0]) location.href = next.href;
      else loads.push(next.href);
    },
    // The prefix tells this from `assign`, so a test fails if the wrong one of the two is called.
    replace: (to: string) => loads.push(`replaced by ${to}`),
    reload: () => loads.push(location.href),
  };
  // Moves the fake address as the browser would, so that a `reload` after it lists the new
  // address. The address of the test window stays as it is.
  vi.spyOn(window.history, 'pushState').mockImplementation((_state, _title, to) => void (location.href = `${to}`));
  const document = {
    location,
    defaultView: window,
    baseURI: base ?? address,
    // Without a base element this gives no `href`, and `baseUrl` falls back to the path of the
    // page.
    querySelector: () => base && { href: base },
    querySelectorAll: () => [],
  };
  return { loads, document };
}

function setup(address: string, base?: string) {
  const { loads, document } = fakePage(address, base);
  const router = new UIRouter();
  router.plugin(servicesPlugin);
  // Keeps the router's address in memory, so transitions work without the fake page or the test
  // window.
  router.plugin(memoryLocationPlugin);
  router.stateRegistry.register({ name: 'home', url: '/home/:id' });
  router.stateRegistry.register({ name: 'other', url: '/other' });
  // Does not call `goOn` by itself: a test has to do so to play the return of the connection.
  const waitForNetwork = vi.fn<(goOn: () => void) => void>();
  TestBed.configureTestingModule({
    providers: [
      { provide: DOCUMENT, useValue: document },
      { provide: UIRouter, useValue: router },
      { provide: APP_CONFIG, useValue: { backendServer: 'https://backend.test' } },
      { provide: ERROR_NOTIFICATION, useValue: { waitForNetwork } },
    ],
  });
  return { loads, router, waitForNetwork, service: TestBed.inject(ReloadService) };
}

describe('ReloadService', () => {
  beforeEach(() => localStorage.clear());
  afterEach(() => vi.restoreAllMocks());

  it.each<{ what: string; address?: string; base?: string; go: (service: ReloadService) => void; loads: string }>([
    { what: 'another address', go: (it) => it.load('https://other.test/x'), loads: 'https://other.test/x' },
    { what: 'another part after "#"', go: (it) => it.load('https://app.test/m/#/b'), loads: 'https://app.test/m/#/b' },
    { what: 'another page in place of this one', go: (it) => it.replace('https://app.test/'), loads: 'replaced by https://app.test/' },
    { what: 'the base address', base: 'https://app.test/', go: (it) => it.loadRoot(), loads: 'https://app.test/' },
    { what: 'the path of a page without base', go: (it) => it.loadRoot(), loads: 'https://app.test/m/' },
  ])('loads $what', ({ address = 'https://app.test/m/#/a', base, go, loads: expected }) => {
    const { service, loads } = setup(address, base);
    go(service);
    expect(loads).toEqual([expected]);
  });

  it('loads the same page again without another entry in the history, which Back would have to leave too', () => {
    const { service, loads } = setup('https://app.test/m/#/a');
    service.load('https://app.test/m/#/a');
    // The address is the one already shown, so `pushState` is skipped and `reload` alone does the
    // work.
    expect([loads, vi.mocked(history.pushState).mock.calls]).toEqual([['https://app.test/m/#/a'], []]);
  });

  it('leaves the session alone from then on', () => {
    const { service } = setup('https://app.test/');
    const auth = TestBed.inject(AuthPersistenceService);
    service.loadRoot();
    // Nothing is being sent, so `loadRoot` has frozen the session, and this login is not taken.
    auth.setAuthStr(encodeJwt({ accountId: 'a', profileId: 'p' }));
    expect(auth.getAuth()).toBeUndefined();
  });

  it('lets the user stay with what is still being sent, and go on', async () => {
    const { service, loads, router } = setup('https://app.test/#/home/1');
    TestBed.inject(Unfinished).add('SENDING', () => true);
    service.force('https://app.test/#/home/1');
    // The load is started all the same, since the browser asks the user. Until they agree,
    // `isLeaving` stays false, which keeps the session open and lets the router hook of `force`
    // pass the change to `other`.
    expect([loads, service.isLeaving]).toEqual([['https://app.test/#/home/1'], false]);
    await router.stateService.go('other');
    expect(router.globals.current.name).toBe('other');
    TestBed.inject(AuthPersistenceService).setAuthStr(encodeJwt({ accountId: 'a', profileId: 'p' }));
    expect(TestBed.inject(AuthPersistenceService).getAuth()).toBeDefined();
  });

  it('starts anew when the back button shows the page again', () => {
    const { service, loads } = setup('https://app.test/#/login');
    service.load('https://provider.test/');
    // `persisted` means that the browser shows the page as it was left. The fake `assign` has not
    // changed the address, so the reload lists the login page.
    window.dispatchEvent(new PageTransitionEvent('pageshow', { persisted: true }));
    expect(loads).toEqual(['https://provider.test/', 'https://app.test/#/login']);
  });

  it('waits for a connection, with the session as it is', () => {
    const { service, loads, waitForNetwork } = setup('https://app.test/#/home/1');
    const network = TestBed.inject(NetworkConnectionStatusChangeService);
    network.force(false);
    service.loadRoot();
    TestBed.inject(AuthPersistenceService).setAuthStr(encodeJwt({ accountId: 'a', profileId: 'p' }));
    // The session is frozen before the wait for a connection, not after it: nothing is loaded yet,
    // but the page already counts as leaving.
    expect([loads, service.isLeaving, TestBed.inject(AuthPersistenceService).getAuth()]).toEqual([[], true, undefined]);
    network.force(true);
    // Runs the load that was handed to `waitForNetwork`, as the real notification would once there
    // is a connection.
    waitForNetwork.mock.calls[0]![0]();
    expect(loads).toEqual(['https://app.test/']);
  });

  it('blocks changes of state after a forced reload', async () => {
    const { service, router } = setup('https://app.test/#/home/1');
    // Enters `home` before `force` adds its hook, so that the next change goes from `home` to
    // `home`.
    await router.stateService.go('home', { id: 1 });
    service.force('https://app.test/#/home/1');
    await router.stateService.go('home', { id: 2 });
    await expect(router.stateService.go('other')).rejects.toMatchObject({ message: 'The transition has been aborted' });
    // The hook compares the names of the states, not their parameters: from id 1 to id 2 is
    // allowed, and the refused change to `other` leaves id 2 in place.
    expect(router.globals.params['id']).toBe('2');
  });
});
