import type { ServerResponse } from 'node:http';
import type { ChannelMessageJson } from '../src/core/requests/call';

/** Brings messages to the accounts that are online: at once where a page listens, else with the next answer. */
export class Channels {
  private readonly streams = new Map<string, Set<ServerResponse>>();
  private waiting = new Map<string, ChannelMessageJson[]>();

  /** A page listens: one message a line, and an empty line now and then, so that a broken connection shows. */
  open(accountId: string, response: ServerResponse): void {
    const streams = this.streams.get(accountId) ?? new Set();
    this.streams.set(accountId, streams.add(response));
    const keepAlive = setInterval(() => response.write('\n'), 15_000);
    response.on('close', () => {
      clearInterval(keepAlive);
      streams.delete(response);
    });
    response.write('\n');
    this.take(accountId).forEach((message) => this.tell(accountId, message));
  }

  tell(accountId: string, message: ChannelMessageJson): void {
    const streams = this.streams.get(accountId);
    if (streams?.size) streams.forEach((stream) => stream.write(`${JSON.stringify(message)}\n`));
    else this.waiting.set(accountId, [...(this.waiting.get(accountId) ?? []), message]);
  }

  tellAll(message: ChannelMessageJson): void {
    [...this.waiting.keys()].forEach((accountId) => this.tell(accountId, message));
  }

  /** The messages that ride on the next answer. Who took some is online. */
  take(accountId: string): readonly ChannelMessageJson[] {
    const messages = this.waiting.get(accountId) ?? [];
    this.waiting.set(accountId, []);
    return messages;
  }

  reset(): void {
    this.waiting = new Map([...this.waiting.keys()].map((accountId) => [accountId, []]));
  }

  close(): void {
    this.streams.forEach((streams) => streams.forEach((stream) => stream.end()));
  }
}
