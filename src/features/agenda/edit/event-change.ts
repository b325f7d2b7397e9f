import { Validators } from '@angular/forms';
import type { Fields } from '@core/forms/record-form';
import type { Period } from '@core/time/period.api';
import type { EditMode } from '@navigation/screens/agenda-lib-route.service';
import type { EventModel } from '@repositories/event/event.service';
import { isMissed } from '@repositories/event/meeting-rules';
import { LONGEST_PLACE } from '../shared/event-limits';
import {
  convertPeriodInputToPeriodModel,
  convertPeriodToPeriodInputModel,
  EMPTY_PERIOD_INPUT_MODEL,
  type PeriodInputModel,
} from '../shared/period-input/period-input';
import { inOrder } from '../times/meeting-times';

export type EventChange =
  | { readonly type: 'MOVE'; readonly period: Period }
  | { readonly type: 'RELOCATE'; readonly place: string }
  /** A text that stays the same is left out, as it may have markup and other languages. */
  | { readonly type: 'DESCRIBE'; readonly name?: string; readonly description?: string }
  | { readonly type: 'SET_DUE_DATE'; readonly dueDate: Date }
  /** The times to vote on. */
  | { readonly type: 'SET_OPTIONS'; readonly periods: readonly Period[] }
  | { readonly type: 'PROPOSE'; readonly periods: readonly Period[] };

/** A meeting, and which part of it shows. */
export interface EditedEvent {
  readonly event: Pick<EventModel, 'period' | 'periodCollection' | 'dueDate' | 'placeAndAddress' | 'name' | 'description'>;
  readonly mode: EditMode;
  readonly now: Date;
}

const hasText = [Validators.required, Validators.pattern(/\S/)];
const only = (mode: EditMode) => ({ isShown: (_: unknown, edited: EditedEvent) => edited.mode === mode });
const isSameText = (a: string, b: string) => a.trim() === b.trim();

export const meetingFields = {
  period: {
    ...only('PERIOD'),
    read: ({ event }): PeriodInputModel => (event.period ? convertPeriodToPeriodInputModel(event.period) : EMPTY_PERIOD_INPUT_MODEL),
    isSame: (a: PeriodInputModel, b: PeriodInputModel) => convertPeriodInputToPeriodModel(a).equals(convertPeriodInputToPeriodModel(b)),
    send: (period: PeriodInputModel) => ({ type: 'MOVE', period: convertPeriodInputToPeriodModel(period) }),
  },
  place: {
    ...only('PLACE'),
    validators: [...hasText, Validators.maxLength(LONGEST_PLACE)],
    read: ({ event }) => event.placeAndAddress,
    isSame: isSameText,
    send: (place: string) => ({ type: 'RELOCATE', place: place.trim() }),
  },
  name: {
    ...only('OTHER'),
    validators: hasText,
    read: ({ event }) => event.name,
    isSame: isSameText,
    send: (name: string) => ({ type: 'DESCRIBE', name: name.trim() }),
  },
  description: {
    ...only('OTHER'),
    read: ({ event }) => event.description.plain,
    isSame: isSameText,
    send: (description: string) => ({ type: 'DESCRIBE', description: description.trim() }),
  },
  dueDate: {
    ...only('DUE_DATE'),
    read: ({ event }) => event.dueDate,
    send: (dueDate: Date) => ({ type: 'SET_DUE_DATE', dueDate }),
  },
  /** Nobody can vote on a time that has passed. */
  options: {
    ...only('OPTIONS'),
    read: ({ event, now }): readonly Period[] => event.periodCollection.periods.filter((it) => !isMissed(it, now)),
    send: (periods: readonly Period[]) => ({ type: 'SET_OPTIONS', periods: inOrder(periods) }),
  },
  proposal: {
    ...only('COUNTER'),
    read: (): readonly Period[] => [],
    send: (periods: readonly Period[]) => ({ type: 'PROPOSE', periods: inOrder(periods) }),
  },
} satisfies Fields<EditedEvent, EventChange>;
