import { inject, Injectable } from '@angular/core';
import { log } from '../log/logger';
import type { FileEntry } from '../phone-shell/file-plugin';
import { NativeReadyService } from '../phone-shell/native-ready.service';
import { FileName } from './file-name';

/** In bytes. */
const FILE_SYSTEM_SIZE = 5 * 1024 * 1024;

/** Files that are downloaded or written only to be handed to another app. Rejects outside of the phone shell. */
@Injectable({ providedIn: 'root' })
export class NativeTempFileService {
  private readonly native = inject(NativeReadyService);

  async tempFile(name: string): Promise<FileEntry> {
    const { files } = await this.native.shell();
    const { root } = await files.requestFileSystem('temporary', FILE_SYSTEM_SIZE).catch((error) => {
      log.error('failed to get file system:', error);
      throw error;
    });
    return root.getFile(tempFileName(name), { create: true });
  }

  /** Resolves when everything is written. */
  async writeTemp(name: string, data: BlobPart): Promise<FileEntry> {
    const entry = await this.tempFile(name);
    await entry.write(new Blob([data]));
    return entry;
  }
}

/** "contact-x7k2p.vcf" for "contact.vcf". Folders are dropped: the name may be that of somebody else's upload. */
function tempFileName(name: string): string {
  const { base, extension } = new FileName(name.split(/[/\\]/).at(-1)!);
  const random = Array.from({ length: 5 }, () => Math.floor(Math.random() * 36).toString(36)).join('');
  return `${base}-${random}.${extension}`;
}
