/*
 * Collects facts about a login from the session, the account and the backend. `view` joins the
 * account with the answer of the backend, and reads the session anew each time one of them emits.
 * `RETRY` repeats the request through `retries`. A refusal becomes an error text in the view, so
 * the facts about login and settings remain.
 */
import { inject, Injectable } from '@angular/core';
import { Locale } from '@core/locale/locale.api';
import { HttpApiCallService } from '@core/requests/http-api-call.service';
import { refusalWords } from '@core/requests/refusal';
import { LoginService } from '@core/session/login.service';
import { ClockService } from '@core/time/clock.service';
import { type AccountModel, WantEmail } from '@repositories/account/account-model';
import { accountApi, type AccountInfoJson } from '@repositories/account/account.api';
import { AccountService } from '@repositories/account/account.service';
import type { Fact } from '@ui-kit/layout/facts.component';
import { combineLatest, map, type Observable, startWith, Subject, switchMap } from 'rxjs';

export interface DiagnosisView {
  readonly login: readonly Fact[];
  readonly settings: readonly Fact[];
  /** What the backend holds. Undefined until it has answered. */
  readonly database?: readonly Fact[];
  /**
   * Words for a refused request. A view has either this or `database`, or neither before the first
   * answer.
   */
  readonly error?: string;
}

export interface DiagnosisEvent {
  readonly type: 'RETRY';
}

const emailLabel = $localize`:@@settings_lib.diagnosis.email:Email:`;

/** Tells why a login does not do what it should. The session token itself is a password, and never shows. */
@Injectable()
export class DiagnosisViewModel {
  private readonly api = inject(HttpApiCallService);
  private readonly session = inject(LoginService);
  private readonly clock = inject(ClockService).here;
  private readonly retries = new Subject<void>();

  /**
   * The inner `startWith` makes the first request without a `RETRY`; `switchMap` drops a request
   * that is still under way when another begins. The outer `startWith` lets the view appear before
   * the answer. It acts once per subscription, so during a retry the earlier result stays until
   * the new one is there.
   */
  private readonly database = this.retries.pipe(
    startWith(undefined),
    switchMap(() => this.api.post(accountApi.info, {})),
    map((reply) => (reply.success ? { database: this.stored(reply) } : { error: refusalWords(reply) })),
    startWith({}),
  );

  /**
   * Without an account the settings are an empty list. The spread adds `database`, `error` or
   * nothing.
   */
  readonly view: Observable<DiagnosisView> = combineLatest([inject(AccountService).account, this.database]).pipe(
    map(([account, database]) => ({ login: this.login(), settings: account ? settings(account) : [], ...database })),
  );

  handle({ type }: DiagnosisEvent): void {
    switch (type) {
      case 'RETRY':
        return this.retries.next();
    }
  }

  private login(): readonly Fact[] {
    // Takes the decoded claims only, and shows just those named below: the encoded token must not
    // get into a fact. A single claim and a list go through the same steps, so 1700000000 gives
    // "1700000000", `['LOGIN', 'LOGIN_PASSWORD']` gives "LOGIN, LOGIN_PASSWORD", and a missing
    // claim or token gives an empty text.
    const claims = this.session.jwt?.decoded;
    return [
      { label: emailLabel, text: this.session.email() ?? '' },
      { label: $localize`:@@settings_lib.diagnosis.logged_in:Logged in:`, text: `${this.session.isLoggedIn()}` },
      ...(['iss', 'iat', 'sub', 'sessionId', 'eventId', 'scope'] as const).map((claim) => ({
        label: `jwt.${claim}:`,
        text: [claims?.[claim] ?? []].flat().join(', '),
      })),
    ];
  }

  /**
   * Sessions and logins become one line each, numbered from 1. In `:index::` the first two colons
   * enclose the name of the placeholder for translators and the third is text, so the first
   * session "s1" reads "#1: Session s1".
   */
  private stored({ email, isEmailValidated, sessions, history }: AccountInfoJson): readonly Fact[] {
    const logins = history.map(({ sessionId, date }, i) => {
      const time = this.clock.dateAndTime(new Date(date));
      return $localize`:@@settings_lib.diagnosis.login:#${i + 1}:index:: Session ${sessionId}:session: at ${time}:time:`;
    });
    return [
      { label: emailLabel, text: email },
      { label: $localize`:@@settings_lib.diagnosis.email_validated:Email is validated:`, text: `${isEmailValidated}` },
      {
        label: $localize`:@@settings_lib.diagnosis.sessions:Session IDs:`,
        text: sessions.map((id, i) => $localize`:@@settings_lib.diagnosis.session:#${i + 1}:index:: Session ${id}:session:`).join('\n'),
      },
      { label: $localize`:@@settings_lib.diagnosis.history:Login history:`, text: logins.join('\n') },
    ];
  }
}

/**
 * `toJson` gives the locale and the email choice as the names used in JSON, such as "EN_US", not
 * as translated words.
 */
function settings({ locale, timezone, wantEmail, digest }: AccountModel): readonly Fact[] {
  return [
    { label: $localize`:@@settings_lib.diagnosis.locale:Locale:`, text: Locale.toJson(locale) },
    { label: $localize`:@@settings_lib.diagnosis.timezone:Timezone:`, text: timezone },
    { label: $localize`:@@settings_lib.diagnosis.want_email:Want email:`, text: WantEmail.toJson(wantEmail) },
    { label: $localize`:@@settings_lib.diagnosis.digest:Email digest:`, text: `${digest}` },
  ];
}
