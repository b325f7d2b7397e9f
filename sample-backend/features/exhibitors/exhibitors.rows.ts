/*
 * Holds the exhibitors of the sample event as a table, short enough to read and edit by hand.
 * Every entry goes through the helper `exhibitor`, which takes what all of them have as positional
 * arguments and the rest as an object of details. The result is still plain input:
 * `makeExhibitors` in `exhibitors.data.ts` turns each row into a full record and derives
 * categories, hall, staff, package and media from it. Rows refer to each other, to people and to
 * accounts by id strings, which the compiler does not check.
 */
import type { Sign } from '../../world/pictures/logos';
import type { VendorJson } from '../../../src/repositories/vendor/vendor.api';
import { type Category, type Subject, texts, type Texts, type Town } from '../../world/words';

/**
 * What differs from row to row. Only the logo is required; an absent flag counts as false, and
 * `makeExhibitors` reads absent `admins`, `hosts` and `invited` as empty lists. Several of these
 * fields do more than store a value: `table` turns on the meeting spot and is its question, `edit`
 * also marks the record as needing approval, and `isExhibitor` gives a partner the premium
 * category. `nameInGerman` changes only the name that participants see, because the organisers'
 * name is always built from the English one.
 */
interface Details {
  /**
   * The sign is limited to the known ones by its type, but the colour is a plain string. Signs may
   * repeat: Vellomere and Rundelle Cycles both have the wheel and differ in colour.
   * `makeExhibitors` does not copy the logo into the record; the record has only the path of a
   * picture, built from the exhibitor's id.
   */
  readonly logo: readonly [sign: Sign, color: string];
  /** For a name that is no company's. */
  readonly nameInGerman?: string;
  /**
   * Optional because of the bare rows, which have no texts. When a row that is not bare leaves out
   * `about`, its page is ignored as well, since `pageOf` extends this text and returns nothing
   * without it. Text written here for a row with `isBare` would not be seen, because
   * `makeExhibitors` stops at the base record for those.
   */
  readonly subtitle?: Texts;
  /** In markdown. */
  readonly about?: Texts;
  /** The exhibitor whose booth it shares. */
  readonly guestOf?: string;
  /** What those are asked who want to meet it at a networking table. */
  readonly table?: Texts;
  /** The categories of participants whom it takes there; everybody by default. */
  readonly tableFor?: readonly Category[];
  /** Its staff, besides the people who work there. */
  readonly hosts?: readonly string[];
  /** Accounts that have not joined the event yet. */
  readonly invited?: readonly string[];
  /** A partner that has a booth for exhibitors, too. */
  readonly isExhibitor?: boolean;
  /** Has filled in nothing but its name. */
  readonly isBare?: boolean;
  /**
   * Ids such as 'vera', copied into the record as they are. `hosts` differ: they are turned into
   * profile ids together with the rest of the staff, so an id moved from one list to the other is
   * handled differently. Being an admin here gives no right to the organisers' list of exhibitors:
   * the grid test expects vera, admin of Quayline, to be refused.
   */
  readonly admins?: readonly string[];
  /**
   * Stored the other way round, as `isPublished`, so a row without the flag is published. A draft
   * still gets its details, package and media like other rows. Skerrow Yard is the only one, and
   * the grid test counts exactly one unpublished exhibitor, so a second draft here needs a change
   * there.
   */
  readonly isDraft?: boolean;
  /** What was entered by its edit link some hours ago, and waits for an organiser. */
  readonly edit?: NonNullable<VendorJson['form']>;
}

/**
 * Derived from the helper, so a new parameter or detail shows up in the type without a second
 * declaration. `level` keeps its literal values, which lets `makeExhibitors` narrow it down to the
 * name of a package. The helper and `Details` stay private to this module, and other modules see
 * only this type and the finished rows.
 */
export type ExhibitorRow = ReturnType<typeof exhibitor>;

/**
 * Gold and silver are sponsors; a table is for meetings only. The booth's letter gives the hall: A and B are in hall 1, C and D in hall 2.
 */
function exhibitor(
  name: string,
  level: 'gold' | 'silver' | 'premium' | 'standard' | 'table',
  subject: Subject,
  town: Town,
  booth: string,
  details: Details,
) {
  // Flattens both parts into one object, so `makeExhibitors` can take all fields from the row
  // directly. The details are spread last and would win over an argument of the same name; today
  // `Details` shares no name with the parameters, and a new detail should keep it so. No value is
  // checked or filled in here: a detail left out is simply absent from the row.
  return { name, level, subject, town, booth, ...details };
}

/**
 * The key becomes the exhibitor's id, and pages, forum stars and `guestOf` refer to it. Append new
 * rows at the end, because the position feeds many derived values: the question at a table must be
 * answered at even positions, so at 0, 10 and 42 but not at 5. A guest repeats the booth of its
 * host, as Vellomere does with A10 of `exhibitor0`; nothing copies it, so move both together. The
 * name has to equal the company given for its staff. Norrvik's `edit` puts it first in the
 * organisers' grid, before the alphabetical rest.
 */
export const exhibitorRows: Readonly<Record<string, ExhibitorRow>> = {
  exhibitor0: exhibitor('Quayline', 'gold', 'vehicles', 'Bremen', 'A10', {
    logo: ['q', '#0E5C4A'],
    subtitle: texts('Small electric vans and cargo bikes', 'Kleine E-Transporter und Lastenräder'),
    about: texts(
      'We build vehicles that fit where big ones do not: 1.30 metres wide, with room for two pallets.\n\n*At our booth:* sit in one. The cup holder was designed by drivers.',
      'Wir bauen Fahrzeuge für Straßen, in die große nicht passen: 1,30 Meter breit, mit Platz für zwei Paletten.\n\n*An unserem Stand:* Setzen Sie sich hinein. Den Becherhalter haben Fahrerinnen entworfen.',
    ),
    admins: ['vera'],
    invited: ['tessa'],
    table: texts('Which street is too narrow for you?', 'Welche Straße ist Ihnen zu eng?'),
    isExhibitor: true,
  }),
  exhibitor1: exhibitor('Halvoro', 'premium', 'vehicles', 'Tampere', 'B11', {
    logo: ['h', '#1F4E79'],
    subtitle: texts('Quiet bodies and tail lifts', 'Leise Aufbauten und Ladebordwände'),
    about: texts(
      'Floors, doors and lifts that stay under 60 decibels, so that you may deliver while the street sleeps.',
      'Böden, Türen und Hebebühnen, die unter 60 Dezibel bleiben, damit Sie liefern dürfen, während die Straße schläft.',
    ),
  }),
  exhibitor2: exhibitor('Tessavo', 'premium', 'planning', 'Utrecht', 'C12', {
    logo: ['tiles', '#5A3D7A'],
    subtitle: texts('Tours that drivers accept', 'Touren, die Fahrer annehmen'),
    about: texts(
      'Our planner learns from the detours that drivers take.\n\n*At our booth:* bring a tour of yours, and we shorten it together.',
      'Unsere Planung lernt aus den Umwegen, die Fahrer nehmen.\n\n*An unserem Stand:* Bringen Sie eine Tour mit, wir kürzen sie gemeinsam.',
    ),
  }),
  exhibitor3: exhibitor('Norrvik', 'premium', 'vehicles', 'Bergen', 'D13', {
    logo: ['n', '#22303C'],
    subtitle: texts('Freight on rivers and canals', 'Fracht auf Flüssen und Kanälen'),
    about: texts(
      'Seven electric barges link our depots with quays in the town centre. Each replaces eighteen vans a day.',
      'Sieben Elektrokähne verbinden unsere Depots mit Anlegern in der Innenstadt. Jeder ersetzt achtzehn Transporter am Tag.',
    ),
    edit: {
      editor: 'person13',
      phone: '+47 555 1300',
      descriptionSource: texts(
        'Nine electric barges link our depots with quays in the town centre. The two new ones carry crates of glass at night.\n\n*At our booth:* steer one, on a screen.',
        'Neun Elektrokähne verbinden unsere Depots mit Anlegern in der Innenstadt. Die zwei neuen bringen nachts Kisten mit Glas.\n\n*An unserem Stand:* Steuern Sie einen, am Bildschirm.',
      ),
    },
  }),
  exhibitor4: exhibitor('Pinegrid', 'premium', 'energy', 'Aarhus', 'A14', {
    logo: ['pine', '#3E5A2A'],
    subtitle: texts('Depot charging', 'Laden im Depot'),
    about: texts(
      'We charge whole fleets overnight on the connection that you already have.',
      'Wir laden ganze Flotten über Nacht an dem Anschluss, den Sie schon haben.',
    ),
  }),
  exhibitor5: exhibitor('Kerbside Studio', 'silver', 'services', 'Ghent', 'B15', {
    logo: ['kerb', '#B0442B'],
    subtitle: texts('Street design for deliveries', 'Straßenplanung für Lieferverkehr'),
    about: texts(
      'Twelve planners who count first, draw second, and try everything in chalk before it is built.',
      'Zwölf Planerinnen und Planer, die erst zählen, dann zeichnen und alles mit Kreide erproben, bevor gebaut wird.',
    ),
    table: texts('Which corner shall we look at?', 'Welche Ecke sollen wir uns ansehen?'),
  }),
  exhibitor6: exhibitor('Lanternway', 'standard', 'services', 'Leeds', 'C16', {
    logo: ['lantern', '#8A6410'],
    subtitle: texts('A network for night workers', 'Ein Netzwerk für Nachtarbeitende'),
    about: texts(
      'Rest rooms, hot meals and a ride home for people whose shift ends before the first bus.',
      'Pausenräume, warmes Essen und eine Heimfahrt für alle, deren Schicht vor dem ersten Bus endet.',
    ),
  }),
  exhibitor7: exhibitor('Brindle + Fenn', 'premium', 'services', 'Leeds', 'D17', {
    logo: ['b', '#8A3B2A'],
    subtitle: texts('Transport law and funding', 'Verkehrsrecht und Förderung'),
    about: texts(
      'We draft access rules, tenders and grant applications. The first quarter of an hour at our booth is free.',
      'Wir entwerfen Zufahrtsregeln, Ausschreibungen und Förderanträge. Die erste Viertelstunde am Stand kostet nichts.',
    ),
    table: texts('What is your question about, in one sentence?', 'Worum geht es, in einem Satz?'),
  }),
  exhibitor8: exhibitor('Cargonest', 'premium', 'storage', 'Porto', 'A18', {
    logo: ['nest', '#A14A1F'],
    subtitle: texts('Lockers open to every carrier', 'Paketschränke für alle Dienste'),
    about: texts(
      'One locker at the corner instead of five vans at the door. It runs on a battery and stands within an hour.',
      'Ein Schrank an der Ecke statt fünf Wagen vor der Tür. Er läuft mit Akku und steht in einer Stunde.',
    ),
  }),
  exhibitor9: exhibitor('Stillhaven', 'standard', 'storage', 'Basel', 'B19', {
    logo: ['star', '#2B6C8F'],
    subtitle: texts('Cold storage for medicines', 'Kühllager für Arzneimittel'),
    about: texts(
      'Between two and eight degrees from the factory to the pharmacy, with a record of every minute.',
      'Zwischen zwei und acht Grad vom Werk bis zur Apotheke, mit Nachweis für jede Minute.',
    ),
  }),
  exhibitor10: exhibitor('Ostervane', 'gold', 'services', 'Linz', 'C10', {
    logo: ['arrows', '#9B2C3C'],
    subtitle: texts('Rail freight into town', 'Güterzüge bis in die Stadt'),
    about: texts(
      'Our night trains end at old goods yards, two kilometres from your customers.',
      'Unsere Nachtzüge enden an alten Güterbahnhöfen, zwei Kilometer von Ihrer Kundschaft entfernt.',
    ),
    table: texts('From where to where do your goods travel?', 'Von wo nach wo reisen Ihre Waren?'),
    isExhibitor: true,
  }),
  exhibitor11: exhibitor('Mapplewick', 'standard', 'planning', 'Tartu', 'D11', {
    logo: ['pin', '#1D6B5F'],
    subtitle: texts('Maps for the last metres', 'Karten für die letzten Meter'),
    about: texts(
      'We map what other maps leave out: back doors, bollards, steps and the height of every archway.',
      'Wir kartieren, was andere Karten weglassen: Hintertüren, Poller, Stufen und die Höhe jeder Durchfahrt.',
    ),
  }),
  exhibitor12: exhibitor('Ortavia', 'gold', 'storage', 'Malaga', 'A12', {
    logo: ['sunrise', '#B0561B'],
    subtitle: texts('Cooling without diesel', 'Kühlen ohne Diesel'),
    about: texts(
      'Our plates are frozen at the depot and keep a load cold for fourteen hours, with no compressor on the road.',
      'Unsere Platten werden im Depot gefroren und halten die Ladung vierzehn Stunden kalt, ohne Kompressor unterwegs.',
    ),
  }),
  exhibitor13: exhibitor('Vellomere', 'standard', 'vehicles', 'Nantes', 'A10', {
    logo: ['wheel', '#333B45'],
    subtitle: texts('Tyres for stop and go', 'Reifen für den Stadtverkehr'),
    about: texts(
      'Made for heavy batteries and two hundred kerbs a day, and retreaded up to three times.',
      'Gemacht für schwere Akkus und zweihundert Bordsteine am Tag, bis zu dreimal runderneuerbar.',
    ),
    guestOf: 'exhibitor0',
  }),
  exhibitor14: exhibitor('Dockhollow', 'standard', 'storage', 'Gdynia', 'C14', {
    logo: ['gate', '#5B4636'],
    subtitle: texts('Micro depots in car parks', 'Mikrodepots in Parkhäusern'),
    about: texts(
      'We turn empty parking decks into depots that you rent by the month.',
      'Wir machen aus leeren Parkdecks Depots, die Sie monatsweise mieten.',
    ),
  }),
  exhibitor15: exhibitor('Rundelle Cycles', 'silver', 'vehicles', 'Odense', 'D15', {
    logo: ['wheel', '#B23A5B'],
    subtitle: texts('Cycle fleets, service included', 'Radflotten samt Wartung'),
    about: texts(
      'You pay per kilometre. If a bike stops, another one is there within the hour.',
      'Sie zahlen pro Kilometer. Bleibt ein Rad stehen, ist binnen einer Stunde ein anderes da.',
    ),
  }),
  exhibitor16: exhibitor('Fjordbyte', 'standard', 'planning', 'Bergen', 'A16', {
    logo: ['peaks', '#25587A'],
    subtitle: texts('Sensors for loading bays', 'Sensoren für Ladezonen'),
    about: texts(
      'A sensor in the paving tells whether a bay is free. It takes no pictures and lasts eight years.',
      'Ein Sensor im Pflaster meldet, ob die Ladezone frei ist. Er macht keine Bilder und hält acht Jahre.',
    ),
  }),
  exhibitor17: exhibitor('Amberhaul Capital', 'standard', 'services', 'Basel', 'B17', {
    logo: ['diamond', '#94620E'],
    subtitle: texts('Finance for clean fleets', 'Finanzierung sauberer Flotten'),
    about: texts(
      'Leasing and early investment for firms with five to five hundred vehicles.',
      'Leasing und frühe Beteiligungen für Betriebe mit fünf bis fünfhundert Fahrzeugen.',
    ),
    table: texts('How many vehicles do you want to replace?', 'Wie viele Fahrzeuge möchten Sie ersetzen?'),
  }),
  exhibitor18: exhibitor('Greywharf', 'standard', 'services', 'Cork', 'C10', {
    logo: ['sail', '#4A5560'],
    subtitle: texts('Customs and port agency', 'Zoll und Hafenagentur'),
    about: texts('Your papers are cleared before the ship is moored.', 'Ihre Papiere sind fertig, bevor das Schiff festgemacht hat.'),
    guestOf: 'exhibitor10',
  }),
  exhibitor19: exhibitor('Swiftmoor', 'standard', 'services', 'Leeds', 'D19', {
    logo: ['arrows', '#2C6A4F'],
    subtitle: texts('Drivers and dispatchers', 'Fahrpersonal und Disposition'),
    about: texts(
      'We find and train people for permanent jobs. Four in five are still there after two years.',
      'Wir finden und schulen Menschen für feste Stellen. Vier von fünf sind nach zwei Jahren noch dabei.',
    ),
  }),
  exhibitor20: exhibitor('Voltmarsh', 'silver', 'energy', 'Turku', 'A20', {
    logo: ['bolt', '#4A3F9E'],
    subtitle: texts('A second life for batteries', 'Ein zweites Leben für Akkus'),
    about: texts(
      'We buy tired van batteries and build depot storage from them.',
      'Wir kaufen müde Transporterakkus und bauen daraus Speicher für Depots.',
    ),
  }),
  exhibitor21: exhibitor('Hushwheel', 'standard', 'vehicles', 'Tampere', 'B11', {
    logo: ['moon', '#39507A'],
    subtitle: texts('Silent roll cages', 'Leise Rollbehälter'),
    about: texts(
      'Soft castors and no loose metal. Push one across the cobbles at the Halvoro booth.',
      'Weiche Rollen und kein loses Metall. Schieben Sie einen über das Pflaster am Stand von Halvoro.',
    ),
    guestOf: 'exhibitor1',
  }),
  exhibitor22: exhibitor('Rotavane', 'standard', 'planning', 'Utrecht', 'C12', {
    logo: ['bars', '#7A3E6E'],
    subtitle: texts('Shift planning', 'Schichtplanung'),
    about: texts(
      'Staff swap shifts on their phones, and the rest periods are checked as they do.',
      'Beschäftigte tauschen Schichten am Telefon, die Ruhezeiten werden dabei geprüft.',
    ),
    guestOf: 'exhibitor2',
  }),
  exhibitor23: exhibitor('Pontoonery', 'standard', 'storage', 'Ghent', 'D13', {
    logo: ['waves', '#17677A'],
    subtitle: texts('Floating loading quays', 'Schwimmende Ladestege'),
    about: texts(
      'A quay with a crane, delivered by water and ready in a day.',
      'Ein Anleger mit Kran, auf dem Wasser geliefert und an einem Tag bereit.',
    ),
    guestOf: 'exhibitor3',
  }),
  exhibitor24: exhibitor('Sunlatch', 'standard', 'energy', 'Split', 'A14', {
    logo: ['sunrise', '#9A6A00'],
    subtitle: texts('Solar roofs for depots', 'Solardächer für Depots'),
    about: texts(
      'Light panels for hall roofs that cannot carry ordinary ones.',
      'Leichte Module für Hallendächer, die gewöhnliche nicht tragen.',
    ),
    guestOf: 'exhibitor4',
  }),
  exhibitor25: exhibitor('Kistlund', 'silver', 'storage', 'Gdynia', 'B21', {
    logo: ['cube', '#2F7048'],
    subtitle: texts('Reusable crates', 'Mehrwegkisten'),
    about: texts(
      'We lend, collect and wash crates for grocers, bakers and online shops.',
      'Wir verleihen, holen und spülen Kisten für Lebensmittelhandel, Bäckereien und Onlineshops.',
    ),
  }),
  exhibitor26: exhibitor('Mendhaven', 'standard', 'services', 'Bremen', 'C21', {
    logo: ['star', '#8C4A2F'],
    subtitle: texts('A workshop that comes to you', 'Die Werkstatt, die zu Ihnen kommt'),
    about: texts(
      'We repair vans and bikes in your yard, between the last tour and the first.',
      'Wir reparieren Transporter und Räder auf Ihrem Hof, zwischen der letzten Tour und der ersten.',
    ),
  }),
  exhibitor27: exhibitor('Trundlewick', 'standard', 'vehicles', 'Tartu', 'A10', {
    logo: ['nest', '#3F5E8C'],
    subtitle: texts('Carts that follow the courier', 'Karren, die dem Boten folgen'),
    about: texts(
      'It carries 150 kilos at walking pace and waits at the door.',
      'Er trägt 150 Kilo im Schritttempo und wartet vor der Tür.',
    ),
    guestOf: 'exhibitor0',
  }),
  exhibitor28: exhibitor('Slotterly', 'standard', 'planning', 'Aarhus', 'A22', {
    logo: ['tiles', '#1F6A72'],
    subtitle: texts('Ramp bookings', 'Zeitfenster an der Rampe'),
    about: texts(
      'Drivers book a door on their way, and the queue in the street is gone.',
      'Fahrer buchen unterwegs ein Tor, und die Schlange auf der Straße ist weg.',
    ),
  }),
  exhibitor29: exhibitor('Emberquay', 'standard', 'energy', 'Gdynia', 'B22', {
    logo: ['bolt', '#A8432A'],
    subtitle: texts('Shore power', 'Landstrom'),
    about: texts(
      'Connections for barges, ferries and coasters, billed by the kilowatt hour.',
      'Anschlüsse für Kähne, Fähren und Küstenschiffe, abgerechnet nach Kilowattstunden.',
    ),
  }),
  exhibitor30: exhibitor('Tarnwick Mutual', 'silver', 'services', 'Cork', 'C22', {
    logo: ['diamond', '#234A6B'],
    subtitle: texts('Fleet insurance', 'Flottenversicherung'),
    about: texts(
      'Owned by the carriers that it insures. A driver training lowers the premium.',
      'Gehört den Fuhrbetrieben, die sie versichert. Ein Fahrtraining senkt den Beitrag.',
    ),
  }),
  exhibitor31: exhibitor('Stairmule', 'standard', 'vehicles', 'Trieste', 'A10', {
    logo: ['bars', '#6B5A1E'],
    subtitle: texts('Hand trucks for stairs', 'Sackkarren für Treppen'),
    about: texts(
      'Built in a town of steps, for washing machines and fourth floors.',
      'Gebaut in einer Stadt voller Stufen, für Waschmaschinen und vierte Stockwerke.',
    ),
    guestOf: 'exhibitor0',
  }),
  exhibitor32: exhibitor('Frostquill', 'standard', 'planning', 'Turku', 'A23', {
    logo: ['leaf', '#2A6496'],
    subtitle: texts('Temperature loggers', 'Temperaturlogger'),
    about: texts(
      'A paper label that records the whole journey and is read with any phone.',
      'Ein Papieretikett, das die ganze Reise aufzeichnet und sich mit jedem Telefon lesen lässt.',
    ),
  }),
  exhibitor33: exhibitor('Bollardine', 'standard', 'planning', 'Linz', 'B23', {
    logo: ['gate', '#7B3F3F'],
    subtitle: texts('Access to pedestrian zones', 'Zufahrt zu Fußgängerzonen'),
    about: texts(
      'Bollards that know the permit, and always open for the ambulance.',
      'Poller, die die Genehmigung kennen und für den Rettungswagen immer öffnen.',
    ),
  }),
  exhibitor34: exhibitor('Swapstead', 'standard', 'energy', 'Porto', 'C23', {
    logo: ['cube', '#55682A'],
    subtitle: texts('Battery swap cabinets', 'Akku-Wechselschränke'),
    about: texts(
      'A full battery in forty seconds, and none charging in your hallway.',
      'Ein voller Akku in vierzig Sekunden, und keiner lädt mehr in Ihrem Flur.',
    ),
  }),
  exhibitor35: exhibitor('Marlowick Wear', 'standard', 'services', 'Odense', 'D23', {
    logo: ['peaks', '#A5501A'],
    subtitle: texts('Clothes for couriers', 'Kleidung für Kuriere'),
    about: texts(
      'Dry in November, visible at night, and mended free of charge.',
      'Trocken im November, sichtbar bei Nacht und kostenlos geflickt.',
    ),
  }),
  exhibitor36: exhibitor('Tallyfern', 'standard', 'planning', 'Varna', 'A24', {
    logo: ['leaf', '#2E6B3E'],
    subtitle: texts('Emissions per parcel', 'Emissionen pro Paket'),
    about: texts(
      'We work out what each delivery emits from real tours, in a report that your auditor accepts.',
      'Wir berechnen aus echten Touren, was jede Lieferung ausstößt, in einem Bericht, den Ihre Prüfer anerkennen.',
    ),
  }),
  exhibitor37: exhibitor('Porchlet', 'standard', 'storage', 'Ghent', 'A18', {
    logo: ['lantern', '#6A4A8A'],
    subtitle: texts('Parcel boxes for blocks of flats', 'Paketkästen für Mietshäuser'),
    about: texts('Fits beside the letter boxes and takes returns as well.', 'Passt neben die Briefkästen und nimmt auch Retouren an.'),
    guestOf: 'exhibitor8',
  }),
  exhibitor38: exhibitor('Wrenmirror', 'standard', 'vehicles', 'Malaga', 'A10', {
    logo: ['moon', '#3A4A5A'],
    subtitle: texts('Turning assistants', 'Abbiegeassistenten'),
    about: texts(
      'Sees the cyclist beside the cab. Fitted to any lorry in three hours.',
      'Sieht die Radfahrerin neben dem Führerhaus. In drei Stunden an jedem Lkw nachgerüstet.',
    ),
    guestOf: 'exhibitor0',
  }),
  exhibitor39: exhibitor('Skerrow Yard', 'standard', 'vehicles', 'Split', 'D24', {
    logo: ['waves', '#20607A'],
    subtitle: texts('Ferries for freight', 'Fähren für Fracht'),
    about: texts(
      'Small electric ferries that supply islands all year round.',
      'Kleine Elektrofähren, die Inseln das ganze Jahr versorgen.',
    ),
    isDraft: true,
  }),
  exhibitor40: exhibitor('Hobbinfold', 'standard', 'services', 'Varna', 'B25', { logo: ['bars', '#55606A'], isBare: true }),
  exhibitor41: exhibitor('Quillmere', 'standard', 'planning', 'Tartu', 'C25', { logo: ['leaf', '#55606A'], isBare: true }),
  exhibitor42: exhibitor('Night shift table', 'table', 'services', 'Leeds', 'C16', {
    logo: ['moon', '#2B3A67'],
    nameInGerman: 'Tisch der Nachtschicht',
    subtitle: texts('For everybody who works when others sleep', 'Für alle, die arbeiten, wenn andere schlafen'),
    about: texts(
      'Drivers, porters and planners meet here with people who decide about breaks, light and buses.\n\nLanternway hosts the table, and there is soup.',
      'Hier treffen sich Menschen aus Fahrdienst, Umschlag und Planung mit denen, die über Pausen, Licht und Busse entscheiden.\n\nGastgeber ist Lanternway, und es gibt Suppe.',
    ),
    table: texts('When does your shift end?', 'Wann endet Ihre Schicht?'),
    hosts: ['person11', 'person20'],
  }),
  exhibitor43: exhibitor('Small towns, big loads', 'table', 'vehicles', 'Elmsund', 'D13', {
    logo: ['tiles', '#3C6B45'],
    nameInGerman: 'Kleine Orte, große Ladung',
    subtitle: texts('Freight where no tram goes', 'Fracht, wo keine Bahn fährt'),
    about: texts(
      'Ten mayors and ten carriers compare what has worked in towns with fewer than 30,000 people.',
      'Zehn Rathäuser und zehn Fuhrbetriebe vergleichen, was in Orten mit weniger als 30.000 Menschen gelungen ist.',
    ),
    table: texts('What does your town lack?', 'Was fehlt Ihrem Ort?'),
    tableFor: ['town', 'operator'],
    hosts: ['person2', 'person45'],
  }),
};
