/*
 * Checks with a fake clock how long the service keeps a code, and for which event. The first
 * request yields a code valid for a day and later ones fail, so any code shown after the first
 * must be the one that was kept.
 */
import { TestBed } from '@angular/core/testing';
import { encodeHyperlink } from '@core/hyperlinks/hyperlink.api';
import { HttpApiCallService } from '@core/requests/http-api-call.service';
import { DAY, HOUR } from '@core/time/time-units';
import { of } from 'rxjs';
import { ContactQrService } from './contact-qr.service';

it('shows a code again without a connection, as long as it is valid, and only in its own event', () => {
  vi.useFakeTimers();
  const hyperlink = encodeHyperlink({ actionType: 'CONTACT_REQUEST', profileId: 'ann' }, 'x'.repeat(43), { expires: Date.now() + DAY });
  const post = vi
    .fn()
    .mockReturnValueOnce(of({ success: true, hyperlink }))
    .mockReturnValue(of({ success: false }));
  TestBed.configureTestingModule({ providers: [{ provide: HttpApiCallService, useValue: { post } }] });
  // The stub answers synchronously, so token is set before the function returns.
  const shown = (orgId: string) => {
    let token: string | undefined;
    TestBed.inject(ContactQrService)
      .token(orgId)
      .subscribe((it) => (token = it));
    return token;
  };
  // The second 'expo' is answered from the kept code, while 'gala' has none and runs into the
  // failing request.
  expect(['expo', 'expo', 'gala'].map(shown)).toEqual([hyperlink, hyperlink, undefined]);
  vi.advanceTimersByTime(23 * HOUR);
  expect(shown('expo')).toBe(hyperlink);
  // An hour was left before this step, more than the ten minutes required. Now nothing is left, so
  // the service asks again and gets no code.
  vi.advanceTimersByTime(HOUR);
  expect(shown('expo')).toBeUndefined();
  vi.useRealTimers();
});
