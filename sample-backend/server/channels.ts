import type { ServerResponse } from 'node:http';
import type { ChannelMessageJson } from '../../src/core/requests/call';
import type { TokenClaims } from '../../src/core/session/claims.api';

const VISITOR = 'visitor/';

/** The id under which a session receives messages: that of its account, or for a visitor an id of its own. */
export function listenerOf({ accountId, sub, orgId, sessionId }: TokenClaims): string | undefined {
  return sub === 'anon' ? `${VISITOR}${orgId}/${sessionId}` : accountId;
}

/** Delivers messages to the accounts and visitors that are online: at once if a push stream is open, else with the next response. */
export class Channels {
  private readonly streams = new Map<string, Set<ServerResponse>>();
  private waiting = new Map<string, ChannelMessageJson[]>();

  /** Opens a push stream: one message per line, and regular empty lines, so that a broken connection is detected. */
  open(listener: string, response: ServerResponse): void {
    const streams = this.streams.get(listener) ?? new Set();
    this.streams.set(listener, streams.add(response));
    const keepAlive = setInterval(() => response.write('\n'), 15_000);
    response.on('close', () => {
      clearInterval(keepAlive);
      streams.delete(response);
    });
    response.write('\n');
    this.take(listener).forEach((message) => this.tell(listener, message));
  }

  tell(listener: string, message: ChannelMessageJson): void {
    const streams = this.streams.get(listener);
    if (streams?.size) streams.forEach((stream) => stream.write(`${JSON.stringify(message)}\n`));
    else this.waiting.set(listener, [...(this.waiting.get(listener) ?? []), message]);
  }

  /** Visitors get only the messages of their own event. */
  tellAll(message: ChannelMessageJson, orgId: string): void {
    for (const listener of this.waiting.keys())
      if (!listener.startsWith(VISITOR) || listener.startsWith(`${VISITOR}${orgId}/`)) this.tell(listener, message);
  }

  /** Removes and returns the queued messages, to be sent with a response. From then on the listener counts as online. */
  take(listener: string): readonly ChannelMessageJson[] {
    const messages = this.waiting.get(listener) ?? [];
    this.waiting.set(listener, []);
    return messages;
  }

  reset(): void {
    this.waiting = new Map([...this.waiting.keys()].map((listener) => [listener, []]));
  }

  /** Closes the connections of one listener, who needs a valid token to reconnect. */
  close(listener: string): void {
    this.streams.get(listener)?.forEach((stream) => stream.destroy());
  }

  /** Breaks every connection, as an outage does. */
  cut(): void {
    this.streams.forEach((streams) => streams.forEach((stream) => stream.destroy()));
    this.streams.clear();
  }
}
