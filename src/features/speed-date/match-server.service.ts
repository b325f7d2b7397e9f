import { inject, Injectable } from '@angular/core';
import { ConfigService } from '@core/config/config.service';
import type { ChatId } from '@core/ids/chat-id';
import { log } from '@core/log/logger';
import { SECOND } from '@core/time/time-units';
import { Socket } from 'engine.io-client';
import { Observable, repeat, takeWhile } from 'rxjs';
import type { ClientMessage, ServerMessage } from './match-server.api';

/** From the loss of the connection to the next attempt. */
const RECONNECT_DELAY = 5 * SECOND;

/** The server that pairs the people of a speed date. */
@Injectable({ providedIn: 'root' })
export class MatchServerService {
  private readonly address = inject(ConfigService).onlineMatchServer;

  /**
   * Takes part in a speed date for as long as there is a subscriber. Emits the states since the user has joined, and ends with the message
   * that sends the user away. While the connection is lost, the last state holds.
   */
  takePart(profileId: string, chatId: ChatId): Observable<ServerMessage> {
    return this.connection(profileId, `${chatId}`).pipe(
      repeat({ delay: RECONNECT_DELAY }),
      takeWhile(({ cmd }) => cmd !== 'go-away', true),
    );
  }

  /** Completes when the connection is lost. */
  private connection(clientId: string, leagueId: string): Observable<ServerMessage> {
    return new Observable((subscriber) => {
      if (!this.address) throw new Error('The setting "online-match-server" is empty');
      const { origin, pathname } = new URL(this.address, document.baseURI);
      const socket = new Socket(origin, { path: `${pathname.replace(/\/+$/, '')}/engine.io` });
      const send = (message: ClientMessage) => socket.send(JSON.stringify(message));
      let isIdentified: boolean | undefined;

      socket.on('message', (text) => {
        const message = readMessage(text);
        if (!message) return;
        if (message.cmd === 'state' && isIdentified !== !!message.clientId) {
          isIdentified = !!message.clientId;
          send(isIdentified ? { cmd: 'join-league', leagueId } : { cmd: 'identify', clientId });
        }
        if (message.cmd === 'go-away' || message.leagueId) subscriber.next(message);
      });
      socket.on('error', () => log.warn('match server: the connection has failed'));
      socket.on('close', () => subscriber.complete());
      return () => {
        if (isIdentified) send({ cmd: 'leave-league', leagueId });
        socket.close();
      };
    });
  }
}

function readMessage(text: unknown): ServerMessage | undefined {
  try {
    const message = JSON.parse(`${text}`) as ServerMessage;
    if (message.cmd === 'state' || message.cmd === 'go-away') return message;
  } catch {
    // reported below
  }
  log.error('match server: cannot read a message');
  return undefined;
}
