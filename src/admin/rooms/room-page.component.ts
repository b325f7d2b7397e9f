/*
 * Shows the rooms of an event as a table that can be reordered and downloaded, and opens the forms
 * and questions to add, edit and delete them. Rows come from the room service through recordRows,
 * and changes go back to the same service. Adding and editing share the fields of roomFields but
 * save differently: a new room goes through a NewRecord, while changes to an existing one first
 * pass a check of what they would do to its sessions. Deleting asks with a text about such losses,
 * too.
 */
import { ChangeDetectionStrategy, Component, inject, viewChildren } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { MatButton } from '@angular/material/button';
import { MatIcon } from '@angular/material/icon';
import { SpreadsheetFormat } from '@core/files/org-export.api';
import { NewRecord } from '@core/forms/new-record';
import type { RoomFields } from '@repositories/room/room.api';
import { RoomService } from '@repositories/room/room.service';
import { DeletionService } from '@ui-kit/dialogs/deletion.service';
import { OrgCsvFileDownloadService } from '@ui-kit/file-transfer/org-csv-file-download.service';
import { CardFieldDirective } from '../card/card-field.directive';
import { CardFrameComponent } from '../card/card-frame.component';
import { DeleteButtonComponent } from '../card/delete-button.component';
import { FormDialogService } from '../card/form-dialog.component';
import { refusedChange } from '../card/refused-change';
import { adminEvent } from '../frame/admin-event';
import { adminOrgId } from '../frame/admin-org-id';
import { SessionLossesService } from '../lectures/session-losses.service';
import type { RowOrder } from '../table/admin-table';
import { AdminTableComponent, TableCellDirective } from '../table/admin-table.component';
import { DownloadButtonComponent } from '../table/download-button.component';
import { recordRows } from '../table/record-rows';
import { RoomEncoderComponent } from './room-encoder.component';
import { newRoom, roomCreation, roomFields } from './room-fields';
import { type RoomSource, roomsTable } from './rooms.table';

/** The rooms of an event, in the order in which the programme shows them. */
@Component({
  selector: 'kiv-org-admin-room-lib-room-view',
  imports: [
    AdminTableComponent,
    CardFieldDirective,
    CardFrameComponent,
    DeleteButtonComponent,
    DownloadButtonComponent,
    MatButton,
    MatIcon,
    RoomEncoderComponent,
    TableCellDirective,
  ],
  templateUrl: './room-page.component.html',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class RoomPageComponent {
  private readonly rooms = inject(RoomService);
  private readonly forms = inject(FormDialogService);
  private readonly deletion = inject(DeletionService);
  private readonly losses = inject(SessionLossesService);
  private readonly downloads = inject(OrgCsvFileDownloadService);
  private readonly orgId = adminOrgId();

  /**
   * The field templates found in this component's view, handed to the form when a room is edited.
   */
  private readonly templates = viewChildren(CardFieldDirective);
  protected readonly event = adminEvent();
  /**
   * Counts as not busy until the service first reports.
   */
  protected readonly isBusy = toSignal(this.rooms.isAnyInProgress(this.orgId), { initialValue: false });
  protected readonly table = roomsTable;
  protected readonly rows = recordRows(this.rooms, this.orgId, (ids) => this.rooms.roomSourceArray(ids, true), roomsTable);
  protected readonly download = () => this.downloads.downloadOrgAttendeeCsv(this.orgId, SpreadsheetFormat.CSV);

  /**
   * Translates the moved rows of the table into pairs of room id and new order, and sends them in
   * one call rather than one for each room.
   */
  protected readonly reorder = (changes: readonly RowOrder<RoomSource>[]) =>
    this.rooms.permute(
      this.orgId,
      changes.map(({ row, order }) => [row.getId(), order]),
    );

  protected add(): void {
    // Created once for each opened form and not in save, so that a second attempt works on the
    // same record: create makes the room, and change updates one that was already made.
    const room = new NewRecord({
      // The form gives only a part of the fields, so roomCreation completes them before the
      // request.
      create: (fields: Partial<RoomFields>, progressId) => this.rooms.create({ orgId: this.orgId, ...roomCreation(fields) }, progressId),
      change: (made, changes) => this.rooms.update(made.getId(), changes),
    });
    // No templates are passed here. The encoder field depends on a livestream id, which newRoom
    // does not have.
    this.forms.open({
      title: $localize`:@@org_admin.rooms.new:New room`,
      fields: roomFields(newRoom),
      from: newRoom,
      isNew: true,
      save: (fields) => room.save(fields),
    });
  }

  protected edit(room: RoomSource): void {
    this.forms.open({
      title: $localize`:@@org_admin.rooms.edit:Edit room`,
      fields: roomFields(room),
      templates: this.templates(),
      from: room,
      isNew: false,
      // Both steps are handed over as functions, so that the update is not requested before the
      // losses are known. The losses depend on the changes as well as on the room, which is why
      // they are worked out at saving and not when the form opens.
      save: (changes) =>
        this.deletion.saveIfAgreed(
          () => this.losses.ofRoom(room, changes),
          () => this.rooms.update(room.getId(), changes),
        ),
    });
  }

  /**
   * The name in the question is the room's display name, not the translated source that the form
   * edits. Nothing is deleted until the dialog calls run.
   */
  protected remove(room: RoomSource): void {
    void this.deletion.ask({
      title: $localize`:@@org_admin.rooms.delete.question:Delete “${room.name}:room:”?`,
      text: this.losses.ofRoomDeletion(room.getId()),
      run: () => this.rooms.remove(room.getId()),
      refused: refusedChange,
    });
  }
}
