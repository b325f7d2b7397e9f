import { ChangeDetectionStrategy, Component, inject, type Injector, ViewEncapsulation } from '@angular/core';
import { MAT_BOTTOM_SHEET_DATA, MatBottomSheet, MatBottomSheetRef } from '@angular/material/bottom-sheet';
import { MatButton } from '@angular/material/button';
import { MatIcon } from '@angular/material/icon';
import { MatActionList, MatListItem, MatListItemIcon } from '@angular/material/list';
import { filter, map, type Observable } from 'rxjs';

export interface ActionSheetAction<Event> {
  readonly label: string;
  readonly event: Event;
  readonly icon?: string;
  /** What is in force, where the actions are a choice. */
  readonly isSelected?: boolean;
  /** Shown in red, for destructive actions. Put it last. */
  readonly isDestructive?: boolean;
}

export interface ActionSheet<Event> {
  readonly title: string;
  readonly actions: readonly ActionSheetAction<Event>[];
  readonly cancel: string;
}

@Component({
  selector: 'kiv-action-sheet-lib-web-action-sheet',
  imports: [MatActionList, MatButton, MatIcon, MatListItem, MatListItemIcon],
  templateUrl: './action-sheet.component.html',
  styleUrl: './action-sheet.component.scss',
  // The styles also reach the bottom sheet around the component.
  encapsulation: ViewEncapsulation.None,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ActionSheetComponent<Event> {
  protected readonly sheet = inject<ActionSheet<Event>>(MAT_BOTTOM_SHEET_DATA);
  protected readonly bottomSheet = inject<MatBottomSheetRef<unknown, ActionSheetAction<Event>>>(MatBottomSheetRef);
}

/** For `ActionSheetService`. */
export function openActionSheet<Event>(injector: Injector, sheet: ActionSheet<Event>): Observable<Event> {
  return injector
    .get(MatBottomSheet)
    .open<ActionSheetComponent<Event>, ActionSheet<Event>, ActionSheetAction<Event>>(ActionSheetComponent, {
      data: sheet,
      ariaLabel: sheet.title || null,
      autoFocus: 'dialog', // so that no action is highlighted at first
      panelClass: 'kiv-action-sheet',
    })
    .afterDismissed()
    .pipe(
      filter((action) => !!action),
      map((action) => action.event),
    );
}
