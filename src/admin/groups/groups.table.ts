/*
 * Defines the columns, labels and initial order of the table of groups, and the row that the page
 * builds for it. The labels are shared with the form of the dialog.
 */
import type { GroupModel } from '@repositories/group/group.service';
import type { AdminTable } from '../table/admin-table';

/** A group, with the names of its admins; undefined while these are not known. */
export interface GroupRow extends Pick<GroupModel, 'groupId' | 'name' | 'description' | 'photoMedium'> {
  /**
   * An empty text differs from undefined: it means that the names are known and there are none.
   */
  readonly admins: string | undefined;
}

export const groupLabels = {
  name: $localize`:@@group_lib.name:Group name`,
  description: $localize`:@@feature_libs.agency_lib.org_form.subforms.information.description.label:Description`,
  admins: $localize`:@@org_admin.groups.admins:Admins`,
};

export const groupsTable: AdminTable<GroupRow> = {
  key: 'GROUP',
  rowId: ({ groupId }) => groupId,
  columns: [
    { id: 'name', title: groupLabels.name, width: 320, isTitle: true, value: ({ name }) => name, filter: { kind: 'TEXT' } },
    { id: 'description', title: groupLabels.description, width: 420, value: ({ description }) => description, filter: { kind: 'TEXT' } },
    {
      ...{ id: 'admins', title: groupLabels.admins, width: 260, value: ({ admins }) => admins, filter: { kind: 'TEXT' } },
      // Tests for undefined and not for falsy, so that an empty text counts as known.
      isKnown: ({ admins }) => admins !== undefined,
    },
  ],
  order: [{ field: 'name', dir: 'asc' }],
};
