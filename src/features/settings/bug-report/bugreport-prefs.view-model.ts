/*
 * Sends the note, the log, the start of the app and facts about the device as one report. `state`
 * holds the log that the page shows, and `sending` adds progress and error to it in `view`. The
 * log is emptied only after a success, so a failed report can be sent again with the same lines.
 */
import { inject, Injectable } from '@angular/core';
import { ConfigService } from '@core/config/config.service';
import { DeviceDetectService } from '@core/config/device-detect.service';
import { LogLevel } from '@core/log/log-level';
import { type LogEntry, LogService } from '@core/log/log.service';
import { redact } from '@core/log/redact';
import { HttpApiCallService } from '@core/requests/http-api-call.service';
import { type ActionState, UserAction } from '@core/view-model/user-action';
import { ViewState } from '@core/view-model/view-state';
import { StartupTaskQueueService } from '@navigation/startup/startup-task-queue.service';
import { bugApi, type BugReportJson, type LogLineJson } from '@repositories/bug-report/bug.api';
import { unsureReport } from '@repositories/bug-report/unsure-report';
import { combineLatest, map, type Observable } from 'rxjs';

export interface BugreportPrefsView extends ActionState {
  readonly version: string;
  readonly log: readonly LogEntry[];
  /**
   * Stays true once a report has been sent, also when the log is cleared later.
   */
  readonly isSent: boolean;
}

export type BugreportPrefsEvent = { readonly type: 'SEND'; readonly note: string } | { readonly type: 'CLEAR_LOG' };

@Injectable()
export class BugreportPrefsViewModel {
  private readonly api = inject(HttpApiCallService);
  private readonly config = inject(ConfigService);
  private readonly device = inject(DeviceDetectService);
  private readonly logs = inject(LogService);

  /**
   * Fixed when the page is opened. The task "Initial route" with the transition "STARTED" becomes
   * the line "Initial route (STARTED)".
   */
  private readonly startupTask = inject(StartupTaskQueueService).currentHistory.map(({ time, task, transition }): LogLineJson => ({
    level: LogLevel.toJson(LogLevel.DEFAULT),
    date: time.getTime(),
    message: `${task.name} (${transition})`,
  }));
  private readonly sending = new UserAction();
  private readonly state = new ViewState<{ readonly log: readonly LogEntry[]; readonly isSent: boolean }>({
    log: this.logs.list(),
    isSent: false,
  });

  readonly view: Observable<BugreportPrefsView> = combineLatest([this.state, this.sending.state]).pipe(
    map(([state, sending]) => ({ ...state, ...sending, version: this.config.version })),
  );

  handle(event: BugreportPrefsEvent): void {
    switch (event.type) {
      case 'SEND':
        // The report is built inside the callback, so each attempt takes the log as it is then.
        return this.sending.run(() => this.api.post(bugApi.report, this.report(event.note)), {
          done: () => {
            this.logs.clear();
            this.state.next({ log: [], isSent: true });
          },
          unsure: unsureReport,
        });
      case 'CLEAR_LOG':
        // Comes before `clear`, so that lines it still takes in are removed with the others and do
        // not turn up in the next report.
        this.logs.poll();
        this.logs.clear();
        return this.state.update({ log: [] });
    }
  }

  /** People paste links that log them in: those are taken out of the note, as of the log. */
  private report(note: string): BugReportJson {
    // Brings the page up to date with the log that is about to be sent.
    this.state.update({ log: this.logs.list() });
    return { log: this.logs.toJson(), startupTask: this.startupTask, note: redact(note), info: this.device.deviceInfo() };
  }
}
