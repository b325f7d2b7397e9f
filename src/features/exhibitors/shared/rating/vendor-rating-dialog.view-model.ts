import { inject, Injectable } from '@angular/core';
import { MatDialogRef } from '@angular/material/dialog';
import type { OrgVendorId } from '@core/ids/org-ids';
import { refusalWords } from '@core/requests/refusal';
import { type Absence, absenceOf } from '@core/store/absence';
import { UserAction, type ActionState } from '@core/view-model/user-action';
import { WidgetParams } from '@core/view-model/widget-params';
import { CreditService } from '@repositories/credit/credit.service';
import { OrganizationService } from '@repositories/organization/organization.service';
import { VendorService } from '@repositories/vendor/vendor.service';
import { combineLatest, map, type Observable, startWith, switchMap } from 'rxjs';
import { makeVendorRatingView, type VendorRatingView } from './vendor-rating-view';

export interface VendorRatingDialogView {
  readonly rating?: VendorRatingView;
  /** Why the exhibitor is not shown. */
  readonly absence?: Absence;
  readonly hasFailed: boolean;
  readonly saving: ActionState;
}

/** The score is the part of the limit that the exhibitor gets, from 0 to 1. */
export type VendorRatingEvent = { readonly type: 'SUBMIT'; readonly score: number } | { readonly type: 'RETRY' };

@Injectable()
export class VendorRatingDialogViewModel {
  private readonly organizations = inject(OrganizationService);
  private readonly vendors = inject(VendorService);
  private readonly credits = inject(CreditService);
  private readonly dialog = inject(MatDialogRef);
  private readonly saving = new UserAction();

  readonly params = new WidgetParams<{ readonly orgVendorId: OrgVendorId }>();
  readonly view: Observable<VendorRatingDialogView> = combineLatest([
    this.params.changes.pipe(
      switchMap(({ orgVendorId }) =>
        combineLatest([
          this.organizations.organizationModel(orgVendorId.orgId, true),
          this.vendors.vendorModel(orgVendorId, true),
          this.credits.creditModel(orgVendorId.orgId, true),
        ]),
      ),
      startWith([]),
    ),
    this.saving.state,
  ]).pipe(
    map(([[organization, vendor, credit], saving]) => ({
      absence: vendor?.isNormal() ? undefined : absenceOf(vendor),
      rating:
        organization?.isNormal() && vendor?.isNormal() && credit?.isNormal()
          ? makeVendorRatingView(vendor, organization, credit)
          : undefined,
      hasFailed: [organization, vendor, credit].some((it) => it && !it.isNormal()),
      saving,
    })),
  );

  handle(event: VendorRatingEvent): void {
    const { orgVendorId } = this.params.value;
    switch (event.type) {
      case 'SUBMIT':
        return this.saving.run(() => this.vendors.setRating(orgVendorId, event.score), {
          done: () => this.dialog.close(),
          refused: (refusal) => {
            if (!refusal.reason?.endsWith('.LIMIT')) return refusalWords(refusal);
            this.credits.reload([orgVendorId.orgId]);
            return $localize`:@@rating_lib.vendor_rating_dialog.used_up:You no longer have that much credit: you have given some of it elsewhere.`;
          },
        });
      case 'RETRY':
        this.vendors.reload([orgVendorId]);
        return this.credits.reload([orgVendorId.orgId]);
    }
  }
}
