import { FileType, MimeType, mimeTypeInfo } from '../../src/core/values/mime-type';
import type { SignedFileJson } from '../../src/repositories/file/signed-url.api';
import type { FileDescriptionJson } from '../../src/repositories/media/files';
import type { Backend } from '../server/backend';
import { clock } from '../server/clock';

/** A file that records hold, or that was uploaded for one. */
export interface StoredFile {
  readonly id: string;
  readonly name: string;
  readonly mimeType: MimeType;
  readonly size: number;
  /** The bytes, or where in the sample's media they are. */
  readonly content: Uint8Array | string;
  /** The account that has uploaded it. */
  readonly uploader?: string;
  /** Of a file that was uploaded for a chat: whether it is a picture as it was taken. */
  readonly isOriginal?: boolean;
  /** Everybody who knows its address may load it, as is usual for pictures. */
  readonly isPublic?: boolean;
}

export function fileTypeOf(mimeType: MimeType): FileType {
  const [kind = ''] = mimeTypeInfo(mimeType).mimeString.split('/');
  return FileType.getValueOr(kind.toUpperCase(), FileType.BINARY);
}

/** A file as the records that hold it name it. */
export function fileJson({ id, name, mimeType, size }: StoredFile): FileDescriptionJson {
  return { fileId: id, name, size, mimeType: MimeType.toJson(mimeType), fileType: FileType.toJson(fileTypeOf(mimeType)) };
}

/** An address at which everybody can load a file until it expires. */
export function signedFile({ storage, tokens }: Backend, { id, name }: StoredFile): SignedFileJson {
  const expires = clock.now() + storage.lifetime;
  const query = new URLSearchParams({ expires: `${expires}`, signature: tokens.fileSignature(id, expires) });
  return { file: { filename: name, url: `/storage/files/${id}?${query}` }, expires };
}

/** The lasting address of a picture or video that is public. */
export function publicUrl({ id, mimeType }: StoredFile): string {
  return `/storage/public/${id}.${mimeTypeInfo(mimeType).extensions[0] ?? mimeType.split('.')[1]!.toLowerCase()}`;
}
