import { Injectable } from '@angular/core';
import { OrgFormatId } from '@core/ids/org-ids';
import { TranslatedText } from '@core/locale/translated-text.api';
import { entityService, type ModelOf } from '@core/store/entity-service';
import { FormattedText } from '@core/values/formatted-text';
import { formatApi, LectureCreationMode } from './format.api';
import { lectureCreateConfig } from './lecture-create-config';

/** The kinds of lectures of an event. */
@Injectable({ providedIn: 'root' })
export class FormatService extends entityService({
  name: 'format',
  id: OrgFormatId,
  api: formatApi,
  empty: { formatId: '', mtime: 0, nameSource: {} },
  model: (json, { orgId }) => ({
    extId: json.extId || undefined,
    name: json.name ?? '',
    description: FormattedText.fromHtml(json.description ?? ''),
    color: json.color || undefined,
    lectureCreationMode: LectureCreationMode.getValueOr(json.lectureCreationMode, LectureCreationMode.STANDARD),
    lectureCreateConfig: lectureCreateConfig(json.lectureCreateConfig, orgId),
  }),
  source: (json) =>
    json.nameSource && {
      nameSource: TranslatedText.fromJson(json.nameSource),
      descriptionSource: TranslatedText.fromJson(json.descriptionSource ?? {}),
      ctime: new Date(json.ctime ?? 0),
    },
  sort: (a, b) => a.name.localeCompare(b.name),
  reloadOn: 'LOOK',
}) {}

export type FormatModel = ModelOf<FormatService>;
