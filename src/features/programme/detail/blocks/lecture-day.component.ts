import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { MatIcon } from '@angular/material/icon';
import type { DayArchView } from '@ui-kit/day-arch/day-arch';
import { DayArchComponent } from '@ui-kit/day-arch/day-arch.component';

/** The day of a session in an arch, and below it the attendance mode. */
@Component({
  selector: 'kiv-lecture-detail-lib-day',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [DayArchComponent, MatIcon],
  template: `
    <mv-day-arch [day]="view()" />
    <p class="course">
      @if (isOnSite()) {
        <span aria-hidden="true" title="Session happens on-site" i18n-title="@@lecture_detail_lib.day.on_site">
          <mat-icon svgIcon="kiv-location" />
        </span>
      }
      @if (isOnline()) {
        <span aria-hidden="true" title="Session is a live session" i18n-title="@@lecture_detail_lib.day.online">
          <mat-icon svgIcon="kiv-talk-live" />
        </span>
      }
      <b>
        @if (!isOnline()) {
          <ng-container i18n="@@lecture_list_lib.course.on_premise">On site</ng-container>
        } @else if (isOnSite()) {
          <ng-container i18n="@@lecture_list_lib.course.hybrid">Hybrid</ng-container>
        } @else {
          <ng-container i18n="@@lecture_list_lib.course.online">Online</ng-container>
        }
      </b>
    </p>
  `,
  styles: `
    .course {
      display: flex;
      flex-wrap: wrap;
      justify-content: center;
      margin-top: var(--mv-2);
      color: var(--mv-muted);
    }

    b {
      flex-basis: 100%;
      font: var(--mv-caption);
      text-align: center;
    }

    span {
      display: flex;
      padding: 0 0.375rem; /* two of them fit beside each other, however large the text is */

      & + & {
        border-inline-start: 1px solid var(--mv-line);
      }
    }

    mat-icon {
      width: 1rem;
      height: 1rem;
    }
  `,
})
export class LectureDayComponent {
  readonly view = input.required<DayArchView>();
  readonly isOnSite = input(false);
  readonly isOnline = input(false);
}
