/*
 * Runs the match server of the speed dates over engine.io, on the HTTP server of the sample
 * backend. A client identifies itself, then joins a league; the League decides who meets, and
 * tell() sends the outcome to those whose state has changed. A tick each second moves the leagues
 * on with the clock, closes connections while the server is away, and notices a reset. Clients and
 * leagues live in memory, in the closure of serveMatches.
 */
import { attach, type Socket } from 'engine.io';
import type { FastifyInstance } from 'fastify';
import { ChatId } from '../../../src/core/ids/chat-id';
import { SECOND } from '../../../src/core/time/time-units';
import type { ClientMessage, GoAwayMessage, StateMessage } from '../../../src/features/speed-date/match-server.api';
import type { Backend } from '../../server/backend';
import { clock } from '../../server/clock';
import { callerWith } from '../../server/protocol';
import { accountIdOf, personId } from '../../records/event-access';
import { blockersOf } from '../accounts/blocks';
import { maySeeSession } from '../programme/session-access';
import { League } from './league';

interface Client {
  readonly socket: Socket;
  clientId?: string;
  /**
   * Set once a league has accepted the client, which requires a clientId; hence the assertions on
   * clientId wherever leagueOf() finds a league.
   */
  leagueId?: string;
  /** The state that the client knows. */
  sent?: string;
}

/** Pairs the people of speed dates. Like a real match server, it knows them only by the profile ids that they send. */
export function serveMatches(app: FastifyInstance, backend: Backend): void {
  const clients = new Set<Client>();
  const leagues = new Map<string, League>();
  let { world } = backend;

  const isAway = () => backend.isAway || backend.areMatchesAway;
  const engine = attach(app.server, {
    path: '/sample/matches/engine.io',
    // Refuses new connections while away; follow() closes those that exist.
    allowRequest: (_, answer) => answer(undefined, !isAway()),
  });
  const timer = setInterval(follow, SECOND);
  // Open websockets would keep the HTTP server from closing, and the timer would go on ticking.
  app.addHook('preClose', async () => {
    clearInterval(timer);
    engine.close();
  });

  engine.on('connection', (socket: Socket) => {
    // Has to come before the client is added, or the next tick would throw out the newcomer
    // together with those from before the reset.
    startOver();
    const client: Client = { socket };
    clients.add(client);
    tell();
    socket.on('message', (text) => {
      // Whatever throws here, such as text that is not JSON, costs the sender the connection
      // instead of ending the process.
      try {
        receive(client, JSON.parse(`${text}`) as ClientMessage);
      } catch {
        sendAway(client, 'UNSPECIFIC');
      }
      tell();
    });
    socket.on('close', () => {
      // delete() is false for clients that startOver() or sendAway() has removed already, so no
      // league hears of them again.
      if (clients.delete(client)) leagueOf(client)?.lose(client.clientId!, clock.now());
    });
  });

  function receive(client: Client, message: ClientMessage): void {
    switch (message.cmd) {
      case 'identify':
        if ([...clients].some((it) => it.clientId === message.clientId)) return sendAway(client, 'DUPLICATE_CLIENT_ID');
        client.clientId = message.clientId;
        return;
      case 'join-league': {
        const { clientId } = client;
        const league = clientId ? findLeague(message.leagueId, clientId) : undefined;
        if (!clientId || !league) return sendAway(client, 'UNSPECIFIC');
        client.leagueId = message.leagueId;
        return league.join(clientId, clock.now());
      }
      case 'leave-league':
        leagueOf(client)?.leave(client.clientId!, clock.now());
        // Without a league, the close that follows is not reported as a lost connection.
        client.leagueId = undefined;
    }
  }

  function findLeague(leagueId: string, profileId: string): League | undefined {
    const { orgId, eventId } = ChatId.parse(leagueId).orgEventId();
    const session = world.session.get(eventId);
    // The first comparison also catches a session that does not exist, as its orgId is undefined.
    if (session?.orgId !== orgId || !session.speedDate?.isEnabled || !world.person.has(personId(orgId, profileId))) return undefined;
    if (!maySeeSession(callerWith({ accountId: accountIdOf(profileId), scope: ['LOGIN'] }, backend), session)) return undefined;
    const hasBlocked = (one: string, other: string) => blockersOf(world, accountIdOf(other)).includes(accountIdOf(one));
    const mayMeet = (one: string, other: string) => !hasBlocked(one, other) && !hasBlocked(other, one);
    // The league reads its session through a function, so a moved end or a cancellation reaches it
    // while it runs. The session found here serves if the record is gone.
    const league = leagues.get(leagueId) ?? new League(() => world.session.get(eventId) ?? session, mayMeet);
    leagues.set(leagueId, league);
    return league;
  }

  function leagueOf({ leagueId }: Client): League | undefined {
    return leagueId === undefined ? undefined : leagues.get(leagueId);
  }

  /** Forgets everybody after a reset of the sample backend. */
  function startOver(): void {
    if (world === backend.world) return;
    ({ world } = backend);
    leagues.clear();
    // Copied and cleared before the sockets close, so that their close handlers find nothing to
    // do.
    const before = [...clients];
    clients.clear();
    for (const { socket } of before) socket.close();
  }

  function follow(): void {
    startOver();
    if (isAway()) for (const { socket } of clients) socket.close();
    for (const league of leagues.values()) league.follow(clock.now());
    tell();
  }

  /** Sends their state to those for whom it has changed. */
  function tell(): void {
    for (const client of clients) {
      const { clientId, leagueId } = client;
      const state = { clientId, leagueId, ...(clientId && leagueOf(client)?.stateOf(clientId, clock.now())) };
      // Compared without the serverTime, which send() adds later; with it, each tick would count
      // as a change.
      const text = JSON.stringify(state);
      if (client.sent !== text) send(client, { cmd: 'state', ...state });
      client.sent = text;
    }
  }

  function sendAway(client: Client, reason: GoAwayMessage['reason']): void {
    send(client, { cmd: 'go-away', reason, message: 'The match server has refused the connection.' });
    // Keeps tell() from sending a state after the refusal.
    clients.delete(client);
    client.socket.close();
  }
}

/**
 * The condition applies Omit to each member of the union separately; a plain Omit would keep just
 * the fields that they share.
 */
type Unstamped<T> = T extends unknown ? Omit<T, 'serverTime'> : never;

function send({ socket }: Client, message: Unstamped<StateMessage | GoAwayMessage>): void {
  socket.send(JSON.stringify({ ...message, serverTime: new Date(clock.now()).toISOString() }));
}
