import { type ById, call, FILE_DEADLINE } from '@core/requests/call';
import { reasonEnum } from '@core/requests/reason-enum';
import type { MultiConfigJson } from '../organization/tag-select/multi-config';

/** One property of the exhibitors of a role: a list of tags ("crafts"), any number of which can be chosen. */
export interface CraftConfigJson extends MultiConfigJson {
  /** See `roleOfCraft`. */
  readonly vendorRoleId: string;
  readonly craftId: string;
}

export const craftConfigApi = {
  names: {
    id: 'craftConfigId',
    recordId: 'craftId',
    within: 'vendorRoleId',
    byId: 'craftConfigById',
    one: 'craftConfig',
    many: 'crafts',
  },
  read: call<
    { readonly orgId: string; readonly vendorRoleId: string; readonly craftConfigIdList: readonly string[]; readonly source: boolean },
    { readonly craftConfigById: ById<CraftConfigJson> }
  >()({
    url: '/api/v1/vendor/craft/read',
    log: 'Read multiple product craftConfigs',
    reasonEnum: reasonEnum('ReadCraftConfigReason'),
    payload: ['craftConfigById'],
  }),
  list: call<{ readonly orgId: string }, { readonly crafts: readonly CraftConfigJson[] }>()({
    url: '/api/v1/vendor/craft/list',
    log: 'List all craft configs',
    reasonEnum: reasonEnum('ListCraftConfigReason'),
    payload: ['crafts'],
  }),
  /** Replaces the tags by those in an uploaded file. A refusal says in its `message` what is wrong with the file. */
  update: call<
    { readonly orgId: string; readonly vendorRoleId: string; readonly craftConfigId: string; readonly tempFileId: string },
    { readonly craftConfig: CraftConfigJson }
  >()({
    url: '/api/v1/vendor/craft/add-csv',
    log: 'Update craft config',
    reasonEnum: reasonEnum('UpdateCraftConfigReason', ['INVALID_CSV']),
    payload: ['craftConfig'],
    deadline: FILE_DEADLINE,
  }),
} as const;
