import { InjectionToken } from '@angular/core';
import type { OrgEventId, OrgRoomId } from '@core/ids/org-ids';
import type { TimedPeriod } from '@core/time/period.api';

export interface SessionPanelParams {
  readonly orgId: string;
  /** What a new session begins with, or the id of an existing one. */
  readonly session: OrgEventId | NewSession;
  /** Shows the session in full, once it is saved. */
  open(id: OrgEventId): unknown;
}

export interface NewSession {
  readonly orgRoomId?: OrgRoomId;
  readonly period: TimedPeriod;
}

/** Opens the organisers' small form for a session beside a part of the window. Resolves when it has closed. */
export const SESSION_PANEL = new InjectionToken<(params: SessionPanelParams, anchor: DOMRect) => Promise<unknown>>('SESSION_PANEL');
