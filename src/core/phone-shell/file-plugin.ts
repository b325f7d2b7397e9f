/** The phone shell's file system plugin. */
export interface FilePlugin {
  requestFileSystem(kind: 'temporary', bytes: number): Promise<{ readonly root: DirectoryEntry }>;
}

interface DirectoryEntry {
  /** With `create`, a missing file is created. */
  getFile(name: string, options: { readonly create?: boolean }): Promise<FileEntry>;
}

export interface FileEntry {
  /** The URL that other plugins and apps understand. */
  readonly nativeURL: string;
  /** Replaces the whole content; resolves when the write has ended. */
  write(data: Blob): Promise<void>;
}
