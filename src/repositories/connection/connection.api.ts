import { call } from '@core/requests/call';
import { reasonEnum } from '@core/requests/reason-enum';
import type { ConnectionType } from './connection-type';

export interface ConnectionJson {
  readonly connectionId: string;
  readonly connectionType: ReturnType<typeof ConnectionType.toJson>;
  /** Of the account at the service. */
  readonly name: string;
  /** Whether the service still accepts the account. */
  readonly isOk: boolean;
}

export const connectionApi = {
  list: call<{ readonly orgId: string }, { readonly connections: readonly ConnectionJson[] }>()({
    url: '/api/v1/org/connection/list',
    log: 'List connections',
    reasonEnum: reasonEnum('ListOrgConnectionReason'),
    payload: ['connections'],
  }),
};
