import { PercentPipe } from '@angular/common';
import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { MatProgressSpinner } from '@angular/material/progress-spinner';

/** Covers the nearest positioned element, and shows how much of its upload is done. */
@Component({
  selector: 'kiv-media-lib-gallery-spinner-preview',
  imports: [MatProgressSpinner, PercentPipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <mat-progress-spinner
      aria-label="Upload progress"
      i18n-aria-label="@@media_lib.gallery.upload.progress"
      [diameter]="56"
      [strokeWidth]="4"
      [mode]="percent() === undefined ? 'indeterminate' : 'determinate'"
      [value]="percent() ?? 0"
    />
    @if (percent() !== undefined) {
      <span aria-hidden="true">{{ percent()! / 100 | percent }}</span>
    }
  `,
  styles: `
    :host {
      --mat-progress-spinner-active-indicator-color: var(--mv-accent);
      position: absolute;
      inset: 0;
      display: grid;
      place-items: center;
      border-radius: inherit;
      background: color-mix(in srgb, var(--mv-sheet) 88%, transparent);
      color: var(--mv-ink);
      font: var(--mv-caption);
    }

    :host > * {
      grid-area: 1 / 1;
    }

    mat-progress-spinner {
      border-radius: 50%;
      box-shadow: inset 0 0 0 4px var(--mv-line); // the track
    }
  `,
})
export class UploadProgressComponent {
  /** From 0 to 100. Undefined while nobody knows how much is done. */
  readonly percent = input<number>();
}
