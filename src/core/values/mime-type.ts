import { EnumValue, stringEnum } from './string-enum';

/** The kinds of file that the application knows. Read them with `getValueOrUndefined`: others may come. */
export const MimeType = stringEnum('MimeType', [
  'GIF',
  'JPG',
  'PDF',
  'PS',
  'EPS',
  'PNG',
  'WEBP',
  'SVG',
  'PSD',
  'DOC',
  'DOCX',
  'PPT',
  'PPTX',
  'XLS',
  'XLSX',
  'KEY',
  'PAGES',
  'NUMBERS',
  'MP4',
  'MP3',
  'WEBM',
  'WEBA',
  'QUICKTIME',
  'AVI',
  'MKV',
  'TXT',
  'CSV',
  'ICS',
]);
export type MimeType = EnumValue<typeof MimeType>;
