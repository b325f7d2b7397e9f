/*
 * Tests the header together with its real view model and facade, from a described config to the
 * drawn page and back to the events of a press. `show` builds the header, describes it through
 * `MobileFacade` and returns spies for going up and for the status bar. The cases cover who
 * handles the back button, the press on a title, the number of headings and the style of the
 * status bar.
 */
import { TestBed } from '@angular/core/testing';
import { IosStatusBarService } from '@core/phone-shell/ios-status-bar.service';
import { provideStoreWith } from '@core/store/entity-store.testing';
import { provideIcons } from '@ui-kit/icons/icon-registry.service';
import { decideDark } from '@ui-kit/theme/dark-mode';
import { HistoryRouteService } from '../history/history-route.service';
import { provideRouter } from '../router/provide-router';
import { MobileHeaderComponent } from './mobile-header.component';
import { MobileFacade, type MobileHeaderConfig, type MobileHeaderEvent } from './mobile.facade';
import { showMobileHeader } from './show-mobile-header';

async function show(config: MobileHeaderConfig) {
  const [up, setStatusBar] = [vi.fn(), vi.fn()];
  await TestBed.configureTestingModule({
    imports: [MobileHeaderComponent],
    providers: [
      provideRouter([]),
      provideStoreWith(),
      provideIcons(),
      { provide: HistoryRouteService, useValue: { up } },
      { provide: IosStatusBarService, useValue: { setStatusBar } },
    ],
  }).compileComponents();
  // Has to come before `setLayout`: creating the component creates its view model, whose
  // constructor resets the header and would wipe a config set earlier.
  const fixture = TestBed.createComponent(MobileHeaderComponent);
  const events: MobileHeaderEvent[] = [];
  TestBed.inject(MobileFacade)
    .setLayout(config)
    .subscribe((event) => events.push(event));
  await fixture.whenStable();
  const header: HTMLElement = fixture.nativeElement;
  const press = (label: string) => {
    header.querySelector<HTMLElement>(`[aria-label="${label}"]`)!.click();
    // The view model awaits the config before it reports the press, so the events and the call of
    // `up` arrive after `click` has returned. A timeout runs after those pending promises.
    return new Promise((resolve) => setTimeout(resolve));
  };
  return { header, press, events, up, setStatusBar };
}

// The dark mode is decided outside the injector, so a new test module does not undo it.
afterEach(() => decideDark('user', false));

// Subscribing to the events does not count as an answer, so here the config alone decides.
// Undefined lets the header go up, false leaves it to the screen, and the event is sent in both
// cases.
it.each([
  [undefined, 1],
  [false, 0],
])('with handleGoBackButton %s, tells the screen and goes back %i times', async (handleGoBackButton, times) => {
  const { press, events, up } = await show({ showGoBackButton: true, handleGoBackButton });
  await press('Back');
  expect(events).toMatchObject([{ type: 'goBack' }]);
  expect(up).toHaveBeenCalledTimes(times);
});

it('goes back once when Back is pressed right after the page in a frame has changed', async () => {
  const { press, up } = await show({ showGoBackButton: true });
  const back = vi.fn();
  TestBed.runInInjectionContext(() => showMobileHeader(() => ({ title: 'General', showGoBackButton: true, backEvent: 'BACK' }), back));
  // Leaves the old button on the page while the config is already undefined, which by itself would
  // allow going up. The answer that `showMobileHeader` registered still returns true for `BACK`,
  // and that is what keeps `up` from being called.
  TestBed.inject(MobileFacade).reset();
  await press('Back');
  expect([back.mock.calls, up.mock.calls]).toEqual([[['BACK']], []]);
});

it('tells the screen which title is pressed', async () => {
  const { press, events } = await show({ title: 'Night shift', titleActionId: 'group1' });
  await press('Night shift');
  expect(events).toMatchObject([{ type: 'TITLE_CLICK', titleActionId: 'group1' }]);
});

// The title stays an `h1` even when the header is hidden or the network switcher takes its place;
// `hasOwnHeading` alone removes it.
it.each<[MobileHeaderConfig, number]>([
  [{}, 1],
  [{ isShown: false }, 1],
  [{ showNetworkSwitcher: true }, 1],
  [{ hasOwnHeading: true }, 0],
])('with %o has %i headings', async (config, count) => {
  const { header } = await show({ title: 'Map', ...config });
  expect(header.querySelectorAll('h1')).toHaveLength(count);
});

it.each([
  [undefined, false, 'DARK_CONTENT'],
  ['FIELD', false, 'LIGHT_CONTENT'],
  [undefined, true, 'LIGHT_CONTENT'],
] as const)('on the background %s, dark: %s, asks for a status bar with %s', async (backgroundStyle, isDark, style) => {
  decideDark('user', isDark);
  const { setStatusBar } = await show({ backgroundStyle });
  // Compares the last call, since the header may already have asked for a style before this config
  // was drawn.
  expect(setStatusBar).toHaveBeenLastCalledWith(style);
});
