import type { TranslatedTextJson } from '@core/locale/translated-text.api';
import { type ById, call } from '@core/requests/call';
import { reasonEnum } from '@core/requests/reason-enum';
import type { TagSelectJson } from '../organization/tag-select/tag-select.api';

/** A catalogue of an event's products. */
export interface CatalogJson {
  readonly catalogId: string;
  readonly mtime: number;
  readonly name?: string;
  /** The trees of tags ("marks") by which its products are classified. */
  readonly markSelect: readonly TagSelectJson[];
  /** The name of the file from which the marks were taken. */
  readonly markSelectFilename?: string | null;
  /** For organisers. */
  readonly nameSource?: TranslatedTextJson;
}

export const catalogApi = {
  names: { id: 'catalogId', byId: 'catalogById', many: 'catalogs' },
  read: call<
    { readonly orgId: string; readonly catalogIdList: readonly string[]; readonly source: boolean },
    { readonly catalogById: ById<CatalogJson> }
  >()({
    url: '/api/v1/product/catalog/read',
    log: 'Read catalogs',
    reasonEnum: reasonEnum('ReadCatalogReason'),
    payload: ['catalogById'],
  }),
  list: call<{ readonly orgId: string }, { readonly catalogs: readonly CatalogJson[] }>()({
    url: '/api/v1/product/catalog/list',
    log: 'List catalogs',
    reasonEnum: reasonEnum('ListCatalogReason'),
    payload: ['catalogs'],
  }),
} as const;
