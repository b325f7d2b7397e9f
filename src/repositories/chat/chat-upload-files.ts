import type { KeptFile } from '@core/cache/cache-database';
import { FileType } from '@core/values/mime-type';
import type { StoredFileJson } from '../file/temp-file.api';
import type { FileBlurbRequest, TextBlurbRequest } from './chat.api';

/** A file that the user has chosen to send. */
export type ChatFilePick = KeptFile;

export interface ChatUploadFile {
  readonly pick: ChatFilePick;
  /** How much of it is uploaded, from 0 to 100. */
  readonly percent: number;
  /** Once it is stored. */
  readonly file?: StoredFileJson;
}

/** The files of one upload, with the text that goes with them. */
export class ChatUploadFilesModel {
  private constructor(
    readonly message: string,
    readonly files: readonly ChatUploadFile[],
  ) {}

  static fromPicks(message: string, picks: readonly ChatFilePick[]): ChatUploadFilesModel {
    return new ChatUploadFilesModel(
      message,
      picks.map((pick) => ({ pick, percent: 0 })),
    );
  }

  get isComplete(): boolean {
    return this.stored === this.files.length;
  }

  /** How many of the files are stored. */
  get stored(): number {
    return this.files.filter(({ file }) => file).length;
  }

  /** Whether the percentage says something. */
  get isDeterminate(): boolean {
    return this.totalPercent() > 0 && this.totalPercent() < 100;
  }

  with(pick: ChatFilePick, changes: Partial<ChatUploadFile>): ChatUploadFilesModel {
    return new ChatUploadFilesModel(
      this.message,
      this.files.map((it) => (it.pick === pick ? { ...it, ...changes } : it)),
    );
  }

  totalPercent(): number {
    return this.files.reduce((sum, { percent }) => sum + percent, 0) / this.files.length;
  }

  /** The captions of the files, or else their names. */
  names(): readonly string[] {
    return this.files.map(({ pick: { caption, filename } }) => caption || filename);
  }

  /** The messages that send the files. */
  blurbJson(): readonly (TextBlurbRequest | FileBlurbRequest)[] {
    const files = this.files.map(({ pick: { caption }, file }): FileBlurbRequest => {
      if (!file) throw new Error('a file of the upload is missing');
      const fileType = FileType.fromJsonOr(file.fileType, undefined);
      const blurbType = fileType === FileType.IMAGE ? 'IMAGE' : fileType === FileType.VIDEO ? 'VIDEO' : 'FILE';
      return { blurbType, caption, fileId: file.fileId };
    });
    return this.message.trim() ? [{ blurbType: 'TEXT', preview: this.message, fulltext: null }, ...files] : files;
  }
}
