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
    ['{event_name}: Please introduce yourself', '{event_name}: Bitte stellen Sie sich vor'],
    'It is good to have you on stage at {event_name}. Please tell the participants who you are: a photo and a few sentences are enough.',
    'schön, dass Sie bei {event_name} auf der Bühne stehen. Bitte sagen Sie den Teilnehmenden, wer Sie sind: Ein Foto und ein paar Sätze genügen.',
    openForm,
  ),
  [CustomEmail.SPEAKER_FORM_REMINDER]: email(
    ['{event_name}: Is your profile complete?', '{event_name}: Ist Ihr Profil vollständig?'],
    'Something is still missing for your session at {event_name}. The form shows what it is, and keeps what you have entered so far.',
    'für Ihren Beitrag bei {event_name} fehlt noch etwas. Das Formular zeigt, was es ist, und behält, was Sie schon eingetragen haben.',
    openForm,
  ),
  [CustomEmail.LECTURE_FORM_INVITATION]: email(
    ['{event_name}: Please describe your session', '{event_name}: Bitte beschreiben Sie Ihren Beitrag'],
    'Please add a title and a description to your session, so that it finds its audience at {event_name}.',
    'bitte geben Sie Ihrem Beitrag einen Titel und eine Beschreibung, damit er bei {event_name} sein Publikum findet.',
    openForm,
  ),
  [CustomEmail.ORG_INVITATION]: email(
    ['You are invited to {event_name}', 'Einladung: {event_name}'],
    'You are invited to {event_name}. See who else is coming, and plan your days.',
    'wir laden Sie zu {event_name} ein. Sehen Sie, wer noch kommt, und planen Sie Ihre Tage.',
    enterEvent,
  ),
  [CustomEmail.ORG_INVITATION_WITH_TICKET]: email(
    ['You are invited to {event_name}', 'Einladung: {event_name}'],
    'You are invited to {event_name}. Your ticket: *{ticket}*. Show it on your phone at the entrance.',
    'wir laden Sie zu {event_name} ein. Ihr Ticket: *{ticket}*. Zeigen Sie es am Eingang auf Ihrem Telefon.',
    enterEvent,
  ),
  [CustomEmail.ORG_INVITATION_SPEAKER]: email(
    ['{event_name}: Your place on stage', '{event_name}: Ihr Platz auf der Bühne'],
    'You speak at {event_name}. There you find the time and the room of your session, and the people who will listen to you.',
    'Sie sprechen bei {event_name}. Dort finden Sie Zeit und Raum Ihres Beitrags und die Menschen, die Ihnen zuhören werden.',
    enterEvent,
  ),
  [CustomEmail.ORG_INVITATION_REMINDER]: email(
    ['We look forward to seeing you at {event_name}', 'Wir freuen uns auf Sie: {event_name}'],
    'Your invitation to {event_name} is still open. The button below lets you in.',
    'Ihre Einladung zu {event_name} ist noch offen. Mit der Schaltfläche unten kommen Sie hinein.',
    enterEvent,
  ),
  [CustomEmail.ORG_INVITATION_VENDOR_ADMIN]: email(
    ['{event_name}: The page of {company}', '{event_name}: Die Seite von {company}'],
    'You look after the page of {company} at {event_name}. Add your products, and answer those who want to meet you.',
    'Sie betreuen die Seite von {company} bei {event_name}. Tragen Sie Ihre Produkte ein, und antworten Sie allen, die Sie treffen möchten.',
    enterEvent,
  ),
  [CustomEmail.ORG_INVITATION_TEAM]: email(
    ['{event_name}: You are on the team of {company}', '{event_name}: Sie gehören zum Team von {company}'],
    '{company} has named you as one of its contacts at {event_name}. Join, so that its visitors can find you on its page.',
    '{company} hat Sie als Ansprechperson bei {event_name} eingetragen. Treten Sie bei, damit Besucher Sie auf der Seite finden können.',
    enterEvent,
  ),
  [CustomEmail.BOOKING_FORM_CONFIRMATION]: email(
    ['{event_name}: We have your registration', '{event_name}: Ihre Anmeldung ist da'],
    'Thank you for registering for {event_name}. We look at it, and write to you again within two working days.',
    'danke für Ihre Anmeldung zu {event_name}. Wir sehen sie uns an und schreiben Ihnen innerhalb von zwei Werktagen wieder.',
  ),
  [CustomEmail.PROPOSAL_FORM_CONFIRMATION]: email(
    ['{event_name}: We have your proposal', '{event_name}: Ihr Vorschlag ist da'],
    'Thank you for your idea for {event_name}. The programme team reads every proposal, and will tell you what becomes of yours.',
    'danke für Ihre Idee für {event_name}. Das Programmteam liest jeden Vorschlag und sagt Ihnen, was aus Ihrem wird.',
  ),
  [CustomEmail.EDIT_VENDOR_FORM_INVITATION]: email(
    ['{event_name}: Please complete the page of {company}', '{event_name}: Bitte vervollständigen Sie die Seite von {company}'],
    'The button opens the page of {company} at {event_name}, so that you can edit it. You need no account. The link is good for 30 days.',
    'die Schaltfläche öffnet die Seite von {company} bei {event_name}, damit Sie sie bearbeiten können. Ein Konto brauchen Sie nicht. Der Link gilt 30 Tage.',
    openForm,
  ),
  [CustomEmail.VENDOR_SPEAKER_FORM_INVITATION]: email(
    ['{event_name}: Who speaks for {company}?', '{event_name}: Wer spricht für {company}?'],
    '{company} has a session at {event_name}. Please tell us who will be on stage.',
    '{company} hat einen Beitrag bei {event_name}. Bitte sagen Sie uns, wer auf der Bühne stehen wird.',
    openForm,
  ),
  [CustomEmail.VENDOR_SPEAKER_FORM_CONFIRMATION]: email(
    ['{event_name}: We know who speaks for {company}', '{event_name}: Wir wissen, wer für {company} spricht'],
    'Thank you. The speakers of {company} will be in the programme of {event_name} soon.',
    'vielen Dank. Die Speaker von {company} stehen bald im Programm von {event_name}.',
  ),
  [CustomEmail.PURCHASE_CREATE_VENDOR]: email(
    ['{event_name}: We have your booking', '{event_name}: Ihre Buchung ist da'],
    'Thank you for booking a stand for {company} at {event_name}. We check it, and write to you again.',
    'danke, dass Sie für {company} einen Stand bei {event_name} gebucht haben. Wir prüfen die Buchung und schreiben Ihnen wieder.',
  ),
  [CustomEmail.PURCHASE_CREATE_VENDOR_ACCEPT]: email(
    ['{event_name}: {company} is an exhibitor', '{event_name}: {company} stellt aus'],
    'Welcome to {event_name}. {company} has a page there now. Please complete it.',
    'willkommen bei {event_name}. {company} hat dort jetzt eine Seite. Bitte vervollständigen Sie sie.',
    openForm,
  ),
  [CustomEmail.PURCHASE_CREATE_VENDOR_REJECT]: email(
    ['{event_name}: Your booking', '{event_name}: Ihre Buchung'],
    'We are sorry: there is no stand left for {company} at {event_name}.',
    'leider ist bei {event_name} kein Stand mehr für {company} frei.',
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
