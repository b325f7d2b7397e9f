/*
 * Loads the people, places, catalogues, marks, crafts and products of an exhibitor and joins them
 * into one stream. What hangs on ids in the exhibitor itself goes through ofVendor, which reads
 * again only when those ids change; the rest is read by the id of the exhibitor or its
 * organisation. The caller passes in the stream of the exhibitor, so this service never loads it.
 * The formats for countries, links and pictures are made once, for the function that builds the
 * view.
 */
import { inject, Injectable } from '@angular/core';
import { ImageUrlService } from '@core/config/image-url.service';
import { OrgCraftId, OrgProfileId, type OrgVendorId } from '@core/ids/org-ids';
import { ExternalLinkService } from '@core/links/external-link.service';
import { LocaleService } from '@core/locale/locale.service';
import { LoginService } from '@core/session/login.service';
import type { EntityModel } from '@core/store/model';
import { countryName } from '@core/values/country';
import { isSameArray } from '@core/values/same-array';
import { CatalogService } from '@repositories/catalog/catalog.service';
import { ContactService } from '@repositories/contact/contact.service';
import { ParticipantsService } from '@repositories/contact/participants.service';
import { CraftConfigService } from '@repositories/craft-config/craft-config.service';
import { MapFeatureQueryService } from '@repositories/map/map-feature.service';
import { MarkConfigService } from '@repositories/mark-config/mark-config.service';
import { OrgProfileService } from '@repositories/org-profile/org-profile.service';
import { ProductService } from '@repositories/product/product.service';
import type { VendorModel } from '@repositories/vendor/vendor.service';
import { combineLatest, distinctUntilChanged, map, type Observable, of, switchMap, tap } from 'rxjs';
import type { VendorDisplayFormats, VendorDisplayInput } from './make-vendor-display-view';

/**
 * The share of the view's input that is loaded here. The caller has to add the other fields before
 * a view can be made.
 */
type VendorContent = Pick<
  VendorDisplayInput,
  'staff' | 'accounts' | 'participants' | 'places' | 'catalogs' | 'markLabels' | 'crafts' | 'products'
>;

/** What an exhibitor consists of, on its page and where it is edited. */
@Injectable({ providedIn: 'root' })
export class VendorContentService {
  private readonly profiles = inject(OrgProfileService);
  private readonly contacts = inject(ContactService);
  private readonly participants = inject(ParticipantsService);
  private readonly login = inject(LoginService);
  private readonly mapFeatures = inject(MapFeatureQueryService);
  private readonly catalogs = inject(CatalogService);
  private readonly markConfigs = inject(MarkConfigService);
  private readonly craftConfigs = inject(CraftConfigService);
  private readonly products = inject(ProductService);

  /**
   * Has to run while the service is being constructed, because makeFormats calls inject.
   */
  readonly formats = this.makeFormats();

  /** `vendor` emits the exhibitor and its changes. */
  content(orgVendorId: OrgVendorId, vendor: Observable<VendorModel>): Observable<VendorContent> {
    const { orgId } = orgVendorId;
    // Nothing is emitted until every source has emitted once, so a source that does not apply must
    // still give a value, as the empty map of participants does. Whether the user is logged in is
    // read when content is called, not on later changes. Products load page by page: each PARTIAL
    // result asks for more, until the status is another one.
    return combineLatest({
      staff: ofVendor(
        vendor,
        ({ staff }) => staff,
        (staff) => this.profiles.orgProfileModelArray(OrgProfileId.addCommonOrgId(orgId, staff), true),
      ),
      // Only those who may edit the exhibitor get the ids.
      accounts: ofVendor(
        vendor,
        ({ admins, staffPending }) => [...admins, ...staffPending],
        (accountIds) => this.contacts.contactMap(accountIds, true),
      ),
      // Who has come by an edit link cannot find them.
      participants: this.login.isLoggedIn()
        ? ofVendor(
            vendor,
            ({ staffPending }) => staffPending,
            (accountIds) => this.participants.participants(orgId, accountIds),
          )
        : of(new Map()),
      places: this.mapFeatures.ofVendor(orgVendorId),
      catalogs: this.catalogs.list(orgId, true).pipe(map(({ array }) => array)),
      markLabels: this.markConfigs.markLabels(orgId),
      crafts: ofVendor(
        vendor,
        ({ crafts }) => crafts.map((it) => OrgCraftId.make(orgId, it.vendorRoleId, it.craftConfigId)),
        (ids) => this.craftConfigs.craftConfigArray(ids, true),
      ).pipe(map((crafts) => crafts.filter(isNormal))),
      products: this.products
        .listVendor(orgVendorId, true)
        .pipe(tap(({ status }) => status === 'PARTIAL' && this.products.listVendorMore(orgVendorId))),
    });
  }

  private makeFormats(): VendorDisplayFormats {
    // The language is read once here, so country names keep it for as long as the service lives.
    const [images, links, locale] = [inject(ImageUrlService), inject(ExternalLinkService), inject(LocaleService).acceptLanguage()];
    return {
      country: (country) => countryName(country, locale),
      link: (link) => links.addressOf(link),
      resized: (image, width) => images.resized(image, width),
    };
  }
}

/** What belongs to ids that the exhibitor has. It is read again only when they change. */
export function ofVendor<Id, T>(
  vendor: Observable<VendorModel>,
  idsOf: (vendor: VendorModel) => readonly Id[],
  read: (ids: readonly Id[]) => Observable<T>,
): Observable<T> {
  // idsOf may build a new array for each emission, as the one for accounts does, so comparing
  // references would read again at every change of the exhibitor. If only its name changes, the
  // ids stay the same and the running read goes on. When they do change, switchMap drops the read
  // for the old ids.
  return vendor.pipe(map(idsOf), distinctUntilChanged<readonly Id[]>(isSameArray), switchMap(read));
}

/**
 * As a type guard it also removes undefined from the element type when it is passed to filter.
 */
export function isNormal<M extends Pick<EntityModel, 'isNormal'>>(model: M | undefined): model is M {
  return !!model?.isNormal();
}
