import { call, FILE_DEADLINE } from '@core/requests/call';
import { reasonEnum } from '@core/requests/reason-enum';
import type { FileType, MimeType } from '@core/values/mime-type';
import { type EnumValue, stringEnum } from '@core/values/string-enum';

/** What a file is uploaded for. */
export const TempFileType = stringEnum('TempFileType', ['GENERIC', 'ACCOUNT_PHOTO', 'GROUP_PHOTO', 'EVENT_PHOTO', 'ORG_PHOTO']);
export type TempFileType = EnumValue<typeof TempFileType>;

type Kind = ReturnType<typeof TempFileType.toJson>;

/** A file that can be sent in chats. */
export interface StoredFileJson {
  readonly fileId: string;
  readonly fileType: ReturnType<typeof FileType.toJson>;
}

/** Why the backend does not keep an uploaded file. */
export const FinishTempFileReason = reasonEnum('FinishTempFileReason', ['EMPTY_FILE', 'FILE_TOO_LARGE', 'INVALID_FILE_TYPE']);

/**
 * A file is uploaded in three steps: `create` names a path in the storage, the file is put there, and `finish` checks it. A record's update
 * then takes the `tempFileId`; chats need a `fileId`, which the file gets by `add`.
 */
export const tempFileApi = {
  create: call<
    { readonly tempFileType: Kind },
    {
      readonly tempFileId: string;
      /** The path in the storage. */
      readonly filename: string;
    }
  >()({
    url: '/api/v1/file/temp/create',
    log: 'Create temporary file',
    reasonEnum: reasonEnum('CreateTempFileReason'),
    skipRetry: true,
    isRepeatable: true,
    payload: ['tempFileId', 'filename'],
  }),
  finish: call<
    { readonly tempFileType: Kind; readonly tempFileId: string },
    {
      readonly tempFileId: string;
      readonly url?: string | null;
      readonly mimeType?: ReturnType<typeof MimeType.toJson> | null;
      readonly fileType: ReturnType<typeof FileType.toJson>;
    }
  >()({
    url: '/api/v1/file/temp/finish',
    log: 'Finish temporary file',
    reasonEnum: FinishTempFileReason,
    deadline: FILE_DEADLINE, // the backend reads the whole file
    payload: ['tempFileId', 'fileType'],
  }),
  add: call<
    {
      readonly tempFileType: Kind;
      readonly tempFileId: string;
      readonly name: string;
      /** The picture is as it was taken, not a smaller copy. */
      readonly isOriginal: boolean;
    },
    { readonly file: StoredFileJson }
  >()({
    url: '/api/v1/file/add',
    log: 'Store file',
    reasonEnum: reasonEnum('AddFileReason'),
    deadline: FILE_DEADLINE,
    payload: ['file'],
  }),
};
