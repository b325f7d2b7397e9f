import { EnvironmentProviders, Provider } from '@angular/core';
import { provideRouter } from '@angular/router';
import { Call } from '@core/requests/call';
import { HttpApiCallService } from '@core/requests/http-api-call.service';
import { of } from 'rxjs';

/** Provides all routes, and a fake backend that responds by the call's url: with success, unless `replies` overrides it. */
export function provideSignin(replies: Readonly<Record<string, object>> = {}): (Provider | EnvironmentProviders)[] {
  const post = ({ url }: Call<object, object>) => of({ success: true, ...replies[url] });
  return [provideRouter([{ path: '**', children: [] }]), { provide: HttpApiCallService, useValue: { post } }];
}
