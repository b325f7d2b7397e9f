import { NEVER, of } from 'rxjs';
import type { Call } from '../requests/call';
import { HttpApiCallService } from '../requests/http-api-call.service';
import { OnlineFacade } from '../requests/online.facade';

/** The store for tests of one entity's service; `answer` stands in for the backend. */
export function provideStoreWith(answer: (call: Call<object, object>, request: object) => object = () => ({ success: false })) {
  return [
    { provide: HttpApiCallService, useValue: { post: (call: Call<object, object>, request: object) => of(answer(call, request)) } },
    { provide: OnlineFacade, useValue: { connectedAt: NEVER, backendIsBack: () => undefined } },
  ];
}
