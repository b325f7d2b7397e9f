import type { TranslatedTextJson } from '@core/locale/translated-text.api';
import type { Changes, JsonOf } from './json-fields';
import type { organizationFields } from './organization-model';

/** An event, as the backend sends it. What is left out reads as its default. */
export type OrganizationJson = JsonOf<typeof organizationFields> & {
  readonly orgId: string;
  readonly mtime: number;
};

/**
 * What an update can send: the changed fields only, also inside the configurations; lists are replaced as a whole.
 * A picture is sent as the id of its temporary file.
 */
export type OrganizationFields = Omit<Changes<JsonOf<typeof organizationFields>>, 'iAmAdmin' | 'isTeam' | 'lectureParts'> & {
  readonly isLectureFilesExpired?: boolean;
  readonly lectureFilesExpiredMessage?: TranslatedTextJson;
  readonly isTechRequirementsExpired?: boolean;
  readonly techRequirementsExpiredMessage?: TranslatedTextJson;
};
