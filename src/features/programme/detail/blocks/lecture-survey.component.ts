import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { ForeignPageDirective } from '@core/links/foreign-page.directive';
import { IframeSanitizerService } from '@core/links/iframe-sanitizer.service';

/** The page of a survey, beside its session. */
@Component({
  selector: 'kiv-lecture-detail-lib-survey',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [ForeignPageDirective],
  template: `
    <!-- A new frame for each URL: changing the URL of a frame would add to the browser's history. -->
    @for (frame of frames(); track frame.url) {
      <iframe mvForeignPage [title]="label()" [src]="frame.src"></iframe>
    }
  `,
  styles: `
    :host {
      display: flex;
      flex: 1;
    }

    iframe {
      flex: 1;
      border: 0;
    }
  `,
})
export class LectureSurveyComponent {
  readonly surveyUrl = input.required<string>();
  readonly label = input.required<string>();

  private readonly sanitizer = inject(IframeSanitizerService);

  protected readonly frames = computed(() => {
    const url = this.surveyUrl();
    const src = this.sanitizer.sanitize(url);
    return src ? [{ url, src }] : [];
  });
}
