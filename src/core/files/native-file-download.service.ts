import { inject, Injectable } from '@angular/core';
import type { FileEntry } from '../phone-shell/file-plugin';
import { NativeReadyService } from '../phone-shell/native-ready.service';
import { NativeTempFileService } from './native-temp-file.service';

/** The file is on the phone, but none of its apps takes it. The message can be shown to the user. */
export class NoAppError extends Error {
  constructor() {
    super($localize`:@@file_transfer_lib.no_app:No app on your phone can open this file.`);
  }
}

/** Opens files in the other apps of the phone. Rejects outside of the phone shell. */
@Injectable({ providedIn: 'root' })
export class NativeFileDownloadService {
  private readonly native = inject(NativeReadyService);
  private readonly tempFiles = inject(NativeTempFileService);

  /** Downloads a file first. `token` is the session's, for addresses that need it. */
  async getAndOpen(url: string, name: string, token?: string): Promise<void> {
    const { fileTransfer } = await this.native.shell();
    const file = await this.tempFiles.tempFile(name);
    await fileTransfer.download(url, file.nativeURL, token ? { Authorization: `Bearer ${token}` } : {});
    await this.open(file);
  }

  async writeAndOpen(name: string, data: Blob, mimeType?: string): Promise<void> {
    await this.open(await this.tempFiles.writeTemp(name, data), mimeType);
  }

  private async open({ nativeURL }: FileEntry, mimeType?: string): Promise<void> {
    const { fileOpener } = await this.native.shell();
    await fileOpener.open(nativeURL, mimeType).catch(() => {
      throw new NoAppError();
    });
  }
}
