/*
 * Draws a small arch with a label above a large day of the month, or a poll icon if there is no
 * day. The texts come ready from `dayArch`, so nothing is formatted here. Labels of more than 8
 * characters get a smaller font to fit the width of 4rem: "Jun 2027" has 8 and keeps the normal
 * size, "Sept. 2027" has 10.
 */
import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { MatIcon } from '@angular/material/icon';
import type { DayArchView } from './day-arch';

/** The day of a session or a meeting, in an arch. Without a day, it says that the time is still voted on. */
@Component({
  selector: 'mv-day-arch',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [MatIcon],
  template: `
    @if (day(); as day) {
      <span [title]="day.fullDate" [class.is-long]="day.label.length > 8">
        {{ day.label }} <b>{{ day.dayOfMonth }}</b>
      </span>
    } @else {
      <mat-icon svgIcon="kiv-meeting-poll" />
    }
  `,
  styles: `
    :host {
      display: grid;
      place-content: end center;
      box-sizing: border-box;
      width: 4rem;
      height: 4.75rem;
      padding-bottom: 10px;
      border-radius: 2rem 2rem var(--mv-r-m) var(--mv-r-m);
      background: var(--mv-tint);
      color: var(--mv-on-tint);
      font: 600 0.8125rem/1rem var(--mv-font);
      text-align: center;
    }

    // "Sept. 2027"
    .is-long {
      font-size: 0.6875rem;
    }

    b {
      display: block;
      font: 700 1.625rem/1.875rem var(--mv-font);
    }

    mat-icon {
      width: 32px;
      height: 32px;
      margin-bottom: 6px;
    }
  `,
})
export class DayArchComponent {
  /**
   * Undefined until the parent sets it, which selects the icon.
   */
  readonly day = input<DayArchView>();
}
