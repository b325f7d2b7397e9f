import { NEVER, of } from 'rxjs';
import { channelApi } from '../push/channel.api';
import type { Call } from '../requests/call';
import { HttpApiCallService } from '../requests/http-api-call.service';
import { OnlineFacade } from '../requests/online.facade';

/** The store for tests of one entity's service; `answer` stands in for the backend, in whose eyes the login holds. */
export function provideStoreWith(answer: (call: Call<object, object>, request: object) => object = () => ({ success: false })) {
  const post = (call: Call<object, object>, request: object) =>
    of(call.url === channelApi.heartbeat.url ? { success: true } : answer(call, request));
  return [
    { provide: HttpApiCallService, useValue: { post } },
    { provide: OnlineFacade, useValue: { connectedAt: NEVER, backendIsBack: () => undefined } },
  ];
}
