/*
 * Turns the JSON of an event's product catalogues into models sorted by name, and derives from a
 * catalogue the set of its marks. What organisers edit is kept apart as a source, which exists
 * only where the backend has sent it.
 */
import { Injectable } from '@angular/core';
import { OrgCatalogId } from '@core/ids/org-ids';
import { TranslatedText } from '@core/locale/translated-text.api';
import { MessageType } from '@core/messages/message-type.api';
import { entityService, type ModelOf } from '@core/store/entity-service';
import { FlagSet } from '@core/values/flag-set';
import { distinctUntilChanged, map, type Observable } from 'rxjs';
import { type TagSelectLeaf, tagSelects, TagSelectType } from '../organization/tag-select/tag-select';
import { catalogApi } from './catalog.api';

/** The product catalogues of events, with the trees of marks that classify products and exhibitors. */
@Injectable({ providedIn: 'root' })
export class CatalogService extends entityService({
  name: 'catalog',
  id: OrgCatalogId,
  api: catalogApi,
  empty: { catalogId: '', mtime: 0, markSelect: [], nameSource: {} },
  model: (json, orgCatalogId) => ({
    orgCatalogId,
    name: json.name ?? '',
    /** Those with marks: a catalogue without any has an empty tree. */
    markSelect: tagSelects(json.markSelect).filter(
      (select): select is TagSelectLeaf => select.selectType === TagSelectType.LEAF && select.tags.length > 0,
    ),
    markSelectFilename: json.markSelectFilename || undefined,
  }),
  // An empty object is truthy, so a `nameSource` without any translation still yields a source;
  // only a missing one does not.
  source: (json) => json.nameSource && { nameSource: TranslatedText.fromJson(json.nameSource) },
  sort: (a, b) => a.name.localeCompare(b.name),
  isCached: true,
  reloadOn: [
    MessageType.CATALOG_CHANGE,
    ({ orgId, catalogId }: { orgId: string; catalogId: string }) => [OrgCatalogId.make(orgId, catalogId)],
  ],
}) {
  /**
   * Undefined as long as there is no catalogue, but an empty set for one without marks. Trees with
   * the tags a, b and c, d are joined into one set of four.
   */
  marks(orgCatalogId: OrgCatalogId, load: boolean): Observable<FlagSet | undefined> {
    // The comparison comes before the set is built, so a catalogue that emits again with the same
    // `markSelect` array causes no new set.
    return this.catalogModel(orgCatalogId, load).pipe(
      map((catalog) => catalog?.markSelect),
      distinctUntilChanged(),
      map((markSelect) => markSelect && FlagSet.fromArray(markSelect.flatMap(({ tags }) => tags))),
    );
  }
}

export type CatalogModel = ModelOf<CatalogService>;
