/*
 * Draws the bubble of an upload: the accompanying text if it is not blank, the file names, and the
 * progress with a button to cancel. While the total is not determinate, the percentage is left out
 * and the bar runs without a value. Once the status is FAILED, percentage, button and bar
 * disappear together, and the text and names remain. Clicks inside the bubble and cancelling leave
 * through the same output, so the parent handles both in one place.
 */
import { PercentPipe } from '@angular/common';
import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';
import { MatIconButton } from '@angular/material/button';
import { MatIcon } from '@angular/material/icon';
import { MatProgressBar } from '@angular/material/progress-bar';
import type { BlurbAction, UploadItem } from '../chat-view';
import { BubbleComponent } from './bubble.component';
import { StreakContainerComponent } from './streak-container.component';

/** Files that are being sent. */
@Component({
  selector: 'kiv-chat-lib-upload-progress-blurb',
  imports: [BubbleComponent, MatIcon, MatIconButton, MatProgressBar, PercentPipe, StreakContainerComponent],
  template: `
    @let item = this.item();
    @let files = item.blurb.files;
    <kiv-chat-lib-streak-container [item]="item">
      <kiv-chat-lib-bubble [item]="item" [blurb]="item.blurb" (action)="action.emit($event)">
        <div class="upload">
          @if (files.message.trim()) {
            <p class="message" dir="auto">{{ files.message }}</p>
          }
          <mat-icon svgIcon="kiv-upload" />
          <div>
            @for (name of files.names(); track $index) {
              <p class="name">{{ name }}</p>
            }
          </div>
          @if (item.blurb.progress?.status !== 'FAILED') {
            @if (files.isDeterminate) {
              <span class="percent" aria-hidden="true">{{ files.totalPercent() / 100 | percent }}</span>
            }
            @if (!files.isComplete) {
              <button matIconButton type="button" aria-label="Cancel" i18n-aria-label="@@cancel" (click)="cancel()">
                <mat-icon svgIcon="kiv-close" />
              </button>
            }
            <mat-progress-bar
              aria-label="Upload progress"
              i18n-aria-label="@@media_lib.gallery.upload.progress"
              [mode]="files.isDeterminate ? 'determinate' : 'indeterminate'"
              [value]="files.totalPercent()"
            />
          }
        </div>
      </kiv-chat-lib-bubble>
    </kiv-chat-lib-streak-container>
  `,
  styles: `
    :host {
      display: block;
    }

    .upload {
      display: grid;
      grid-template-columns: auto minmax(0, 1fr) auto auto;
      gap: var(--mv-2);
      align-items: center;
      width: 280px;
      max-width: 100%;
    }

    .message {
      grid-column: 1 / -1;
      overflow-wrap: anywhere;
      white-space: pre-line;
    }

    .name {
      overflow: hidden;
      text-overflow: ellipsis;
      white-space: nowrap;
    }

    .percent {
      color: var(--mv-muted);
      font: var(--mv-caption);
    }

    button {
      --mat-icon-button-state-layer-size: 32px;
      --mat-icon-button-icon-size: 16px;
      margin: calc(-1 * var(--mv-1));
    }

    button mat-icon {
      width: 16px;
      height: 16px;
    }

    mat-progress-bar {
      grid-column: 1 / -1;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class UploadProgressBlurbComponent {
  /**
   * The blurb may have no progress yet; the template then treats it as not failed and shows the
   * bar already. totalPercent runs to 100, which the bar takes as it is, while the percent pipe
   * wants a fraction: 45 becomes 0.45 and is shown as 45%.
   */
  readonly item = input.required<UploadItem>();
  readonly action = output<BlurbAction>();

  /**
   * Asks the parent to remove the upload and changes nothing here. The button that calls it is
   * gone once the files are complete or the upload has failed.
   */
  protected cancel(): void {
    const { progress } = this.item().blurb;
    // Without progress there is no id to name the upload by, so the click has no effect.
    if (progress) this.action.emit({ type: 'REMOVE_SEND', progressId: progress.progressId });
  }
}
