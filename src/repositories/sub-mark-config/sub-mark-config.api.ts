import { type ById, call, FILE_DEADLINE } from '@core/requests/call';
import { reasonEnum } from '@core/requests/reason-enum';
import type { MultiConfigJson } from '../organization/tag-select/multi-config';

/** One further property of the products of a catalogue: a list of tags ("sub-marks"), any number of which can be chosen. */
export interface SubMarkConfigJson extends MultiConfigJson {
  readonly catalogId: string;
  readonly subMarkId: string;
}

export const subMarkConfigApi = {
  names: {
    id: 'subMarkConfigId',
    recordId: 'subMarkId',
    within: 'catalogId',
    byId: 'subMarkConfigById',
    one: 'subMarkConfig',
    many: 'subMarks',
  },
  read: call<
    { readonly orgId: string; readonly catalogId: string; readonly subMarkConfigIdList: readonly string[]; readonly source: boolean },
    { readonly subMarkConfigById: ById<SubMarkConfigJson> }
  >()({
    url: '/api/v1/product/sub-mark/read',
    log: 'Read multiple product subMarkConfigs',
    reasonEnum: reasonEnum('ReadSubMarkConfigReason'),
    payload: ['subMarkConfigById'],
  }),
  list: call<{ readonly orgId: string }, { readonly subMarks: readonly SubMarkConfigJson[] }>()({
    url: '/api/v1/product/sub-mark/list',
    log: 'List all sub-mark configs',
    reasonEnum: reasonEnum('ListSubMarkConfigReason'),
    payload: ['subMarks'],
  }),
  /** Replaces the tags by those in an uploaded file. A refusal says in its `message` what is wrong with the file. */
  update: call<
    { readonly orgId: string; readonly catalogId: string; readonly subMarkConfigId: string; readonly tempFileId: string },
    { readonly subMarkConfig: SubMarkConfigJson }
  >()({
    url: '/api/v1/product/sub-mark/add-csv',
    log: 'Update sub-mark config',
    reasonEnum: reasonEnum('UpdateSubMarkConfigReason', ['INVALID_CSV']),
    payload: ['subMarkConfig'],
    deadline: FILE_DEADLINE,
  }),
} as const;
