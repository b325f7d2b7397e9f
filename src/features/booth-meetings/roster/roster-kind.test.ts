/*
 * Checks that a partial change ends up in the fields of the given kind alone, converted to JSON
 * values.
 */
import { TranslatedText } from '@core/locale/translated-text.api';
import { EventType } from '@repositories/organization/event-type';
import { rosterChanges } from './roster-kind';

it('changes only what belongs to one kind of meeting', () => {
  const question = TranslatedText.fromJson({ EN_US: 'Why?' });
  expect(rosterChanges(EventType.PHONE_BOOTH, { question })).toEqual({ phoneQuestion: { EN_US: 'Why?' } });
  expect(rosterChanges(EventType.BOOTH, { question })).toEqual({ question: { EN_US: 'Why?' } });
  // False has to survive: only fields that are undefined may be dropped, or a setting could never
  // be switched off.
  const others = { autoConfirm: false, isAnswerRequired: true, items: [{ time: new Date(5), numSlots: 2 }] };
  expect(rosterChanges(EventType.PHONE_BOOTH, others)).toEqual({
    phoneAutoConfirm: false,
    isPhoneAnswerRequired: true,
    phoneItems: [{ time: 5, numSlots: 2 }],
  });
});
