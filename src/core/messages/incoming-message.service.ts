import { ErrorHandler, inject, Injectable } from '@angular/core';
import { Subject } from 'rxjs';
import { log } from '../log/logger';
import type { ChannelMessageJson } from '../requests/call';
import { MessageType } from './message-type.api';

type Handler = (data: never) => void;

/**
 * Dispatches the backend's change messages to the services that own the data. They come by the push stream, by the service worker, and with any
 * answer: where there is no stream, at the latest with that of the heartbeat. Those that may be lost are read again when `OnlineFacade.connectedAt`
 * emits. `ChannelService` reaches users whose app is closed.
 */
@Injectable({ providedIn: 'root' })
export class IncomingMessageService {
  private readonly errors = inject(ErrorHandler);
  /** What has come with answers of the backend. */
  readonly answered = new Subject<readonly ChannelMessageJson[]>();
  private readonly handlers = new Map<MessageType, readonly Handler[]>();

  /**
   * For the constructor of the data's owner:
   * `incomingMessages.on(MessageType.ORG_CHANGE, ({ orgId }: { orgId: string }) => this.reload([orgId]))`
   */
  on<Data>(type: MessageType, handle: (data: Data) => void): void {
    this.handlers.set(type, [...(this.handlers.get(type) ?? []), handle]);
  }

  /** Delivers what has come with an answer, which the backend sends only once. */
  handleAnswer(channel?: readonly ChannelMessageJson[] | null): void {
    if (channel?.length) this.answered.next(channel);
    this.handleReply(channel);
  }

  /** Delivers the messages of a reply or of the push channel at once. */
  handleReply(channel?: readonly ChannelMessageJson[] | null): void {
    for (const { type, data } of channel ?? []) {
      const known = MessageType.fromJsonOr(type, undefined);
      const handlers = known && this.handlers.get(known);
      if (!handlers) log.debug('nobody needs the message', type);
      handlers?.forEach((handle) => {
        try {
          handle(data as never);
        } catch (error) {
          this.errors.handleError(error);
        }
      });
    }
  }
}
