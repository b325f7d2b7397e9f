import { inject, Injectable, Injector } from '@angular/core';
import { loadPressed } from '@core/lazy-load/load-pressed';
import { EMPTY, from, type Observable, switchMap } from 'rxjs';
import type { ActionSheet, ActionSheetAction } from './action-sheet.component';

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
  private readonly injector = inject(Injector);

  /** A new, empty sheet. */
  get builder(): ActionSheetBuilder<never> {
    return new ActionSheetBuilder(this.injector);
  }
}

export class ActionSheetBuilder<Event> {
  private sheet: ActionSheet<Event> = { title: '', actions: [], cancel: '' };

  constructor(private readonly injector: Injector) {}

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

  /**
   * Shows the sheet when subscribed. Emits the event of the chosen action during the press, as some of them are allowed only then, and
   * completes once the sheet has closed. Without subscribers it closes.
   */
  open(): Observable<Event> {
    const { sheet, injector } = this;
    // Phones load it with the first screen, desktops not at all.
    return from(loadPressed(() => import('./action-sheet.component'))).pipe(
      switchMap((code) => code?.openActionSheet(injector, sheet) ?? EMPTY),
    );
  }
}
