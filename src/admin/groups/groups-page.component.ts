/*
 * Lists the groups of an event in a table and opens the dialog for a new or an existing one. The
 * rows join two sources: the list of groups, and the contacts from which the names of their admins
 * are taken. The groups appear first and the names are filled in when the contacts arrive.
 * Whenever the list changes, the names are looked up anew and the earlier lookup is dropped.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { MatButton } from '@angular/material/button';
import { MatIcon } from '@angular/material/icon';
import { OrgAccountId } from '@core/ids/org-ids';
import { StatusArray } from '@core/store/status-array';
import type { ContactModel } from '@repositories/contact/contact.service';
import { OrgContactService } from '@repositories/contact/org-contact.service';
import type { GroupModel } from '@repositories/group/group.service';
import { OrgGroupListService } from '@repositories/group/org-group-list.service';
import { DialogService } from '@ui-kit/dialogs/dialog.service';
import { map, startWith, switchMap } from 'rxjs';
import { shortFormDialog } from '../card/dialog-form.component';
import { adminOrgId } from '../frame/admin-org-id';
import { AdminTableComponent } from '../table/admin-table.component';
import { namesOf } from '../table/row-records';
import { inMemory } from '../table/table-rows';
import { EventGroupDialogComponent } from './event-group-dialog.component';
import { type GroupRow, groupsTable } from './groups.table';

/** The groups that belong to an event. */
@Component({
  selector: 'mv-groups-page',
  imports: [AdminTableComponent, MatButton, MatIcon],
  template: `
    <mv-admin-table [table]="table" [rows]="rows" (open)="open($event)">
      <button matButton="filled" type="button" (click)="open()">
        <mat-icon svgIcon="kiv-plus" />
        <ng-container i18n="@@create_group_lib.modal.new_group">New group</ng-container>
      </button>
    </mv-admin-table>
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class GroupsPageComponent {
  private readonly groups = inject(OrgGroupListService);
  private readonly contacts = inject(OrgContactService);
  private readonly dialogs = inject(DialogService);
  private readonly orgId = adminOrgId();

  protected readonly table = groupsTable;
  protected readonly rows = inMemory(
    this.groups.list(this.orgId).pipe(
      switchMap(({ array, status }) => {
        const idsOf = ({ admins }: Pick<GroupModel, 'admins'>) => OrgAccountId.addCommonOrgId(this.orgId, admins);
        // One lookup serves the admins of all groups. It starts with an empty map, as the rows
        // would otherwise wait for the contacts.
        return this.contacts.orgContactMap(new Set(array.flatMap(idsOf)), true).pipe(
          startWith<ReadonlyMap<OrgAccountId, Pick<ContactModel, 'fullName' | 'isSpecialNetwork'>>>(new Map()),
          map((people) => {
            // Gives undefined as long as namesOf does, which the table takes as not known. The
            // copy leaves the array of namesOf in its order, as sort works in place: ['Cleo',
            // 'Ada'] becomes 'Ada, Cleo'.
            const adminsOf = (group: Pick<GroupModel, 'admins'>) =>
              namesOf(idsOf(group), people, (it) => it.fullName)
                ?.slice()
                .sort()
                .join(', ');
            // The status is that of the list of groups; the lookup of the names does not change
            // it.
            return new StatusArray<GroupRow>(
              array.map((group) => {
                const { groupId, name, description, photoMedium } = group;
                return { groupId, name, description, photoMedium, admins: adminsOf(group) };
              }),
              status,
            );
          }),
        );
      }),
    ),
    groupsTable,
    () => this.groups.reload(this.orgId),
  );

  /**
   * The button calls it without a group, which leaves groupId undefined and makes the dialog
   * create one. A row passes itself, and the focus then goes to the dialog and not to its first
   * field.
   */
  protected open(group?: GroupRow): void {
    const dialog = this.dialogs.open(EventGroupDialogComponent, {
      ...shortFormDialog,
      autoFocus: group ? 'dialog' : 'first-tabbable',
      data: { orgId: this.orgId, groupId: group?.groupId },
    });
    // The list is read again only if the dialog for a new group closes with a truthy result;
    // cancelling gives none.
    if (!group) dialog.afterClosed().subscribe((isSaved) => isSaved && this.groups.reload(this.orgId));
  }
}
