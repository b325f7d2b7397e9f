import type { ServerResponse } from 'node:http';
import type { ChannelMessageJson } from '../../src/core/requests/call';
import type { TokenClaims } from '../../src/core/session/claims.api';

const GUEST = 'guest/';

/** The id under which a session receives messages: that of its account. Visitors, and who has come by an edit link, have one of their own. */
export function listenerOf({ accountId, sub, orgId, sessionId }: TokenClaims): string | undefined {
  return sub === 'anon' || sub === 'edit' ? `${GUEST}${orgId}/${sessionId}` : accountId;
}

/** A browser or phone that is logged in. */
interface Session {
  readonly listener: string;
  readonly claims: TokenClaims;
  readonly streams: Set<ServerResponse>;
  waiting: ChannelMessageJson[];
  /** The chats whose messages it wants, although its user may be no member. */
  chatIds: readonly string[];
}

/** A session that has left so much lying has been closed long ago. */
const MOST_WAITING = 2000;

/** Delivers messages to the sessions that are online: at once if a push stream is open, else with the next response. */
export class Channels {
  private readonly sessions = new Map<string, Session>();
  /** For accounts without a session. The first one gets them. */
  private readonly early = new Map<string, ChannelMessageJson[]>();
  /** By how many milliseconds the messages of push streams are late. */
  delay = 0;

  /** Opens a push stream: one message per line, and regular empty lines, so that a broken connection is detected. */
  open(claims: TokenClaims, response: ServerResponse): void {
    const session = this.sessionOf(claims);
    if (!session) return;
    session.streams.add(response);
    const keepAlive = setInterval(() => response.write('\n'), 15_000);
    response.on('close', () => {
      clearInterval(keepAlive);
      session.streams.delete(response);
    });
    response.write('\n');
    this.take(claims).forEach((message) => this.deliver(session, message));
  }

  /** `answered` is the session whose answer carries the message as well; it gets it a second time if it has a push stream. */
  tell(listener: string, message: ChannelMessageJson, answered?: TokenClaims): void {
    const sessions = [...this.sessions.values()].filter((it) => it.listener === listener);
    const own = answered && this.sessionOf(answered);
    for (const session of sessions) if (session !== own || session.streams.size) this.deliver(session, message);
    if (!sessions.length) this.early.set(listener, [...(this.early.get(listener) ?? []), message].slice(-MOST_WAITING));
  }

  /** Guests get only the messages of their own event. */
  tellAll(message: ChannelMessageJson, orgId: string): void {
    for (const session of this.sessions.values())
      if (!session.listener.startsWith(GUEST) || session.listener.startsWith(`${GUEST}${orgId}/`)) this.deliver(session, message);
  }

  /** Removes and returns the queued messages, to be sent with a response. From then on the session counts as online. */
  take(claims: TokenClaims): readonly ChannelMessageJson[] {
    const session = this.sessionOf(claims);
    return session?.waiting.splice(0) ?? [];
  }

  subscribe(claims: TokenClaims, chatIds: readonly string[]): void {
    const session = this.sessionOf(claims);
    if (session) session.chatIds = chatIds;
  }

  subscribersOf(chatId: string): readonly TokenClaims[] {
    return [...this.sessions.values()].flatMap((it) => (it.chatIds.includes(chatId) ? it.claims : []));
  }

  reset(): void {
    this.early.clear();
    this.delay = 0;
    for (const [id, session] of this.sessions) {
      session.waiting.length = 0;
      if (!session.streams.size) this.sessions.delete(id);
    }
  }

  /** Closes the connections of one listener, who needs a valid token to reconnect. */
  close(listener: string): void {
    for (const session of this.sessions.values()) if (session.listener === listener) session.streams.forEach((stream) => stream.destroy());
  }

  /** Breaks every connection, as an outage does. */
  cut(): void {
    for (const { streams } of this.sessions.values()) {
      streams.forEach((stream) => stream.destroy());
      streams.clear();
    }
  }

  /** A new session begins with its first call. */
  private sessionOf(claims: TokenClaims): Session | undefined {
    const listener = listenerOf(claims);
    if (!listener) return undefined;
    const id = `${listener}/${claims.sessionId}`;
    const held = this.sessions.get(id);
    if (held) return held;
    const session: Session = { listener, claims, streams: new Set(), waiting: this.early.get(listener) ?? [], chatIds: [] };
    this.early.delete(listener);
    this.sessions.set(id, session);
    return session;
  }

  private deliver(session: Session, message: ChannelMessageJson): void {
    const { streams, waiting } = session;
    const line = `${JSON.stringify(message)}\n`;
    const write = () => streams.forEach((stream) => stream.write(line));
    if (!streams.size) waiting.push(message);
    else if (this.delay) setTimeout(write, this.delay).unref();
    else write();
    if (waiting.length > MOST_WAITING) waiting.shift();
  }
}
