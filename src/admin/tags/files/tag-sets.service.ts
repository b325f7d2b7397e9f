import { inject, Injectable } from '@angular/core';
import type { Locale } from '@core/locale/locale.api';
import type { TranslatedText } from '@core/locale/translated-text.api';
import type { Mutation } from '@core/store/entity-store';
import type { StatusArray } from '@core/store/status-array';
import { CatalogService } from '@repositories/catalog/catalog.service';
import { CraftConfigService } from '@repositories/craft-config/craft-config.service';
import { MarkConfigService } from '@repositories/mark-config/mark-config.service';
import type { TempFile } from '@repositories/media/files';
import type { TagSelectMulti } from '@repositories/organization/tag-select/tag-select';
import { VendorRole } from '@repositories/organization/vendor-role';
import { SubMarkConfigService } from '@repositories/sub-mark-config/sub-mark-config.service';
import { combineLatest, map, type Observable, switchMap } from 'rxjs';
import { csv, tagRows } from './csv';

/** Tags that organisers replace as a whole, by a file. */
export interface TagSet {
  /** Equal ids are the same object. */
  readonly id: object;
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

interface TagConfig {
  readonly select: TagSelectMulti;
  /** Missing while only the labels in one language are read. */
  readonly labelsSource?: ReadonlyMap<string, TranslatedText>;
}

const tagSet = ({ select, labelsSource }: TagConfig, id: object, replace: TagSet['replace']): TagSet => ({
  ...{ id, replace, label: select.title },
  ...(labelsSource && { csv: (locales) => csv(tagRows([...labelsSource.keys()], labelsSource, locales)) }),
});

/** The sets of tags by which the exhibitors and the products of an event are classified. */
@Injectable({ providedIn: 'root' })
export class TagSetsService {
  private readonly catalogs = inject(CatalogService);
  private readonly marks = inject(MarkConfigService);
  private readonly subMarks = inject(SubMarkConfigService);
  private readonly crafts = inject(CraftConfigService);

  ofExhibitors(orgId: string): Observable<readonly TagSetGroup[]> {
    return this.crafts.list(orgId, true).pipe(
      switchMap((list) => this.crafts.craftConfigSourceArray(idsOf(list), true)),
      map((found) => {
        const crafts = found.flatMap((it) => (it?.isNormal() ? it : []));
        return roles.flatMap(([role, heading]) => {
          const sets = crafts
            .filter(({ orgCraftConfigId }) => orgCraftConfigId.vendorRoleId === role)
            .map((it) => tagSet(it, it.getId(), ({ tempFileId }) => this.crafts.update(it.getId(), { tempFileId })));
          return sets.length ? [{ heading, sets }] : [];
        });
      }),
    );
  }

  ofProducts(orgId: string): Observable<readonly TagSetGroup[]> {
    const subMarks = this.subMarks.list(orgId, true).pipe(switchMap((list) => this.subMarks.subMarkConfigSourceArray(idsOf(list), true)));
    return combineLatest([this.catalogs.list(orgId, true), subMarks]).pipe(
      map(([catalogs, found]) =>
        catalogs.array.map(({ orgCatalogId, name, markSelectFilename }): TagSetGroup => {
          const marks: TagSet = {
            id: orgCatalogId,
            label: $localize`:@@org_admin.tag_files.marks:Tags`,
            storedName: markSelectFilename,
            replace: ({ tempFileId, name }) => this.marks.update(orgCatalogId, tempFileId, name),
          };
          const sets = found
            .flatMap((it) => (it?.isNormal() && it.orgSubMarkConfigId.orgCatalogId === orgCatalogId ? it : []))
            .sort((a, b) => a.select.title.localeCompare(b.select.title))
            .map((it) => tagSet(it, it.getId(), ({ tempFileId }) => this.subMarks.update(it.getId(), { tempFileId })));
          return { heading: name, sets: [marks, ...sets] };
        }),
      ),
    );
  }
}

const roles = [
  [VendorRole.EXHIBITOR, $localize`:@@org_admin.tag_files.exhibitors:Exhibitors`],
  [VendorRole.SPONSOR, $localize`:@@org_admin.tag_files.sponsors:Sponsors`],
  [VendorRole.NETWORKING_TABLE, $localize`:@@org_admin.tag_files.networking_tables:Networking tables`],
] as const;

const idsOf = <Id>({ array }: StatusArray<{ getId(): Id }>) => array.map((it) => it.getId());
