import { CustomEmail } from '../../../src/repositories/custom-email/custom-email.api';
import { type Texts, texts } from '../../world/words';

export interface BuiltInEmail {
  readonly subject: Texts;
  /** Markdown. */
  readonly body: Texts;
  /** The button with the link. */
  readonly button?: Texts;
}

const openForm = texts('Open the form', 'Formular öffnen');
const enterEvent = texts('Enter the event', 'Zur Veranstaltung');
const hello = texts('Hello {name},', 'Guten Tag {name},');

function email([en, de]: readonly [string, string], enBody: string, deBody: string, button?: Texts): BuiltInEmail {
  const body = texts(`${hello.EN_US}\n\n${enBody}`, `${hello.DE_DE}\n\n${deBody}`);
  return { subject: texts(en, de), body, button };
}

/** The texts that go out as long as an event has none of its own. */
export const builtInEmails: Readonly<Partial<Record<CustomEmail, BuiltInEmail>>> = {
  [CustomEmail.SPEAKER_FORM_INVITATION]: email(
    ['{event}: Please introduce yourself', '{event}: Bitte stellen Sie sich vor'],
    'It is good to have you on stage at {event}. Please tell the participants who you are: a photo and a few sentences are enough.',
    'schön, dass Sie bei {event} auf der Bühne stehen. Bitte sagen Sie den Teilnehmenden, wer Sie sind: Ein Foto und ein paar Sätze genügen.',
    openForm,
  ),
  [CustomEmail.SPEAKER_FORM_REMINDER]: email(
    ['{event}: Is your profile complete?', '{event}: Ist Ihr Profil vollständig?'],
    'Something is still missing for your session at {event}. The form shows what it is, and keeps what you have entered so far.',
    'für Ihren Beitrag bei {event} fehlt noch etwas. Das Formular zeigt, was es ist, und behält, was Sie schon eingetragen haben.',
    openForm,
  ),
  [CustomEmail.LECTURE_FORM_INVITATION]: email(
    ['{event}: Please describe your session', '{event}: Bitte beschreiben Sie Ihren Beitrag'],
    'Please add a title and a description to your session, so that it finds its audience at {event}.',
    'bitte geben Sie Ihrem Beitrag einen Titel und eine Beschreibung, damit er bei {event} sein Publikum findet.',
    openForm,
  ),
  [CustomEmail.ORG_INVITATION]: email(
    ['You are invited to {event}', 'Einladung: {event}'],
    'You are invited to {event}. See who else is coming, and plan your days.',
    'wir laden Sie zu {event} ein. Sehen Sie, wer noch kommt, und planen Sie Ihre Tage.',
    enterEvent,
  ),
  [CustomEmail.ORG_INVITATION_WITH_TICKET]: email(
    ['You are invited to {event}', 'Einladung: {event}'],
    'You are invited to {event}. Your ticket: *{ticket}*. Show it on your phone at the entrance.',
    'wir laden Sie zu {event} ein. Ihr Ticket: *{ticket}*. Zeigen Sie es am Eingang auf Ihrem Telefon.',
    enterEvent,
  ),
  [CustomEmail.ORG_INVITATION_SPEAKER]: email(
    ['{event}: Your place on stage', '{event}: Ihr Platz auf der Bühne'],
    'You speak at {event}. There you find the time and the room of your session, and the people who will listen to you.',
    'Sie sprechen bei {event}. Dort finden Sie Zeit und Raum Ihres Beitrags und die Menschen, die Ihnen zuhören werden.',
    enterEvent,
  ),
  [CustomEmail.ORG_INVITATION_REMINDER]: email(
    ['We look forward to seeing you at {event}', 'Wir freuen uns auf Sie: {event}'],
    'Your invitation to {event} is still open. The button below lets you in.',
    'Ihre Einladung zu {event} ist noch offen. Mit der Schaltfläche unten kommen Sie hinein.',
    enterEvent,
  ),
  [CustomEmail.ORG_INVITATION_VENDOR_ADMIN]: email(
    ['{event}: The page of {company}', '{event}: Die Seite von {company}'],
    'You look after the page of {company} at {event}. Add your products, and answer those who want to meet you.',
    'Sie betreuen die Seite von {company} bei {event}. Tragen Sie Ihre Produkte ein, und antworten Sie allen, die Sie treffen möchten.',
    enterEvent,
  ),
  [CustomEmail.BOOKING_FORM_CONFIRMATION]: email(
    ['{event}: We have your registration', '{event}: Ihre Anmeldung ist da'],
    'Thank you for registering for {event}. We look at it, and write to you again within two working days.',
    'danke für Ihre Anmeldung zu {event}. Wir sehen sie uns an und schreiben Ihnen innerhalb von zwei Werktagen wieder.',
  ),
  [CustomEmail.PROPOSAL_FORM_CONFIRMATION]: email(
    ['{event}: We have your proposal', '{event}: Ihr Vorschlag ist da'],
    'Thank you for your idea for {event}. The programme team reads every proposal, and will tell you what becomes of yours.',
    'danke für Ihre Idee für {event}. Das Programmteam liest jeden Vorschlag und sagt Ihnen, was aus Ihrem wird.',
  ),
  [CustomEmail.EDIT_VENDOR_FORM_INVITATION]: email(
    ['{event}: Please complete the page of {company}', '{event}: Bitte vervollständigen Sie die Seite von {company}'],
    'The button opens the page of {company} at {event}, so that you can edit it. You need no account. The link is good for 30 days.',
    'die Schaltfläche öffnet die Seite von {company} bei {event}, damit Sie sie bearbeiten können. Ein Konto brauchen Sie nicht. Der Link gilt 30 Tage.',
    openForm,
  ),
  [CustomEmail.VENDOR_SPEAKER_FORM_INVITATION]: email(
    ['{event}: Who speaks for {company}?', '{event}: Wer spricht für {company}?'],
    '{company} has a session at {event}. Please tell us who will be on stage.',
    '{company} hat einen Beitrag bei {event}. Bitte sagen Sie uns, wer auf der Bühne stehen wird.',
    openForm,
  ),
  [CustomEmail.VENDOR_SPEAKER_FORM_CONFIRMATION]: email(
    ['{event}: We know who speaks for {company}', '{event}: Wir wissen, wer für {company} spricht'],
    'Thank you. The speakers of {company} will be in the programme of {event} soon.',
    'vielen Dank. Die Vortragenden von {company} stehen bald im Programm von {event}.',
  ),
  [CustomEmail.PURCHASE_CREATE_VENDOR]: email(
    ['{event}: We have your booking', '{event}: Ihre Buchung ist da'],
    'Thank you for booking a stand for {company} at {event}. We check it, and write to you again.',
    'danke, dass Sie für {company} einen Stand bei {event} gebucht haben. Wir prüfen die Buchung und schreiben Ihnen wieder.',
  ),
  [CustomEmail.PURCHASE_CREATE_VENDOR_ACCEPT]: email(
    ['{event}: {company} is an exhibitor', '{event}: {company} stellt aus'],
    'Welcome to {event}. {company} has a page there now. Please complete it.',
    'willkommen bei {event}. {company} hat dort jetzt eine Seite. Bitte vervollständigen Sie sie.',
    openForm,
  ),
  [CustomEmail.PURCHASE_CREATE_VENDOR_REJECT]: email(
    ['{event}: Your booking', '{event}: Ihre Buchung'],
    'We are sorry: there is no stand left for {company} at {event}.',
    'leider ist bei {event} kein Stand mehr für {company} frei.',
  ),
};

/** The texts that an event has in their place. An empty one counts as none. */
export interface OwnEmailTexts {
  /** The event's id and the kind of e-mail. */
  readonly id: string;
  readonly mtime: number;
  readonly subject: Readonly<Record<string, string>>;
  readonly body: Readonly<Record<string, string>>;
}
