/*
 * Defines how formats appear in the admin table: the key of the table, the id of a row and the
 * columns with the values they show. The creation modes pair each stored value with its label, and
 * the table looks its labels up there.
 */
import { LectureCreationMode } from '@repositories/format/format.api';
import type { FormatService } from '@repositories/format/format.service';
import type { ModelOf } from '@core/store/entity-service';
import type { AdminTable } from '../../table/admin-table';

/** A format as organisers edit it. */
export type FormatSource = ModelOf<FormatService, 'source'>;

export const creationModes = [
  { value: LectureCreationMode.STANDARD, label: $localize`:@@org_admin.formats.by_organisers:Organisers create the sessions` },
  { value: LectureCreationMode.UNCONFERENCE, label: $localize`:@@org_admin.formats.by_participants:Participants create sessions too` },
];

export const formatsTable: AdminTable<FormatSource> = {
  key: 'LECTURE_FORMAT',
  // Updates and deletions take the whole id; the table needs only this part to tell rows apart.
  rowId: (format) => format.getId().formatId,
  columns: [
    { id: 'color', title: $localize`:@@org_admin.formats.color:Colour`, width: 130, isSortable: false, value: ({ color }) => color },
    {
      id: 'format',
      title: $localize`:@@org_admin.formats.name:Format label`,
      width: 300,
      isPerLocale: true,
      isSortable: false,
      isTitle: true,
      value: ({ nameSource }) => nameSource,
    },
    {
      id: 'lectureCreationMode',
      title: $localize`:@@org_admin.formats.creation_mode:Who creates sessions`,
      width: 300,
      isSortable: false,
      // A mode that is not in the list above gives undefined instead of a label.
      value: ({ lectureCreationMode }) => creationModes.find(({ value }) => value === lectureCreationMode)?.label,
    },
  ],
};
