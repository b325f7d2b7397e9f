import { inject, Injectable } from '@angular/core';
import type { OrgVendorId } from '@core/ids/org-ids';
import { CurrentTimeFacade } from '@core/time/current-time.facade';
import { WidgetParams } from '@core/view-model/widget-params';
import type { StaffAction } from '@features/participants/shared/contact/staff-item';
import { ViewerService } from '@features/participants/shared/contact/viewer.service';
import { OrgProfileContactActionService } from '@features/participants/shared/org-profile-contact-action.service';
import { OrgProfileService } from '@repositories/org-profile/org-profile.service';
import { type VendorVisitor, VendorVisitorService } from '@repositories/vendor/vendor-visitor.service';
import { DialogService } from '@ui-kit/dialogs/dialog.service';
import { combineLatest, map, type Observable, of, type OperatorFunction, pipe, startWith, Subject, switchMap } from 'rxjs';
import { makeVisitorsView, type VisitorsView } from './visitors-view';

/** How many the dialog shows. */
const LIMIT = 100;

export type VisitorsEvent = { readonly type: 'PERSON'; readonly action: StaffAction } | { readonly type: 'SHOW_ALL' | 'RETRY' };

/** Who has looked at the page of an exhibitor: with `isAll` in a dialog, otherwise the latest, which are kept up to date. */
@Injectable()
export class VisitorsViewModel {
  private readonly visitors = inject(VendorVisitorService);
  private readonly profiles = inject(OrgProfileService);
  private readonly viewers = inject(ViewerService);
  private readonly time = inject(CurrentTimeFacade);
  private readonly contactActions = inject(OrgProfileContactActionService);
  private readonly dialogs = inject(DialogService);
  private readonly retries = new Subject<void>();

  readonly params = new WidgetParams<{ readonly orgVendorId: OrgVendorId; readonly isAll?: boolean }>();
  readonly view: Observable<VisitorsView | 'LOADING' | 'FAILED'> = this.params.changes.pipe(
    switchMap(({ orgVendorId, isAll }) => {
      if (!isAll) return this.visitors.currentVisitors(orgVendorId).pipe(this.shown(orgVendorId));
      return this.retries.pipe(
        startWith(undefined),
        switchMap(() => this.visitors.visitors(orgVendorId, LIMIT).pipe(this.shown(orgVendorId))),
      );
    }),
  );

  handle(event: VisitorsEvent): void {
    switch (event.type) {
      case 'PERSON':
        return void this.contactActions.handle(event.action);
      case 'SHOW_ALL':
        return void this.openDialog();
      case 'RETRY':
        return this.retries.next();
    }
  }

  private async openDialog(): Promise<void> {
    const { VisitorsDialogComponent } = await import('./visitors-dialog.component');
    this.dialogs.open(VisitorsDialogComponent, { size: 'large', data: this.params.value.orgVendorId });
  }

  private shown({ orgId }: OrgVendorId): OperatorFunction<readonly VendorVisitor[] | undefined, VisitorsView | 'LOADING' | 'FAILED'> {
    return pipe(
      switchMap((visitors) => {
        if (!visitors) return of('FAILED' as const);
        const ids = visitors.flatMap(({ orgProfileId }) => orgProfileId ?? []);
        return combineLatest([this.profiles.orgProfileProjectionMap(ids, true), this.viewers.viewer(orgId)]).pipe(
          map(([profiles, viewer]) => makeVisitorsView(visitors, profiles, { ...viewer, now: this.time.now })),
        );
      }),
      startWith('LOADING' as const),
    );
  }
}
