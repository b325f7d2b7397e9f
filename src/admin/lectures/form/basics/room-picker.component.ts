/*
 * Lets a single room be chosen from the context's rooms, as a form control whose value is the
 * room's id or null. The select beneath works with lists of ids, so `writeValue` turns the id into
 * a list for it, and `choose` takes the choice back to the form.
 */
import { ChangeDetectionStrategy, Component, computed, forwardRef, input, signal } from '@angular/core';
import { NG_VALUE_ACCESSOR } from '@angular/forms';
import { fixedOptions } from '@ui-kit/controls/paged-select/option-source';
import { PagedSelectComponent } from '@ui-kit/controls/paged-select/paged-select.component';
import { ValueAccessor } from '@ui-kit/controls/value-accessor';
import type { LectureFormContext } from '../lecture-fields';
import { roomLabel } from './room-label';

/** A form control to choose a room by its id. */
@Component({
  selector: 'kiv-org-admin-lecture-lib-room-picker',
  imports: [PagedSelectComponent],
  providers: [{ provide: NG_VALUE_ACCESSOR, useExisting: forwardRef(() => RoomPickerComponent), multi: true }],
  template: `
    <mv-paged-select isSingle [source]="source()" [chosen]="chosen()" (add)="choose($event)" (remove)="choose(null)">
      <ng-container i18n="@@lecture_table_lib.lecture_form.room">Room</ng-container>
    </mv-paged-select>
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class RoomPickerComponent extends ValueAccessor<string | null> {
  readonly context = input.required<Pick<LectureFormContext, 'rooms' | 'hasAllRooms'>>();

  protected readonly chosen = signal<readonly string[]>([]);
  /**
   * Rebuilt whenever the context changes. The room's id is the value, its label also tells the
   * capacity and the stream.
   */
  protected readonly source = computed(() => {
    const { rooms, hasAllRooms } = this.context();
    return fixedOptions(
      rooms.map((room) => ({ id: room.getId().roomId, label: roomLabel(room) })),
      hasAllRooms,
    );
  });

  writeValue(roomId: string | null): void {
    // Null becomes an empty list, "r1" becomes ["r1"].
    this.chosen.set([roomId ?? []].flat());
  }

  protected choose(roomId: string | null): void {
    // Angular does not write a change back to the control that reported it, so the display is
    // updated here before the form is told.
    this.writeValue(roomId);
    this.onChange?.(roomId);
  }
}
