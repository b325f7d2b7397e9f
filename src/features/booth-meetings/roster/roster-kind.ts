/*
 * Translates between the stored roster, which keeps separate fields for booth meetings and video
 * calls, and one shape that serves both. Reading picks the fields of a kind, and writing puts
 * changes back under the names of that kind.
 */
import type { TranslatedText } from '@core/locale/translated-text.api';
import type { VendorBoothRosterChanges } from '@repositories/booth-roster/vendor-booth-roster.api';
import type { BoothRosterItem, VendorBoothRosterSource } from '@repositories/booth-roster/vendor-booth-roster.service';
import { EventType } from '@repositories/organization/event-type';

/** What an exhibitor has set for one kind of meeting: at its booth, or as a video call. */
export interface RosterKind {
  readonly items: readonly BoothRosterItem[];
  readonly question: TranslatedText;
  readonly autoConfirm: boolean;
  readonly isAnswerRequired: boolean;
}

export function rosterKind(roster: VendorBoothRosterSource, eventType: EventType): RosterKind {
  // Everything but PHONE_BOOTH counts as a meeting at the booth. rosterChanges draws the same
  // line, so both must be changed together.
  if (eventType !== EventType.PHONE_BOOTH) {
    const { items, questionSource, autoConfirm, isAnswerRequired } = roster;
    return { items, question: questionSource, autoConfirm, isAnswerRequired };
  }
  return {
    items: roster.phoneItems,
    question: roster.phoneQuestionSource,
    autoConfirm: roster.phoneAutoConfirm,
    isAnswerRequired: roster.isPhoneAnswerRequired,
  };
}

/** The fields in which the backend keeps the changes of one kind. */
export function rosterChanges(eventType: EventType, changes: Partial<RosterKind>): VendorBoothRosterChanges {
  const { autoConfirm, isAnswerRequired } = changes;
  const items = changes.items?.map(({ time, numSlots }) => ({ time: time.getTime(), numSlots }));
  const question = changes.question?.toJson();
  const fields =
    eventType === EventType.PHONE_BOOTH
      ? { phoneItems: items, phoneQuestion: question, phoneAutoConfirm: autoConfirm, isPhoneAnswerRequired: isAnswerRequired }
      : { items, question, autoConfirm, isAnswerRequired };
  // Leaves out what was not changed but keeps false: { autoConfirm: false } for a video call
  // becomes { phoneAutoConfirm: false }, without any other key.
  return Object.fromEntries(Object.entries(fields).filter(([, value]) => value !== undefined));
}
