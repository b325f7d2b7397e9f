import { ErrorHandler, inject, Injectable, Injector } from '@angular/core';
import { log } from '@core/log/logger';
import { LogLevel } from '@core/log/log-level';
import { LogService } from '@core/log/log.service';
import { ERROR_NOTIFICATION } from '@core/requests/interceptors';
import { ReportLevel } from './error-reporter';
import { ErrorReportingService } from './error-reporting.service';

const levels: Readonly<Record<LogLevel, ReportLevel>> = {
  [LogLevel.DEBUG]: 'debug',
  [LogLevel.INFO]: 'info',
  [LogLevel.DEFAULT]: 'log',
  [LogLevel.WARN]: 'warning',
  [LogLevel.ERROR]: 'error',
};

/** Takes every error that nobody caught: to the log, and with the whole log to the error-reporting service. */
@Injectable()
export class AppErrorHandler implements ErrorHandler {
  private readonly logs = inject(LogService);
  private readonly reporting = inject(ErrorReportingService);
  private readonly injector = inject(Injector); // the popup needs services that report their errors here

  handleError(error: unknown): void {
    log.error(error);
    if (isMissingCode(error)) this.injector.get(ERROR_NOTIFICATION).showGenericErrorPopup();
    const lines = this.logs.list();
    void this.reporting.reporter?.then((reporter) => {
      for (const line of lines) reporter.message(line.message, levels[line.level]);
      reporter.error(error);
    });
  }
}

/** A screen's code could not be loaded: the server is away, or has a newer version of the app. Browsers say it differently. */
function isMissingCode(error: unknown): boolean {
  return error instanceof TypeError && /dynamically imported module|module script failed/i.test(error.message);
}
