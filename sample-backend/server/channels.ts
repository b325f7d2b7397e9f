import type { ServerResponse } from 'node:http';
import type { ChannelMessageJson } from '../../src/core/requests/call';
import type { TokenClaims } from '../../src/core/session/claims.api';

const VISITOR = 'visitor/';

/** Whose messages a session gets: those of its account, or as a visitor its own. */
export function listenerOf({ accountId, sub, orgId, sessionId }: TokenClaims): string | undefined {
  return sub === 'anon' ? `${VISITOR}${orgId}/${sessionId}` : accountId;
}

/** Brings messages to the accounts and visitors that are online: at once where a page listens, else with the next answer. */
export class Channels {
  private readonly streams = new Map<string, Set<ServerResponse>>();
  private waiting = new Map<string, ChannelMessageJson[]>();

  /** A page listens: one message a line, and an empty line now and then, so that a broken connection shows. */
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

  /** Visitors hear only of their own event. */
  tellAll(message: ChannelMessageJson, orgId: string): void {
    for (const listener of this.waiting.keys())
      if (!listener.startsWith(VISITOR) || listener.startsWith(`${VISITOR}${orgId}/`)) this.tell(listener, message);
  }

  /** The messages that ride on the next answer. Who took some is online. */
  take(listener: string): readonly ChannelMessageJson[] {
    const messages = this.waiting.get(listener) ?? [];
    this.waiting.set(listener, []);
    return messages;
  }

  reset(): void {
    this.waiting = new Map([...this.waiting.keys()].map((listener) => [listener, []]));
  }

  /** Ends the connections of one listener, who needs a valid token to come back. */
  close(listener: string): void {
    this.streams.get(listener)?.forEach((stream) => stream.destroy());
  }

  /** Breaks every connection, as an outage does. */
  cut(): void {
    this.streams.forEach((streams) => streams.forEach((stream) => stream.destroy()));
    this.streams.clear();
  }
}
