/*
 * Holds the state of an editor for the parts of a session as immutable values. `fromLectureParts`
 * turns what was read into a collection, the `with…` functions each derive a new one from it, and
 * `partsToJson` makes the payload of an update. Parts are found by object identity, so callers
 * have to pass the part object that is in the current collection, not an older version or a copy
 * of it.
 */
import { TranslatedText } from '@core/locale/translated-text.api';
import { FormattedText } from '@core/values/formatted-text';
import type { FileDescription, TempFile } from '../media/files';
import { CustomDataCollection } from '../organization/custom-field/custom-data';
import type { LecturePartCollectionSource, LecturePartSource } from './lecture-parts';

/** A stored file that is kept, or an uploaded one that is attached on the next save. */
export type EditedFile = FileDescription | TempFile;

/**
 * Shared by the session as a whole and by each part, so that `materialsToJson` serves both.
 */
interface Materials {
  readonly deck?: EditedFile;
  readonly adminDeck?: EditedFile;
  readonly files: readonly EditedFile[];
  readonly customData: CustomDataCollection;
}

/** One part while it is edited. */
export interface LecturePartEditModel extends Omit<LecturePartSource, keyof Materials | 'partId' | 'descriptionHtml'>, Materials {
  /** Its identity in the editor. */
  readonly key: string;
  /** Absent for a new part. */
  readonly partId?: string;
}

/** The parts of a session while they are edited. The functions below return a changed copy. */
export interface LecturePartCollection extends Materials {
  readonly isDeckEnabled: boolean;
  readonly isCustomDataEnabled: boolean;
  readonly parts: readonly LecturePartEditModel[];
}

/**
 * Spread into new collections and parts, which therefore share this `files` array and
 * `customData`; changes have to replace them, not modify them.
 */
const noMaterials: Materials = { files: [], customData: CustomDataCollection.fromJson() };

export const emptyParts: LecturePartCollection = { ...noMaterials, isDeckEnabled: false, isCustomDataEnabled: false, parts: [] };

export function fromLectureParts(stored: LecturePartCollectionSource): LecturePartCollection {
  // A stored part keeps its id as its key, so the key stays the same when the session is read
  // again.
  return { ...stored, parts: stored.parts.map((part) => ({ ...part, key: part.partId })) };
}

export function withAppended(collection: LecturePartCollection): LecturePartCollection {
  // Has no `partId`, which is sent as null. The random key tells several unsaved parts apart until
  // then.
  const part: LecturePartEditModel = {
    ...noMaterials,
    key: crypto.randomUUID(),
    speakers: [],
    name: '',
    nameSource: TranslatedText.makeEmpty(),
    description: FormattedText.makeEmpty(),
    descriptionSource: TranslatedText.makeEmpty(),
    descriptionIsMarkdown: false,
  };
  return { ...collection, parts: [...collection.parts, part] };
}

export function withDeleted(collection: LecturePartCollection, part: LecturePartEditModel): LecturePartCollection {
  return spliced(collection, indexOf(collection, part), 1);
}

export function withReplaced(
  collection: LecturePartCollection,
  part: LecturePartEditModel,
  newPart: LecturePartEditModel,
): LecturePartCollection {
  return spliced(collection, indexOf(collection, part), 1, newPart);
}

/** UP moves towards the start of the list. */
export function isMovable(collection: LecturePartCollection, part: LecturePartEditModel, direction: 'UP' | 'DOWN'): boolean {
  // Throws for a part that is not in the collection, as `indexOf` does.
  return indexOf(collection, part) !== (direction === 'UP' ? 0 : collection.parts.length - 1);
}

export function withMovedPart(
  collection: LecturePartCollection,
  part: LecturePartEditModel,
  direction: 'UP' | 'DOWN',
): LecturePartCollection {
  // Without this, moving the first part up would insert at -1, which `splice` counts from the end:
  // a, b, c would become b, a, c.
  if (!isMovable(collection, part, direction)) return collection;
  const index = indexOf(collection, part);
  // The target index applies to the list without the part. Moving b down in a, b, c leaves a, c,
  // and inserting at 1 + 1 = 2 gives a, c, b.
  return spliced(spliced(collection, index, 1), direction === 'UP' ? index - 1 : index + 1, 0, part);
}

function spliced(collection: LecturePartCollection, start: number, count: number, ...added: readonly LecturePartEditModel[]) {
  // `splice` changes its array in place, so it gets a copy and the given collection stays as it
  // was.
  const parts = [...collection.parts];
  parts.splice(start, count, ...added);
  return { ...collection, parts };
}

function indexOf({ parts }: LecturePartCollection, part: LecturePartEditModel): number {
  const index = parts.indexOf(part);
  // An index of -1 would otherwise make `splice` remove or replace the last part.
  if (index < 0) throw new Error(`part not found: ${part.key}`);
  return index;
}

/** What an update of the session sends as its `partCollection`. */
export function partsToJson(edited: LecturePartCollection) {
  // Fields are picked one by one, which leaves out the editor's `key` and the derived fields that
  // `fromLectureParts` copied along. Texts go out with all translations under their plain names.
  return {
    isDeckEnabled: edited.isDeckEnabled,
    isCustomDataEnabled: edited.isCustomDataEnabled,
    ...materialsToJson(edited),
    parts: edited.parts.map((part) => ({
      partId: part.partId ?? null,
      speakers: part.speakers,
      name: part.nameSource.toJson(),
      description: part.descriptionSource.toJson(),
      descriptionIsMarkdown: part.descriptionIsMarkdown,
      ...materialsToJson(part),
    })),
  };
}

function materialsToJson({ deck, adminDeck, files, customData }: Materials) {
  // A missing deck is written as null, since `JSON.stringify` would drop an undefined field and
  // the removal would not show in the update.
  return {
    deck: deck ? fileToJson(deck) : null,
    adminDeck: adminDeck ? fileToJson(adminDeck) : null,
    files: files.map(fileToJson),
    customData: customData.toJson(),
  };
}

function fileToJson(file: EditedFile) {
  // The presence of `tempFileId` tells an upload from a stored file. Only an upload sends its
  // name.
  return 'tempFileId' in file ? { tempFileId: file.tempFileId, name: file.name } : { fileId: file.fileId };
}
