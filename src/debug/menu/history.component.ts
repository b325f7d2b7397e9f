/*
 * Shows in a dialog where the user stands in the navigation history, as lines of text. Everything
 * is read once, while the component is constructed, so an open dialog is a snapshot that later
 * navigation doesn't change. openHistory is the way in, and describe turns each screen into its
 * line.
 */
import { ChangeDetectionStrategy, Component, inject, type Injector } from '@angular/core';
import { MatButton } from '@angular/material/button';
import { MatDialogRef } from '@angular/material/dialog';
import { HistoryService } from '@navigation/history/history.service';
import type { RouteInstance } from '@navigation/states/route-state';
import { DialogComponent } from '@ui-kit/dialogs/dialog.component';
import { DialogService } from '@ui-kit/dialogs/dialog.service';
import { FactsComponent } from '@ui-kit/layout/facts.component';

/** Which screens the user has come from, as the menus and the Back button know them. */
@Component({
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [DialogComponent, FactsComponent, MatButton],
  template: `
    <mv-dialog heading="History">
      <mv-facts [facts]="facts" />
      <ol>
        @for (screen of screens; track $index) {
          <li>{{ screen }}</li>
        }
      </ol>
      <button dialogAction matButton="filled" type="button" (click)="dialog.close()">OK</button>
    </mv-dialog>
  `,
  styles: `
    ol {
      margin: var(--mv-4) 0 0;
      padding-left: var(--mv-5);
      overflow-wrap: anywhere;
    }
  `,
})
export class HistoryComponent {
  private readonly history = inject(HistoryService);
  protected readonly dialog = inject(MatDialogRef);
  /**
   * map also passes the index, which describe ignores; a second parameter added to describe would
   * receive it.
   */
  protected readonly screens = this.history.getAll().map(describe);
  /**
   * Stays below history and screens: field initialisers run in order, and these texts read both.
   */
  protected readonly facts = [
    { label: 'History size', text: `${this.screens.length}` },
    { label: 'Current', text: describe(this.history.current()) },
    { label: 'Previous', text: describe(this.history.previous()) },
    { label: 'Parent', text: describe(this.history.parent()) },
  ];
}

export function openHistory(injector: Injector): void {
  // The selector matches the attribute on the OK button of the template.
  injector.get(DialogService).open(HistoryComponent, { autoFocus: '[dialogAction]' });
}

/**
 * Name first, then the parameters: a state "event" with { id: '7', tab: '' } gives "event id=7". A
 * missing screen gives a dash.
 */
function describe(screen?: RouteInstance): string {
  if (!screen) return '–';
  // Drops falsy values, so a 0 or false wouldn't show either.
  const params = Object.entries(screen.params).filter(([key, value]) => key !== '#' && value);
  return [screen.state.name, ...params.map(([key, value]) => `${key}=${value}`)].join(' ');
}
