import type { FileBlurbRequest, TextBlurbRequest } from './chat.api';

/** A file that the user has chosen to send. */
export interface ChatFilePick {
  readonly caption: string;
  readonly filename: string;
  readonly blob: Blob;
  /** Send the picture as it is. */
  readonly isOriginal: boolean;
}

export interface ChatUploadFile {
  readonly pick: ChatFilePick;
  readonly isComplete: boolean;
  /** 0 to 100. */
  readonly percent: number;
  /** The stored file. */
  readonly file?: { readonly fileId: string; readonly fileType: 'IMAGE' | 'VIDEO' | 'BINARY' };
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
      picks.map((pick) => ({ pick, isComplete: false, percent: 0 })),
    );
  }

  get isComplete(): boolean {
    return this.files.every(({ isComplete }) => isComplete);
  }

  /** Whether the percentage says something. */
  get isDeterminate(): boolean {
    return this.files.some(({ percent }) => percent > 0 && percent < 100);
  }

  withPercent(pick: ChatFilePick, percent: number): ChatUploadFilesModel {
    return this.with(pick, { percent });
  }

  withFile(pick: ChatFilePick, file: ChatUploadFile['file']): ChatUploadFilesModel {
    return this.with(pick, { isComplete: true, percent: 100, file });
  }

  index(pick: ChatFilePick): number {
    const index = this.files.findIndex((it) => it.pick === pick);
    if (index < 0) throw new Error('file pick is not part of upload');
    return index;
  }

  totalPercent(): number {
    return this.files.reduce((sum, { percent }) => sum + percent, 0) / this.files.length;
  }

  /** The caption or name of the first file that is not complete. */
  currentFilename(): string {
    const { caption = '', filename = '' } = (this.files.find((it) => !it.isComplete) ?? this.files.at(-1))?.pick ?? {};
    return caption || filename;
  }

  /** The messages that send the files. */
  blurbJson(): readonly (TextBlurbRequest | FileBlurbRequest)[] {
    const files = this.files.map(({ pick: { caption }, file }): FileBlurbRequest => {
      if (!file) throw new Error('a file of the upload is missing');
      return { blurbType: file.fileType === 'BINARY' ? 'FILE' : file.fileType, caption, fileId: file.fileId };
    });
    return this.message ? [{ blurbType: 'TEXT', preview: this.message, fulltext: null }, ...files] : files;
  }

  private with(pick: ChatFilePick, changes: Partial<ChatUploadFile>): ChatUploadFilesModel {
    const index = this.index(pick);
    return new ChatUploadFilesModel(
      this.message,
      this.files.map((it, i) => (i === index ? { ...it, ...changes } : it)),
    );
  }
}
