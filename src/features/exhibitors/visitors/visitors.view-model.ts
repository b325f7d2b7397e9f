/*
 * Supplies the visitors of an exhibitor's page from one of two sources, a live list or a paged
 * search, and brings both into a StatusArray so that the rest of the path is the same. Each array
 * is joined with the profiles and the viewer and becomes a VisitorsView. Events go the other way:
 * they run a contact action, open the dialog, or continue the search whose results then arrive
 * through view.
 */
import { inject, Injectable } from '@angular/core';
import type { OrgVendorId } from '@core/ids/org-ids';
import { loadPressed } from '@core/lazy-load/load-pressed';
import { CurrentTimeFacade } from '@core/time/current-time.facade';
import { StatusArray } from '@core/store/status-array';
import { WidgetParams } from '@core/view-model/widget-params';
import type { StaffAction } from '@features/participants/shared/contact/staff-item';
import { ViewerService } from '@features/participants/shared/contact/viewer.service';
import { OrgProfileContactActionService } from '@features/participants/shared/org-profile-contact-action.service';
import { OrgProfileService } from '@repositories/org-profile/org-profile.service';
import { type VendorVisitor, VendorVisitorService } from '@repositories/vendor/vendor-visitor.service';
import { DialogService } from '@ui-kit/dialogs/dialog.service';
import { combineLatest, map, type Observable, of, startWith, switchMap } from 'rxjs';
import { makeVisitorsView, type VisitorsView } from './visitors-view';

/** How many the dialog loads at once. */
const PAGE_SIZE = 100;

export type VisitorsEvent =
  { readonly type: 'PERSON'; readonly action: StaffAction } | { readonly type: 'SHOW_ALL' | 'LOAD_MORE' | 'RETRY' };

/** Who has looked at the page of an exhibitor: with `isAll` in a dialog, otherwise the latest, which are kept up to date. */
@Injectable()
export class VisitorsViewModel {
  private readonly visitors = inject(VendorVisitorService);
  private readonly profiles = inject(OrgProfileService);
  private readonly viewers = inject(ViewerService);
  private readonly time = inject(CurrentTimeFacade);
  private readonly contactActions = inject(OrgProfileContactActionService);
  private readonly dialogs = inject(DialogService);

  readonly params = new WidgetParams<{ readonly orgVendorId: OrgVendorId; readonly isAll?: boolean }>();
  /** Undefined while it loads. */
  readonly view: Observable<VisitorsView | undefined> = this.params.changes.pipe(
    switchMap(({ orgVendorId, isAll }) => {
      // A live list that is missing becomes an empty array with the status ERROR, so it shows as a
      // failure and not as a page without visitors.
      const visitors = isAll
        ? this.search.start({ limit: PAGE_SIZE })
        : this.visitors.currentVisitors(orgVendorId).pipe(map((array) => new StatusArray(array ?? [], array ? 'COMPLETE' : 'ERROR')));
      // Each change of params starts again with undefined, so the visitors of the previous
      // exhibitor do not stay on screen.
      return visitors.pipe(
        switchMap((it) => (it.isStatusInitial ? of(undefined) : this.shown(orgVendorId, it))),
        startWith(undefined),
      );
    }),
  );

  handle(event: VisitorsEvent): void {
    switch (event.type) {
      case 'PERSON':
        return void this.contactActions.handle(event.action);
      case 'SHOW_ALL':
        return void this.openDialog();
      case 'LOAD_MORE':
        // The end of the list can come into sight again while a page is still loading; the check
        // keeps that from asking twice. RETRY goes without it.
        return this.search.isReadingOn ? undefined : this.search.more();
      case 'RETRY':
        return this.search.more();
    }
  }

  private async openDialog(): Promise<void> {
    // The dialog imports this view model, so loading it on demand also avoids a circular import.
    // If no code arrives, nothing opens.
    const code = await loadPressed(() => import('./visitors-dialog.component'));
    if (code) this.dialogs.open(code.VisitorsDialogComponent, { size: 'large', data: this.params.value.orgVendorId });
  }

  /**
   * Starting and continuing both go through here, so they name the same exhibitor and the same
   * 'dialog' key. Needs params to be set.
   */
  private get search() {
    return this.visitors.searchBuilder(this.params.value.orgVendorId, 'dialog');
  }

  private shown({ orgId }: OrgVendorId, { array, status }: StatusArray<VendorVisitor>): Observable<VisitorsView> {
    // Visitors without an account have no profile to load. They stay in the array, where
    // makeVisitorsView counts them.
    const ids = array.flatMap(({ orgProfileId }) => orgProfileId ?? []);
    // People who were loaded before a failure stay in the view, next to the 'FAILED' end.
    const end = status === 'ERROR' ? 'FAILED' : status === 'COMPLETE' ? undefined : 'MORE';
    // Runs again as profiles arrive, which fills in the people still loading, and reads the time
    // afresh on each run.
    return combineLatest([this.profiles.orgProfileProjectionMap(ids, true), this.viewers.viewer(orgId)]).pipe(
      map(([profiles, viewer]) => ({ ...makeVisitorsView(array, profiles, { ...viewer, now: this.time.now }), end })),
    );
  }
}
