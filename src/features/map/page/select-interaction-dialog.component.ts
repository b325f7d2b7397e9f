/*
 * Turns the exhibitors and rooms of one map feature into a list of buttons and hands back the
 * entity behind the one pressed. The service opens the component in a small dialog, with the
 * feature as dialog data. The component loads the names, and a press closes the dialog with its
 * entity, which travels through `afterClosed` into the promise of `select`. The result type is
 * written down both at `open` and at `MatDialogRef`, and the two have to stay the same.
 */
import { ChangeDetectionStrategy, Component, inject, Injectable } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { MAT_DIALOG_DATA, MatDialogRef } from '@angular/material/dialog';
import { MatActionList, MatListItem } from '@angular/material/list';
import { entityId, type MapEntity } from '@navigation/states/map-route';
import type { MapFeatureModel } from '@repositories/map/map-feature.service';
import { RoomService } from '@repositories/room/room.service';
import { VendorService } from '@repositories/vendor/vendor.service';
import { DialogComponent } from '@ui-kit/dialogs/dialog.component';
import { DialogService } from '@ui-kit/dialogs/dialog.service';
import { combineLatest, firstValueFrom, map } from 'rxjs';

/** Asks which exhibitor or room the user means, at a place that has several. Closes with the `MapEntity`. */
@Component({
  selector: 'kiv-map-lib-select-interaction-dialog',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [DialogComponent, MatActionList, MatListItem],
  template: `
    <mv-dialog heading="Which one did you mean?" i18n-heading="@@map_lib.select.title">
      <mat-action-list>
        @for (choice of choices(); track choice.id) {
          <button mat-list-item type="button" (click)="dialog.close(choice.entity)">{{ choice.name }}</button>
        }
      </mat-action-list>
    </mv-dialog>
  `,
})
export class SelectInteractionDialogComponent {
  protected readonly dialog = inject<MatDialogRef<unknown, MapEntity>>(MatDialogRef);
  private readonly feature = inject<MapFeatureModel>(MAT_DIALOG_DATA);

  /**
   * Undefined until both lists have emitted, as `combineLatest` waits for the slower one. Entries
   * that are missing or not normal become an empty array, which `flatMap` drops.
   */
  protected readonly choices = toSignal(
    combineLatest([
      inject(VendorService).vendorProjectionArray(this.feature.vendors, true),
      inject(RoomService).roomModelArray(this.feature.rooms, true),
    ]).pipe(
      map(([vendors, rooms]) => [
        ...vendors.flatMap((it) => (it?.isNormal() ? choice(it.name, { entityType: 'VENDOR', orgVendorId: it.orgVendorId }) : [])),
        ...rooms.flatMap((it) => (it?.isNormal() ? choice(it.name, { entityType: 'ROOM', orgRoomId: it.getId() }) : [])),
      ]),
    ),
  );
}

const choice = (name: string, entity: MapEntity) => ({ name, entity, id: entityId(entity) });

@Injectable({ providedIn: 'root' })
export class SelectInteractionDialogService {
  private readonly dialogs = inject(DialogService);

  /** Resolves to undefined if the user dismisses the question. */
  select(feature: MapFeatureModel): Promise<MapEntity | undefined> {
    const dialog = this.dialogs.open<unknown, MapEntity>(SelectInteractionDialogComponent, { size: 'small', data: feature });
    return firstValueFrom(dialog.afterClosed());
  }
}
