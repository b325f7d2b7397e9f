/*
 * Gives access to the device's files through the file plugin, which is reached only once the phone
 * shell has been awaited.
 */
import { inject, Injectable } from '@angular/core';
import { log } from '../log/logger';
import type { DeviceFileSystem, DirectoryEntry, EntryOptions, FileEntry } from '../phone-shell/file-plugin';
import { NativeReadyService } from '../phone-shell/native-ready.service';

/**
 * In bytes: 5,242,880.
 */
export const DEFAULT_FILE_SYSTEM_SIZE = 5 * 1024 * 1024;

/** The files of the device. Rejects outside of the phone shell. */
@Injectable({ providedIn: 'root' })
export class NativeFileService {
  private readonly native = inject(NativeReadyService);

  getFile(directory: DirectoryEntry, name: string, options: EntryOptions = {}): Promise<FileEntry> {
    return directory.getFile(name, options);
  }

  async temporaryFileSystem(size = DEFAULT_FILE_SYSTEM_SIZE): Promise<DeviceFileSystem> {
    const { files } = await this.native.shell();
    // The error is logged and thrown again, so the caller still gets the rejection. A failure of
    // `shell()` above rejects without this log entry.
    return files.requestFileSystem('temporary', size).catch((error) => {
      log.error('failed to get file system:', error);
      throw error;
    });
  }
}
