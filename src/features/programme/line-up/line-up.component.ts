/*
 * Shows the line-up by handing the ordinary programme list a template for its rows. The list
 * supplies each row, the search words and whether the page is scrolling fast.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { ProgramListComponent } from '../list/program-list.component';
import { ProgramItemActionService } from '../shared/card/program-item-action.service';
import { LineUpRowComponent } from './line-up-row.component';

/** The programme on a desktop, with a row for each time at which sessions begin. */
@Component({
  selector: 'kiv-program-lineup-lib-program-lineup-view',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [LineUpRowComponent, ProgramListComponent],
  template: `
    <kiv-program-lib-list-view [lineUpRow]="lineUpRow" />
    <ng-template #lineUpRow let-row let-searchWords="searchWords" let-isPassing="isPassing">
      <kiv-program-lineup-lib-program-lineup-row
        [row]="row"
        [highlightStrings]="searchWords"
        [isPassing]="isPassing"
        (cardClick)="sessions.handle($event)"
      />
    </ng-template>
  `,
})
export class LineUpComponent {
  /**
   * Card clicks go directly to this service: the view model is provided by the list, a child of
   * this component, and cannot be injected here.
   */
  protected readonly sessions = inject(ProgramItemActionService);
}
