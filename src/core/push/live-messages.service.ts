import { inject, Injectable } from '@angular/core';
import { IncomingMessageService } from '../messages/incoming-message.service';
import { PushStream } from './push-stream';
import { ServiceWorkerService } from './service-worker.service';
import { LoginService } from '../session/login.service';
import { merge, mergeAll } from 'rxjs';

/** Delivers the backend's push messages, for logged-in users and for the visitors of an event. */
@Injectable({ providedIn: 'root' })
export class LiveMessagesService {
  private readonly login = inject(LoginService);
  private readonly stream = inject(PushStream);
  private readonly worker = inject(ServiceWorkerService);
  private readonly messages = inject(IncomingMessageService);

  /** To be called once, at the start. */
  listen(): void {
    if (!this.login.isAuthorized()) return;
    const pushed = merge(this.stream.messages, this.worker.messages('CHANNEL').pipe(mergeAll()));
    pushed.subscribe((message) => this.messages.handleReply([message]));
  }
}
