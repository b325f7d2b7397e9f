import { inject, Injectable } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { isSame } from '@core/forms/merge';
import { RecordForm } from '@core/forms/record-form';
import type { OrgCatalogId, OrgProductId, OrgVendorId } from '@core/ids/org-ids';
import type { Locale } from '@core/locale/locale.api';
import { LocaleService } from '@core/locale/locale.service';
import { FinalCallService } from '@core/requests/final-call.service';
import { refusalWords } from '@core/requests/refusal';
import type { Mutation } from '@core/store/mutation';
import type { Outcome } from '@core/view-model/user-action';
import { WidgetParams } from '@core/view-model/widget-params';
import { OrganizationService } from '@repositories/organization/organization.service';
import { productApi, type ProductFields } from '@repositories/product/product.api';
import { type ProductModel, ProductService, type ProductSource } from '@repositories/product/product.service';
import { type VendorModel, VendorService } from '@repositories/vendor/vendor.service';
import { ErrorNotificationService } from '@ui-kit/error-notification/error-notification.service';
import {
  combineLatest,
  distinctUntilChanged,
  filter,
  fromEvent,
  map,
  type Observable,
  of,
  shareReplay,
  Subject,
  switchMap,
  take,
  tap,
} from 'rxjs';
import type { ProductFormMode } from './form-edit-product-lib-route.service';
import { productFields } from './product-fields';

const packageFull = $localize`:@@edit_product_lib.package_full:Your package has no room for another product. Delete one first, or ask the organisers for a larger package.`;
const tooMuch = $localize`:@@edit_product_lib.over_limit:This is more than your package allows. Take something away, or ask the organisers for a larger package.`;

export interface ProductFormView {
  readonly orgCatalogId: OrgCatalogId;
  /** The languages in which the texts are edited, the main one first. */
  readonly locales: readonly Locale[];
  /** The user is an organiser, whom no package limits. */
  readonly isOrganizer: boolean;
  /** Whoever edits a product decides whether it is marked as new. Otherwise its age does. */
  readonly hasNewMark: boolean;
  /** Those who can be contact persons: the staff of the chosen exhibitors, and who is one already. */
  readonly staffFrom: readonly string[];
  /** Those of the exhibitor, whose package limits their number. Undefined for organisers, who may choose all. */
  readonly allowedMarks?: readonly string[];
}

/** The form was closed and nothing saved. */
export interface ProductFormEvent {
  readonly type: 'DISCARD';
}

@Injectable()
export class ProductFormViewModel {
  private readonly products = inject(ProductService);
  private readonly vendors = inject(VendorService);
  private readonly organizations = inject(OrganizationService);
  private readonly errors = inject(ErrorNotificationService);
  private readonly userLocale = inject(LocaleService).locale;

  readonly params = new WidgetParams<ProductFormMode>();
  readonly form = new RecordForm<ProductSource, ProductFields, typeof productFields>(productFields);
  private readonly finalCalls = inject(FinalCallService);
  private readonly failures = new Subject<void>();
  /** The last form for a new product. It also gets one that comes late for a closed form, so that form may not delete it. */
  private static last?: ProductFormViewModel;
  /** Created for this form, and never saved. */
  private unsaved?: OrgProductId;
  /** The product could not be created. The user knows already. */
  readonly failed: Observable<void> = this.failures;

  /** A new product is created before its form shows: the backend knows how many pictures, videos and files it may have. */
  private readonly id = this.params.changes.pipe(
    switchMap((mode) => (mode.type === 'EDIT' ? of(mode.orgProductId) : this.create(mode))),
    shareReplay(1),
  );
  /** As it is now. */
  private readonly product = this.id.pipe(
    switchMap((id) => this.products.productSource(id, true)),
    filter((product): product is ProductSource => !!product && !product.isSpecialNetwork()),
    shareReplay({ bufferSize: 1, refCount: true }),
  );
  /** Once the form is filled, it stays, whatever becomes of the product. */
  private readonly isThere = this.product.pipe(
    tap((product) => product.isNormal() && this.form.follow(product)),
    map(() => !!this.form.source),
  );
  private readonly chosenVendors = this.form.edits.pipe(
    map(() => this.form.values.vendors),
    distinctUntilChanged<ReadonlySet<OrgVendorId>>(isSame),
    switchMap((vendors) => this.vendors.vendorModelArray([...(vendors ?? [])], true)),
    filter((vendors): vendors is readonly VendorModel[] => vendors.every((it) => !!it)),
  );

  /** Null if the product does not exist, or the user may not change it. */
  readonly view: Observable<ProductFormView | null> = combineLatest([
    this.params.changes,
    this.id.pipe(switchMap(({ orgId }) => this.organizations.organizationModel(orgId, true))),
    this.id,
    this.isThere,
    this.chosenVendors,
  ]).pipe(
    filter(([, org]) => !!org),
    map(([mode, org, { orgCatalogId }, isThere, vendors]): ProductFormView | null => {
      if (!isThere) return null;
      const isOrganizer = org!.iAmAdmin;
      const own = vendors.filter((it) =>
        mode.type !== 'ADMIN_CREATE' && mode.orgVendorId ? it.orgVendorId === mode.orgVendorId : it.iAmAdmin,
      );
      return {
        orgCatalogId,
        locales: org!.locales.length ? org!.locales : [this.userLocale],
        isOrganizer,
        hasNewMark: org!.products.newCutoff === 'MANUAL',
        staffFrom: [...new Set([...this.form.stored.staff, ...vendors.flatMap(({ staff }) => staff)])],
        allowedMarks: isOrganizer ? undefined : own.flatMap(({ marks }) => marks),
      };
    }),
  );

  constructor() {
    // A page that is `persisted` can come back, with this form in it.
    fromEvent<PageTransitionEvent>(window, 'pagehide')
      .pipe(takeUntilDestroyed())
      .subscribe(({ persisted }) => persisted || this.forget());
  }

  handle(event: ProductFormEvent): void {
    switch (event.type) {
      case 'DISCARD':
        if (this.params.value.type === 'EDIT') return;
        this.id.pipe(take(1)).subscribe((id) => {
          if (ProductFormViewModel.last === this) void this.errors.follow(this.products.remove(id));
        });
    }
  }

  save(): Observable<Outcome> {
    this.unsaved = undefined;
    return this.form
      .save((changes) => (Object.keys(changes).length ? this.products.update(this.form.source!.orgProductId, changes) : of(undefined)))
      .pipe(map((end) => (isOverLimit(end) ? tooMuch : end)));
  }

  remove(): Observable<Outcome> {
    return this.id.pipe(
      take(1),
      switchMap((id) => this.products.remove(id)),
    );
  }

  /** A product without a name would take a place of the exhibitor's package. */
  private forget(): void {
    if (!this.unsaved) return;
    const { orgId, catalogId, productId } = this.unsaved;
    this.finalCalls.post(productApi.remove, { orgId, catalogId, productId });
  }

  private create(mode: Exclude<ProductFormMode, { readonly type: 'EDIT' }>): Observable<OrgProductId> {
    ProductFormViewModel.last = this;
    const creation: Observable<Mutation<ProductModel>> =
      mode.type === 'ADMIN_CREATE'
        ? this.products.adminCreate(mode.orgCatalogId)
        : this.products.vendorCreate(mode.productPerk, mode.orgVendorId);
    void this.errors.follow(creation, (refusal) => (isOverLimit(refusal) ? packageFull : refusalWords(refusal)));
    creation.subscribe(({ status }) => status === 'ERROR' && this.failures.next());
    return creation.pipe(
      filter((it) => it.status === 'SUCCESS'),
      map(({ model }) => (this.unsaved = model.orgProductId)),
    );
  }
}

function isOverLimit(end: Outcome): boolean {
  return typeof end === 'object' && 'reason' in end && !!end.reason?.endsWith('.LIMIT');
}
