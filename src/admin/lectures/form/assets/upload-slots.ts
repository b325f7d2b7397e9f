/*
 * Describes which kinds of files can be edited and how each is uploaded: its label, limit,
 * accepted types and a possible hint. `uploadSlots` derives this from the event's settings and
 * from whether the deck is enabled. The key of a slot names the field of `LectureFiles` that it
 * fills, which ties the description to the value being edited.
 */
import type { MimeType } from '@core/values/mime-type';
import { TempFileType } from '@repositories/file/temp-file.api';
import type { EditedFile } from '@repositories/lecture-form/edited-parts';
import { HandoutVisibility } from '@repositories/organization/lecture-config';
import type { UploadOptions } from '@ui-kit/file-upload/form-control.component';
import type { EventSource } from '../../../frame/console-page';

/** The files of a session, or of one of its parts. */
export interface LectureFiles {
  readonly deck?: EditedFile;
  readonly adminDeck?: EditedFile;
  /**
   * The only field that is always there: without files it is an empty list, while the two decks
   * are left out.
   */
  readonly files: readonly EditedFile[];
}

/**
 * One kind of file, as the form shows it.
 */
export interface UploadSlot {
  readonly key: keyof LectureFiles;
  readonly label: string;
  readonly hint?: string;
  /** How many files it holds. */
  readonly limit: number;
  readonly options: UploadOptions;
}

/**
 * Just the settings that are read here, so that a caller need not have a whole event.
 */
type FileSettings = Pick<EventSource, 'isLectureFilesEnabled'> & {
  readonly lectures: Pick<EventSource['lectures'], 'handoutVisibility'>;
  readonly lectureParts: Pick<
    EventSource['lectureParts'],
    'deckTitle' | 'deckMimeTypes' | 'adminDeckTitle' | 'adminDeckMimeTypes' | 'filesTitle' | 'filesMimeTypes'
  >;
};

/** When participants can open the slides. */
export function handoutHint(isAlways: boolean): string {
  return isAlways
    ? $localize`:@@org_admin.lectures.handouts_always:Participants can open them at all times`
    : $localize`:@@org_admin.lectures.handouts_on_start:Participants can open them once the session has started`;
}

/** The kinds of files that organisers edit. Only the slides for participants are always among them. */
export function uploadSlots(
  { isLectureFilesEnabled, lectureParts: texts, lectures }: FileSettings,
  isDeckEnabled: boolean,
): readonly UploadSlot[] {
  // Without any types configured, the constraints are left empty instead of holding an empty list
  // of types.
  const slot = (key: UploadSlot['key'], limit: number, label: string, mimeType: readonly MimeType[]): UploadSlot => ({
    key,
    label,
    limit,
    options: { tempFileType: TempFileType.GENERIC, constraints: mimeType.length ? { mimeType } : {} },
  });
  // An empty title falls back to the default too, because of `||`.
  const deckTitle = texts.deckTitle || $localize`:@@org_admin.lecture_form.deck:Slides for participants`;
  const deck = {
    ...slot('deck', 1, deckTitle, texts.deckMimeTypes),
    hint: handoutHint(lectures.handoutVisibility === HandoutVisibility.ALWAYS),
  };
  // Both switches have to be on for the other two slots; with either one off, only the slides for
  // participants remain.
  if (!isLectureFilesEnabled || !isDeckEnabled) return [deck];
  const adminDeckTitle = texts.adminDeckTitle || $localize`:@@org_admin.lecture_form.admin_deck:Slides for the organisers`;
  // The order here is the order on the page. Either deck holds one file, the last slot up to ten.
  return [
    deck,
    slot('adminDeck', 1, adminDeckTitle, texts.adminDeckMimeTypes),
    slot('files', 10, texts.filesTitle || $localize`:@@org_admin.lecture_form.files:More files`, texts.filesMimeTypes),
  ];
}
