import { inject } from '@angular/core';
import { OrgVendorId } from '@core/ids/org-ids';
import { isSameArray } from '@core/values/same-array';
import { ContactService } from '@repositories/contact/contact.service';
import type { GridPage } from '@repositories/grid/grid-page';
import type { OrgProfileSource } from '@repositories/org-profile/org-profile.service';
import { VendorService } from '@repositories/vendor/vendor.service';
import { combineLatest, distinctUntilChanged, map, type Observable, type OperatorFunction, shareReplay, startWith, switchMap } from 'rxjs';

/** A person, with what other records say of them. */
export interface PersonRow {
  readonly person: OrgProfileSource;
  readonly email: string;
  /** The names of the exhibitors that the person works for. */
  readonly vendors: readonly string[];
}

/** Turns the people of a page into its rows, which are completed as the other records arrive. Needs an injection context. */
export function personRows(): OperatorFunction<GridPage<OrgProfileSource> | undefined, GridPage<PersonRow> | undefined> {
  const [contacts, vendors] = [inject(ContactService), inject(VendorService)];
  return (pages) => {
    const page = pages.pipe(shareReplay({ bufferSize: 1, refCount: true }));
    /** The records that the people name. */
    const mapOf = <Id, M>(
      idsOf: (person: OrgProfileSource) => readonly Id[],
      read: (ids: readonly Id[]) => Observable<ReadonlyMap<Id, M>>,
    ) =>
      page.pipe(
        map((it) => [...new Set(it?.rows.flatMap(idsOf))]),
        distinctUntilChanged(isSameArray),
        switchMap(read),
        startWith<ReadonlyMap<Id, M>>(new Map()),
      );
    return combineLatest([
      page,
      mapOf(
        ({ email, accountId }) => (!email && accountId ? [accountId] : []),
        (ids) => contacts.contactMap(ids, true),
      ),
      mapOf(vendorIds, (ids) => vendors.vendorProjectionMap(ids, true)),
    ]).pipe(
      map(([found, contactById, vendorById]) => {
        const row = (person: OrgProfileSource): PersonRow => ({
          person,
          email: person.email ?? contactById.get(person.accountId ?? '')?.email ?? '',
          vendors: vendorIds(person).flatMap((id) => vendorById.get(id)?.name || []),
        });
        return found && { ...found, rows: found.rows.map(row) };
      }),
    );
  };
}

function vendorIds({ orgProfileId, vendors }: OrgProfileSource): readonly OrgVendorId[] {
  return OrgVendorId.addCommonOrgId(orgProfileId.orgId, vendors);
}
