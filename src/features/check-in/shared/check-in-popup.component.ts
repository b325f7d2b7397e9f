/*
 * Shows the result of one check-in and emits `closed` when it is to go away. After the first
 * render, a result that stays open takes the focus, while any other starts a timer that emits
 * false after five seconds. A click anywhere on the host stops that timer for good, and so does
 * the destruction of the component.
 */
import { afterNextRender, ChangeDetectionStrategy, Component, DestroyRef, ElementRef, inject, input, output } from '@angular/core';
import { MatButton, MatIconButton } from '@angular/material/button';
import { MatIcon } from '@angular/material/icon';
import { SECOND } from '@core/time/time-units';
import { PortraitComponent } from '@ui-kit/images/portrait.component';
import { SwipeDirective } from '@ui-kit/layout/swipe.directive';
import type { CheckInResult } from './check-in-result';

const SHOWN_FOR = 5 * SECOND;

/** A tap keeps it open. The close button and a swipe to the left dismiss it. */
@Component({
  selector: 'kiv-check-in-lib-popup',
  imports: [MatButton, MatIcon, MatIconButton, PortraitComponent, SwipeDirective],
  templateUrl: './check-in-popup.component.html',
  styleUrl: './check-in-popup.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: {
    tabindex: '-1',
    '[attr.role]': "result().staysOpen ? 'alertdialog' : 'alert'",
    'aria-labelledby': 'check-in-result',
    'aria-describedby': 'check-in-details',
    '(click)': 'keep()',
  },
})
export class CheckInPopupComponent {
  readonly result = input.required<CheckInResult>();
  /** Emits true if the person is to be let in all the same. */
  readonly closed = output<boolean>();

  private timer?: ReturnType<typeof setTimeout>;

  constructor() {
    const element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    // A required input cannot be read in the constructor, where it has no value yet, so the choice
    // waits for the first render.
    afterNextRender(() => {
      if (this.result().staysOpen) element.focus({ preventScroll: true });
      else this.timer = setTimeout(() => this.closed.emit(false), SHOWN_FOR);
    });
    inject(DestroyRef).onDestroy(() => this.keep());
  }

  /**
   * Also called where no timer was started: `clearTimeout` ignores undefined.
   */
  protected keep(): void {
    clearTimeout(this.timer);
  }
}
