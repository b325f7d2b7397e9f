import { inject } from '@angular/core';
import { type OrgCatalogId, type OrgEventId, OrgProductId, OrgProfileId, OrgVendorId } from '@core/ids/org-ids';
import { FilteredLectureProgramDataService } from '@features/programme/shared/data/filtered-lecture-program-data.service';
import { lectureTypes } from '@features/programme/shared/lecture-type/lecture-type';
import { isWaitingState } from '@features/programme/shared/participation/lecture-enrollment-view';
import { EnrollmentState } from '@repositories/enrollment/enrollment.api';
import { EventState } from '@repositories/event/event-readers';
import { FavoriteService } from '@repositories/favorite/favorite.service';
import { OrgProfileService } from '@repositories/org-profile/org-profile.service';
import { byPersonSortKey } from '@repositories/org-profile/person';
import { Course } from '@repositories/organization/course';
import { OrganizationService } from '@repositories/organization/organization.service';
import { VendorRole } from '@repositories/organization/vendor-role';
import { ProductService } from '@repositories/product/product.service';
import { VendorService } from '@repositories/vendor/vendor.service';
import { combineLatest, map, type Observable, of, switchMap } from 'rxjs';

export interface FavoriteView {
  /** Unique among all kinds of favourites. */
  readonly key: string;
  readonly name: string;
  readonly text: string;
  readonly picture:
    | { readonly type: 'PERSON'; readonly photo: string }
    | { readonly type: 'LOGO' | 'PRODUCT'; readonly photo?: string }
    | { readonly type: 'DAY'; readonly weekday: string; readonly dayOfMonth: number };
  readonly event: FavoriteEvent;
}

export type FavoriteEvent =
  | { readonly type: 'PROFILE_CLICK'; readonly orgProfileId: OrgProfileId }
  | { readonly type: 'VENDOR_CLICK'; readonly orgVendorId: OrgVendorId; readonly vendorRole: VendorRole }
  | { readonly type: 'PRODUCT_CLICK'; readonly orgProductId: OrgProductId }
  | { readonly type: 'LECTURE_CLICK'; readonly orgEventId: OrgEventId };

const waiting = $localize`:@@lecture_participant_lib.status.waiting:On waitlist`;

type FavoriteSource = (orgId: string) => Observable<readonly FavoriteView[]>;

/** What the user has kept in an event, one source for each kind, in display order. Needs an injection context. */
export function favoriteSources(): readonly FavoriteSource[] {
  return [people(), sessions(), exhibitors(), products()];
}

function people(): FavoriteSource {
  const [favorites, profiles] = [inject(FavoriteService), inject(OrgProfileService)];
  return (orgId) =>
    favorites.profiles(orgId).pipe(
      map(([profileIds]) => profileIds.toArray().map((profileId) => OrgProfileId.make(orgId, profileId))),
      switchMap((ids) => profiles.orgProfileProjectionArray(ids, true)),
      map((people) =>
        people
          .flatMap((person) => (person?.isNormal() ? person : []))
          .sort(byPersonSortKey)
          .map(({ orgProfileId, fullName, companyName, photo }) => ({
            key: `${orgProfileId}`,
            name: fullName,
            text: companyName,
            picture: { type: 'PERSON', photo },
            event: { type: 'PROFILE_CLICK', orgProfileId },
          })),
      ),
    );
}

/** The sessions in which the user has a seat or waits for one, and that take place; those that are over come last. */
function sessions(): FavoriteSource {
  const programs = inject(FilteredLectureProgramDataService);
  return (orgId) =>
    programs.of(orgId).allProgramData.pipe(
      map(({ program, today }) => {
        const own = program.array.filter(
          ({ enrollment, lecture }) =>
            enrollment && enrollment.state !== EnrollmentState.NONE && lecture.eventState !== EventState.CANCELED,
        );
        const inOrder = [...own.filter(({ isInFuture }) => isInFuture), ...own.filter(({ isInFuture }) => !isInFuture)];
        return inOrder.map(({ lecture: { orgEventId, name, period, course }, enrollment, clock, room }) => {
          const day = clock.dayOf(period);
          const time = day.year === today.year ? clock.time(period.start) : clock.dateAndTime(period.start);
          // Nobody has to come to the hall from which a session is streamed.
          const place = course === Course.ONLINE ? lectureTypes.ONLINE.label : room?.name;
          const isWaiting = !!enrollment && isWaitingState(enrollment.state);
          return {
            key: `${orgEventId}`,
            name,
            text: [isWaiting && waiting, clock.named(time, period.start), place].filter(Boolean).join(' · '),
            picture: { type: 'DAY', weekday: clock.part('weekday', period.start), dayOfMonth: day.day },
            event: { type: 'LECTURE_CLICK', orgEventId },
          };
        });
      }),
    );
}

function exhibitors(): FavoriteSource {
  const [favorites, vendors] = [inject(FavoriteService), inject(VendorService)];
  return (orgId) =>
    favorites.vendors(orgId).pipe(
      switchMap(([vendorIds]) => vendors.vendorProjectionArray(OrgVendorId.addCommonOrgId(orgId, vendorIds.toArray()), true)),
      map((found) =>
        found
          .flatMap((vendor) => (vendor?.isNormal() ? vendor : []))
          .sort((a, b) => a.name.localeCompare(b.name))
          .map(({ orgVendorId, name, subtitle, photo, sponsor }) => ({
            key: `${orgVendorId}`,
            name,
            text: subtitle,
            picture: { type: 'LOGO', photo },
            event: { type: 'VENDOR_CLICK', orgVendorId, vendorRole: sponsor ? VendorRole.SPONSOR : VendorRole.EXHIBITOR },
          })),
      ),
    );
}

/** Those of all catalogues. */
function products(): FavoriteSource {
  const [favorites, organizations, products] = [inject(FavoriteService), inject(OrganizationService), inject(ProductService)];
  const idsIn = (orgCatalogId: OrgCatalogId) =>
    favorites
      .products(orgCatalogId)
      .pipe(map(([ids]) => ids.toArray().map((productId) => OrgProductId.make(orgCatalogId.orgId, orgCatalogId.catalogId, productId))));
  return (orgId) =>
    organizations.organizationModel(orgId, true).pipe(
      map((organization) => (organization?.isNormal() ? organization.products.catalogs : [])),
      switchMap((catalogs) => (catalogs.length ? combineLatest(catalogs.map(({ orgCatalogId }) => idsIn(orgCatalogId))) : of([]))),
      switchMap((ids) => products.productModelArray(ids.flat(), true)),
      map((found) =>
        found
          .flatMap((product) => (product?.isNormal() ? product : []))
          .sort((a, b) => a.name.localeCompare(b.name))
          .map(({ orgProductId, name, subtitle, photo }) => ({
            key: `${orgProductId}`,
            name,
            text: subtitle,
            picture: { type: 'PRODUCT', photo },
            event: { type: 'PRODUCT_CLICK', orgProductId },
          })),
      ),
    );
}
