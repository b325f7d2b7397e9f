/*
 * Lays out the rows of a VisitorsView and passes their actions on unchanged. Below them comes
 * either the number of visitors without an account or, if there are neither people nor such
 * visitors, a note that nobody came. Both wait until end is undefined, because the count is not
 * final while more can follow or loading has failed.
 */
import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';
import type { StaffAction } from '@features/participants/shared/contact/staff-item';
import { VisitorItemComponent } from './visitor-item.component';
import type { VisitorsView } from './visitors-view';

/** The visitors of an exhibitor's page, and how many more had no account. */
@Component({
  selector: 'kiv-vendor-analytics-lib-vendor-visitor',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [VisitorItemComponent],
  template: `
    @let visitors = view();
    <div class="people">
      @for (visitor of visitors.people.slice(0, limit()); track visitor.orgProfileId) {
        <kiv-vendor-visitor-lib-current-visitor-item [view]="visitor" [now]="visitors.now" (action)="action.emit($event)" />
      }
    </div>
    @if (!visitors.end) {
      @if (visitors.anonymous; as count) {
        <p>
          <ng-container i18n="@@vendor_visitor_lib.visitors.anonymous">{count, plural,
            =1 {1 visitor without an account}
            other {{{ count }} visitors without an account}
          }</ng-container>
        </p>
      } @else if (!visitors.people.length) {
        <p i18n="@@vendor_visitor_lib.visitors.empty">Nobody has looked at this page yet</p>
      }
    }
  `,
  styles: `
    // The photos are as wide as the heading.
    .people {
      display: grid;
      grid-template-columns: repeat(auto-fill, minmax(min(100%, 300px), 1fr));
      gap: 0 var(--mv-4);
      margin-inline: calc(-1 * var(--mv-2));
    }

    p {
      margin-top: var(--mv-2);
      color: var(--mv-muted);
      font: var(--mv-body-s);
    }
  `,
})
export class VisitorListComponent {
  readonly view = input.required<VisitorsView>();
  /**
   * Without a limit, slice runs to the end and shows everyone; with 3 and five people it shows the
   * first three. The count of visitors without an account is not affected.
   */
  readonly limit = input<number>();
  readonly action = output<StaffAction>();
}
