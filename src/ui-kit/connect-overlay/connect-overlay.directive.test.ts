/*
 * Drives two buttons that share one panel template and reads the result from the page: which
 * dialogs exist, what `aria-expanded` says and which states were emitted. The host's signals
 * switch the mode and the disabled state of both buttons at once. Time is faked, so delays elapse
 * only as `pass` advances the clock; a test changes a signal or fires an event, lets time pass,
 * then looks.
 */
import { ChangeDetectionStrategy, Component, signal } from '@angular/core';
import { type ComponentFixture, TestBed } from '@angular/core/testing';
import { Subject } from 'rxjs';
import { type ConnectOverlayConfig, ConnectOverlayDirective } from './connect-overlay.directive';

@Component({
  selector: 'kiv-test-host',
  imports: [ConnectOverlayDirective],
  template: `
    <div #group>
      @for (name of ['a', 'b']; track name) {
        <button
          [kivConnectOverlay]="{
            templateRef: panel,
            templateData: name,
            showOn: showOn(),
            hoverParent: showOn() === 'hover' ? group : undefined,
            disabled: disabled(),
          }"
          (isOverlayShown)="states.push(name + $event)"
        >
          {{ name }}
        </button>
      }
    </div>
    <ng-template #panel let-overlay let-name="data">{{ name }}<input (click)="overlay.close()" /></ng-template>
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
class HostComponent {
  readonly showOn = signal<ConnectOverlayConfig['showOn']>('click');
  readonly disabled = signal(false);
  /**
   * Shared by both buttons, so the order of entries across them can be checked too.
   */
  readonly states: string[] = [];
}

describe('kivConnectOverlay', () => {
  let fixture: ComponentFixture<HostComponent>;
  let a: HTMLElement, b: HTMLElement;

  beforeEach(async () => {
    vi.useFakeTimers();
    fixture = TestBed.createComponent(HostComponent);
    document.body.append(fixture.nativeElement);
    await pass(0);
    [a, b] = fixture.nativeElement.querySelectorAll('button');
  });
  afterEach(() => {
    fixture.destroy();
    // Runs after each test, also those that leave a panel open: destroying the directive has to
    // remove its panel from the document.
    expect(shown()).toEqual([]);
    vi.useRealTimers();
  });

  const pass = (time: number) => vi.advanceTimersByTimeAsync(time);
  // The input in the template adds no text, so each open panel yields just the name of its button.
  const shown = () => [...document.querySelectorAll('[role=dialog]')].map((panel) => panel.textContent);
  // These events do not bubble, so leaving the group has to be fired at the group itself.
  const point = (element: Element, type: 'enter' | 'leave', pointerType = 'mouse') =>
    element.dispatchEvent(new PointerEvent(`pointer${type}`, { pointerType }));

  it.each([
    ['the button', () => a.click()],
    ['the content', () => document.querySelector<HTMLElement>('[role=dialog] input')!.click()],
    ['a click beside it', () => document.querySelector<HTMLElement>('.cdk-overlay-backdrop')!.click()],
    ['Escape', () => document.body.dispatchEvent(new KeyboardEvent('keydown', { key: 'Escape' }))],
  ])('opens on a press, and %s closes it', async (_, close) => {
    a.click();
    await pass(50);
    expect(shown()).toEqual(['a']);
    expect([a.ariaExpanded, b.ariaExpanded]).toEqual(['true', 'false']);
    close();
    await pass(50);
    expect(shown()).toEqual([]);
    expect(a.ariaExpanded).toBe('false');
    // The first two entries are the initial state of each button, emitted before any press; `b`
    // adds nothing afterwards.
    expect(fixture.componentInstance.states).toEqual(['afalse', 'bfalse', 'atrue', 'afalse']);
  });

  it('keeps the focus while its content has nothing to focus yet', async () => {
    a.click();
    await pass(50);
    const panel = document.querySelector<HTMLElement>('[role=dialog]')!;
    panel.querySelector('input')!.hidden = true;
    panel.focus();
    const tab = new KeyboardEvent('keydown', { key: 'Tab', cancelable: true, bubbles: true });
    // `dispatchEvent` returns false only if a handler prevented the default, which here keeps Tab
    // from leaving the panel.
    expect(panel.dispatchEvent(tab)).toBe(false);
    expect(document.activeElement).toBe(panel);
    a.click();
    await pass(50);
  });

  it('opens with every value of a stream, and not on a press', async () => {
    const values = new Subject<void>();
    fixture.componentInstance.showOn.set(values);
    // The directive subscribes to the new stream only after rendering, and a `Subject` does not
    // replay, so a value sent earlier would be lost.
    await pass(50);
    a.click();
    await pass(50);
    expect(shown()).toEqual([]);
    values.next();
    await pass(50);
    // Both buttons listen to the same stream, and without a hover parent neither closes the other.
    expect(shown()).toEqual(['a', 'b']);
  });

  it('stays closed while it is disabled', async () => {
    fixture.componentInstance.disabled.set(true);
    await pass(50);
    a.click();
    await pass(50);
    expect(shown()).toEqual([]);
  });

  describe('on hovering', () => {
    beforeEach(async () => {
      fixture.componentInstance.showOn.set('hover');
      await pass(50);
    });

    it('stays open after a press while the pointer rests where the panel has appeared', async () => {
      a.click();
      const panel = document.querySelector('.cdk-overlay-pane')!;
      // Fired before the next render, when the panel does not listen for `pointerenter` yet. The
      // leave below therefore starts no closing timer; otherwise the panel would be gone 200 ms
      // later.
      point(panel, 'enter');
      await pass(50);
      point(panel, 'leave');
      await pass(1000);
      expect(shown()).toEqual(['a']);
    });

    it('opens after a while, the next one in the group at once, until the pointer has left the group', async () => {
      point(a, 'enter');
      await pass(250);
      expect(shown()).toEqual([]);
      // 350 ms in total, past the opening delay of 300.
      await pass(100);
      expect(shown()).toEqual(['a']);

      point(a, 'leave');
      point(b, 'enter');
      // The group already has a last shown panel, so `b` waits 0 ms and closes `a` as it opens,
      // well before the 200 ms closing delay of `a` is over.
      await pass(10);
      expect(shown()).toEqual(['b']);

      point(b, 'leave');
      // Makes the group forget what it showed last. Without this, `a` would open at once below
      // instead of still waiting after 250 of its 300 ms.
      point(a.parentElement!, 'leave');
      await pass(250);
      point(a, 'enter');
      await pass(250);
      expect(shown()).toEqual([]);
    });

    it('opens for keys and fingers on a press, again and again', async () => {
      point(a, 'enter', 'touch');
      await pass(500);
      expect(shown()).toEqual([]);
      a.click();
      // Touch is ignored on leaving as on entering, so 500 ms later the panel is still there.
      point(a, 'leave', 'touch');
      await pass(500);
      expect(shown()).toEqual(['a']);
      // In hover mode there is no backdrop; a click outside both panel and button closes it.
      document.body.click();
      await pass(50);
      expect(shown()).toEqual([]);
      a.click();
      await pass(50);
      expect(shown()).toEqual(['a']);
    });
  });
});
