/*
 * Shows a badge and a download button, each depending on the metadata of a picture. The two are
 * independent, so both, one or neither can appear. The button needs `isDownloadable` as well as a
 * `chatBlurbId`; the condition's value is that ID, which the template hands to the click handler
 * and the handler to the download service.
 */
import { ChangeDetectionStrategy, Component, inject, input } from '@angular/core';
import { MatIconButton } from '@angular/material/button';
import { MatIcon } from '@angular/material/icon';
import type { ChatBlurbId } from '@core/ids/chat-id';
import { log } from '@core/log/logger';
import { FileDownloadService } from '../file-transfer/file-download.service';
import type { PhotoMetadata } from './viewer-item';

/** Marks original files, and downloads pictures that came from a chat. */
@Component({
  selector: 'kiv-media-lib-photo-ui',
  imports: [MatIcon, MatIconButton],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @if (metadata().isOriginal) {
      <span class="badge" i18n="@@media_lib.photo.original">Original</span>
    }
    @if (metadata().isDownloadable && metadata().chatBlurbId; as chatBlurbId) {
      <button matIconButton type="button" aria-label="Download" i18n-aria-label="@@media_lib.download" (click)="download(chatBlurbId)">
        <mat-icon svgIcon="kiv-download" />
      </button>
    }
  `,
  styles: `
    :host {
      display: flex;
      gap: var(--mv-2);
      align-items: center;
    }

    .badge,
    button {
      background: rgb(0 0 0 / 0.6);
    }

    button {
      border-radius: 50%;
    }

    .badge {
      padding: 3px var(--mv-2);
      border: 1px solid;
      border-radius: var(--mv-r-s);
      font: var(--mv-caption);
      text-transform: uppercase;
    }
  `,
})
export class PhotoBarComponent {
  /**
   * Being required, it has to be bound by the parent; reading it earlier, as in the constructor,
   * throws.
   */
  readonly metadata = input.required<PhotoMetadata>();

  private readonly downloads = inject(FileDownloadService);

  /**
   * Takes the ID from the template, where it is known to be present, so no check is needed here.
   */
  protected download(chatBlurbId: ChatBlurbId): void {
    log.debug('photo download', chatBlurbId.toString());
    // `void` drops the result: the click does not wait for the download, and the bar looks the
    // same meanwhile.
    void this.downloads.download(chatBlurbId);
  }
}
