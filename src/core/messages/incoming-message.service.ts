import { ErrorHandler, inject, Injectable } from '@angular/core';
import { log } from '../log/logger';
import { ChannelMessageJson } from '../requests/call';
import { MessageType } from './message-type.api';

type Handler = (data: never) => void;

/** Dispatches the backend's change messages to the services that own the data. */
@Injectable({ providedIn: 'root' })
export class IncomingMessageService {
  private readonly errors = inject(ErrorHandler);
  /** By the bare name of the type. */
  private readonly handlers = new Map<string, readonly Handler[]>();

  /**
   * For the constructor of the data's owner:
   * `incomingMessages.on(MessageType.ORG_CHANGE, ({ orgId }: { orgId: string }) => this.reload([orgId]))`
   */
  on<Data>(type: MessageType, handle: (data: Data) => void): void {
    const name = MessageType.getName(type);
    this.handlers.set(name, [...(this.handlers.get(name) ?? []), handle]);
  }

  /** Delivers the messages of a reply or of the push channel at once. */
  handleReply(channel?: readonly ChannelMessageJson[] | null): void {
    for (const { type, data } of channel ?? []) {
      const handlers = this.handlers.get(type);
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
