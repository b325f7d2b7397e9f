import { ChangeDetectionStrategy, Component, computed, inject, input, output } from '@angular/core';
import { MatIconButton } from '@angular/material/button';
import { MatIcon } from '@angular/material/icon';
import { IframeSanitizerService } from '@core/links/iframe-sanitizer.service';

/** The page of a survey, beside its session. */
@Component({
  selector: 'kiv-lecture-detail-lib-survey',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [MatIcon, MatIconButton],
  template: `
    <header>
      <h2>{{ label() }}</h2>
      <button
        matIconButton
        type="button"
        aria-label="Close"
        i18n-aria-label="@@common_lib.dialog_actions.close"
        (click)="closeClick.emit()"
      >
        <mat-icon svgIcon="kiv-close" />
      </button>
    </header>
    <!-- A new frame for each URL: changing the URL of a frame would add to the browser's history. -->
    @for (frame of frames(); track frame.url) {
      <iframe sandbox="allow-forms allow-modals allow-popups allow-same-origin allow-scripts" [title]="label()" [src]="frame.src"></iframe>
    }
  `,
  styles: `
    :host {
      display: flex;
      flex-direction: column;
      height: 100%;
      overflow: hidden;
      border-radius: var(--mv-r-l);
      background: var(--mv-sheet);
    }

    header {
      display: flex;
      align-items: center;
      justify-content: space-between;
      min-height: 56px;
      padding-inline: 18px var(--mv-2);
      border-bottom: 1px solid var(--mv-line);
    }

    h2 {
      color: var(--mv-ink);
      font: var(--mv-title-s);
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
  readonly closeClick = output();

  private readonly sanitizer = inject(IframeSanitizerService);

  protected readonly frames = computed(() => {
    const url = this.surveyUrl();
    const src = this.sanitizer.sanitize(url);
    return src ? [{ url, src }] : [];
  });
}
