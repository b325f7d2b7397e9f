/*
 * Turns the stored configurations of an event's exhibitors and products into groups of tag sets
 * that share one shape, so that the component need not know which repository is behind a set.
 * Exhibitor sets are grouped by role, product sets by catalogue. Each set carries its own replace
 * function, which passes the id of an uploaded file to the right service, and a csv function where
 * its labels have been read in several languages. The groups are observables that are built anew
 * when their records change, and a retry is returned beside them.
 */
import { inject, Injectable } from '@angular/core';
import { plainFileName } from '@core/files/file-name';
import type { Locale } from '@core/locale/locale.api';
import type { TranslatedText } from '@core/locale/translated-text.api';
import type { Mutation } from '@core/store/mutation';
import { combinedStatus, StatusArray } from '@core/store/status-array';
import { CatalogService } from '@repositories/catalog/catalog.service';
import { CraftConfigService } from '@repositories/craft-config/craft-config.service';
import { MarkConfigService } from '@repositories/mark-config/mark-config.service';
import type { TempFile } from '@repositories/media/files';
import type { TagSelectMulti } from '@repositories/organization/tag-select/tag-select';
import { roleOfCraft, VendorRole } from '@repositories/organization/vendor-role';
import { SubMarkConfigService } from '@repositories/sub-mark-config/sub-mark-config.service';
import { combineLatest, map, type Observable } from 'rxjs';
import { editedRecords } from '../../table/record-rows';
import { csv, tagLines } from './csv';

/** Tags that organisers replace as a whole, by a file. */
export interface TagSet {
  /** Equal ids are the same object. */
  readonly id: object;
  /**
   * Also serves as the name of the downloaded file and as the beginning of the message when a file
   * is refused.
   */
  readonly label: string;
  /** What is in it now, as a file that can be changed and uploaded again. */
  readonly csv?: (locales: readonly Locale[]) => string;
  /** The file that was uploaded last, where the tags cannot be downloaded. */
  readonly storedName?: string;
  readonly replace: (file: TempFile) => Observable<Mutation>;
}

export interface TagSetGroup {
  readonly heading: string;
  readonly sets: readonly TagSet[];
}

interface TagSets {
  readonly groups: Observable<StatusArray<TagSetGroup>>;
  /** Reads them again after a failure. */
  readonly retry: () => void;
}

interface TagConfig {
  readonly select: TagSelectMulti;
  /** Missing while only the labels in one language are read. */
  readonly labelsSource?: ReadonlyMap<string, TranslatedText>;
}

/**
 * Without labelsSource the property csv is absent, which is how the component tells that there is
 * nothing to download. An empty map still counts as present and gives a file with the heading row
 * alone. The rows follow the order of the map's keys.
 */
const tagSet = ({ select, labelsSource }: TagConfig, id: object, replace: TagSet['replace']): TagSet => ({
  ...{ id, replace, label: select.title },
  ...(labelsSource && { csv: (locales) => csv(tagLines([...labelsSource.keys()], labelsSource, locales)) }),
});

/** The sets of tags by which the exhibitors and the products of an event are classified. */
@Injectable({ providedIn: 'root' })
export class TagSetsService {
  private readonly catalogs = inject(CatalogService);
  private readonly marks = inject(MarkConfigService);
  private readonly subMarks = inject(SubMarkConfigService);
  private readonly crafts = inject(CraftConfigService);

  ofExhibitors(orgId: string): TagSets {
    const { rows, retry } = editedRecords(this.crafts, orgId, (ids) => this.crafts.craftConfigSourceArray(ids, true));
    const groups = rows.pipe(
      map(({ array, status }) => {
        // Runs through the roles and not through the records, so the groups keep the order of the
        // list below, whatever order the records arrive in. A record whose role is not in that
        // list appears in no group.
        const groups = roles.flatMap(([role, heading]): TagSetGroup[] => {
          const sets = array
            .filter(({ orgCraftConfigId }) => roleOfCraft(orgCraftConfigId) === role)
            .map((it) => tagSet(it, it.getId(), ({ tempFileId }) => this.crafts.update(it.getId(), { tempFileId })));
          // flatMap drops the empty array, so a role without sets gets no heading. With sets for
          // exhibitors and sponsors alone, two groups result.
          return sets.length ? [{ heading, sets }] : [];
        });
        return new StatusArray(groups, status);
      }),
    );
    return { groups, retry };
  }

  ofProducts(orgId: string): TagSets {
    const subMarks = editedRecords(this.subMarks, orgId, (ids) => this.subMarks.subMarkConfigSourceArray(ids, true));
    // Nothing is emitted until both the catalogues and the sub marks have given a first value.
    // After that, a change in either of them builds the groups again from the latest of both.
    const groups = combineLatest([this.catalogs.list(orgId, true), subMarks.rows]).pipe(
      map(([catalogs, found]) => {
        const groups = catalogs.array.map(({ orgCatalogId, name, markSelectFilename }): TagSetGroup => {
          // Every catalogue has this set, so its group is shown even if no sub mark belongs to it.
          // It has no csv and shows the name of the stored file instead.
          const marks: TagSet = {
            id: orgCatalogId,
            label: $localize`:@@org_admin.tag_files.marks:Tags`,
            storedName: plainFileName(markSelectFilename),
            // The name here is that of the file and hides the catalogue's name from the line
            // above. It is sent along with the id, whereas the other sets send the id alone.
            replace: ({ tempFileId, name }) => this.marks.update(orgCatalogId, tempFileId, name),
          };
          // Ids are compared by reference, which works because equal ids are the same object. The
          // filter makes a new array, so sorting it in place leaves the array of the store in its
          // order.
          const sets = found.array
            .filter(({ orgSubMarkConfigId }) => orgSubMarkConfigId.orgCatalogId === orgCatalogId)
            .sort((a, b) => a.select.title.localeCompare(b.select.title))
            .map((it) => tagSet(it, it.getId(), ({ tempFileId }) => this.subMarks.update(it.getId(), { tempFileId })));
          return { heading: name, sets: [marks, ...sets] };
        });
        // The groups rest on two lists, so their status has to speak for both: one list alone
        // could be complete while the other is still on its way.
        return new StatusArray(groups, combinedStatus(catalogs.status, found.status));
      }),
    );
    // Either list may be the one that failed, so both are asked again.
    const retry = () => {
      this.catalogs.retryList(orgId);
      subMarks.retry();
    };
    return { groups, retry };
  }
}

/**
 * The order here is the order of the groups on the page. The constant can stand below the class
 * because it is read in a callback, after the module has been evaluated. With as const, the
 * entries stay pairs that can be taken apart into role and heading.
 */
const roles = [
  [VendorRole.EXHIBITOR, $localize`:@@org_admin.tag_files.exhibitors:Exhibitors`],
  [VendorRole.SPONSOR, $localize`:@@org_admin.tag_files.sponsors:Sponsors`],
  [VendorRole.NETWORKING_TABLE, $localize`:@@org_admin.tag_files.networking_tables:Networking tables`],
] as const;
