/*
 * Tests `showMobileHeader` against the real facade, with no header drawn. A small screen component
 * describes its header from a signal and collects the events it receives, while `setUp` offers
 * `show` to change that header and `press` to report clicks as the frame would. The tests check
 * the first description, the mapping from presses to events, and the config and tab bar state that
 * reach the frame.
 */
import { ChangeDetectionStrategy, Component, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { firstValueFrom } from 'rxjs';
import { favoriteMobileHeaderButton, filterMobileHeaderButton } from './mobile-header-button';
import { MobileFacade, type MobileHeaderEvent } from './mobile.facade';
import { type MobileHeader, showMobileHeader } from './show-mobile-header';

@Component({
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: '',
})
class ScreenComponent {
  readonly header = signal<MobileHeader<string>>({ title: 'First' });
  readonly events: string[] = [];

  constructor() {
    // Has to run in the constructor, as `showMobileHeader` injects the facade and registers its
    // clean-up.
    showMobileHeader(this.header, (event) => this.events.push(event));
  }
}

function setUp() {
  const fixture = TestBed.createComponent(ScreenComponent);
  const frame = TestBed.inject(MobileFacade);
  const show = (header: MobileHeader<string>) => {
    fixture.componentInstance.header.set(header);
    // Runs the effect that describes the changed header to the frame.
    fixture.detectChanges();
  };
  const press = (...types: MobileHeaderEvent['type'][]) => types.forEach((type) => frame.reportClick({ type, htmlElement: document.body }));
  return { fixture, frame, show, press, events: fixture.componentInstance.events };
}

it('describes the header before anything is drawn', async () => {
  // `setUp` runs no change detection, so the title can only come from the description made at once
  // in the constructor.
  expect(await firstValueFrom(setUp().frame.headerConfig)).toMatchObject({ title: 'First' });
});

it('hands on the events of the header as it is now, until the screen is left', () => {
  const { fixture, show, press, events } = setUp();
  show({ rightButtons: [{ ...favoriteMobileHeaderButton(), event: 'ADD' }] });
  // Yields just `ADD`: there is no `backEvent` and no profile button, so the other two presses
  // find no event.
  press('favorite', 'goBack', 'profile');
  show({
    leftButtons: [{ ...filterMobileHeaderButton(), event: 'FILTER' }],
    rightButtons: [{ ...favoriteMobileHeaderButton(), event: 'REMOVE' }],
    backEvent: 'BACK',
    titleEvent: 'TITLE',
  });
  press('favorite', 'filter', 'goBack', 'TITLE_CLICK');
  // Destroying the screen removes its answer, so the last press adds nothing to the list.
  fixture.destroy();
  press('favorite');
  expect(events).toEqual(['ADD', 'REMOVE', 'FILTER', 'BACK', 'TITLE']);
});

// The id of the title is the frame's concern, so any string will do. `backEvent` turns
// `handleGoBackButton` to false, and `hidesTabBar: true` becomes `isShown: false`.
it.each<[MobileHeader<string>, object, boolean]>([
  [{ title: 'Map' }, { title: 'Map', handleGoBackButton: true, titleActionId: undefined }, true],
  [{ backEvent: 'BACK', titleEvent: 'TITLE', hidesTabBar: true }, { handleGoBackButton: false, titleActionId: expect.any(String) }, false],
])('describes %j to the frame', async (header, config, isShown) => {
  const { frame, show } = setUp();
  show(header);
  expect(await firstValueFrom(frame.headerConfig)).toMatchObject(config);
  expect(await firstValueFrom(frame.footerState)).toEqual({ isShown });
});
