import { FormattedText } from '@core/values/formatted-text';
import { fileDescription, type FileDescriptionJson } from '../media/files';
import { CustomDataCollection } from '../organization/custom-field/custom-data';
import type { CustomData } from '../organization/custom-field/custom-field.api';
import { flag, html, type JsonOf, list, object, optionalText, type SourceOf, text, texts, translated } from '../json-fields';

const optionalFile = (json: FileDescriptionJson | undefined, orgId: string) => json && fileDescription(json, orgId);

/** What speakers hand in for a whole session or for one of its parts. */
const materials = {
  /** The slides for participants. */
  deck: optionalFile,
  /** The slides for the organisers. */
  adminDeck: optionalFile,
  files: list(fileDescription),
  /** The technical requirements. */
  customData: (json?: readonly CustomData[]) => CustomDataCollection.fromJson(json),
};

const lecturePart = object(
  {
    partId: text,
    /** Profile ids. */
    speakers: texts,
    ...translated({ name: text, description: html }),
    /** Set when `description` is markdown. */
    descriptionHtml: optionalText,
    descriptionIsMarkdown: flag,
    ...materials,
  },
  ({ description: written, descriptionHtml }) => {
    const description = written.html && descriptionHtml ? FormattedText.fromJson(written.html, descriptionHtml) : written;
    return { description, descriptionIsMarkdown: description.isMarkdown() };
  },
);
export type LecturePartSource = SourceOf<typeof lecturePart>;

/** The parts of a session, such as short talks, and the materials of the session as a whole. */
export const lectureParts = object(
  { parts: list(lecturePart), ...materials, isDeckEnabled: flag, isCustomDataEnabled: flag },
  ({ parts, ...session }) => {
    const all = [session, ...parts];
    return {
      hasAnyDeck: all.some(({ deck }) => deck),
      hasAdminDeckOrFiles: all.some(({ adminDeck, files }) => adminDeck || files.length),
      hasCustomData: all.some(({ customData }) => customData.byId.size),
    };
  },
);
export type LecturePartCollectionJson = JsonOf<typeof lectureParts>;
export type LecturePartCollectionSource = SourceOf<typeof lectureParts>;
