/*
 * Runs whyUnfinished over variants of one e-mail that could be sent. Each case gives the fields
 * that it overrides and a fragment of the expected reason, or undefined where nothing may stand in
 * the way. The sections come from newEmailSection, so the sample texts are the ones that a new
 * section really has.
 */
import { Locale } from '@core/locale/locale.api';
import { TranslatedText } from '@core/locale/translated-text.api';
import { EmailSectionTemplateKind, type PlainTextEmailSection } from '@repositories/email-template/email-section';
import { newEmailSection } from '../email-editor/sections/new-email-section';
import { whyUnfinished } from './unfinished-email';

const text = (it: string) => TranslatedText.makeSingle(Locale.EN_US, it);
const fresh = newEmailSection(EmailSectionTemplateKind.DEFAULT, { color: '', isFirst: true, locale: Locale.EN_US });
const written: PlainTextEmailSection = { ...fresh, title: text('Parking'), body: text('Take the bus.') };
/**
 * A lone space in the title must count as no text, just like the empty body.
 */
const blank: PlainTextEmailSection = { ...fresh, title: text(' '), body: text('') };
const email = { isError: false, subjectLineSource: text('Parking'), sections: [written] };

it.each([
  // Its second text and its button are samples, too, but the layout has no place for one and no address for the other.
  ['one that says something', {}, undefined],
  ['one with a picture alone', { sections: [{ ...blank, imageVar: 'event_photo' }] }, undefined],
  ['one without a section', { sections: [] }, 'It is empty.'],
  [
    'one with blank sections',
    { sections: [blank, { sectionType: 'MjmlEmailSection', sectionId: 'm', mjml: '' } as const] },
    'It is empty.',
  ],
  ['one without a subject', { subjectLineSource: text(' ') }, 'no subject'],
  [
    'one with a section that is still new',
    { sections: [written, { ...fresh, title: text('Hotels') }] },
    'Section 2 still has the sample text “Lorem ipsum”',
  ],
  ['one with errors', { isError: true }, 'has errors'],
])('says what keeps an e-mail from being sent: %s', (_, changes, reason) => {
  // The changes come last in the spread, so they win over the fields of the sendable e-mail.
  const why = whyUnfinished({ ...email, ...changes });
  // A fragment will do, since a message can say more, such as what to do next.
  if (reason) expect(why).toContain(reason);
  else expect(why).toBeUndefined();
});
