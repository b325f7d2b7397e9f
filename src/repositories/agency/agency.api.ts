import { ById, call } from '@core/requests/call';
import { reasonEnum } from '@core/requests/reason-enum';

/** An agency, as the backend sends it. */
export interface AgencyJson {
  readonly agencyId: string;
  readonly mtime: number;
  readonly name?: string;
  readonly photo?: string | null;
}

export const agencyApi = {
  names: { id: 'agencyId', byId: 'agencyById' },
  read: call<{ readonly agencyIdList: readonly string[]; readonly source: boolean }, { readonly agencyById: ById<AgencyJson> }>()({
    url: '/api/v1/agency/read',
    log: 'Read agencies',
    reasonEnum: reasonEnum('ReadAgencyReason'),
    payload: ['agencyById'],
  }),
};
