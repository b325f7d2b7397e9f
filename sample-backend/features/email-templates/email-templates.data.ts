/*
 * Builds the e-mail templates that the sample world starts with, two of an agency and two of an
 * event. The table of rows holds only what differs between them, with texts in English and German.
 * makeEmailTemplates adds ids, times and the record of who has got them, and passes each section
 * row to emailSection, which completes it with the editor's own functions. The result has the
 * stored form, the same that the request handlers read and write.
 */
import { Locale } from '../../../src/core/locale/locale.api';
import { TranslatedText } from '../../../src/core/locale/translated-text.api';
import { DAY } from '../../../src/core/time/time-units';
import { newEmailSection, withLayout } from '../../../src/admin/email-editor/sections/new-email-section';
import {
  type EmailSectionJson,
  EmailSectionTemplateKind,
  type EmailSectionText,
  emailSectionTexts,
  emailSectionToJson,
  type EmailSectionVariable,
} from '../../../src/repositories/email-template/email-section';
import type { EmailTemplateJson } from '../../../src/repositories/email-template/email-template.api';
import { eventColors } from '../../world/pictures/covers';
import { type Texts, texts } from '../../world/words';
import type { Person } from '../people/people.data';

/**
 * The stored form of a template. It keeps the source texts in all languages and leaves out the two
 * translated ones, because these depend on who asks and are worked out for each reply. Required
 * makes sure that the sources and sections, which a reply may lack, are present here.
 */
export interface EmailTemplate extends Required<Omit<EmailTemplateJson, 'emailId' | 'subjectLine' | 'fromDisplayName'>> {
  readonly id: string;
  /** An event or an agency. */
  readonly ownerId: string;
  /** The addresses that have got it. */
  readonly sentTo: readonly string[];
}

/**
 * A section in short form: its kind, texts by name and variables by name. Both are optional, since
 * few sections use all of them; emailSection turns a text that is left out into an empty one.
 */
interface SectionRow extends Partial<Record<EmailSectionText, Texts>>, Partial<Record<EmailSectionVariable, string>> {
  readonly kind: EmailSectionTemplateKind;
}

/**
 * Subject and sender are kept apart from the picked fields because they get other names in the
 * finished template.
 */
interface TemplateRow extends Pick<EmailTemplate, 'ownerId' | 'name' | 'targetGroup'> {
  readonly subject: Texts;
  readonly from: Texts;
  readonly sections: readonly SectionRow[];
}

const { DEFAULT, TITLE_IMAGE, TWO_COLUMN, LEFT_IMAGE_SINGLE, RIGHT_IMAGE_TWO } = EmailSectionTemplateKind;

const townway = texts('Townway Events', 'Townway Veranstaltungen');
/**
 * The variable stays in the stored name and is filled for each mail, which gives "Das Team der
 * Sample Expo" to someone who reads German.
 */
const expo = texts('The team of the {event_name}', 'Das Team der {event_name}');

/**
 * Each key becomes the id of its template and the start of its section ids, such as "welcome-0"
 * and "welcome-1". Requests and tests refer to "arrival" and "stage" by these ids. The order
 * counts too, as the time of the last change follows from the position. A variable used here has
 * to be known for the target group of its row, or the template would have a fault.
 */
const rows: Readonly<Record<string, TemplateRow>> = {
  welcome: {
    ownerId: 'townway',
    name: 'Welcome to an event',
    targetGroup: 'AGENCY',
    subject: texts('Welcome to {event_name}', 'Willkommen bei {event_name}'),
    from: townway,
    sections: [
      {
        kind: DEFAULT,
        imageVar: 'event_photo',
        title: texts('Good to have you with us, {first_name}', 'Schön, dass Sie dabei sind, {first_name}'),
        body: texts(
          '{event_name} takes place in {event_city}: *{event_dates}*.\n\nLook around now, and you will know on the first day where to go.',
          '{event_name} findet in {event_city} statt: *{event_dates}*.\n\nSehen Sie sich schon um, dann wissen Sie am ersten Tag, wohin Sie wollen.',
        ),
        buttonVar: 'event_url',
        button: texts('Look around', 'Umsehen'),
      },
      {
        kind: TWO_COLUMN,
        title: texts('Two things to do today', 'Zwei Dinge für heute'),
        body: texts(
          '*Say who you are.* A photo and one sentence are enough for others to find you.',
          '*Sagen Sie, wer Sie sind.* Ein Foto und ein Satz genügen, damit andere Sie finden.',
        ),
        secondaryBody: texts(
          '*Choose your sessions.* Some rooms are small, and their seats go quickly.',
          '*Wählen Sie Ihre Beiträge.* Manche Räume sind klein und schnell voll.',
        ),
        buttonVar: 'program_url',
        button: texts('See the programme', 'Zum Programm'),
      },
    ],
  },
  thanks: {
    ownerId: 'townway',
    name: 'Thank you for coming',
    targetGroup: 'ORG',
    subject: texts('Thank you for coming to {event_name}', 'Danke für Ihren Besuch bei {event_name}'),
    from: townway,
    sections: [
      {
        kind: TITLE_IMAGE,
        title: texts('That was {event_name}', 'Das war {event_name}'),
        imageVar: 'event_photo',
        body: texts(
          'Thank you, {first_name}. Your contacts and the recordings stay in the app for another three months.',
          'Vielen Dank, {first_name}. Ihre Kontakte und die Aufzeichnungen bleiben noch drei Monate in der App.',
        ),
        buttonVar: 'program_url',
        button: texts('Watch a recording', 'Aufzeichnung ansehen'),
      },
    ],
  },
  arrival: {
    ownerId: 'expo',
    name: 'How to get here',
    targetGroup: 'ORG',
    subject: texts('{first_name}, this is your way to the {event_name}', '{first_name}, so kommen Sie zur {event_name}'),
    from: expo,
    sections: [
      {
        kind: DEFAULT,
        title: texts('The doors open at nine', 'Um neun geht es los'),
        body: texts(
          'Take tram 3 to Harbour Hall. Have your ticket ready on your phone: there is no paper at the entrance.\n\nThe test yard is outside, so bring flat shoes and a jacket.',
          'Nehmen Sie die Straßenbahn 3 bis zur Hafenhalle. Halten Sie Ihr Ticket auf dem Telefon bereit: Am Eingang gibt es kein Papier.\n\nDer Testhof liegt draußen, also denken Sie an flache Schuhe und eine Jacke.',
        ),
        buttonVar: 'event_url',
        button: texts('Open the event', 'Veranstaltung öffnen'),
      },
      {
        kind: RIGHT_IMAGE_TWO,
        imageVar: 'event_photo',
        title: texts('Who is there, and when', 'Wer da ist, und wann'),
        body: texts(
          'Three days, nine stages, and the people who move goods through towns.',
          'Drei Tage, neun Bühnen und die Menschen, die Waren durch die Stadt bewegen.',
        ),
        buttonVar: 'program_url',
        button: texts('Programme', 'Programm'),
        secondaryButtonVar: 'exhibitors_url',
        secondaryButton: texts('Exhibitors', 'Firmen'),
      },
    ],
  },
  stage: {
    ownerId: 'expo',
    name: 'Before you go on stage',
    targetGroup: 'SPEAKER',
    subject: texts('{event_name}: your time on stage', '{event_name}: Ihre Zeit auf der Bühne'),
    from: expo,
    sections: [
      {
        kind: LEFT_IMAGE_SINGLE,
        imageVar: 'event_photo',
        title: texts('Come half an hour early', 'Kommen Sie eine halbe Stunde früher'),
        body: texts(
          'Dear {first_name}, the crew tries your slides and your microphone with you. Bring a copy on a stick, just in case.',
          'Guten Tag {first_name}, das Team probiert mit Ihnen Folien und Mikrofon. Bringen Sie zur Sicherheit eine Kopie auf einem Stick mit.',
        ),
        buttonVar: 'program_url',
        button: texts('Find my session', 'Meine Session finden'),
      },
    ],
  },
};

/** Those of an agency, and those of the Sample Expo, whose speakers have got theirs. */
export function makeEmailTemplates(people: readonly Person[], now: number): readonly EmailTemplate[] {
  // The condition gives either the address or something falsy, which becomes an empty list that
  // flatMap drops. Speakers without an address therefore leave no gap.
  const speakers = people.flatMap(({ orgId, isSpeaker, email }) => (orgId === 'expo' && isSpeaker && email) || []);
  // The position i spreads the times of change: 5 days ago for "welcome", then 8, 11 and 14 for
  // "stage". That last one was sent 4 days ago, so after its last change, and its sentTo holds the
  // speakers of that moment; sending it again reaches only new ones. Sections of the event take
  // the first event colour, those of the agency an empty string. "!place" is true for place 0
  // alone, which marks the first section.
  return Object.entries(rows).map(([id, { subject, from, sections, ...row }], i) => ({
    ...row,
    id,
    mtime: now - (5 + 3 * i) * DAY,
    emailSendPolicy: 'ONE_TIME',
    subjectLineSource: subject,
    fromDisplayNameSource: from,
    sections: sections.map((section, place) =>
      emailSection(`${id}-${place}`, section, row.ownerId === 'expo' ? eventColors[0]! : '', !place),
    ),
    isError: false,
    sentAt: id === 'stage' ? now - 4 * DAY : null,
    sentTo: id === 'stage' ? speakers : [],
  }));
}

/** As the editor makes it. */
function emailSection(sectionId: string, { kind, ...row }: SectionRow, color: string, isFirst: boolean): EmailSectionJson {
  const look = { color, isFirst };
  // Goes through all the names of texts, not just those in the row, so that each one ends up as a
  // TranslatedText. The row itself holds plain JSON.
  const written = emailSectionTexts.map((name) => [name, TranslatedText.fromJson(row[name] ?? {})]);
  // The order of the spreads matters. The defaults of a new section come first, then the row with
  // its variables and raw texts, and last the converted texts. Were these put before the row, its
  // raw JSON would replace them.
  const section = { ...newEmailSection(kind, { ...look, locale: Locale.EN_US }), ...row, sectionId, ...Object.fromEntries(written) };
  // The layout is made last, from the section that already has its own texts and variables, and
  // only then is the whole turned into JSON.
  return emailSectionToJson(withLayout(section, look));
}
