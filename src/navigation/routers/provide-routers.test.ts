/*
 * Runs both routers together on a handful of states and one sign-in route, and checks which of
 * them shows the page, which address remains and when overlays are told to close. Every test calls
 * `setUp` for fresh routers, then navigates through either one. Two of the views finish loading
 * only when a test resolves them, which makes it possible to let navigations overtake each other
 * in a fixed order.
 */
import { Location } from '@angular/common';
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { Router } from '@angular/router';
import { UIRouter } from '@uirouter/angular';
import type { AnyScreen } from '../screens/screen';
import { ScreenService } from '../screens/screen.service';
import { MivoraStateService } from '../states/mivora-state.service';
import { OrgRouteState } from '../states/route-states';
import { RouteState } from '../states/route-state';
import { EMPTY_STATE_ROUTER_STATE, NgUiUrlHandlingService } from './ng-ui-url-handling.service';
import { provideRouters } from './provide-routers';

@Component({ selector: 'kiv-screen', changeDetection: ChangeDetectionStrategy.OnPush, template: '' })
class ScreenComponent {}

const home = new RouteState('home');
const rooms = new OrgRouteState('ngx-room-lib.list');
const slow = new RouteState('slow');
const slower = new RouteState('slower');
/**
 * Both are assigned when the router starts to load the view, so a test has to begin the navigation
 * before it calls them.
 */
let loadedLast: (component: typeof ScreenComponent) => void;
let loaded: (component: typeof ScreenComponent) => void;

function setUp() {
  TestBed.configureTestingModule({
    providers: [
      provideRouters(
        [
          { name: 'ngx-room-lib', abstract: true, url: '/org/:orgId' },
          { mivora: rooms, url: '/rooms', views: { $default: async () => ScreenComponent } },
          { mivora: home, url: '/home' },
          { mivora: slow, url: '/slow', views: { $default: () => new Promise((resolve) => (loaded = resolve)) } },
          { mivora: slower, url: '/slower', views: { $default: () => new Promise((resolve) => (loadedLast = resolve)) } },
        ],
        [{ path: 'ngx-signin', component: ScreenComponent }],
      ),
    ],
  });
  const urls = TestBed.inject(NgUiUrlHandlingService);
  return { urls, ui: TestBed.inject(UIRouter), ng: TestBed.inject(Router), states: TestBed.inject(MivoraStateService) };
}

describe('the two routers', () => {
  it('hand the page to the one that reached a screen, and empty the other', async () => {
    const { urls, ui, ng, states } = setUp();
    await ng.navigateByUrl('/ngx-signin');
    expect([urls.isNgRoute(), urls.isUiRoute()]).toEqual([true, false]);
    // `showUrlRouter` starts the move to the empty state without waiting for it, so the state may
    // change only after `navigateByUrl` has resolved.
    await vi.waitFor(() => expect(ui.globals.current.name).toBe(EMPTY_STATE_ROUTER_STATE));

    await states.instance('ngx-room-lib.list', 'o').go(ui);
    expect([urls.isNgRoute(), urls.isUiRoute()]).toEqual([false, true]);
    await vi.waitFor(() => expect(ng.routerState.snapshot.root.firstChild?.component).toBeFalsy());
    // The abstract parent contributes "/org/:orgId", filled with "o", and the state adds "/rooms".
    // Emptying the URL router must leave this address alone.
    expect(ui.urlService.url()).toBe('/org/o/rooms');
    expect(TestBed.inject(Location).path()).toBe('/org/o/rooms');
  });

  it('drop a screen that is loaded after the user has gone elsewhere', async () => {
    const { urls, ui, ng } = setUp();
    const late = slow.instance().go(ui);
    await ng.navigateByUrl('/ngx-signin');
    // Reaching the sign-in has marked all transitions created so far as overtaken, so the end of
    // this loading must no longer bring up its screen.
    loaded(ScreenComponent);
    await expect(late).rejects.toBeDefined();
    expect(urls.isNgRoute()).toBe(true);
  });

  it('leave a screen that has opened while the next one was loading', async () => {
    const { ui } = setUp();
    await home.instance().go(ui);
    const left: string[] = [];
    ui.transitionService.onSuccess({}, (transition) => void left.push(...transition.exiting().map(({ name }) => name!)));
    // Both transitions start while "home" is open, so the second one still has "home" as its
    // origin when "slow" opens.
    const [first, second] = [slow.instance().go(ui), slower.instance().go(ui)];
    loaded(ScreenComponent);
    await first;
    loadedLast(ScreenComponent);
    await second;
    // The second transition must leave "slow". With its old origin it would leave "home" a second
    // time, and "slow" would stay on the page.
    expect(left).toEqual(['home', 'slow']);
  });

  it('close what is open over a screen that the user leaves, but not over one that leads on by itself', async () => {
    setUp();
    const close = vi.fn();
    // Subscribing adds the callback to the listeners of `NgUiLocationStrategy`, the same way by
    // which overlays learn of a new screen.
    TestBed.inject(Location).subscribe(close);
    const screens = TestBed.inject(ScreenService);
    // The same state serves phone and desktop, so the result does not depend on the detected
    // device.
    const screen = <S extends RouteState>(state: S) => ({ phone: state, desktop: state }) as unknown as AnyScreen<S>;
    await screens.open(screen(rooms), 'o');
    expect(close).toHaveBeenCalled();
    close.mockClear();
    await screens.redirect(screen(home));
    // The address has changed, yet no close was announced: overlays stay open over a screen that
    // leads on by itself.
    expect([TestBed.inject(Location).path(), close.mock.calls]).toEqual(['/home', []]);
    await screens.replace(screen(rooms), 'o');
    expect(close).toHaveBeenCalled();
  });

  it('stay with a guard that leads to the URL router while its first screen still loads', async () => {
    const { urls, ui, ng } = setUp();
    let redirects = 0;
    ui.transitionService.onBefore({ to: 'home' }, () => {
      // The limit ends the loop after ten rounds if the guard is asked again and again, so that
      // the test fails on the count instead of hanging.
      if (++redirects < 10) void ng.navigateByUrl(`/ngx-signin?redirect=${redirects}`);
      return false;
    });
    void ng.navigateByUrl('/ngx-signin');
    // `sync` reads the address just written and starts a transition with the source "url", which
    // aborts the pending sign-in navigation. That abort must not trigger another `sync`, or the
    // guard would run again.
    ui.urlService.url('/home');
    ui.urlService.sync();
    await vi.waitFor(() => expect(urls.isNgRoute()).toBe(true));
    expect(redirects).toBe(1);
  });

  it('refuse an address of the state router for the URL router', () => {
    // The address is checked before any promise exists, so the error is thrown directly and is not
    // a rejection.
    expect(() => setUp().urls.gotoNgUrl('/home')).toThrow();
  });
});

describe('the registry of route states', () => {
  it('knows screens that nobody has opened', () => {
    const { states } = setUp();
    expect(states.state('ngx-room-lib.list')).toBe(rooms);
    // The abstract parent is declared by name only, without a `RouteState`, so it does not count
    // as a route state.
    expect(states.isState('ngx-room-lib')).toBe(false);
    expect(states.stateOrUndefined('unknown')).toBeUndefined();
    expect(() => states.state('unknown')).toThrow('no route state: unknown');
  });
});
