import { inject, Injectable } from '@angular/core';
import { HttpApiCallService } from '@core/requests/http-api-call.service';
import { type ActionState, UserAction } from '@core/view-model/user-action';
import { WidgetParams } from '@core/view-model/widget-params';
import { contentReportApi, type ReportedContent, Violation } from '@repositories/content-report/content-report.api';
import { unsureReport } from '@repositories/bug-report/unsure-report';
import { formRefusal } from '@ui-kit/error-notification/form-refusal';
import { ToastService } from '@ui-kit/toasts/toast.service';
import { type Observable, Subject } from 'rxjs';

export interface ContentReportEvent {
  readonly type: 'SUBMIT';
  readonly violation: Violation;
  readonly message: string;
}

@Injectable()
export class ContentReportViewModel {
  private readonly http = inject(HttpApiCallService);
  private readonly toasts = inject(ToastService);

  private readonly sending = new UserAction();
  private readonly refused = formRefusal(undefined, unsureReport);
  private readonly successes = new Subject<void>();

  readonly params = new WidgetParams<{ readonly content: ReportedContent }>();
  readonly view: Observable<ActionState> = this.sending.state;
  /** Emits when the backend has taken the report. */
  readonly reported: Observable<void> = this.successes;

  handle({ type, violation, message }: ContentReportEvent): void {
    switch (type) {
      case 'SUBMIT': {
        const report = { content: this.params.value.content, violation: Violation.toJson(violation), message: message.trim() };
        return this.sending.run(() => this.http.post(contentReportApi.add, report), {
          done: () => {
            void this.toasts.simple($localize`:@@content_report_lib.thanks:Thank you. We will look into it.`);
            this.successes.next();
          },
          refused: this.refused,
        });
      }
    }
  }
}
