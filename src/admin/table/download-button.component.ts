import { ChangeDetectionStrategy, Component, computed, input, signal } from '@angular/core';
import { MatButton } from '@angular/material/button';
import { MatIcon } from '@angular/material/icon';

/** Starts a download, and waits for it: `<mv-download-button [download]="download">Attendees</mv-download-button>`. */
@Component({
  selector: 'mv-download-button',
  imports: [MatButton, MatIcon],
  template: `
    <button matButton="outlined" type="button" [disabled]="isWaiting() || isDisabled()" [attr.aria-busy]="isWaiting()" (click)="run()">
      <mat-icon svgIcon="kiv-download" />
      <ng-content />
    </button>
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class DownloadButtonComponent {
  /** Tells the user itself when it fails. */
  readonly download = input.required<() => Promise<void>>();

  /** The file is being made already. */
  readonly isBusy = input(false);
  /** There is nothing to download. */
  readonly isDisabled = input(false);

  private readonly isRunning = signal(false);
  protected readonly isWaiting = computed(() => this.isRunning() || this.isBusy());

  protected async run(): Promise<void> {
    this.isRunning.set(true);
    await this.download()();
    this.isRunning.set(false);
  }
}
