import { call } from '@core/requests/call';
import { reasonEnum } from '@core/requests/reason-enum';

export interface LogLineJson {
  readonly level: string;
  /** In milliseconds. */
  readonly date: number;
  readonly message: string;
}

export interface BugReportJson {
  readonly log: readonly LogLineJson[];
  /** What ran at the start of the app, up to the opening of the form. */
  readonly startupTask: readonly LogLineJson[];
  readonly note: string;
  /** The version of the app, and what it runs on. */
  readonly info: Readonly<Record<string, string | number | boolean>>;
}

export const bugApi = {
  report: call<BugReportJson>()({
    url: '/api/v1/bug/report',
    log: 'Report bug',
    reasonEnum: reasonEnum('ReportBugReason'),
    skipRetry: true,
  }),
};
