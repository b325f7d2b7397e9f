import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { MatIcon } from '@angular/material/icon';
import type { LectureDetailDayView } from '../lecture-dates.service';

/** The day of a session in an arch, and below it the attendance mode. */
@Component({
  selector: 'kiv-lecture-detail-lib-day',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [MatIcon],
  template: `
    @let day = view();
    <p class="arch" [title]="day.fullDate">
      {{ day.label }} <b>{{ day.dayOfMonth }}</b>
    </p>
    <p class="course">
      @if (isOnSite()) {
        <span role="img" title="Session happens on-site" i18n-title="@@lecture_detail_lib.day.on_site">
          <mat-icon svgIcon="kiv-location" />
        </span>
      }
      @if (isOnline()) {
        <span role="img" title="Session is a live session" i18n-title="@@lecture_detail_lib.day.online">
          <mat-icon svgIcon="kiv-talk-live" />
        </span>
      }
    </p>
  `,
  styles: `
    .arch {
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

    b {
      font: 700 1.625rem/1.875rem var(--mv-font);
    }

    .course {
      display: flex;
      justify-content: center;
      margin-top: var(--mv-2);
      color: var(--mv-muted);
    }

    span {
      display: flex;
      padding: 0 6px;

      & + & {
        border-inline-start: 1px solid var(--mv-line);
      }
    }

    mat-icon {
      width: 16px;
      height: 16px;
    }
  `,
})
export class LectureDayComponent {
  readonly view = input.required<LectureDetailDayView>();
  readonly isOnSite = input(false);
  readonly isOnline = input(false);
}
