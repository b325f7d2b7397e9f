/*
 * Shows the background exports that the user has not closed yet, and downloads them on request.
 * The facade's list and the locally closed ids feed one computed list, so a change of either
 * updates the view.
 */
import { ChangeDetectionStrategy, Component, computed, inject, signal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { MatButton, MatIconButton } from '@angular/material/button';
import { MatIcon } from '@angular/material/icon';
import { MatProgressSpinner } from '@angular/material/progress-spinner';
import { type GeneratedFile, GeneratedFileFacade } from '@repositories/generated-file/generated-file.facade';
import { HttpFileDownloadService } from '../http-file-download.service';

/** The exports that are being made in the background, and those that are ready for the user to download. */
@Component({
  selector: 'mv-generated-files',
  imports: [MatButton, MatIcon, MatIconButton, MatProgressSpinner],
  templateUrl: './generated-files.component.html',
  styleUrl: './generated-files.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class GeneratedFilesComponent {
  private readonly generated = inject(GeneratedFileFacade);
  private readonly downloads = inject(HttpFileDownloadService);

  /**
   * With `requireSync`, `toSignal` throws unless the source emits on subscription; in return the
   * signal is never undefined.
   */
  private readonly active = toSignal(this.generated.active, { requireSync: true });
  private readonly closed = signal<readonly string[]>([]);
  protected readonly files = computed(() => this.active().filter(({ fileId }) => !this.closed().includes(fileId)));

  protected async download(file: GeneratedFile): Promise<void> {
    // The result is also false when the user was only offered a browser tab, so the entry then
    // stays for another try.
    if (await this.downloads.httpGetDownload(() => this.generated.signedUrl(file.fileId))) this.close(file);
  }

  protected close({ fileId }: GeneratedFile): void {
    // A new array is needed: a signal ignores an update that returns the same reference.
    this.closed.update((closed) => [...closed, fileId]);
  }
}
