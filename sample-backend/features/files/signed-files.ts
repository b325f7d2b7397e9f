import { mimeTypeInfo } from '../../../src/core/values/mime-type';
import type { SignedFileJson } from '../../../src/repositories/file/signed-url.api';
import type { Backend } from '../../server/backend';
import { clock } from '../../server/clock';
import type { StoredFile } from './files.data';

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
