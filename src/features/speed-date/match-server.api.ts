import type { PeriodJson } from '@core/time/period.api';
import { type EnumValue, stringEnum } from '@core/values/string-enum';

/** Why the match server sends somebody away. */
export const ClientErrorReason = stringEnum('ClientErrorReason', ['UNSPECIFIC', 'DUPLICATE_CLIENT_ID'], 'UNSPECIFIC');
export type ClientErrorReason = EnumValue<typeof ClientErrorReason>;

/** What a client sends. Its id is the user's profile id; a league is a speed date, under the id of its session's chat. */
export type ClientMessage =
  { readonly cmd: 'identify'; readonly clientId: string } | { readonly cmd: 'join-league' | 'leave-league'; readonly leagueId: string };

/** What the match server sends. Dates are texts, as in "2026-06-17T11:10:00.000Z". */
export type ServerMessage = StateMessage | GoAwayMessage;

/** Sent at the start, and after every change. */
export interface StateMessage {
  readonly cmd: 'state';
  readonly serverTime: string;
  /** Missing until the client has identified itself. */
  readonly clientId?: string;
  /** Missing until the client has joined. */
  readonly leagueId?: string;
  readonly league?: {
    readonly period: PeriodJson;
    /** In minutes. */
    readonly roundDuration: number;
    /** When the client's next round begins, if there is one. */
    readonly scheduled?: string;
  };
  /** With whom the client talks now. */
  readonly match?: {
    readonly matchId: string;
    /** Everybody in it, also the client. */
    readonly clients: readonly string[];
    readonly score: Readonly<Record<string, unknown>>;
    readonly until: string;
  };
}

export interface GoAwayMessage {
  readonly cmd: 'go-away';
  readonly serverTime: string;
  readonly reason: string;
  readonly message: string;
}
