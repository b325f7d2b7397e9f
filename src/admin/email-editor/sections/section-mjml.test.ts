/*
 * Checks that recolouring stored sections gives the same result as laying them out afresh in the
 * new colour, for a kind with a single button and one with a place for two.
 */
import { Locale } from '@core/locale/locale.api';
import { EmailSectionTemplateKind } from '@repositories/email-template/email-section';
import { newEmailSection, withColor, withLayout } from './new-email-section';

it.each([EmailSectionTemplateKind.DEFAULT, EmailSectionTemplateKind.LEFT_IMAGE_TWO])(
  'gives the buttons of a stored section the new colour of the event, and a text that can be read on it: %s',
  (kind) => {
    const [dark, light] = [
      { color: '#123456', isFirst: true },
      { color: '#ffee88', isFirst: true },
    ];
    // Buttons without a variable are left out of the MJML, and then there would be no colour to
    // replace.
    const variables = { imageVar: 'event_photo', buttonVar: 'event_url', secondaryButtonVar: 'program_url' };
    const stored = withLayout({ ...newEmailSection(kind, { ...dark, locale: Locale.EN_US }), ...variables }, dark);
    expect(stored.mjml).toContain('#123456');
    expect(withColor([stored], light.color)).toEqual([withLayout(stored, light)]);
    // Applying the colour that a section already has must change nothing.
    expect(withColor([stored], dark.color)).toEqual([stored]);
  },
);
