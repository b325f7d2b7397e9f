import { inject, Injectable } from '@angular/core';
import { WidgetParams } from '@core/view-model/widget-params';
import { PhoneService } from '@repositories/phone/phone.service';
import { filter, type Observable, switchMap } from 'rxjs';
import { LazyPhoneCallService } from '../shared/lazy-phone-call.service';
import { type Caller, CallerService } from './caller.service';

export interface IncomingCallParams {
  readonly phoneId: string;
}

export interface IncomingCallEvent {
  readonly type: 'ACCEPT' | 'DECLINE';
}

@Injectable()
export class IncomingCallViewModel {
  private readonly phones = inject(PhoneService);
  private readonly callers = inject(CallerService);
  private readonly calls = inject(LazyPhoneCallService);

  readonly params = new WidgetParams<IncomingCallParams>();
  readonly view: Observable<Caller> = this.params.select('phoneId').pipe(
    switchMap((phoneId) => this.phones.phone(phoneId, true)),
    filter((phone) => !!phone?.isNormal()),
    switchMap((phone) => this.callers.caller(phone!)),
  );

  /** The dialog closes because the call does not ring any more. */
  handle({ type }: IncomingCallEvent): void {
    const { phoneId } = this.params.value;
    switch (type) {
      case 'ACCEPT':
        return void this.calls.joinId(phoneId);
      case 'DECLINE':
        return void this.phones.decline(phoneId);
    }
  }
}
