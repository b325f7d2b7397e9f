import { call, FILE_DEADLINE } from '@core/requests/call';
import { reasonEnum } from '@core/requests/reason-enum';
import type { CatalogJson } from '../catalog/catalog.api';

/** What the marks of all catalogues of an event are called. */
export interface MarkConfigJson {
  readonly orgId: string;
  readonly mtime: number;
  readonly labels: Readonly<Record<string, string>>;
}

export const markConfigApi = {
  names: { id: 'orgId', one: 'markConfig' },
  read: call<{ readonly orgId: string }, { readonly markConfig: MarkConfigJson }>()({
    url: '/api/v1/product/mark/read',
    log: 'Read mark config',
    reasonEnum: reasonEnum('ReadMarkConfigReason'),
    payload: ['markConfig'],
  }),
};

/** Replaces the marks of one catalogue by those in an uploaded file. A refusal says in its `message` what is wrong with the file. */
export const replaceMarks = call<
  { readonly orgId: string; readonly catalogId: string; readonly tempFileId: string; readonly tempFileName: string },
  { readonly catalog: CatalogJson; readonly markConfig: MarkConfigJson }
>()({
  url: '/api/v1/product/mark/update',
  log: 'Update marks',
  reasonEnum: reasonEnum('UpdateMarkConfigReason', ['INVALID_CSV']),
  payload: ['catalog', 'markConfig'],
  deadline: FILE_DEADLINE,
});
