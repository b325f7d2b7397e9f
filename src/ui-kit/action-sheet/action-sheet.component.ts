import { ChangeDetectionStrategy, Component, inject, type Injector, output, ViewEncapsulation } from '@angular/core';
import { MAT_BOTTOM_SHEET_DATA, MatBottomSheet, MatBottomSheetRef } from '@angular/material/bottom-sheet';
import { MatButton } from '@angular/material/button';
import { MatIcon } from '@angular/material/icon';
import { MatActionList, MatListItem, MatListItemIcon } from '@angular/material/list';
import { Observable } from 'rxjs';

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
  protected readonly bottomSheet = inject(MatBottomSheetRef);
  readonly chosen = output<Event>();
  private isClosing = false;

  protected choose({ event }: ActionSheetAction<Event>): void {
    if (this.isClosing) return; // a double press
    this.isClosing = true;
    this.bottomSheet.dismiss();
    this.chosen.emit(event);
  }
}

/** For `ActionSheetService`. */
export function openActionSheet<Event>(injector: Injector, sheet: ActionSheet<Event>): Observable<Event> {
  return new Observable((subscriber) => {
    const opener = document.activeElement as HTMLElement | null;
    const opened = injector.get(MatBottomSheet).open<ActionSheetComponent<Event>, ActionSheet<Event>>(ActionSheetComponent, {
      data: sheet,
      ariaLabel: sheet.title || null,
      autoFocus: 'dialog', // so that no action is highlighted at first
      panelClass: 'kiv-action-sheet',
    });
    opened.instance.chosen.subscribe((event) => {
      opener?.focus({ preventScroll: true }); // so that it gets the focus back from a dialog that opens now
      subscriber.next(event);
    });
    opened.afterDismissed().subscribe(() => subscriber.complete());
    return () => opened.dismiss();
  });
}
