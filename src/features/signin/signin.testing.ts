import { EnvironmentProviders, Provider } from '@angular/core';
import { provideRouter } from '@angular/router';
import { Call } from '@core/requests/call';
import { HttpApiCallService } from '@core/requests/http-api-call.service';
import { of } from 'rxjs';

/** Every address of the router, and a backend that answers by the call's url: with success, unless `replies` says more. */
export function provideSignin(replies: Readonly<Record<string, object>> = {}): (Provider | EnvironmentProviders)[] {
  const post = ({ url }: Call<object, object>) => of({ success: true, ...replies[url] });
  return [provideRouter([{ path: '**', children: [] }]), { provide: HttpApiCallService, useValue: { post } }];
}
