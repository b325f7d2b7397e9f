/*
 * Publishes a list of exhibitors by handing the inherited `run` a question, the change for a
 * single id and the messages for each outcome. The records at hand shape the question: a single
 * exhibitor is named, several are counted, and missing categories are pointed out. As a root
 * service it has one instance, which outlives the page that started a publication.
 */
import { inject, Injectable } from '@angular/core';
import type { OrgVendorId } from '@core/ids/org-ids';
import { numberText } from '@core/locale/number-text';
import { VendorService } from '@repositories/vendor/vendor.service';
import { map } from 'rxjs';
import { refusedChange } from '../../card/refused-change';
import type { EventSource } from '../../frame/console-page';
import { BulkChanges } from '../../table/bulk-changes';

/** Publishes many exhibitors, such as those that were imported. */
@Injectable({ providedIn: 'root' })
export class PublicationService extends BulkChanges<OrgVendorId> {
  private readonly vendors = inject(VendorService);

  constructor() {
    super('publication');
  }

  /**
   * Asks first, about those of the `selected` ones that are not published yet. Resolves to those for which it has failed, which the user is
   * told; undefined if the user does not want it.
   */
  publish(
    ids: readonly OrgVendorId[],
    selected: number,
    { isVendorSponsorCombined }: EventSource,
  ): Promise<readonly OrgVendorId[] | undefined> {
    // Stays parallel to `ids`, so `vendors[0]` below belongs to the first id. An entry may be
    // undefined, hence the optional chaining.
    const vendors = ids.map((id) => this.vendors.now(id));
    // A record that is not at hand counts as one without a category. In the combined mode
    // categories are not asked for, so the count is 0 and the plain text appears.
    const stray = isVendorSponsorCombined ? 0 : vendors.filter((it) => !it?.roles.size()).length;
    return this.run(ids, {
      question: {
        title:
          ids.length === 1
            ? $localize`:@@org_admin.vendors.publish.title_one:Publish ${vendors[0]?.name}:name:?`
            : $localize`:@@org_admin.vendors.publish.title:Publish ${numberText(ids.length)}:count: exhibitors?`,
        text: [
          stray
            ? $localize`:@@org_admin.vendors.publish.no_category:Participants find exhibitors by their categories. Still without one: ${numberText(stray)}:count:. Choose one in each exhibitor’s form. You add new categories under “Settings”.`
            : $localize`:@@org_admin.vendors.publish.text:Participants will see them at once.`,
          ...(ids.length < selected ? [$localize`:@@org_admin.vendors.publish.others:The others selected are published already.`] : []),
        ].join(' '),
        ok: $localize`:@@org_admin.vendors.publish:Publish`,
      },
      // Sends only the published flag, one exhibitor at a time, so that some can fail while others
      // succeed.
      change: (id) => this.vendors.updateAsOrganiser(id, { isPublished: true }),
      done: (done, count) => $localize`:@@org_admin.vendors.publish.done:Published: ${done}:done: of ${count}:count:`,
      failed: (failed, count) => $localize`:@@org_admin.vendors.publish.failed:Not published: ${failed}:failed: of ${count}:count:`,
      refused: refusedChange,
      unsure: (name) =>
        $localize`:@@org_admin.vendors.publish.unsure:We could not confirm whether ${name}:name: was published. Please check the table.`,
    });
  }

  protected namesOf(ids: readonly OrgVendorId[]) {
    // `flatMap` drops records that are missing or have no name, so there can be fewer names than
    // ids.
    return this.vendors.vendorProjectionArray(ids, false).pipe(map((vendors) => vendors.flatMap((it) => it?.name || [])));
  }
}
