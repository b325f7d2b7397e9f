import type { TranslatedTextJson } from '@core/locale/translated-text.api';
import { entityApi } from '@core/store/entity.api';
import { type EnumValue, stringEnum } from '@core/values/string-enum';
import type { JsonOf } from '../json-fields';
import type { lectureCreateConfig } from './lecture-create-config';

/** Who creates lectures of a format: organisers, or participants as well. */
export const LectureCreationMode = stringEnum('LectureCreationMode', ['STANDARD', 'UNCONFERENCE']);
export type LectureCreationMode = EnumValue<typeof LectureCreationMode>;

interface CommonFields {
  /** The external id, by which lectures refer to their format. */
  readonly extId?: string | null;
  readonly color?: string | null;
  readonly lectureCreationMode?: ReturnType<typeof LectureCreationMode.toJson>;
  /** An update sends its changed fields. */
  readonly lectureCreateConfig?: JsonOf<typeof lectureCreateConfig>;
}

/** A creation names every field. */
export interface NewFormat extends Required<CommonFields> {
  readonly name: TranslatedTextJson;
}

export interface FormatFields extends CommonFields {
  readonly name: TranslatedTextJson;
  readonly description: TranslatedTextJson;
}

export interface FormatJson extends CommonFields {
  readonly formatId: string;
  readonly mtime: number;
  readonly name?: string;
  /** HTML. */
  readonly description?: string;
  /** For organisers. */
  readonly nameSource?: TranslatedTextJson;
  readonly descriptionSource?: TranslatedTextJson;
  readonly ctime?: number;
}

export const formatApi = entityApi<FormatJson, FormatFields, NewFormat>()({
  path: '/api/v1/org/format',
  reason: 'Format',
  id: 'formatId',
  byId: 'formatById',
  one: 'format',
  many: 'formats',
});
