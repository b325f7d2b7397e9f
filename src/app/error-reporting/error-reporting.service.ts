/*
 * Starts loading the error reporter as soon as the service is created, and tells it who is signed
 * in. Callers await `reporter`; without a configured DSN it is undefined, which can be awaited
 * just the same and then calls for `?.`.
 */
import { inject, Injectable } from '@angular/core';
import { ConfigService } from '@core/config/config.service';
import { importWhenConnected } from '@core/lazy-load/missing-code';
import { log } from '@core/log/logger';
import { LoginService } from '@core/session/login.service';
import { OrgAnonJwt, OrgEditJwt } from '@core/session/jwt';
import type { ErrorReporter, ReportedUser } from './error-reporter';

/** Starts error reporting if the build configures a project for it; otherwise errors are only logged. */
@Injectable({ providedIn: 'root' })
export class ErrorReportingService {
  private readonly config = inject(ConfigService);
  private readonly login = inject(LoginService);
  /**
   * Runs as a field initialiser, and `start` reads `config` at once, so both injected fields have
   * to stay above this one.
   */
  readonly reporter: Promise<ErrorReporter> | undefined = this.config.sentryDsn ? this.start(this.config.sentryDsn) : undefined;

  private async start(dsn: string): Promise<ErrorReporter> {
    log.debug('enabling sentry log collection');
    const { startSentry } = await importWhenConnected(() => import('./sentry-reporter'));
    const reporter = startSentry(dsn, this.config.version);
    // Read after the import, so a login that happens during the load is still seen.
    const user = this.user();
    if (user) reporter.setUser(user);
    return reporter;
  }

  private user(): ReportedUser | undefined {
    const { jwt } = this.login;
    if (!jwt) return undefined;
    const isAdmin = jwt.isAdmin;
    // These two kinds of token are identified by their session and a fixed word in place of an
    // email address. They have to be handled before the last line, which reads `accountId`.
    if (jwt instanceof OrgAnonJwt) return { id: jwt.sessionId ?? '', email: 'org-anon', isAdmin };
    if (jwt instanceof OrgEditJwt) return { id: jwt.sessionId ?? '', email: 'org-edit', isAdmin };
    return { id: jwt.accountId, email: jwt.decoded.email ?? '', isAdmin };
  }
}
