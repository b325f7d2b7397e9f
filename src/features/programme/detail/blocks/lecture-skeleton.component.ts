import { ChangeDetectionStrategy, Component } from '@angular/core';

/** The shape of a session that is being loaded. */
@Component({
  selector: 'kiv-lecture-detail-lib-skeleton',
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <div class="mv-bone cover"></div>
    <div class="lines" role="progressbar" aria-label="Loading the session" i18n-aria-label="@@lecture_detail_lib.loading">
      <div class="mv-bone day"></div>
      <div class="mv-bone title"></div>
      @for (width of [30, 55, 40, 100, 85]; track width) {
        <div class="mv-bone" [style.width.%]="width"></div>
      }
    </div>
  `,
  styleUrl: './lecture-skeleton.component.scss',
})
export class LectureSkeletonComponent {}
