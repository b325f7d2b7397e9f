import { createServer, type IncomingMessage, request, type ServerResponse } from 'node:http';
import type { AddressInfo } from 'node:net';
import { buffer } from 'node:stream/consumers';
import { SECOND } from '../../src/core/time/time-units';

const LONGEST_CONNECTION = 30 * SECOND;
const SIGNS_OF_LIFE = 15 * SECOND;

/** A request that is being answered, on a connection of its own. */
interface Exchange {
  readonly start: number;
  readonly onward: { destroy(): void };
  readonly reply: ServerResponse;
  /** Once the answer streams. */
  answer?: IncomingMessage;
  /** Neither side hears of the other any more, nor that it has gone. */
  isDead?: boolean;
}

/** What lies between a page and the sample backend. Its time passes only with `pass`. */
export class Network {
  /** What it does with answers. Those that it holds back come when they have ended. */
  habit: 'passes on' | 'holds back' | 'cuts off after 30 seconds' | 'sends its login page' = 'passes on';
  private time = 0;
  private readonly exchanges = new Set<Exchange>();
  private readonly server = createServer((asked, reply) => this.exchange(asked, reply));

  constructor(private readonly backend: string) {}

  /** Returns the address under which the backend is reached. */
  async start(): Promise<string> {
    await new Promise<void>((resolve) => this.server.listen(0, '127.0.0.1', resolve));
    return `http://localhost:${(this.server.address() as AddressInfo).port}`;
  }

  close(): void {
    this.server.close();
    this.server.closeAllConnections();
    for (const { onward } of this.exchanges) onward.destroy();
  }

  /** Breaks what is open, as when a device changes to another network. */
  break(): void {
    for (const { reply } of this.exchanges) reply.destroy();
  }

  /** What is open stays open, but passes nothing on. New connections work. */
  forget(): void {
    for (const exchange of this.exchanges) exchange.isDead = true;
  }

  /** The backend's signs of life come by its own time, so those of this one are added. */
  pass(time: number): void {
    const signs = Math.floor((this.time + time) / SIGNS_OF_LIFE) - Math.floor(this.time / SIGNS_OF_LIFE);
    this.time += time;
    for (const { start, answer, reply, isDead } of this.exchanges) {
      if (answer?.headers['content-type'] === 'application/x-ndjson' && !isDead) reply.write('\n'.repeat(signs));
      if (this.habit === 'cuts off after 30 seconds' && this.time - start >= LONGEST_CONNECTION) reply.destroy();
    }
  }

  private exchange(asked: IncomingMessage, reply: ServerResponse): void {
    if (this.habit === 'sends its login page') {
      reply.writeHead(200, { 'content-type': 'text/html' }).end('<!doctype html><title>Welcome to our Wi-Fi</title>');
      return;
    }
    const { method, headers, url = '' } = asked;
    const onward = request(new URL(url, this.backend), { method, headers, agent: false });
    const exchange: Exchange = { start: this.time, onward, reply };
    this.exchanges.add(exchange);
    reply.on('close', () => {
      if (exchange.isDead) return;
      this.exchanges.delete(exchange);
      onward.destroy();
    });
    onward.on('error', () => reply.destroy());
    onward.on('response', (answer) => void this.passOn(exchange, answer).catch(() => reply.destroy()));
    asked.pipe(onward);
  }

  private async passOn(exchange: Exchange, answer: IncomingMessage): Promise<void> {
    const { reply } = exchange;
    const held = this.habit === 'holds back' ? await buffer(answer) : undefined;
    if (exchange.isDead) return void answer.resume();
    // An idle connection that was kept would long be closed by the time that the network forgets it.
    reply.writeHead(answer.statusCode ?? 502, { ...answer.headers, connection: 'close' });
    if (held) return void reply.end(held);
    exchange.answer = answer;
    answer.on('data', (part) => exchange.isDead || reply.write(part));
    answer.on('end', () => exchange.isDead || reply.end());
    answer.on('error', () => exchange.isDead || reply.destroy());
  }
}
