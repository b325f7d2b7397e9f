import { type EnumValue, stringEnum } from './string-enum';

export const FileType = stringEnum('FileType', ['IMAGE', 'VIDEO', 'AUDIO', 'BINARY']);
export type FileType = EnumValue<typeof FileType>;

const { IMAGE, VIDEO, BINARY } = FileType;

/** Kinds without an extension come only from stored records. */
// prettier-ignore
const kinds = {
  //          shown as  extensions       MIME text
  GIF:       [IMAGE,    ['gif'],         'image/gif'],
  JPG:       [IMAGE,    ['jpg', 'jpeg'], 'image/jpeg'],
  PDF:       [BINARY,   ['pdf'],         'application/pdf'],
  PS:        [BINARY,   [],              'application/ps'],
  EPS:       [BINARY,   [],              'application/eps'],
  PNG:       [IMAGE,    ['png'],         'image/png'],
  WEBP:      [BINARY,   [],              'image/webp'],
  SVG:       [IMAGE,    ['svg'],         'image/svg+xml'],
  PSD:       [BINARY,   ['psd'],         'image/vnd.adobe.photoshop'],
  DOC:       [BINARY,   ['doc'],         'application/msword'],
  DOCX:      [BINARY,   ['docx'],        'application/vnd.openxmlformats-officedocument.wordprocessingml.document'],
  PPT:       [BINARY,   ['ppt'],         'application/vnd.ms-powerpoint'],
  PPTX:      [BINARY,   ['pptx'],        'application/vnd.openxmlformats-officedocument.presentationml.presentation'],
  XLS:       [BINARY,   ['xls'],         'application/vnd.ms-excel'],
  XLSX:      [BINARY,   ['xlsx'],        'application/vnd.openxmlformats-officedocument.spreadsheetml.sheet'],
  KEY:       [BINARY,   ['key'],         'application/x-iwork-keynote-sffkey'],
  PAGES:     [BINARY,   ['pages'],       'application/x-iwork-pages-sffpages'],
  NUMBERS:   [BINARY,   ['numbers'],     'application/x-iwork-numbers-sffnumbers'],
  MP4:       [VIDEO,    ['mp4'],         'video/mp4'],
  MP3:       [BINARY,   [],              'audio/mpeg'],
  WEBM:      [BINARY,   [],              'video/webm'],
  WEBA:      [BINARY,   [],              'audio/webm'],
  QUICKTIME: [BINARY,   ['mov'],         'video/quicktime'],
  AVI:       [BINARY,   [],              'video/avi'],
  MKV:       [BINARY,   [],              'video/x-matroska'],
  TXT:       [BINARY,   ['txt'],         'text/plain'],
  CSV:       [BINARY,   ['csv'],         'text/csv'],
  ICS:       [BINARY,   ['ics'],         'text/calendar'],
  BINARY:    [BINARY,   [],              'application/octet-stream'],
} satisfies Record<string, [FileType, string[], string]>;

/** The kinds of file that the application knows. Read them with `getValueOrUndefined`: others may come. */
export const MimeType = stringEnum('MimeType', Object.keys(kinds) as (keyof typeof kinds)[]);
export type MimeType = EnumValue<typeof MimeType>;

export interface MimeTypeInfo {
  readonly fileType: FileType;
  /** In lower case, without the dot. */
  readonly extensions: readonly string[];
  readonly mimeString: string;
}

export function mimeTypeInfo(mimeType: MimeType = MimeType.BINARY): MimeTypeInfo {
  const [fileType, extensions, mimeString] = kinds[MimeType.getName(mimeType)];
  return { fileType, extensions, mimeString };
}
