import { inject } from '@angular/core';
import { OrgAccountId, OrgVendorId } from '@core/ids/org-ids';
import { known } from '@core/store/absence';
import { isSameArray } from '@core/values/same-array';
import { OrgContactService } from '@repositories/contact/org-contact.service';
import type { GridPage } from '@repositories/grid/grid-page';
import type { OrgProfileSource } from '@repositories/org-profile/org-profile.service';
import { VendorService } from '@repositories/vendor/vendor.service';
import { combineLatest, distinctUntilChanged, map, type Observable, type OperatorFunction, shareReplay, startWith, switchMap } from 'rxjs';
import { namesOf } from '../../table/row-records';

/** A person, with what other records say of them; undefined while that is not known. */
export interface PersonRow {
  readonly person: OrgProfileSource;
  readonly email: string | undefined;
  /** The names of the exhibitors that the person works for. */
  readonly vendors: readonly string[] | undefined;
}

/** Turns the people of a page into its rows, which are completed as the other records arrive. Needs an injection context. */
export function personRows(): OperatorFunction<GridPage<OrgProfileSource> | undefined, GridPage<PersonRow> | undefined> {
  const [contacts, vendors] = [inject(OrgContactService), inject(VendorService)];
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
        (person) => [accountWithEmail(person) ?? []].flat(),
        (ids) => contacts.orgContactMap(ids, true),
      ),
      mapOf(vendorIds, (ids) => vendors.vendorProjectionMap(ids, true)),
    ]).pipe(
      map(([found, contactById, vendorById]) => {
        const row = (person: OrgProfileSource): PersonRow => {
          const account = accountWithEmail(person);
          const contact = account && known(contactById.get(account));
          return {
            person,
            email: account ? contact && (contact.email ?? '') : (person.email ?? ''),
            vendors: namesOf(vendorIds(person), vendorById, (it) => it.name),
          };
        };
        return found && { ...found, rows: found.rows.map(row) };
      }),
    );
  };
}

/** The account whose record has the e-mail address, if that of the person has none. */
export function accountWithEmail({ orgProfileId, accountId, email }: OrgProfileSource): OrgAccountId | undefined {
  return accountId && !email ? OrgAccountId.make(orgProfileId.orgId, accountId) : undefined;
}

function vendorIds({ orgProfileId, vendors }: OrgProfileSource): readonly OrgVendorId[] {
  return OrgVendorId.addCommonOrgId(orgProfileId.orgId, vendors);
}
