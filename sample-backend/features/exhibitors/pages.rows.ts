/*
 * Holds the hand-written page content of six exhibitors as plain data, built once when the module
 * loads. Each entry is found by the exhibitor's id, so an id without an entry gives undefined at
 * run time. An entry mixes translated texts, names that stand for pictures, videos and networks,
 * and references to the stored files of files.data. Those names are checked against their union
 * types, so a misspelled one fails to compile. The people under leads are plain strings, and there
 * the compiler notices no typing error.
 */
import type { Scene } from '../../world/pictures/covers';
import { type Texts, texts } from '../../world/words';
import type { Photo } from './exhibitors.data';
import {
  cargonestCorner,
  coldBoxBikeData,
  halvoroSounds,
  loadingBayChecklist,
  norrvikTimetable,
  ostervaneTrains,
  pinegridNight,
  quaylineRange,
} from '../files/files.data';
import type { StoredFile } from '../../records/files';

/**
 * The shape of one entry. Three fields are optional: cover, scenes and hasStream. The others must
 * be present, so an exhibitor without, say, documents needs an empty list rather than a missing
 * field. The fields are readonly because the rows are shared by whoever imports them: a change
 * made in place would show up for every other reader too.
 */
export interface ExhibitorPage {
  /** Follows the short text that every exhibitor has. In markdown. */
  readonly more: Texts;
  /** On top of the page, where another suits it better than that of its subject. */
  readonly cover?: Scene;
  /**
   * Street and house number in one string, with the number last in these rows, as in 'Bryggen 4'.
   * City and country have no field here.
   */
  readonly street: string;
  /**
   * A string and not a number, because codes are not plain digits everywhere: exhibitor8 has
   * '4050-265', whose hyphen a number could not hold.
   */
  readonly zipCode: string;
  /**
   * Names of networks only, without the address of any account. The order is the row's own and
   * differs between exhibitors: after linkedin, exhibitor0 goes on with instagram, exhibitor1 with
   * youtube.
   */
  readonly networks: readonly Network[];
  /**
   * The url is either a path below media or a mailto link. The subject of a mailto link has to be
   * percent-encoded by hand, as in Test%20ride, since nothing here encodes it.
   */
  readonly buttons: readonly { readonly labelSource: Texts; readonly url: string }[];
  /**
   * Names of photos, which several exhibitors may share: 'hall' is used by four of the six. Photo
   * and Scene are separate types, so the same word can name one picture of each sort. Exhibitor4,
   * for example, lists 'depot' among its photos and again among its scenes.
   */
  readonly photos: readonly Photo[];
  /** Drawn pictures, after the photos. */
  readonly scenes?: readonly Scene[];
  /**
   * Kinds of video, not files. The order is part of the data: exhibitor0 has the film before the
   * recording, exhibitor8 the other way round.
   */
  readonly videos: readonly ('film' | 'recording')[];
  /** Opens with a stream, in the reader's language. */
  readonly hasStream?: boolean;
  /**
   * Pairs of a file and the title it has on this page. The file is the record itself and not its
   * id, so renaming or dropping an export of files.data breaks the build here instead of leaving
   * an entry that points nowhere. The title belongs to the pair, which lets each page word it for
   * its own readers.
   */
  readonly documents: readonly (readonly [file: StoredFile, title: Texts])[];
  /** Those who want to hear from the exhibitor. */
  readonly leads: readonly string[];
}
/**
 * These six names are also keys of blankExhibitor, where each network has a field of its own. A
 * network added here without such a field would have no counterpart there.
 */
type Network = 'facebook' | 'instagram' | 'linkedin' | 'twitter' | 'xing' | 'youtube';

/**
 * Takes the English label first and the German one second, in the order that texts gets them. Both
 * are strings, so swapped labels would compile and show the wrong language. The url is passed on
 * as it is.
 */
const button = (en: string, de: string, url: string) => ({ labelSource: texts(en, de), url });
/**
 * Has no slash at the end, so each row adds one before the file name. It must be declared above
 * exhibitorPages, whose template strings read it while the module loads.
 */
const media = '/sample/media/exhibitors';

/** The exhibitors that fill every part of their page. */
export const exhibitorPages: Readonly<Record<string, ExhibitorPage>> = {
  exhibitor0: {
    more: texts(
      'Three vehicles share one battery, one key and one workshop:\n\n- *Quay 130* carries two pallets where lorries may not go\n- *Quay 90* carries one, also in the bus lane\n- *Quay 80* is a bike for everything that fits through a garden gate\n\nMost customers begin with a week on loan. You bring your tours, we bring somebody who knows the vehicle, and on Friday you decide.\n\nFour young firms share our booth. Each has solved something that we could not.',
      'Drei Fahrzeuge teilen sich einen Akku, einen Schlüssel und eine Werkstatt:\n\n- *Quay 130* trägt zwei Paletten, auch dort, wo Lkw nicht hindürfen\n- *Quay 90* trägt eine, auch auf der Busspur\n- *Quay 80* ist ein Rad für alles, was durch ein Gartentor passt\n\nDie meisten beginnen mit einer Leihwoche. Sie bringen Ihre Touren mit, wir jemanden, der das Fahrzeug kennt, und am Freitag entscheiden Sie.\n\nVier junge Firmen teilen sich unseren Stand. Jede hat etwas gelöst, woran wir gescheitert sind.',
    ),
    street: 'Dock Road 12',
    zipCode: '28217',
    networks: ['linkedin', 'instagram', 'youtube', 'facebook'],
    buttons: [
      button('Sizes and prices', 'Maße und Preise', `${media}/quayline.pdf`),
      button('Book a test ride', 'Probefahrt buchen', 'mailto:rides@quayline.test?subject=Test%20ride'),
    ],
    photos: ['bikes', 'depot', 'market', 'hall'],
    videos: ['film', 'recording'],
    documents: [
      [quaylineRange, texts('Sizes and prices of our vehicles', 'Maße und Preise unserer Fahrzeuge')],
      [coldBoxBikeData, texts('Cargo bike with a cold box', 'Lastenrad mit Kühlbox')],
    ],
    leads: ['person2', 'person7', 'person10', 'person16', 'person30', 'person33', 'person37', 'person44', 'ben'],
  },
  exhibitor1: {
    more: texts(
      'Noise is a matter of edges. A roll cage on steel reaches 78 decibels, and the street is awake. On our floor it is 57, which is less than a blackbird.\n\n- *Floors* of recycled rubber, laid in a day\n- *Doors* that close with a click, not with a bang\n- *Lifts* that land softly, also in frost\n\nWe convert vans of all makes, and bring the measurement that your town asks for.',
      'Lärm ist eine Frage der Kanten. Ein Rollbehälter auf Stahl kommt auf 78 Dezibel, und die Straße ist wach. Auf unserem Boden sind es 57, weniger als bei einer Amsel.\n\n- *Böden* aus Altgummi, an einem Tag verlegt\n- *Türen*, die klicken statt knallen\n- *Hebebühnen*, die auch bei Frost sanft aufsetzen\n\nWir rüsten Transporter aller Marken um und liefern die Messung mit, die Ihre Stadt verlangt.',
    ),
    cover: 'depot',
    street: 'Hämeenkatu 31',
    zipCode: '33200',
    networks: ['linkedin', 'youtube', 'xing'],
    buttons: [button('Hear the difference', 'Den Unterschied hören', `${media}/halvoro.mp3`)],
    photos: ['depot', 'hall', 'stage'],
    videos: ['film'],
    documents: [[halvoroSounds, texts('What a delivery sounds like', 'Wie eine Lieferung klingt')]],
    leads: ['person4', 'person22', 'person33'],
  },
  exhibitor3: {
    more: texts(
      'The river was there before the road, and it has no traffic lights. Our barges leave every ninety minutes from half past four, and stop at two quays in the middle of town.\n\nFrom there, bikes take over: for the last kilometre, no parcel is in a lorry.\n\n*New this year:* the night barge. It takes crates of glass, which nobody hears on the water.',
      'Der Fluss war vor der Straße da, und er hat keine Ampeln. Unsere Kähne fahren ab halb fünf alle neunzig Minuten und halten an zwei Anlegern mitten in der Stadt.\n\nDort übernehmen Räder: Auf dem letzten Kilometer liegt kein Paket mehr in einem Lkw.\n\n*Neu in diesem Jahr:* der Nachtkahn. Er bringt Kisten mit Glas, die auf dem Wasser niemand hört.',
    ),
    cover: 'harbour',
    street: 'Bryggen 4',
    zipCode: '5003',
    networks: ['linkedin', 'facebook', 'instagram'],
    buttons: [button('Next departures', 'Nächste Abfahrten', `${media}/norrvik.pdf`)],
    photos: ['harbour', 'market', 'bikes'],
    scenes: ['depot'],
    videos: ['film'],
    hasStream: true,
    documents: [[norrvikTimetable, texts('Timetable of the barges', 'Fahrplan der Kähne')]],
    leads: ['person25', 'person31', 'person38', 'person43'],
  },
  exhibitor4: {
    more: texts(
      'A depot needs little power for long, not much at once. Our controller knows the tours of the morning, the weather and the price of every hour. It charges what leaves first, and stops when the kitchen cooks.\n\n- *No new connection:* forty vans charge where nine could before\n- *No new chargers:* we speak the protocols of all common ones\n- *No surprise:* the bill is part of the offer',
      'Ein Depot braucht lange wenig Strom, nicht kurz viel. Unsere Steuerung kennt die Touren des Morgens, das Wetter und den Preis jeder Stunde. Sie lädt, was zuerst abfährt, und wartet, wenn die Kantine kocht.\n\n- *Kein neuer Anschluss:* Vierzig Transporter laden, wo es vorher neun waren\n- *Keine neuen Ladesäulen:* Wir sprechen die Protokolle aller üblichen\n- *Keine Überraschung:* Die Stromrechnung ist Teil des Angebots',
    ),
    street: 'Havnegade 9',
    zipCode: '8000',
    networks: ['linkedin', 'twitter', 'youtube'],
    buttons: [button('Ask for a simulation', 'Simulation anfragen', 'mailto:depots@pinegrid.test?subject=Simulation')],
    photos: ['depot', 'stage'],
    scenes: ['wind', 'depot'],
    videos: ['film'],
    documents: [[pinegridNight, texts('One night in the depot', 'Eine Nacht im Depot')]],
    leads: ['person4', 'person21', 'person38'],
  },
  exhibitor8: {
    more: texts(
      'Every carrier has a key, every neighbour a code, and nobody rings twice. In Porto, 140 of our lockers save 2,600 stops a day.\n\nThe doors come in four sizes. The largest takes a pushchair, the smallest a pair of glasses, and two are cooled for medicines and fish.',
      'Jeder Dienst hat einen Schlüssel, jeder Haushalt einen Code, und niemand klingelt zweimal. In Porto sparen 140 unserer Schränke 2.600 Stopps am Tag.\n\nDie Fächer gibt es in vier Größen. Ins größte passt ein Kinderwagen, ins kleinste eine Brille, und zwei sind gekühlt, für Arzneimittel und Fisch.',
    ),
    cover: 'market',
    street: 'Rua das Flores 88',
    zipCode: '4050-265',
    networks: ['linkedin', 'instagram', 'facebook', 'twitter'],
    buttons: [button('Check your corner', 'Ihre Ecke prüfen', `${media}/cargonest.pdf`)],
    photos: ['market', 'hall', 'bikes'],
    scenes: ['town'],
    videos: ['recording', 'film'],
    documents: [
      [cargonestCorner, texts('Is your corner right for a locker?', 'Passt ein Schrank an Ihre Ecke?')],
      [loadingBayChecklist, texts('Checklist: what a loading bay needs (in German)', 'Checkliste: Was eine Ladezone braucht')],
    ],
    leads: ['person9', 'person40', 'person42'],
  },
  exhibitor10: {
    more: texts(
      'What you order by two in the afternoon is in the old goods yard at a quarter past five. One wagon takes the load of five lorries, and each of them stays out of town.\n\nWe run on tracks that others have given up. For the last two kilometres, our partners have bikes and small vans.',
      'Was Sie bis 14 Uhr bestellen, steht um Viertel nach fünf im alten Güterbahnhof. Ein Wagen fasst die Ladung von fünf Lastwagen, und keiner davon fährt in die Stadt.\n\nWir fahren auf Gleisen, die andere aufgegeben haben. Für die letzten zwei Kilometer haben unsere Partner Räder und kleine Transporter.',
    ),
    cover: 'tram',
    street: 'Bahnhofplatz 3',
    zipCode: '4020',
    networks: ['linkedin', 'xing', 'youtube'],
    buttons: [button('Trains and times', 'Züge und Zeiten', `${media}/ostervane.pdf`)],
    photos: ['harbour', 'depot', 'hall'],
    scenes: ['harbour'],
    videos: ['film'],
    hasStream: true,
    documents: [[ostervaneTrains, texts('Night trains for goods', 'Nachtzüge für Waren')]],
    leads: ['person25', 'person28', 'person44'],
  },
};
