import { inject, Injectable } from '@angular/core';
import type { OrgVendorId } from '@core/ids/org-ids';
import { numberText } from '@core/locale/number-text';
import { VendorService } from '@repositories/vendor/vendor.service';
import { map } from 'rxjs';
import { refusedChange } from '../../card/refused-change';
import { BulkChanges } from '../../table/bulk-changes';

/** Publishes many exhibitors, such as those that were imported. */
@Injectable({ providedIn: 'root' })
export class PublicationService extends BulkChanges<OrgVendorId> {
  private readonly vendors = inject(VendorService);

  constructor() {
    super('publication');
  }

  /** Asks first. Resolves to those for which it has failed, which the user is told; undefined if the user does not want it. */
  publish(ids: readonly OrgVendorId[]): Promise<readonly OrgVendorId[] | undefined> {
    const count = ids.length;
    return this.run(ids, {
      question: {
        title:
          count === 1
            ? $localize`:@@org_admin.vendors.publish.title_one:Publish one exhibitor?`
            : $localize`:@@org_admin.vendors.publish.title:Publish ${numberText(count)}:count: exhibitors?`,
        text: $localize`:@@org_admin.vendors.publish.text:Participants will see them at once.`,
        ok: $localize`:@@org_admin.vendors.publish:Publish`,
      },
      change: (id) => this.vendors.updateAsOrganiser(id, { isPublished: true }),
      done: (done, count) => $localize`:@@org_admin.vendors.publish.done:Published: ${done}:done: of ${count}:count:`,
      failed: (failed, count) => $localize`:@@org_admin.vendors.publish.failed:Not published: ${failed}:failed: of ${count}:count:`,
      refused: refusedChange,
      unsure: (name) =>
        $localize`:@@org_admin.vendors.publish.unsure:We could not confirm whether ${name}:name: was published. Please check the table.`,
    });
  }

  protected namesOf(ids: readonly OrgVendorId[]) {
    return this.vendors.vendorProjectionArray(ids, false).pipe(map((vendors) => vendors.flatMap((it) => it?.name || [])));
  }
}
