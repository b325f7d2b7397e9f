import { call } from '@core/requests/call';
import { reasonEnum } from '@core/requests/reason-enum';

export const blockApi = {
  update: call<{ readonly blockAccounts: readonly string[] }>()({
    url: '/api/v1/block/update',
    log: 'Block users',
    reasonEnum: reasonEnum('UpdateBlockReason'),
  }),
};
