/*
 * Turns the history of the account into rows with a formatted time, the latest first, and marks
 * the ones that belong to the session in use.
 */
import { inject, Injectable } from '@angular/core';
import { LoginService } from '@core/session/login.service';
import { ClockService } from '@core/time/clock.service';
import { AccountService } from '@repositories/account/account.service';
import { map, type Observable } from 'rxjs';

export interface LoginHistoryView {
  /** The latest login first. Undefined until the account is loaded. */
  readonly logins?: readonly { readonly time: string; readonly isCurrent: boolean }[];
}

@Injectable()
export class LoginHistoryViewModel {
  private readonly clock = inject(ClockService).here;
  /**
   * Read once on creation; without a token it is undefined.
   */
  private readonly sessionId = inject(LoginService).jwt?.decoded.sessionId;

  readonly view: Observable<LoginHistoryView> = inject(AccountService).account.pipe(
    map((account) => {
      // Copied first, since sort works in place and would reorder the account's own history.
      const latestFirst = account && [...account.history].sort((a, b) => b.date.getTime() - a.date.getTime());
      return {
        logins: latestFirst?.map(({ date, sessionId }) => ({
          time: this.clock.dateAndTime(date),
          isCurrent: sessionId === this.sessionId,
        })),
      };
    }),
  );
}
