import { inject, Injectable } from '@angular/core';
import { log } from '../log/logger';
import { DeviceFile, DeviceFileSystem, DirectoryEntry, EntryOptions, FileEntry } from '../phone-shell/file-plugin';
import { NativeReadyService } from '../phone-shell/native-ready.service';
import { FileName } from './file-name';

export const DEFAULT_FILE_SYSTEM_SIZE = 5 * 1024 * 1024;

/** A file of the device, read into memory. */
export interface MediaFile extends Omit<DeviceFile, 'arrayBuffer'> {
  /** The MIME type, derived from the file name. */
  readonly type: string;
  readonly blob: Blob;
  readonly nativeURL: string;
}

/** The files of the device. Rejects outside of the phone shell. */
@Injectable({ providedIn: 'root' })
export class NativeFileService {
  private readonly native = inject(NativeReadyService);

  async getMediaFile(pathOrAddress: string): Promise<MediaFile> {
    const { files } = await this.native.shell();
    const entry = await files.resolve(this.uri(pathOrAddress));
    if (!entry.isFile) throw new Error('expected file');
    const file = await entry.file();
    const { name, size, localURL } = file;
    const type = new FileName(name).mimeTypeStr();
    return { name, size, localURL, type, nativeURL: entry.nativeURL, blob: new Blob([await file.arrayBuffer()], { type }) };
  }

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

  /** Returns the copy. */
  copyTo(entry: FileEntry, directory: DirectoryEntry, newName: string): Promise<FileEntry> {
    return entry.copyTo(directory, newName);
  }

  uri(path: string): string {
    return path.includes('://') ? path : `file://${path}`;
  }

  temporaryFileSystem(size = DEFAULT_FILE_SYSTEM_SIZE): Promise<DeviceFileSystem> {
    return this.fileSystem('temporary', size);
  }

  persistentFileSystem(size = DEFAULT_FILE_SYSTEM_SIZE): Promise<DeviceFileSystem> {
    return this.fileSystem('persistent', size);
  }

  private async directory(name: 'cacheDirectory' | 'applicationDirectory' | 'externalRootDirectory'): Promise<DirectoryEntry> {
    const { files } = await this.native.shell();
    const address = files[name];
    const entry = address && (await files.resolve(address));
    if (!entry || entry.isFile) throw new Error(`this device has no ${name}`);
    return entry;
  }

  private async fileSystem(kind: 'temporary' | 'persistent', size: number): Promise<DeviceFileSystem> {
    const { files } = await this.native.shell();
    return files.requestFileSystem(kind, size).catch((error) => {
      log.error('failed to get file system:', error);
      throw error;
    });
  }
}
