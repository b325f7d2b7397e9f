/*
 * Shows all visitors of an exhibitor and loads further ones as the user nears the end of the list.
 * While more can follow, the template puts a placeholder row after the people, and an
 * IntersectionObserver on that row sends LOAD_MORE. After a failure a retry button takes the place
 * of the row, so nothing loads again until the user asks for it.
 */
import { afterRenderEffect, ChangeDetectionStrategy, Component, ElementRef, inject, viewChild } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { MAT_DIALOG_DATA, MatDialogRef } from '@angular/material/dialog';
import type { OrgVendorId } from '@core/ids/org-ids';
import type { StaffAction } from '@features/participants/shared/contact/staff-item';
import { DialogComponent } from '@ui-kit/dialogs/dialog.component';
import { LoadErrorComponent } from '@ui-kit/list-states/load-error.component';
import { PersonComponent } from '@ui-kit/people/person.component';
import { VisitorListComponent } from './visitor-list.component';
import { VisitorsViewModel } from './visitors.view-model';

@Component({
  selector: 'kiv-vendor-analytics-lib-vendor-visitor-dialog',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [DialogComponent, LoadErrorComponent, PersonComponent, VisitorListComponent],
  providers: [VisitorsViewModel],
  template: `
    <mv-dialog i18n-heading="@@vendor_analytics_lib.visitor_dialog.title" heading="Profile visitors">
      @if (view(); as visitors) {
        <kiv-vendor-analytics-lib-vendor-visitor [view]="visitors" (action)="open($event)" />
        @if (visitors.end === 'FAILED') {
          <mv-load-error (retry)="viewModel.handle({ type: 'RETRY' })">
            <ng-container i18n="@@vendor_analytics_lib.visitor_dialog.failed">The visitors could not be loaded.</ng-container>
          </mv-load-error>
        } @else if (visitors.end) {
          <mv-person #more />
        }
      } @else {
        <mv-person />
      }
    </mv-dialog>
  `,
})
export class VisitorsDialogComponent {
  private readonly dialog = inject(MatDialogRef);
  protected readonly viewModel = inject(VisitorsViewModel);
  protected readonly view = toSignal(this.viewModel.view);

  /**
   * Found only while end is 'MORE', as the template draws the row in no other case.
   */
  private readonly more = viewChild('more', { read: ElementRef<HTMLElement> });

  constructor() {
    // The dialog has a view model of its own, and isAll makes it start the paged search.
    this.viewModel.params.set({ orgVendorId: inject<OrgVendorId>(MAT_DIALOG_DATA), isAll: true });
    afterRenderEffect((onCleanup) => {
      // Reading the view runs this effect again after each change. A new observer reports at once
      // whether its target is visible, whereas the old one would stay silent about a row that
      // never left the screen, and loading would stop.
      this.view(); // a short page leaves the end of the list in sight
      const more = this.more()?.nativeElement;
      if (!more) return;
      const observer = new IntersectionObserver(
        (seen) => seen.some((it) => it.isIntersecting) && this.viewModel.handle({ type: 'LOAD_MORE' }),
      );
      observer.observe(more);
      // Runs before the next pass and on destruction, so there is at most one observer at a time.
      onCleanup(() => observer.disconnect());
    });
  }

  /**
   * Closes the dialog first, so that it does not cover whatever the action opens.
   */
  protected open(action: StaffAction): void {
    this.dialog.close();
    this.viewModel.handle({ type: 'PERSON', action });
  }
}
