/*
 * Supplies the texts and links with which sample people introduce themselves, as plain data
 * without logic. Entries are keyed by account id, so it is 'sam' and not 'samPrf', and each text
 * comes in English first and German second. Paragraphs, lists and emphasis are written into the
 * strings and have to be kept alike in both languages. The record accepts any string as a key, so
 * looking up somebody without an entry gives undefined although the type does not say so. The text
 * of person0 contains a list, and people.test.ts expects a list item in the textHtml of that
 * person.
 */
import type { OrgProfileJson } from '../../../src/repositories/org-profile/org-profile.api';
import { texts, type Texts } from '../../world/words';

/**
 * Picked from the profile type, so a renamed field there breaks compilation here. All are
 * optional: person16 has no link at all, and person12 only one. The notation differs between
 * entries: website is a full address, xing and twitter are bare names, and linkedin occurs as
 * both, a bare name for sam and a full address for person0. Code that turns these values into
 * links has to cope with either. customData is a list of pairs of customId and value, used by
 * person0 for 'talks'.
 */
type Links = Partial<Pick<OrgProfileJson, 'website' | 'linkedin' | 'xing' | 'twitter' | 'instagram' | 'facebook' | 'customData'>>;

/** What people say about themselves in the events, in Markdown, and where else they can be found. */
export const ownWords: Readonly<Record<string, { readonly textSource: Texts } & Links>> = {
  anna: {
    textSource: texts(
      'I plan how goods reach the shops of Elmsund. We want to replace *a third of our vans* by cargo bikes, and I would like to hear from towns that have tried.',
      'Ich plane, wie Waren in die Läden von Elmsund kommen. Wir möchten *ein Drittel der Lieferwagen* durch Lastenräder ersetzen und suchen Städte, die das schon versucht haben.',
    ),
    website: 'https://elmsund.test/freight',
  },
  ben: {
    textSource: texts(
      'Forty couriers, one desk, and a telephone that never rests.\n\nTalk to me about:\n\n- tours that change while they are driven\n- electric vans in winter\n- people who would like to work as couriers',
      'Vierzig Kuriere, ein Schreibtisch und ein Telefon, das nie ruht.\n\nSprechen Sie mich an auf:\n\n- Touren, die sich unterwegs ändern\n- Elektrotransporter im Winter\n- Menschen, die gern Kurier wären',
    ),
    website: 'https://weserbote.test',
    xing: 'ben-adeyami-sample',
  },
  sam: {
    textSource: texts(
      'Fish does not wait, and neither do our customers. I plan the tours of Frostmere Foods between ten at night and six in the morning.\n\nAfter my sessions you find me at the coffee stand beside the stage. *Bring your worst delivery address.*',
      'Fisch wartet nicht, und unsere Kunden auch nicht. Ich plane die Touren von Frostmere Foods zwischen zehn Uhr abends und sechs Uhr früh.\n\nNach meinen Vorträgen stehe ich am Kaffeestand neben der Bühne. *Bringen Sie Ihre schlimmste Lieferadresse mit.*',
    ),
    website: 'https://frostmere.test/nights',
    linkedin: 'sam-kilbride-sample',
    twitter: 'sam_kilbride_sample',
  },
  vera: {
    textSource: texts(
      'Quayline builds vans that neighbours do not hear. Come and drive one: the test yard is open until five.',
      'Quayline baut Transporter, die die Nachbarn nicht hören. Fahren Sie einen Probe: Der Testhof ist bis fünf geöffnet.',
    ),
    website: 'https://quayline.test',
    linkedin: 'vera-halloran-sample',
  },
  olga: {
    textSource: texts(
      'I put this programme together. If something is missing, tell me now, and you will find it next year.',
      'Ich habe dieses Programm zusammengestellt. Fehlt Ihnen etwas? Sagen Sie es mir jetzt, dann finden Sie es im nächsten Jahr.',
    ),
    website: 'https://townway.test',
  },
  person0: {
    textSource: texts(
      'Most streets have enough room. They only have it at the wrong time.\n\nMy studio measures who stops where, and for how long, and then moves the paint. I bring:\n\n# a chalk model of your street, drawn within an hour\n# numbers from fourteen towns\n# patience with councils\n\nI am looking for *somebody who pays for the next twelve months*, and for a town that dares to begin without a study.',
      'Die meisten Straßen haben genug Platz. Sie haben ihn nur zur falschen Zeit.\n\nMein Studio misst, wer wo wie lange hält, und versetzt dann die Farbe. Ich bringe mit:\n\n# ein Kreidemodell Ihrer Straße, in einer Stunde gezeichnet\n# Zahlen aus vierzehn Städten\n# Geduld mit Gemeinderäten\n\nIch suche *jemanden, der die nächsten zwölf Monate bezahlt*, und eine Stadt, die ohne Gutachten anfängt.',
    ),
    website: 'https://kerbside-studio.test',
    linkedin: 'https://www.linkedin.com/in/amara-lindqvist-sample',
    instagram: 'kerbside.studio.sample',
    customData: [{ customId: 'talks', value: 'https://kerbside-studio.test/talks' }],
  },
  person2: {
    textSource: texts(
      'We order together with three neighbouring towns. Suppliers hear from us once a month instead of once a day.\n\nIf you sell electric vehicles *and repair them, too*, I would like to talk to you.',
      'Wir bestellen gemeinsam mit drei Nachbarstädten. Lieferanten hören einmal im Monat von uns statt einmal am Tag.\n\nWenn Sie Elektrofahrzeuge verkaufen *und auch reparieren*, möchte ich mit Ihnen sprechen.',
    ),
    website: 'https://elmsund.test/tenders',
    xing: 'ingrid-solheim-sample',
  },
  person3: {
    textSource: texts(
      'Give me a table with a million rows, and I give you one picture that people argue about.',
      'Geben Sie mir eine Tabelle mit einer Million Zeilen, und Sie bekommen ein Bild, über das man streitet.',
    ),
    website: 'https://moritake.test',
    instagram: 'kenji.moritake.sample',
  },
  person5: {
    textSource: texts(
      'Students ask me what the future of freight is. I ask them to carry a washing machine to the fourth floor.\n\nMy group has room for *two doctoral researchers* from autumn on.',
      'Studierende fragen mich nach der Zukunft des Güterverkehrs. Ich lasse sie eine Waschmaschine in den vierten Stock tragen.\n\nMeine Gruppe hat ab Herbst Platz für *zwei Promovierende*.',
    ),
    website: 'https://varnholm-university.test/renner',
  },
  person8: {
    textSource: texts(
      'I draw at full size, on the street, with everybody who walks past.',
      'Ich zeichne im Maßstab eins zu eins, auf der Straße und mit allen, die vorbeikommen.',
    ),
    website: 'https://kerbside-studio.test/clara',
    instagram: 'clara.vogtland.sample',
  },
  person10: {
    textSource: texts(
      'A market hall is a warehouse that smells good. Ours has to be filled before seven, through one gate.\n\nVisit us: I show the cold rooms on the second day, at half past six in the morning.',
      'Eine Markthalle ist ein Lager, das gut riecht. Unseres muss vor sieben voll sein, durch ein einziges Tor.\n\nBesuchen Sie uns: Am zweiten Tag zeige ich um halb sieben Uhr früh die Kühlräume.',
    ),
    website: 'https://elmsund.test/market-hall',
  },
  person12: {
    textSource: texts(
      'Before you order forty chargers, send me the plan of your depot. Half of the time, twenty will do.',
      'Bevor Sie vierzig Ladesäulen bestellen, schicken Sie mir den Plan Ihres Depots. In der Hälfte der Fälle reichen zwanzig.',
    ),
    linkedin: 'priya-ramanath-sample',
  },
  person15: {
    textSource: texts(
      'We lend, repair and drive cargo bikes. Companies try one *for a month, without a contract*, and nine out of ten keep it.\n\nMeet me in the test yard, and bring something heavy.',
      'Wir verleihen, reparieren und fahren Lastenräder. Firmen testen eines *einen Monat lang ohne Vertrag*, und neun von zehn behalten es.\n\nTreffen Sie mich auf dem Testhof, und bringen Sie etwas Schweres mit.',
    ),
    website: 'https://rundelle.test',
    facebook: 'rundelle.cycles.sample',
  },
  person16: {
    textSource: texts(
      'Between one and four at night, our rails are free. I am looking for goods that like to travel by tram.',
      'Zwischen ein und vier Uhr nachts sind unsere Gleise frei. Ich suche Waren, die gern Straßenbahn fahren.',
    ),
  },
  person21: {
    textSource: texts(
      'Batteries do not die, they retire. Ask me what yours could still do in a cellar.',
      'Akkus sterben nicht, sie gehen in Rente. Fragen Sie mich, was Ihre in einem Keller noch leisten könnten.',
    ),
    linkedin: 'tariq-holmquist-sample',
  },
  person26: {
    textSource: texts(
      'Good ideas fail on page three of the form. Show me yours: the first half hour is free.',
      'Gute Ideen scheitern auf Seite drei des Formulars. Zeigen Sie mir Ihre: Die erste halbe Stunde ist gratis.',
    ),
    xing: 'maren-mbeki-roth-sample',
  },
};
