/** The phone shell's file system plugin. */
export interface FilePlugin {
  /** The URLs of three folders; iOS has no external storage. */
  readonly cacheDirectory: string;
  readonly applicationDirectory: string;
  readonly externalRootDirectory?: string;
  resolve(address: string): Promise<FileEntry | DirectoryEntry>;
  requestFileSystem(kind: 'temporary', bytes: number): Promise<DeviceFileSystem>;
}

export interface DeviceFileSystem {
  readonly root: DirectoryEntry;
}

interface Entry {
  readonly name: string;
  /** The URL that other plugins and apps understand. */
  readonly nativeURL: string;
}

export interface DirectoryEntry extends Entry {
  readonly isFile: false;
  getFile(name: string, options: EntryOptions): Promise<FileEntry>;
  getDirectory(name: string, options: EntryOptions): Promise<DirectoryEntry>;
}

export interface EntryOptions {
  /** Creates the file or folder if it is missing. */
  readonly create?: boolean;
  /** With `create`: fails if it is there already. */
  readonly exclusive?: boolean;
}

export interface FileEntry extends Entry {
  readonly isFile: true;
  /** Replaces the whole content; resolves when the write has ended. */
  write(data: Blob): Promise<void>;
}
