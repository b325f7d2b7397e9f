/*
 * Checks when the directive asks for a card, with the overlay service replaced by mocks, so no
 * card is ever drawn. Native events are dispatched on two buttons, and fake timers stand in for
 * the waiting. What counts is which of `open`, `press` and `close` is called, and with what.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { type ComponentFixture, TestBed } from '@angular/core/testing';
import { DeviceDetectService } from '@core/config/device-detect.service';
import { PortraitComponent } from '@ui-kit/images/portrait.component';
import { CardHoverDirective } from './card-hover.directive';
import { ProfileCardOverlayService } from './profile-card-overlay.service';

/**
 * The first button leads elsewhere and shows the card on hover; the second exists for the card, so
 * a press opens it.
 */
@Component({
  selector: 'kiv-test-host',
  imports: [CardHoverDirective, PortraitComponent],
  template: `
    <button kivProfileOverlayLibCardHover cardAccountId="amara"><mv-portrait /><i></i></button>
    <button kivProfileOverlayLibCardHover cardOnPress cardAccountId="ben"><mv-portrait /></button>
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
class HostComponent {}

describe('kivProfileOverlayLibCardHover', () => {
  let fixture: ComponentFixture<HostComponent>;
  let row: HTMLElement, photo: HTMLElement, name: HTMLElement, sender: HTMLElement;
  // The directive reads `isPhone` anew at each event, so a test can change it after the host was
  // created.
  const device = { isPhone: false };
  const cards = { open: vi.fn(), press: vi.fn(), close: vi.fn() };

  beforeEach(async () => {
    vi.useFakeTimers();
    device.isPhone = false;
    TestBed.configureTestingModule({
      providers: [
        { provide: DeviceDetectService, useValue: device },
        { provide: ProfileCardOverlayService, useValue: cards },
      ],
    });
    fixture = TestBed.createComponent(HostComponent);
    // The directive shows nothing for an element that is not in the document.
    document.body.append(fixture.nativeElement);
    await pass(0);
    [row, sender] = fixture.nativeElement.querySelectorAll('button');
    [photo, name] = row.children as unknown as [HTMLElement, HTMLElement];
  });
  afterEach(() => {
    fixture.destroy();
    // The mocks are shared by all tests, and destroying the fixture may just have called `close`.
    vi.clearAllMocks();
    vi.useRealTimers();
  });

  // Moves the clock, then waits for the overlay service, which the directive imports only when it
  // is about to show a card.
  async function pass(time: number): Promise<void> {
    await vi.advanceTimersByTimeAsync(time);
    await vi.dynamicImportSettled();
  }
  const point = (element: Element, pointerType = 'mouse') =>
    element.dispatchEvent(new PointerEvent('pointerover', { bubbles: true, pointerType }));

  it('opens the card once the pointer has rested on the photo', async () => {
    point(photo);
    await pass(300);
    expect(cards.open).not.toHaveBeenCalled();
    // 300 + 200 = 500 milliseconds are past the opening delay of 400.
    await pass(200);
    expect(cards.open).toHaveBeenCalledExactlyOnceWith(expect.objectContaining({ person: { accountId: 'amara' }, host: row, photo }));
    fixture.destroy();
    expect(cards.close).toHaveBeenCalledWith(row);
  });

  it.each<[string, () => unknown]>([
    ['passes over the photo', () => [point(photo), point(name)]],
    ['rests on the name', () => point(name)],
    ['is a finger', () => point(photo, 'touch')],
    ['presses, which leads elsewhere', () => [point(photo), row.click()]],
    ['is on a phone', () => [(device.isPhone = true), point(photo)]],
  ])('stays closed if the pointer %s', async (_, act) => {
    act();
    await pass(1000);
    expect([cards.open, cards.press].flatMap((it) => it.mock.calls)).toEqual([]);
  });

  it('opens the card for the focus of the Tab key only', async () => {
    row.dispatchEvent(new KeyboardEvent('keyup', { key: 'Escape' }));
    await pass(1000);
    expect(cards.open).not.toHaveBeenCalled();
    // Browsers send the keyup of Tab to the element that has just received the focus, which is why
    // this key tells of arriving.
    row.dispatchEvent(new KeyboardEvent('keyup', { key: 'Tab' }));
    await pass(1000);
    expect(cards.open).toHaveBeenCalledOnce();
  });

  it('opens the card on a press of a photo that leads nowhere else, also on phones', async () => {
    // Phones are ruled out for hovering only; the directive handles a click before it asks for the
    // device.
    device.isPhone = true;
    sender.click();
    await pass(0);
    expect(cards.press).toHaveBeenCalledExactlyOnceWith(expect.objectContaining({ person: { accountId: 'ben' }, isOnPress: true }));
  });
});
