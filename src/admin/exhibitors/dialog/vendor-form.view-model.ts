import { inject, Injectable } from '@angular/core';
import { OrgVendorId } from '@core/ids/org-ids';
import { HttpApiCallService } from '@core/requests/http-api-call.service';
import { type Absence, absenceOf } from '@core/store/absence';
import type { Mutation } from '@core/store/entity-store';
import { type Outcome, refusalText } from '@core/view-model/user-action';
import { WidgetParams } from '@core/view-model/widget-params';
import { OrganizationService } from '@repositories/organization/organization.service';
import { spotApi } from '@repositories/spot/spot.api';
import { PerkService } from '@repositories/vendor/perk.service';
import type { VendorCreation, VendorUpdate } from '@repositories/vendor/vendor.api';
import { type VendorProjection, VendorService, type VendorSource } from '@repositories/vendor/vendor.service';
import type { SelectOption } from '@ui-kit/controls/paged-select/option-source';
import { combineLatest, first, map, type Observable, of, scan, startWith, switchMap, takeLast } from 'rxjs';
import { refusedChange } from '../../card/refused-change';
import type { EventSource } from '../../frame/console-page';

export interface VendorFormParams {
  readonly orgId: string;
  /** Absent for a new exhibitor. */
  readonly orgVendorId?: OrgVendorId;
}

export type VendorFormView =
  | { readonly absence: Absence }
  | {
      readonly absence?: undefined;
      readonly event: EventSource;
      /** As it is stored; absent for a new exhibitor. */
      readonly vendor?: VendorSource;
      readonly perks: readonly SelectOption<string>[];
      /** The names of its networking tables. */
      readonly tables: readonly string[];
    };

@Injectable()
export class VendorFormViewModel {
  private readonly http = inject(HttpApiCallService);
  private readonly organizations = inject(OrganizationService);
  private readonly perks = inject(PerkService);
  private readonly vendors = inject(VendorService);

  readonly params = new WidgetParams<VendorFormParams>();
  /** The exhibitor, once something of it was saved. */
  saved?: OrgVendorId;

  readonly view: Observable<VendorFormView> = this.params.changes.pipe(
    switchMap(({ orgId, orgVendorId }) =>
      combineLatest([
        this.organizations.organizationSource(orgId, true),
        this.perks.list(orgId, true),
        orgVendorId ? this.vendors.vendorSource(orgVendorId, true) : of(undefined),
        orgVendorId ? this.tables(orgVendorId) : of([]),
      ]).pipe(
        map(([event, perks, vendor, tables]): VendorFormView => {
          if (!event?.isNormal()) return { absence: absenceOf(event) };
          if (orgVendorId && !vendor?.isNormal()) return { absence: absenceOf(vendor) };
          return { event, vendor, perks: perks.array.map((perk) => ({ id: perk.getId().perkId, label: perk.name })), tables };
        }),
        // When the exhibitor is deleted meanwhile, what was typed stays on the screen.
        scan((shown, next) => (next.absence && !shown.absence ? shown : next)),
      ),
    ),
  );

  create(fields: VendorCreation): Observable<Outcome> {
    return this.follow(this.vendors.create({ orgId: this.params.value.orgId, ...fields }));
  }

  update(changes: VendorUpdate): Observable<Outcome> {
    const id = this.params.value.orgVendorId!;
    if (!Object.keys(changes).length) return of(undefined);
    return this.follow(this.vendors.update(id, changes));
  }

  remove(): Observable<Outcome> {
    return this.vendors.remove(this.params.value.orgVendorId!);
  }

  retry(): void {
    const { orgId, orgVendorId } = this.params.value;
    this.organizations.reload([orgId]);
    if (orgVendorId) this.vendors.reload([orgVendorId]);
  }

  private follow(change: Observable<Mutation<VendorProjection>>): Observable<Outcome> {
    return change.pipe(
      takeLast(1),
      switchMap((end) => {
        if (end.status === 'SUCCESS') this.saved = end.model.orgVendorId;
        const holder = end.status === 'ERROR' && end.reason?.endsWith('.CONFLICT') ? end.extra?.vendorId : undefined;
        return holder ? this.takenBy(`${holder}`) : of(refusalText(end, refusedChange));
      }),
    );
  }

  private takenBy(vendorId: string): Observable<string> {
    return this.vendors.vendorProjection(OrgVendorId.make(this.params.value.orgId, vendorId), true).pipe(
      first((vendor) => !!vendor),
      map((vendor) => $localize`:@@org_admin.vendor_form.ext_id_taken:${vendor!.name}:exhibitor: has this external ID already.`),
    );
  }

  private tables({ orgId, vendorId }: OrgVendorId): Observable<readonly string[]> {
    return this.http.post(spotApi.owned, { orgId, vendorId, profileId: null }).pipe(
      map((reply) => (reply.success ? reply.models.filter(({ owners }) => owners?.some((it) => it.isVip)) : [])),
      map((spots) => spots.map(({ name = '' }) => name)),
      startWith([]),
    );
  }
}
