import { Injectable } from '@angular/core';
import { Reply } from '@core/requests/call';
import { BehaviorSubject, Observable, timer } from 'rxjs';

export type Send = () => Observable<Reply<object, string>>;

export interface EmailSentView {
  readonly inProgress: boolean;
  readonly error?: string;
}

export type EmailSentEvent =
  | { readonly type: 'OPEN'; readonly email: string; readonly hasPassword: boolean; readonly rest: number }
  | { readonly type: 'RESEND'; readonly send: Send; readonly rest: number };

@Injectable()
export class EmailSentViewModel {
  private readonly state = new BehaviorSubject<EmailSentView>({ inProgress: false });
  readonly view: Observable<EmailSentView> = this.state;

  handle(event: EmailSentEvent): void {
    switch (event.type) {
      case 'OPEN':
        if (event.rest) this.rest(event.rest);
        return;
      case 'RESEND':
        this.state.next({ inProgress: true });
        event.send().subscribe((reply) => this.rest(event.rest, reply.success ? undefined : reply.message));
        return;
    }
  }

  private rest(duration: number, error?: string): void {
    this.state.next({ inProgress: true, error });
    timer(duration).subscribe(() => this.state.next({ inProgress: false, error }));
  }
}
