import { type ErrorHandler, inject, Injectable, Injector } from '@angular/core';
import { whyCodeIsMissing } from '@core/lazy-load/missing-code';
import { log } from '@core/log/logger';
import { LogLevel } from '@core/log/log-level';
import { LogService } from '@core/log/log.service';
import { ERROR_NOTIFICATION } from '@core/requests/interceptors';
import type { ReportLevel } from './error-reporter';
import { ErrorReportingService } from './error-reporting.service';

const levels: Readonly<Record<LogLevel, ReportLevel>> = {
  [LogLevel.DEBUG]: 'debug',
  [LogLevel.INFO]: 'info',
  [LogLevel.DEFAULT]: 'log',
  [LogLevel.WARN]: 'warning',
  [LogLevel.ERROR]: 'error',
};

/**
 * Handles every uncaught error: logs it, and sends it with the whole log to the error-reporting service. A failed `import()` of a
 * screen, of a service or of a dialog arrives here too, and is shown to the user, so do not catch it: the next press tries again. What no press
 * asks for loads by `importWhenConnected`.
 */
@Injectable()
export class AppErrorHandler implements ErrorHandler {
  private readonly logs = inject(LogService);
  private readonly reporting = inject(ErrorReportingService);
  private readonly injector = inject(Injector); // the popup needs services that report their errors here

  handleError(error: unknown): void {
    log.error(error);
    const lines = this.logs.list();
    void whyCodeIsMissing(error).then(async (why) => {
      if (why === 'UNREACHABLE') return this.injector.get(ERROR_NOTIFICATION).showNoNetworkToast();
      if (why === 'REPLACED') return this.injector.get(ERROR_NOTIFICATION).showNewVersionPopup();
      if (why === 'GONE') this.injector.get(ERROR_NOTIFICATION).showGenericErrorPopup();
      const reporter = await this.reporting.reporter;
      for (const line of lines) reporter?.message(line.message, levels[line.level]);
      reporter?.error(error);
    });
  }
}
