/*
 * Describes the requests for a participant's credit and for an event's credit configuration. Both
 * are keyed by `orgId`, but their replies differ in the field that holds the record: `credit` or
 * `config`.
 */
import { call } from '@core/requests/call';
import { reasonEnum } from '@core/requests/reason-enum';
import type { Changes, JsonOf } from '../json-fields';
import type { readCreditConfig } from './credit-price';

/** Absent numbers: the event grants no such credits. */
export interface BudgetJson {
  /**
   * Null and absent mean the same, as `budget` in the credit service turns both into undefined; 0
   * stays 0.
   */
  readonly initial?: number | null;
  readonly remaining?: number | null;
}

/** What a participant may spend on seats in sessions, and on ratings of exhibitors. */
export interface CreditJson {
  readonly mtime: number;
  readonly enrollment?: BudgetJson;
  readonly voteVendor?: BudgetJson;
}

/**
 * Derived from the reader, so a setting added there appears here too. Only `mtime` is added by
 * hand.
 */
export type CreditConfigJson = JsonOf<typeof readCreditConfig> & { readonly mtime: number };

type OfOrg = { readonly orgId: string };

export const creditApi = {
  names: { id: 'orgId', one: 'credit' },
  read: call<OfOrg, { readonly credit: CreditJson }>()({
    url: '/api/v1/org/credit/read',
    log: 'Read credit',
    reasonEnum: reasonEnum('ReadCreditReason'),
    payload: ['credit'],
  }),
};

/**
 * An update sends settings without `mtime`; its reply has the configuration under `config`, as
 * that of `read` does.
 */
export const creditConfigApi = {
  names: { id: 'orgId', one: 'config' },
  read: call<OfOrg, { readonly config: CreditConfigJson }>()({
    url: '/api/v1/org/credit/config/read',
    log: 'Read credit configuration',
    reasonEnum: reasonEnum('ReadCreditConfigReason'),
    payload: ['config'],
  }),
  update: call<OfOrg & Changes<JsonOf<typeof readCreditConfig>>, { readonly config: CreditConfigJson }>()({
    url: '/api/v1/org/credit/config/update',
    log: 'Update credit configuration',
    reasonEnum: reasonEnum('UpdateCreditConfigReason'),
    payload: ['config'],
  }),
};
