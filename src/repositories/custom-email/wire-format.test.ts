/*
 * Checks the bodies sent for reading an e-mail's texts and for sending a sample.
 */
import { Locale } from '@core/locale/locale.api';
import { TranslatedText } from '@core/locale/translated-text.api';
import { get, orgId, wireFormat } from '../wire-format.testing';
import { CustomEmail } from './custom-email.api';
import { CustomEmailService, OrgCustomEmailId } from './custom-email.service';

/**
 * The kind of e-mail travels as its whole value, prefix included.
 */
const speakerReminder = { orgId, customEmail: 'CustomEmail.SPEAKER_FORM_REMINDER' };
const remindSpeakers = OrgCustomEmailId.make(orgId, CustomEmail.SPEAKER_FORM_REMINDER);
/**
 * Has a single translation, so its JSON is an object with `DE_DE` as the only key.
 */
const hello = TranslatedText.makeSingle(Locale.DE_DE, 'Hallo');

wireFormat([
  ['/api/v1/custom-email/read', () => get(CustomEmailService).customEmailModel(remindSpeakers, true), speakerReminder],
  [
    '/api/v1/custom-email/sample',
    () => get(CustomEmailService).sendSample(remindSpeakers, Locale.DE_DE, { subject: hello, body: hello }),
    { ...speakerReminder, locale: 'DE_DE', subject: { DE_DE: 'Hallo' }, body: { DE_DE: 'Hallo' } },
  ],
]);
