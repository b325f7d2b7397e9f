import { DestroyRef, inject, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { log } from '@core/log/logger';
import { somethingWentWrong } from '@core/view-model/user-action';
import { TempFileType } from '@repositories/file/temp-file.api';
import { TempFileFacade } from '@repositories/file/temp-file.facade';
import type { TempFile } from '@repositories/media/files';
import { Subject, takeUntil } from 'rxjs';

export interface RunningUpload {
  readonly file: File;
  /** From 0 to 100. Undefined while nobody knows how much is done. */
  readonly percent?: number;
}

/** The uploads of a widget. They run side by side, and are abandoned when the widget is gone. Needs an injection context. */
export class Uploads {
  private readonly tempFiles = inject(TempFileFacade);
  private readonly destroyRef = inject(DestroyRef);
  private readonly abandoned = new Subject<void>();

  readonly running = signal<readonly RunningUpload[]>([]);
  /** What went wrong since the user last picked files, in words. */
  readonly errors = signal<readonly string[]>([]);

  /** Calls `done` for each file that is stored. */
  start(files: readonly File[], done: (tempFile: TempFile) => void, tempFileType: TempFileType = TempFileType.GENERIC): void {
    this.errors.set([]);
    this.running.update((uploads) => [...uploads, ...files.map((file) => ({ file }))]);
    for (const file of files)
      this.tempFiles
        .save(file, tempFileType, file.name, file.size)
        .pipe(takeUntil(this.abandoned), takeUntilDestroyed(this.destroyRef))
        .subscribe({
          next: (upload) => {
            if (upload.inProgress) {
              const percent = upload.isDeterminate ? upload.percent : undefined;
              this.running.update((uploads) => uploads.map((it) => (it.file === file ? { file, percent } : it)));
            } else {
              this.end(file);
              done(upload.tempFile);
            }
          },
          error: (error: unknown) => {
            log.error('temp file error:', file.type);
            this.end(file);
            this.fail(file, (error instanceof Error && error.message) || somethingWentWrong);
          },
        });
  }

  fail({ name }: { readonly name: string }, error: string): void {
    this.errors.update((errors) => [...errors, `${name}: ${error}`]);
  }

  abandon(): void {
    this.abandoned.next();
    this.running.set([]);
  }

  private end(file: File): void {
    this.running.update((uploads) => uploads.filter((it) => it.file !== file));
  }
}
