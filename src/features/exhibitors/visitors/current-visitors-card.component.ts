/*
 * Shows a short list of visitors in a card and leads to the full one. The view model gets its
 * params from the input and supplies the view; the template chooses between a failure note, the
 * list and a placeholder row while the view is undefined. Clicks on people and on the button go
 * back to the same view model as events.
 */
import { ChangeDetectionStrategy, Component, inject, input } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { MatButton } from '@angular/material/button';
import type { OrgVendorId } from '@core/ids/org-ids';
import { PersonComponent } from '@ui-kit/people/person.component';
import { CardComponent } from '../shared/profile/cards/card.component';
import { VisitorListComponent } from './visitor-list.component';
import { VisitorsViewModel } from './visitors.view-model';

/** Who has the page of an exhibitor open, or had it lately. For its admins. */
@Component({
  selector: 'kiv-vendor-visitor-lib-current-visitor-list',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [CardComponent, MatButton, PersonComponent, VisitorListComponent],
  providers: [VisitorsViewModel],
  template: `
    <mv-vendor-card heading="Current visitors" i18n-heading="@@vendor_visitor_lib.current_visitor_list.title">
      @if ((view()?.people?.length ?? 0) > limit) {
        <button
          beside
          matButton
          type="button"
          (click)="viewModel.handle({ type: 'SHOW_ALL' })"
          i18n="@@vendor_visitor_lib.current_visitor_list.show_more"
        >
          Show more
        </button>
      }
      @if (view()?.end === 'FAILED') {
        <p i18n="@@vendor_analytics_lib.visitor_dialog.failed">The visitors could not be loaded.</p>
      } @else if (view(); as view) {
        <kiv-vendor-analytics-lib-vendor-visitor
          [view]="view"
          [limit]="limit"
          (action)="viewModel.handle({ type: 'PERSON', action: $event })"
        />
      } @else {
        <mv-person />
      }
    </mv-vendor-card>
  `,
  styles: `
    button {
      margin: -10px -10px -10px auto;
    }
  `,
})
export class CurrentVisitorsCardComponent {
  readonly orgVendorId = input.required<OrgVendorId>();

  /**
   * Used both to cut the list and to decide on the button, so the two agree: with 3 people there
   * is no button, with 4 the list shows 3 and the button appears.
   */
  protected readonly limit = 3;
  protected readonly viewModel = inject(VisitorsViewModel);
  protected readonly view = toSignal(this.viewModel.view);

  constructor() {
    // Leaves out isAll, which makes the view model follow the current visitors instead of starting
    // the paged search. The input is read inside a function because a required input has no value
    // yet in the constructor.
    this.viewModel.params.bind(() => ({ orgVendorId: this.orgVendorId() }));
  }
}
