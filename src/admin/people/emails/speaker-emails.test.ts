/*
 * Checks the labels of `speakerEmails` for events with and without session files or parts, and for
 * logs with several, unknown or no dates.
 */
import { Clock } from '@core/time/clock';
import { speakerEmails } from './speaker-emails';

const clock = new Clock('Europe/Berlin', 'en-US');
/**
 * A date of 0 gives a log entry whose time is unknown.
 */
const sent = (kind: string, ...dates: readonly number[]) =>
  dates.map((date) => ({ customEmailId: `CustomEmail.${kind}`, date: new Date(date) }));
/**
 * Months count from 0, so 4 is May and 5 is June. Berlin is two hours ahead of UTC in summer: 8:45
 * becomes 10:45 AM.
 */
const [may, june] = [Date.UTC(2026, 4, 3, 8), Date.UTC(2026, 5, 17, 8, 45)];

it.each([
  ['sessions without files', {}, [], ['Send form email']],
  ['sessions with files', { isLectureFilesEnabled: true }, [], ['Send form email', 'Send form email #2']],
  [
    'a speaker who was asked twice',
    { isLecturePartsEnabled: true },
    sent('SPEAKER_FORM_INVITATION', june, may),
    ['Resend form email (sent on: 17 Jun 2026, 10:45 AM)', 'Send form email #2'],
  ],
  [
    'a speaker who was reminded, and invited at an unknown time',
    { isLecturePartsEnabled: true },
    [...sent('SPEAKER_FORM_REMINDER', may), ...sent('SPEAKER_FORM_INVITATION', 0)],
    ['Resend form email', 'Resend form email #2 (sent on: 3 May 2026, 10:00 AM)'],
  ],
])('offers the e-mails that the event has for speakers: %s', (_, settings, log, labels) => {
  // Both settings are off unless the case turns one on.
  const event = { isLectureFilesEnabled: false, isLecturePartsEnabled: false, ...settings };
  expect(speakerEmails(event, clock, log).map(({ label }) => label)).toEqual(labels);
});
