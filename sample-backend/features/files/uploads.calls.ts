/*
 * Turns an upload into a stored file in steps that share one id. The first call records who
 * uploads and for what purpose, the second checks the bytes that have arrived on that record and
 * puts the file into world.file, and the third hands a name for it to uploadedFile. The second
 * refuses with NOT_FOUND as long as no bytes have arrived.
 */
import { FileType, MimeType, mimeTypeInfo } from '../../../src/core/values/mime-type';
import { tempFileApi } from '../../../src/repositories/file/temp-file.api';
import { isOfKind } from '../../../src/core/files/file-signature';
import { newId } from '../../records/entities';
import { uploadedFile } from '../../records/media';
import { type Caller, on, Refusal, refuse } from '../../server/protocol';
import type { ReceivedFile, Upload } from './files.data';
import { fileTypeOf, signedFile, type StoredFile } from '../../records/files';

const LONGEST_NAME = 255;

on(tempFileApi.create, ['LOGIN', 'ORG_EDIT'], ({ tempFileType }, { account, world }) => {
  const id = newId();
  world.upload.set(id, { id, accountId: account.id, tempFileType });
  return { tempFileId: id, filename: `uploads/${id}` };
});

on(tempFileApi.finish, ['LOGIN', 'ORG_EDIT'], ({ tempFileType, tempFileId }, caller) => {
  const { account, backend, world } = caller;
  const upload = world.upload.get(tempFileId);
  if (upload?.accountId !== account.id || upload.tempFileType !== tempFileType || !upload.received) return refuse('NOT_FOUND');
  // A repeated call takes the file that is already stored, so the checks don't run again and its
  // content isn't replaced.
  const file = world.file.get(tempFileId) ?? checked(caller, upload, upload.received);
  // checked returns its refusal instead of throwing it, so it has to be sorted out before the
  // result is stored.
  if (file instanceof Refusal) return file;
  world.file.set(file.id, file);
  return {
    tempFileId,
    url: signedFile(backend, file).file.url,
    mimeType: MimeType.toJson(file.mimeType),
    fileType: FileType.toJson(fileTypeOf(file.mimeType)),
  };
});

/** The file is for messages. A call that comes again finds it as it is. */
on(tempFileApi.add, ['LOGIN'], ({ tempFileType, tempFileId, name, isOriginal }, caller) => {
  if (!name.trim() || name.length > LONGEST_NAME || caller.world.upload.get(tempFileId)?.tempFileType !== tempFileType)
    return refuse('BAD_REQUEST');
  const file = uploadedFile(caller, tempFileId, { name, isOriginal });
  return { file: { fileId: file.id, fileType: FileType.toJson(fileTypeOf(file.mimeType)) } };
});

/** The uploaded file, or why it is refused. */
function checked({ account, backend }: Caller, { id, tempFileType }: Upload, { bytes, size, contentType }: ReceivedFile) {
  if (!size) return refuse('EMPTY_FILE');
  // Must come before the look at the bytes: above the limit they were dropped, and only size still
  // tells the real length.
  if (size > backend.storage.limit) return refuse('FILE_TOO_LARGE');
  const mimeType = typeOf(bytes, contentType);
  // GENERIC takes every recognised type, the other purposes only images.
  if (!mimeType || (tempFileType !== 'GENERIC' && fileTypeOf(mimeType) !== FileType.IMAGE)) return refuse('INVALID_FILE_TYPE');
  const name = `file.${mimeTypeInfo(mimeType).extensions[0] ?? 'bin'}`;
  return { id, name, mimeType, size, content: bytes, uploader: account.id } satisfies StoredFile;
}

/** The type that the browser tells from the file's name, if the bytes agree. A type that nobody knows is plain bytes. */
function typeOf(bytes: Uint8Array, contentType: string): MimeType | undefined {
  // The whole header has to match, so one with a parameter after the type counts as binary.
  const named = MimeType.values.find((it) => mimeTypeInfo(it).mimeString === contentType) ?? MimeType.BINARY;
  return isOfKind(bytes, named) ? named : undefined;
}
