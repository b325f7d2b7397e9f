import { HttpErrorResponse } from '@angular/common/http';
import { inject, Injectable } from '@angular/core';
import { defer, type Observable, switchMap, throwError, timer } from 'rxjs';
import { log } from '../log/logger';
import { type EnumValue, stringEnum } from '../values/string-enum';
import { HttpApiCallService } from './http-api-call.service';
import type { ReasonEnum } from './reason-enum';

/** NETWORK: no call gets through. PERIODIC: every fifth does not. REASON_CYCLE: each is refused, with its reasons in turn. */
export const ApiErrorState = stringEnum('ApiErrorState', ['DISABLED', 'NETWORK', 'PERIODIC', 'REASON_CYCLE'], 'DISABLED');
export type ApiErrorState = EnumValue<typeof ApiErrorState>;

/** Makes calls fail or wait, to see how screens behave. A call that fails here is not sent to the backend. */
@Injectable({ providedIn: 'root' })
export class DebugApiErrorService {
  private state: ApiErrorState = ApiErrorState.DISABLED;
  private delay?: number;
  private periodicCalls = 0;
  /** The position reached in each list of reasons, for REASON_CYCLE. */
  private readonly lastReasons = new Map<ReasonEnum, number>();

  constructor() {
    inject(HttpApiCallService).simulator = (reasons, request) => this.simulate(reasons, request);
  }

  setState(state: ApiErrorState): void {
    log.debug('setting error simulator to:', state);
    this.state = state;
  }

  /** Delays every request by this many milliseconds, in any state. Call it without a number to end the delay. */
  setDelay(delay?: number): void {
    this.delay = delay;
  }

  private simulate(reasons: ReasonEnum, request: Observable<unknown>): Observable<unknown> {
    const answer = defer(() => {
      const failure = this.nextFailure(reasons);
      return failure ? throwError(() => failure) : request;
    });
    return this.delay ? timer(this.delay).pipe(switchMap(() => answer)) : answer;
  }

  private nextFailure(reasons: ReasonEnum): HttpErrorResponse | undefined {
    switch (this.state) {
      case ApiErrorState.DISABLED:
        return undefined;
      case ApiErrorState.NETWORK:
        return networkFailure();
      case ApiErrorState.PERIODIC:
        return ++this.periodicCalls % 5 ? undefined : networkFailure();
      case ApiErrorState.REASON_CYCLE:
        return refusal(this.nextReason(reasons));
    }
  }

  private nextReason(reasons: ReasonEnum): string {
    const index = ((this.lastReasons.get(reasons) ?? 0) + 1) % reasons.values.length;
    this.lastReasons.set(reasons, index);
    const name = reasons.getName(reasons.values[index]!);
    return name === 'SUCCESS' ? this.nextReason(reasons) : name;
  }
}

function networkFailure(): HttpErrorResponse {
  log.debug('simulating network error');
  return new HttpErrorResponse({ status: 504, statusText: 'Error 504: Network Error', error: 'simulated network error' });
}

function refusal(reason: string): HttpErrorResponse {
  log.debug('Simulating error:', reason);
  return new HttpErrorResponse({ status: 400, statusText: 'Error 400: Client Error', error: { success: false, reason } });
}
