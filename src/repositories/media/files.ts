import { plainFileName } from '@core/files/file-name';
import { FileType, MimeType } from '@core/values/mime-type';
import type { TempFileType } from '../file/temp-file.api';
import { count, type JsonOf, object, oneOf, text, type ValueOf } from '../json-fields';

/** A stored file. */
export const fileDescription = object({
  fileId: text,
  fileType: oneOf(FileType, FileType.BINARY),
  /** Absent for kinds that the application does not know. */
  mimeType: oneOf(MimeType),
  name: plainFileName,
  /** In bytes. */
  size: count,
});
export type FileDescription = ValueOf<typeof fileDescription>;
export type FileDescriptionJson = JsonOf<typeof fileDescription>;

/** An uploaded file that is not attached to a record yet. */
export interface TempFile extends Omit<FileDescription, 'fileId'> {
  readonly tempFileId: string;
  readonly tempFileType: TempFileType;
  /** Absent if the backend does not show the file before it is attached. */
  readonly url?: string;
}
