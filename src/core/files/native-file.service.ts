import { inject, Injectable } from '@angular/core';
import { log } from '../log/logger';
import type { DeviceFileSystem, DirectoryEntry, EntryOptions, FileEntry } from '../phone-shell/file-plugin';
import { NativeReadyService } from '../phone-shell/native-ready.service';

export const DEFAULT_FILE_SYSTEM_SIZE = 5 * 1024 * 1024;

/** The files of the device. Rejects outside of the phone shell. */
@Injectable({ providedIn: 'root' })
export class NativeFileService {
  private readonly native = inject(NativeReadyService);

  cacheDirectory(): Promise<DirectoryEntry> {
    return this.directory('cacheDirectory');
  }

  /** Where the app is installed; the web build lies in its folder "www/". */
  applicationDirectory(): Promise<DirectoryEntry> {
    return this.directory('applicationDirectory');
  }

  /** On Android only. */
  externalRootDirectory(): Promise<DirectoryEntry> {
    return this.directory('externalRootDirectory');
  }

  getFile(directory: DirectoryEntry, name: string, options: EntryOptions = {}): Promise<FileEntry> {
    return directory.getFile(name, options);
  }

  getDirectory(directory: DirectoryEntry, name: string, options: EntryOptions = {}): Promise<DirectoryEntry> {
    return directory.getDirectory(name, options);
  }

  uri(path: string): string {
    return path.includes('://') ? path : `file://${path}`;
  }

  async temporaryFileSystem(size = DEFAULT_FILE_SYSTEM_SIZE): Promise<DeviceFileSystem> {
    const { files } = await this.native.shell();
    return files.requestFileSystem('temporary', size).catch((error) => {
      log.error('failed to get file system:', error);
      throw error;
    });
  }

  private async directory(name: 'cacheDirectory' | 'applicationDirectory' | 'externalRootDirectory'): Promise<DirectoryEntry> {
    const { files } = await this.native.shell();
    const address = files[name];
    const entry = address && (await files.resolve(address));
    if (!entry || entry.isFile) throw new Error(`this device has no ${name}`);
    return entry;
  }
}
