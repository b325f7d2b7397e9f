import { computed, DestroyRef, inject, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { log } from '@core/log/logger';
import { somethingWentWrong } from '@core/view-model/user-action';
import { TempFileType } from '@repositories/file/temp-file.api';
import { TempFileFacade } from '@repositories/file/temp-file.facade';
import type { TempFile } from '@repositories/media/files';
import { from, of, Subject, switchMap, takeUntil } from 'rxjs';

export interface RunningUpload {
  readonly file: File;
  /** From 0 to 100. Undefined while nobody knows how much is done. */
  readonly percent?: number;
  /** Once it is stored. It then waits for the others. */
  readonly tempFile?: TempFile;
}

export interface UploadError {
  readonly file: NamedFile;
  /** Why the file was not uploaded, with its name. */
  readonly text: string;
  /** Uploads the file again; absent if it was refused. The file stays in the form until it is uploaded or removed. */
  readonly retry?: () => void;
}

type NamedFile = Pick<File, 'name'> & Partial<Pick<File, 'type'>>;

type Done = (...tempFiles: readonly [TempFile, ...TempFile[]]) => void;

/** The uploads of a widget. They run side by side, and are abandoned when the widget is gone. Needs an injection context. */
export class Uploads {
  private readonly tempFiles = inject(TempFileFacade);
  private readonly destroyRef = inject(DestroyRef);
  private readonly abandoned = new Subject<void>();

  readonly running = signal<readonly RunningUpload[]>([]);
  /** Those that can't be tried again show until the user picks further files. */
  readonly errors = signal<readonly UploadError[]>([]);
  /** Whether the form lacks a file that the user wants in it: one is on its way, or waits to be tried again. */
  readonly isIncomplete = computed(() => !!this.running().length || this.errors().some(({ retry }) => retry));

  /**
   * Calls `done` when no upload runs any more, with all files that are stored, in the order in which they were picked. Hosts save at once what
   * they get: if they got each file alone, a save would begin during the one before it, and send the same files again.
   * `prepare` makes of each file what is stored.
   */
  start(
    files: readonly File[],
    done: Done,
    tempFileType: TempFileType = TempFileType.GENERIC,
    prepare?: (file: File) => Promise<File>,
  ): void {
    this.errors.update((errors) => errors.filter(({ retry, file }) => retry && !files.some(({ name }) => name === file.name)));
    this.running.update((uploads) => [...uploads, ...files.map((file) => ({ file }))]);
    for (const file of files)
      (prepare ? from(prepare(file)) : of(file))
        .pipe(
          switchMap((it) => this.tempFiles.save(it, tempFileType, it.name, it.size)),
          takeUntil(this.abandoned),
          takeUntilDestroyed(this.destroyRef),
        )
        .subscribe({
          next: (upload) => {
            if (upload.inProgress) return this.replace(file, { file, percent: upload.isDeterminate ? upload.percent : undefined });
            this.replace(file, { file, percent: 100, tempFile: upload.tempFile });
            this.settle(done);
          },
          error: (error: unknown) => {
            log.error('temp file error:', file.type);
            this.replace(file);
            const { message, cause } = error instanceof Error ? error : new Error();
            this.fail(file, message || somethingWentWrong, cause ? undefined : () => this.start([file], done, tempFileType, prepare));
            this.settle(done);
          },
        });
  }

  fail(file: NamedFile, error: string, retry?: () => void): void {
    this.errors.update((errors) => [...errors, { file, text: `${file.name}: ${error}`, retry }]);
  }

  /** The user does without a file that was not uploaded. */
  forget(error: UploadError): void {
    this.errors.update((errors) => errors.filter((it) => it !== error));
  }

  abandon(): void {
    this.abandoned.next();
    this.running.set([]);
    this.errors.set([]);
  }

  private replace(file: File, ...upload: readonly RunningUpload[]): void {
    this.running.update((uploads) => uploads.flatMap((it) => (it.file === file ? upload : it)));
  }

  private settle(done: Done): void {
    const uploads = this.running();
    const [first, ...others] = uploads.flatMap(({ tempFile }) => tempFile ?? []);
    if (!first || others.length + 1 < uploads.length) return;
    this.running.set([]);
    done(first, ...others);
  }
}
