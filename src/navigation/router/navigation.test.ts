/*
 * Runs the real router with NavigationService over a small set of states and checks which screen
 * and which address remain when several ways to a screen overlap. Two screens load only when a
 * test says so, and start hooks hold back others, so each test fixes the order in which things
 * finish. Screens are opened in two ways, by a call as from a link, or by writing the address and
 * letting the router read it.
 */
import { Location } from '@angular/common';
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { UIRouter } from '@uirouter/angular';
import { visitTo } from '../states/visit-to.testing';
import { FallbackRouteRedirectService } from '../guards/fallback-route-redirect.service';
import { layoutStates } from '../layouts/layout.states';
import type { AnyScreen } from '../screens/screen';
import { ScreenService } from '../screens/screen.service';
import { MivoraStateService } from '../states/mivora-state.service';
import { OrgRouteState } from '../states/route-states';
import { RouteState } from '../states/route-state';
import { NavigationService } from './navigation.service';
import { provideRouter } from './provide-router';

import { visit } from '../states/visit.testing';
@Component({ selector: 'kiv-screen', changeDetection: ChangeDetectionStrategy.OnPush, template: '' })
class ScreenComponent {}

const home = new RouteState('home');
const rooms = new OrgRouteState('ngx-room-lib.list');
const slow = new RouteState('slow');
const slower = new RouteState('slower');
/**
 * These finish the loading of `slower` and `slow`. They are set when the router asks for the code
 * of the screen, so a test has to open it first.
 */
let loadedLast: (component: typeof ScreenComponent) => void;
let loaded: (component: typeof ScreenComponent) => void;

function setUp() {
  const fallback = vi.fn();
  TestBed.configureTestingModule({
    providers: [
      provideRouter([
        ...layoutStates,
        { name: 'ngx-room-lib', abstract: true, url: '/org/:orgId' },
        { mivora: rooms, url: '/rooms', views: { $default: async () => ScreenComponent } },
        { mivora: home, url: '/home' },
        { mivora: slow, url: '/slow', views: { $default: () => new Promise((resolve) => (loaded = resolve)) } },
        { mivora: slower, url: '/slower', views: { $default: () => new Promise((resolve) => (loadedLast = resolve)) } },
        { name: 'start', parent: 'ngx-plain-layout', url: '/start' },
        { name: 'link', parent: 'ngx-plain-layout' },
        { name: 'shop', parent: 'ngx-plain-layout', url: '/shop/:orgId?query' },
      ]),
      { provide: FallbackRouteRedirectService, useValue: { go: fallback } },
    ],
  });
  const ui = TestBed.inject(UIRouter);
  const states = TestBed.inject(MivoraStateService);
  // Injecting NavigationService is what puts its rules in force, since its constructor registers
  // the hooks.
  return { ui, states, fallback, navigation: TestBed.inject(NavigationService) };
}

describe('the ways to the screens', () => {
  it('tell whether there are menus', async () => {
    const { ui, navigation, states } = setUp();
    await ui.stateService.go('start');
    expect(navigation.isPlain()).toBe(true);
    await visit(ui, visitTo(states.stateOrUndefined('ngx-room-lib.list')!, 'o'));
    expect(navigation.isPlain()).toBe(false);
    expect(TestBed.inject(Location).path()).toBe('/org/o/rooms');
  });

  it('drop a screen that is loaded after the user has gone elsewhere', async () => {
    const { ui } = setUp();
    const late = visit(ui, visitTo(slow));
    await ui.stateService.go('start');
    loaded(ScreenComponent);
    // The transition to `slow` is older than the one to `start`, which has been shown by now, so
    // it may no longer replace that screen.
    await expect(late).rejects.toBeDefined();
    expect(ui.globals.current.name).toBe('start');
  });

  it('lead on from a link that is opened while the first screen is loading, although its secret is gone from the address', async () => {
    const { ui, fallback } = setUp();
    const location = TestBed.inject(Location);
    fallback.mockImplementation((path: string) => {
      location.replaceState('/');
      void ui.stateService.go(path === '/action/secret' ? 'link' : 'home');
    });
    ui.urlService.url('/slow');
    location.go('/action/secret');
    // `Location.go` only writes the address; the router learns of it through `sync`.
    ui.urlService.sync();
    await vi.waitFor(() => expect(ui.globals.current.name).toBe('link'));
    loaded(ScreenComponent);
    await new Promise((resolve) => setTimeout(resolve));
    // Once `slow` has loaded, the address is no longer the one it began with, so it gives way. Had
    // the router read the address again, the last call would name "/" instead.
    expect(fallback).toHaveBeenLastCalledWith('/action/secret', {});
  });

  it('keep a query with any names', async () => {
    const { ui } = setUp();
    // `%26` is an ampersand inside a name. Decoded too early, it would look like the separator
    // between two names.
    const query = 'a%26b=2&student%20day=1';
    ui.urlService.url(`/shop/expo?${query}`);
    await vi.waitFor(() => expect(ui.globals.params).toMatchObject({ orgId: 'expo', query }));
    // Only `orgId` is given: `go` inherits the query from the current parameters.
    await ui.stateService.go('shop', { orgId: 'summit' });
    expect(TestBed.inject(Location).path()).toBe(`/shop/summit?${query}`);
    await ui.stateService.go('shop', { query: '' });
    expect(TestBed.inject(Location).path()).toBe('/shop/summit');
  });

  it('take an address that ends with a slash', async () => {
    const { ui } = setUp();
    // The state's URL has no slash at its end, and UI-Router matches strictly unless told
    // otherwise.
    ui.urlService.url('/org/expo/rooms/');
    await vi.waitFor(() => expect(ui.globals.params).toMatchObject({ orgId: 'expo' }));
  });

  it('treat a malformed address like an unknown one', () => {
    const { ui, fallback } = setUp();
    // The last escape has one hex digit instead of two, which makes `decodeURIComponent` throw.
    ui.urlService.url('/org/%E0%A4%A/rooms');
    expect(fallback).toHaveBeenLastCalledWith('/org', {});
  });

  it('leave a screen that has opened while the next one was loading', async () => {
    const { ui } = setUp();
    await visit(ui, visitTo(home));
    const left: string[] = [];
    ui.transitionService.onSuccess({}, (transition) => void left.push(...transition.exiting().map(({ name }) => name!)));
    // Both start from `home`, but `slow` opens first. The transition to `slower` must then take
    // `slow` as its origin, or `slow` would never be left and `left` would lack it.
    const [first, second] = [visit(ui, visitTo(slow)), visit(ui, visitTo(slower))];
    loaded(ScreenComponent);
    await first;
    loadedLast(ScreenComponent);
    await second;
    expect(left).toEqual(['home', 'slow']);
  });

  it('open the address that was entered last, although the one before has loaded first', async () => {
    const { ui } = setUp();
    await visit(ui, visitTo(home));
    for (const address of ['/slow', '/slower']) {
      TestBed.inject(Location).go(address);
      ui.urlService.sync();
    }
    // The address already reads "/slower" when the code for "/slow" arrives, so that screen gives
    // way instead of writing its own address over it.
    loaded(ScreenComponent);
    await new Promise((resolve) => setTimeout(resolve));
    loadedLast(ScreenComponent);
    await vi.waitFor(() => expect(ui.globals.current.name).toBe('slower'));
    expect(TestBed.inject(Location).path()).toBe('/slower');
  });

  it('stay on the screen that shows, if the user comes back to its address before the next one has opened', async () => {
    const { ui } = setUp();
    await visit(ui, visitTo(home));
    let open = () => {};
    // `start` has no code to load, so this hook keeps it pending until `open` is called. Meanwhile
    // `home` still shows, and returning to its address is no change to the router. What ends
    // `start` is that its transition began at "/start" and finishes at "/home".
    ui.transitionService.onStart({ to: 'start' }, () => new Promise<undefined>((resolve) => (open = () => resolve(undefined))));
    for (const address of ['/start', '/home']) {
      TestBed.inject(Location).go(address);
      ui.urlService.sync();
      await new Promise((resolve) => setTimeout(resolve));
    }
    open();
    await new Promise((resolve) => setTimeout(resolve));
    expect([ui.globals.current.name, TestBed.inject(Location).path()]).toEqual(['home', '/home']);
  });

  it('open the address whose link is also pressed while its code loads', async () => {
    const { ui } = setUp();
    await visit(ui, visitTo(home));
    TestBed.inject(Location).go('/slow');
    ui.urlService.sync();
    // One of the two transitions to the same screen may be rejected; only the screen and address
    // at the end count.
    void visit(ui, visitTo(slow)).catch(() => undefined);
    loaded(ScreenComponent);
    await new Promise((resolve) => setTimeout(resolve));
    expect([ui.globals.current.name, TestBed.inject(Location).path()]).toEqual(['slow', '/slow']);
  });

  it.each([
    ['opens, although the user also presses its link', [], '/start'],
    ['gives way to the one that still shows, if the user presses that then', ['home'], '/home'],
    ['opens, if the user presses the one that still shows, and then its link', ['home', 'start'], '/start'],
    ['gives way to the one that still shows, if the user comes back to its address then', ['/home'], '/home'],
  ])('a screen that was just opening by its address %s', async (_, further, end) => {
    const { ui } = setUp();
    await visit(ui, visitTo(home));
    const opening: (() => void)[] = [];
    ui.transitionService.onStart({ to: 'start' }, () => new Promise<undefined>((resolve) => opening.push(() => resolve(undefined))));
    // Places with a slash are entered as addresses, the others are pressed as links. Each row
    // begins with the address of `start` and then its link, which must not end what is opening.
    for (const place of ['/start', 'start', ...further]) {
      if (place.startsWith('/')) {
        TestBed.inject(Location).go(place);
        ui.urlService.sync();
      } else void ui.stateService.go(place).catch(() => undefined);
      await new Promise((resolve) => setTimeout(resolve));
    }
    // One entry for each transition that reached its start. In the third row these are two,
    // because pressing `home` aborts the first and the link then starts another; the aborted one
    // is released as well and must not matter.
    for (const open of opening) open();
    await new Promise((resolve) => setTimeout(resolve));
    expect([`/${ui.globals.current.name}`, TestBed.inject(Location).path()]).toEqual([end, end]);
  });

  it('close what is open over a screen that the user leaves, but not over one that leads on by itself', async () => {
    setUp();
    const close = vi.fn();
    TestBed.inject(Location).subscribe(close);
    const screens = TestBed.inject(ScreenService);
    // Phone and desktop get the same state, so the choice between them cannot affect the result.
    const screen = <S extends RouteState>(state: S) => ({ phone: state, desktop: state }) as unknown as AnyScreen<S>;
    await screens.open(screen(rooms), 'o');
    expect(close).toHaveBeenCalled();
    close.mockClear();
    await screens.redirect(screen(home));
    expect([TestBed.inject(Location).path(), close.mock.calls]).toEqual(['/home', []]);
    await screens.replace(screen(rooms), 'o');
    expect(close).toHaveBeenCalled();
  });

  it('end at once where the address is open already', async () => {
    setUp();
    const screens = TestBed.inject(ScreenService);
    await screens.openAddress('/home');
    // No transition starts for an address that is open already. A call that waited for one would
    // never settle, and the test would time out.
    await screens.openAddress('/home');
    expect(TestBed.inject(Location).path()).toBe('/home');
  });

  it('end where a guard leads', async () => {
    const { ui } = setUp();
    let redirects = 0;
    ui.transitionService.onBefore({ to: 'home' }, () => {
      // The limit turns an endless circle between guard and address into a wrong count instead of
      // a test that hangs.
      if (++redirects < 10) void ui.stateService.go('start');
      return false;
    });
    ui.urlService.url('/home');
    await vi.waitFor(() => expect(ui.globals.current.name).toBe('start'));
    expect([redirects, TestBed.inject(Location).path()]).toEqual([1, '/start']);
  });
});

describe('the registry of route states', () => {
  it('knows screens that nobody has opened', () => {
    const { states } = setUp();
    expect(states.stateOrUndefined('ngx-room-lib.list')).toBe(rooms);
    // `ngx-room-lib` is registered with the router, but by name only, without a RouteState, so it
    // is as undefined here as a name that does not exist.
    for (const name of ['ngx-room-lib', 'unknown']) expect(states.stateOrUndefined(name)).toBeUndefined();
  });
});
