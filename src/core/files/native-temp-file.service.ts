import { inject, Injectable } from '@angular/core';
import type { DirectoryEntry, FileEntry } from '../phone-shell/file-plugin';
import { FileName } from './file-name';
import { DEFAULT_FILE_SYSTEM_SIZE, NativeFileService } from './native-file.service';

/** Files that are downloaded or written only to be handed to another app. Rejects outside of the phone shell. */
@Injectable({ providedIn: 'root' })
export class NativeTempFileService {
  private readonly files = inject(NativeFileService);

  /** "contact-x7k2p.vcf" for "contact.vcf". Folders are dropped: the name may be that of somebody else's upload. */
  tempFileName(name: string): string {
    const { base, extension } = new FileName(name.split(/[/\\]/).at(-1)!);
    const random = Array.from({ length: 5 }, () => Math.floor(Math.random() * 36).toString(36)).join('');
    return `${base}-${random}.${extension}`;
  }

  tempFileSize(size = DEFAULT_FILE_SYSTEM_SIZE): number {
    return size;
  }

  async downloadDirectory(): Promise<DirectoryEntry> {
    const { root } = await this.files.temporaryFileSystem(this.tempFileSize());
    return root;
  }

  async tempFile(name: string): Promise<FileEntry> {
    return this.files.getFile(await this.downloadDirectory(), this.tempFileName(name), { create: true });
  }

  /** Resolves when everything is written. */
  async writeTemp(name: string, data: BlobPart): Promise<FileEntry> {
    const entry = await this.tempFile(name);
    await entry.write(new Blob([data]));
    return entry;
  }
}
