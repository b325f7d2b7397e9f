import { inject, Injectable } from '@angular/core';
import { MatBottomSheet } from '@angular/material/bottom-sheet';
import { filter, map, type Observable } from 'rxjs';
import { type ActionSheet, type ActionSheetAction, ActionSheetComponent } from './action-sheet.component';

/**
 * Lets the user of a phone pick one of a few actions.
 *
 * ```ts
 * this.actionSheets.builder
 *   .title('Create event')
 *   .addAction({ label: 'New meeting', icon: 'kiv-meeting', event: 'meeting' })
 *   .addAction({ label: 'Delete', icon: 'kiv-delete', event: 'delete', isDestructive: true })
 *   .addCancel('Cancel')
 *   .open()
 *   .subscribe((event) => …); // 'meeting' | 'delete'
 * ```
 */
@Injectable({ providedIn: 'root' })
export class ActionSheetService {
  private readonly bottomSheet = inject(MatBottomSheet);

  /** A new, empty sheet. */
  get builder(): ActionSheetBuilder<never> {
    return new ActionSheetBuilder(this.bottomSheet);
  }
}

export class ActionSheetBuilder<Event> {
  private sheet: ActionSheet<Event> = { title: '', actions: [], cancel: '' };

  constructor(private readonly bottomSheet: MatBottomSheet) {}

  title(title: string): this {
    this.sheet = { ...this.sheet, title };
    return this;
  }

  addAction<const Added>(action: ActionSheetAction<Added> & { readonly isHidden?: boolean }): ActionSheetBuilder<Event | Added> {
    const builder = this as ActionSheetBuilder<Event | Added>;
    if (!action.isHidden) builder.sheet = { ...builder.sheet, actions: [...builder.sheet.actions, action] };
    return builder;
  }

  addCancel(cancel: string): this {
    this.sheet = { ...this.sheet, cancel };
    return this;
  }

  /** Shows the sheet. Emits the event of the chosen action, or completes without a value when dismissed. */
  open(): Observable<Event> {
    return this.bottomSheet
      .open<ActionSheetComponent<Event>, ActionSheet<Event>, ActionSheetAction<Event>>(ActionSheetComponent, {
        data: this.sheet,
        ariaLabel: this.sheet.title || null,
        autoFocus: 'dialog', // so that no action is highlighted at first
        panelClass: 'kiv-action-sheet',
      })
      .afterDismissed()
      .pipe(
        filter((action) => !!action),
        map((action) => action.event),
      );
  }
}
