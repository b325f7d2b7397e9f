import type { Period } from '@core/time/period.api';
import type { EditMode } from '@navigation/screens/agenda-lib-route.service';
import type { EventModel } from '@repositories/event/event.service';
import { convertPeriodInputToPeriodModel, isEmptyPeriodInputModel, type PeriodInputModel } from '../shared/period-input/period-input';

/** What the user has typed. */
export interface EventFields {
  readonly period: PeriodInputModel;
  readonly place: string;
  readonly name: string;
  readonly description: string;
}

export type EventChange =
  | { readonly type: 'MOVE'; readonly period: Period }
  | { readonly type: 'RELOCATE'; readonly place: string }
  /** A text that stays the same is left out, as it may have markup and other languages. */
  | { readonly type: 'DESCRIBE'; readonly name?: string; readonly description?: string };

type Edited = Pick<EventModel, 'period' | 'placeAndAddress' | 'name' | 'description'>;

/** Undefined if everything is as it was. */
export function eventChange(mode: EditMode, fields: EventFields, event: Edited): EventChange | undefined {
  switch (mode) {
    case 'PERIOD': {
      if (isEmptyPeriodInputModel(fields.period)) return undefined;
      const period = convertPeriodInputToPeriodModel(fields.period);
      return event.period?.equals(period) ? undefined : { type: 'MOVE', period };
    }
    case 'PLACE': {
      const place = fields.place.trim();
      return place === event.placeAndAddress ? undefined : { type: 'RELOCATE', place };
    }
    case 'OTHER': {
      const name = fields.name.trim();
      const description = fields.description.trim();
      const hasNewName = name !== event.name;
      const hasNewDescription = description !== event.description.plain;
      if (!hasNewName && !hasNewDescription) return undefined;
      return { type: 'DESCRIBE', ...(hasNewName && { name }), ...(hasNewDescription && { description }) };
    }
    default:
      return undefined;
  }
}
