/*
 * Holds the products and services of the sample event as short rows, one for each id, with all
 * texts in English and German. A small function puts the three things that each row must have
 * before the optional details, and the type of a row is derived from its result. The rows are
 * plain data: what they leave out is filled in where they are made into products. The key of a row
 * becomes the id of its product and part of the address of its picture, and its position in the
 * table decides the date of creation, so new rows are best added at the end.
 */
import type { Photo } from '../exhibitors/exhibitors.data';
import { cargoBikeSlides, coldBoxBikeData, coldChainSlides, lockerStudy } from '../files/files.data';
import type { StoredFile } from '../../records/files';
import type { Mark } from '../marks/marks.rows';
import { type Texts, texts } from '../../world/words';

/**
 * What a row may say besides its exhibitor, its mark and its symbol. Only the three texts are
 * required. Everything optional has a default where the products are made: no lists, no video, not
 * new and published. A field that is added here is part of a row at once, but it has no effect
 * until makeProducts reads it.
 */
interface Details {
  /**
   * Becomes nameSource of the product unchanged, so it needs all languages and not just the one
   * that is shown.
   */
  readonly name: Texts;
  /**
   * Goes to subtitleSource in the same way. A product counts as complete only with a name, a
   * subtitle, a description, a photo and a mark, so a row without this text would never be
   * complete; that is why it isn't optional.
   */
  readonly subtitle: Texts;
  /** In markdown. */
  readonly about: Texts;
  /** Its further properties, as in `subMarkConfigs`. */
  readonly subMarks?: Readonly<Record<string, string | readonly string[]>>;
  /** Besides the one that decides its picture. */
  readonly otherMarks?: readonly Mark[];
  /** The exhibitors that show it as well. */
  readonly partners?: readonly string[];
  /**
   * Names of pictures that are turned into items of the gallery, in this order and after the
   * video, if there is one. They are further pictures: the main one is found by the id of the
   * product and isn't named in the row. Together with the video they should stay within the limits
   * of the exhibitor's quota, because nothing cuts them off.
   */
  readonly photos?: readonly Photo[];
  /**
   * A switch and not an address, since all products with a video show the same one. product0 and
   * product11 have it, and the gallery of product0 thus has four items: the video and then bikes,
   * market and hall.
   */
  readonly hasVideo?: boolean;
  /**
   * The files themselves and not their ids, so a file that doesn't exist is an error of the
   * compiler. They become the portfolio. They have a second effect: a product with at least one
   * document shows up to three of its exhibitor's staff, others only one.
   */
  readonly documents?: readonly StoredFile[];
  /**
   * Leaving it out is the same as false. It is set by hand and doesn't depend on the date of
   * creation, which is worked out from the position of the row.
   */
  readonly isNew?: boolean;
  /**
   * The opposite of isPublished, so that a row without it is visible. product9 and product22 are
   * drafts: only organisers and the admins of their exhibitors see them. Their marks still count
   * for the exhibitor.
   */
  readonly isDraft?: boolean;
}

/**
 * Taken from what the function returns, so the type can't differ from the rows. It has the
 * optional fields of the details as optional ones, which is why those who read a row give defaults
 * for them.
 */
export type ProductRow = ReturnType<typeof product>;

/** The symbol, on the product's picture, is one of Material Symbols. */
function product(vendorId: string, mark: Mark, symbol: string, details: Details) {
  // The details come last in the object, which is harmless as long as they have no field named
  // vendorId, mark or symbol; one with such a name would replace the argument. The mark is checked
  // against the known marks by its type, while the exhibitor and the symbol are plain strings, in
  // which a wrong name goes unnoticed here. makeProducts doesn't read the symbol: the product
  // refers to its picture by its id alone.
  return { vendorId, mark, symbol, ...details };
}

/** In the catalogue "innovations". */
export const productRows: Readonly<Record<string, ProductRow>> = {
  product0: product('exhibitor0', 'cargo-bikes', 'pedal_bike', {
    name: texts('Cargo bike with a cold box', 'Lastenrad mit Kühlbox'),
    subtitle: texts('Keeps fish at two degrees uphill', 'Hält Fisch auch bergauf bei zwei Grad'),
    about: texts(
      'The box holds 180 litres and is cooled by a plate that you freeze overnight, so the battery is left for the hills.\n\n- *Load:* 120 kilos in the box, 15 on the rack\n- *Range:* 70 kilometres, 62 when it freezes\n- *Width:* 82 centimetres, which fits through a garden gate\n\nAt our booth you can ride one around the harbour basin. Helmets are there, fish is not.',
      'Die Box fasst 180 Liter und wird von einer Platte gekühlt, die Sie über Nacht einfrieren. So bleibt der Akku für die Steigungen.\n\n- *Zuladung:* 120 Kilo in der Box, 15 auf dem Gepäckträger\n- *Reichweite:* 70 Kilometer, bei Frost 62\n- *Breite:* 82 Zentimeter, passend für jedes Gartentor\n\nAn unserem Stand können Sie eine Runde um das Hafenbecken drehen. Helme sind da, Fisch nicht.',
    ),
    subMarks: { drive: 'electric', load: 'up-to-250', availability: 'in-stock' },
    otherMarks: ['cold-boxes'],
    partners: ['exhibitor12'],
    photos: ['bikes', 'market', 'hall'],
    hasVideo: true,
    documents: [coldBoxBikeData, cargoBikeSlides],
    isNew: true,
  }),
  product1: product('exhibitor1', 'bodies', 'elevator', {
    name: texts('Quiet tail lift', 'Leise Ladebordwand'),
    subtitle: texts('For deliveries before six', 'Für Lieferungen vor sechs'),
    about: texts(
      'It lowers 800 kilos at 54 decibels, which is quieter than the birds at that hour.',
      'Sie senkt 800 Kilo bei 54 Dezibel ab. Um diese Zeit sind die Vögel lauter.',
    ),
    subMarks: { drive: 'electric', load: 'up-to-1000', availability: 'in-stock' },
  }),
  product2: product('exhibitor31', 'hand-trucks', 'trolley', {
    name: texts('Folding hand truck', 'Klappbare Sackkarre'),
    subtitle: texts('Two hundred kilos, three stairs', 'Zweihundert Kilo, drei Stufen'),
    about: texts(
      'Folded it is as flat as a road atlas and hangs behind the driver’s seat.',
      'Zusammengeklappt ist sie so flach wie ein Straßenatlas und hängt hinter dem Fahrersitz.',
    ),
    subMarks: { drive: 'manual', load: 'up-to-250', availability: 'in-stock' },
  }),
  product3: product('exhibitor3', 'barges', 'directions_boat', {
    name: texts('River barge for parcels', 'Paketkahn'),
    subtitle: texts('Shallow enough for canals', 'Flach genug für Kanäle'),
    about: texts(
      'Twenty metres long, sixty centimetres deep in the water, and steered by one person. It carries what eighteen vans would.',
      'Zwanzig Meter lang, sechzig Zentimeter Tiefgang, und eine Person genügt zum Steuern. Er trägt so viel wie achtzehn Transporter.',
    ),
    subMarks: { drive: 'electric', load: 'above-1000', availability: 'on-order' },
  }),
  product4: product('exhibitor8', 'shared-lockers', 'shelves', {
    name: texts('Shared parcel locker', 'Gemeinsamer Paketschrank'),
    subtitle: texts('One door for every carrier', 'Eine Tür für alle Dienste'),
    about: texts(
      'Forty compartments that any carrier may fill. People get one code, whoever brought the parcel, and have three days to fetch it.\n\n*Set up within an hour:* the locker stands on its own weight, needs no cable, and calls for a new battery once a year.\n\nThe towns that use it counted a third fewer vans in their side streets after six months. The study is among the files.',
      'Vierzig Fächer, die jeder Paketdienst füllen darf. Alle bekommen einen Code, egal wer das Paket gebracht hat, und haben drei Tage Zeit.\n\n*Steht in einer Stunde:* Der Schrank hält durch sein eigenes Gewicht, braucht kein Kabel und meldet sich einmal im Jahr wegen eines neuen Akkus.\n\nIn den Nebenstraßen der ersten Städte fuhr nach sechs Monaten ein Drittel weniger Transporter. Die Auswertung liegt bei den Dateien.',
    ),
    subMarks: { availability: 'in-stock' },
    photos: ['hall', 'market'],
    documents: [lockerStudy],
  }),
  product5: product('exhibitor1', 'mobile-depots', 'warehouse', {
    name: texts('Night depot on wheels', 'Nachtlager auf Rädern'),
    subtitle: texts('Parked by day, open by night', 'Tags geparkt, nachts geöffnet'),
    about: texts(
      'A trailer with shelves for 300 parcels. In the evening it takes the place of four parked cars, and couriers load from it until dawn.',
      'Ein Anhänger mit Regalen für 300 Pakete. Abends steht er auf vier Parkplätzen, und bis zum Morgen laden Kuriere daraus.',
    ),
    subMarks: { drive: 'electric', load: 'above-1000', availability: 'on-order' },
    photos: ['depot'],
  }),
  product6: product('exhibitor25', 'reusable-crates', 'shopping_basket', {
    name: texts('Reusable crate', 'Mehrwegkiste'),
    subtitle: texts('Comes back four hundred times', 'Kommt vierhundertmal zurück'),
    about: texts(
      'Empty crates fold to a fifth of their height. A chip in the handle tells where each of them is waiting.',
      'Leer lässt sie sich auf ein Fünftel ihrer Höhe falten. Ein Chip im Griff verrät, wo jede Kiste wartet.',
    ),
    subMarks: { availability: 'in-stock' },
  }),
  product7: product('exhibitor5', 'kerb-planning', 'edit_road', {
    name: texts('Kerb planner', 'Ladezonenplaner'),
    subtitle: texts('Shows who may stop where', 'Zeigt, wer wo halten darf'),
    about: texts(
      'Draw a loading bay on the map, and see at once how many parking spaces, trees and bins are in its way.',
      'Zeichnen Sie eine Ladezone in die Karte und sehen Sie sofort, wie viele Parkplätze, Bäume und Mülleimer im Weg sind.',
    ),
  }),
  product8: product('exhibitor22', 'shift-planning', 'calendar_clock', {
    name: texts('Shift board', 'Schichttafel'),
    subtitle: texts('Plans that people keep', 'Pläne, die eingehalten werden'),
    about: texts(
      'Drivers swap shifts among themselves, and the board only says no when the law does.',
      'Die Schichten werden untereinander getauscht, und die Tafel sagt nur Nein, wenn das Gesetz es tut.',
    ),
  }),
  product9: product('exhibitor11', 'route-maps', 'ac_unit', {
    name: texts('Snow route map', 'Winterroutenkarte'),
    subtitle: texts('Finds the cleared streets', 'Findet die geräumten Straßen'),
    about: texts('Every hour we ask the snow ploughs where they have been.', 'Wir fragen die Räumfahrzeuge stündlich, wo sie schon waren.'),
    isDraft: true,
  }),
  product10: product('exhibitor0', 'small-vans', 'airport_shuttle', {
    name: texts('Lane van', 'Gassentransporter'),
    subtitle: texts('Two pallets, 1.30 metres wide', 'Zwei Paletten, 1,30 Meter breit'),
    about: texts(
      'Made for streets that were laid out for donkeys. The doors slide, so nobody is trapped between van and wall.',
      'Gebaut für Straßen, die einmal für Esel gedacht waren. Die Türen sind Schiebetüren, damit niemand zwischen Wagen und Wand feststeckt.',
    ),
    subMarks: { drive: 'electric', load: 'up-to-1000', availability: 'on-order' },
    photos: ['hall', 'depot'],
  }),
  product11: product('exhibitor2', 'tour-planning', 'route', {
    name: texts('Tour planner', 'Tourenplaner'),
    subtitle: texts('Learns from its drivers', 'Lernt von den Fahrern'),
    about: texts(
      'Drivers know which gate is locked at noon and where the dog lives. The planner notes their detours and builds them into the next tour.\n\n# Load your stops as a table.\n# Drive as you think best for two weeks.\n# Compare.\n\nMost fleets save one tour in nine. Those that save nothing pay nothing.',
      'Wer fährt, weiß, welches Tor mittags zu ist und wo der Hund wohnt. Der Planer merkt sich die Umwege und baut sie in die nächste Tour ein.\n\n# Laden Sie Ihre Stopps als Tabelle.\n# Fahren Sie zwei Wochen, wie Sie es für richtig halten.\n# Vergleichen Sie.\n\nDie meisten Flotten sparen jede neunte Tour. Wer nichts spart, zahlt nichts.',
    ),
    otherMarks: ['route-maps'],
    photos: ['stage', 'depot'],
    hasVideo: true,
  }),
  product12: product('exhibitor4', 'depot-charging', 'ev_station', {
    name: texts('Charging rail', 'Ladeschiene'),
    subtitle: texts('Twelve vans on one cable', 'Zwölf Transporter an einem Kabel'),
    about: texts(
      'The rail hangs from the ceiling and feeds one van after the other, so that your old connection is enough.',
      'Die Schiene hängt an der Decke und versorgt einen Wagen nach dem anderen. So reicht Ihr alter Anschluss.',
    ),
    subMarks: { availability: 'in-stock' },
  }),
  product13: product('exhibitor12', 'cold-boxes', 'ac_unit', {
    name: texts('Cold plate', 'Kälteplatte'),
    subtitle: texts('Fourteen hours without power', 'Vierzehn Stunden ohne Strom'),
    about: texts(
      'Freeze it at the depot when electricity is cheap, hang it into the van, and forget about it until the evening.\n\nIt holds minus 18, plus 2 or plus 6 degrees. Which one is printed on the handle, in a colour and in a pattern that fingers can read in the dark.',
      'Frieren Sie die Platte im Depot ein, wenn der Strom billig ist, hängen Sie sie in den Wagen und vergessen Sie sie bis zum Abend.\n\nSie hält minus 18, plus 2 oder plus 6 Grad. Welche, steht auf dem Griff: als Farbe und als Muster, das sich im Dunkeln ertasten lässt.',
    ),
    subMarks: { availability: 'in-stock' },
    otherMarks: ['temperature-logs'],
    partners: ['exhibitor9'],
    photos: ['market', 'depot'],
    documents: [coldChainSlides],
  }),
  product14: product('exhibitor16', 'bay-sensors', 'sensors', {
    name: texts('Bay sensor', 'Ladezonensensor'),
    subtitle: texts('Counts without a camera', 'Zählt ohne Kamera'),
    about: texts(
      'A disc in the paving that feels metal above it. It knows that a van is there, and nothing about who drives it.',
      'Eine Scheibe im Pflaster, die Metall über sich spürt. Sie weiß, dass ein Wagen dort steht, und nichts darüber, wer ihn fährt.',
    ),
    subMarks: { availability: 'in-stock' },
  }),
  product15: product('exhibitor20', 'yard-batteries', 'battery_charging_full', {
    name: texts('Yard battery', 'Hofspeicher'),
    subtitle: texts('Made of eight used packs', 'Aus acht gebrauchten Akkus'),
    about: texts(
      'Batteries that have become too weak for a lorry are still strong enough for a yard. One cabinet charges six vans at night.',
      'Akkus, die für einen Lkw zu schwach geworden sind, reichen für einen Hof noch lange. Ein Schrank lädt nachts sechs Transporter.',
    ),
    subMarks: { availability: 'in-stock' },
  }),
  product16: product('exhibitor21', 'roll-cages', 'shopping_cart', {
    name: texts('Silent roll cage', 'Leiser Rollbehälter'),
    subtitle: texts('52 decibels on cobbles', '52 Dezibel auf Kopfsteinpflaster'),
    about: texts(
      'The bars are wrapped where they touch, and the wheels are as soft as those of a pram.',
      'Die Stäbe sind ummantelt, wo sie sich berühren, und die Räder sind so weich wie die eines Kinderwagens.',
    ),
    subMarks: { drive: 'manual', load: 'up-to-1000', availability: 'in-stock' },
  }),
  product17: product('exhibitor34', 'battery-swapping', 'swap_horiz', {
    name: texts('Swap cabinet', 'Wechselschrank'),
    subtitle: texts('A full battery in forty seconds', 'Voller Akku in vierzig Sekunden'),
    about: texts(
      'Push the empty battery in, take a full one out. The cabinet fits all bikes whose makers have signed our open standard.',
      'Leeren Akku hineinschieben, vollen herausnehmen. Der Schrank passt zu allen Rädern, deren Hersteller unseren offenen Standard unterstützen.',
    ),
    subMarks: { availability: 'in-stock' },
  }),
  product18: product('exhibitor0', 'cargo-trikes', 'electric_rickshaw', {
    name: texts('Tipping trike', 'Kippdreirad'),
    subtitle: texts('Gravel, leaves or a piano', 'Kies, Laub oder ein Klavier'),
    about: texts(
      'The bed tips backwards at the push of a pedal. Gardeners asked for it, removal firms bought it.',
      'Die Ladefläche kippt per Pedaldruck nach hinten. Gewünscht haben es Gärtnereien, gekauft haben es Umzugsfirmen.',
    ),
    subMarks: { drive: 'electric', load: 'up-to-250', availability: 'on-order' },
    isNew: true,
  }),
  product19: product('exhibitor0', 'cargo-bikes', 'two_wheeler', {
    name: texts('Courier bike for stairs', 'Kurierrad für Treppen'),
    subtitle: texts('Nineteen kilos with its battery', 'Neunzehn Kilo samt Akku'),
    about: texts(
      'Light enough to be carried over a railway bridge, strong enough for thirty kilos of post.',
      'Leicht genug für die Treppe zur Bahnbrücke, stark genug für dreißig Kilo Post.',
    ),
    subMarks: { drive: 'electric', load: 'up-to-50', availability: 'in-stock' },
  }),
  product20: product('exhibitor0', 'bike-trailers', 'rv_hookup', {
    name: texts('Trailer that steers itself', 'Mitlenkender Anhänger'),
    subtitle: texts('Follows in the same track', 'Folgt in derselben Spur'),
    about: texts(
      'Its wheels turn with the drawbar, so the trailer does not cut corners, and the kerb stays where it is.',
      'Seine Räder lenken mit der Deichsel. So schneidet der Anhänger keine Kurven, und der Bordstein bleibt heil.',
    ),
    subMarks: { load: 'up-to-250', availability: 'in-stock' },
  }),
  product21: product('exhibitor0', 'small-vans', 'delivery_truck_bolt', {
    name: texts('Lane van with workshop', 'Gassentransporter mit Werkstatt'),
    subtitle: texts('A bench, a vice and eleven drawers', 'Werkbank, Schraubstock und elf Schubladen'),
    about: texts(
      'For plumbers and electricians who cannot park a big van at the customer’s door.',
      'Für alle, die mit Rohren oder Kabeln zur Kundschaft fahren und mit einem großen Wagen keinen Platz finden.',
    ),
    subMarks: { drive: 'electric', load: 'up-to-1000', availability: 'on-order' },
  }),
  product22: product('exhibitor0', 'cargo-bikes', 'child_care', {
    name: texts('Family bike', 'Familienrad'),
    subtitle: texts('Four children, or a week’s shopping', 'Vier Kinder oder ein Wocheneinkauf'),
    about: texts('We will show it on the last day of the fair.', 'Wir zeigen es am letzten Messetag.'),
    subMarks: { drive: 'electric', load: 'up-to-250', availability: 'prototype' },
    isDraft: true,
  }),
  product23: product('exhibitor1', 'bodies', 'texture', {
    name: texts('Whispering floor', 'Flüsterboden'),
    subtitle: texts('Steps and rolls stay inside', 'Schritte und Rollen bleiben drinnen'),
    about: texts(
      'A floor of cork and rubber for vans that are unloaded under bedroom windows. It is laid in one morning.',
      'Ein Boden aus Kork und Gummi für Wagen, die unter Schlafzimmerfenstern entladen werden. An einem Vormittag ist er verlegt.',
    ),
    subMarks: { availability: 'in-stock' },
  }),
  product24: product('exhibitor1', 'bodies', 'door_sliding', {
    name: texts('Door that cannot slam', 'Tür, die nicht knallt'),
    subtitle: texts('Closes itself in three seconds', 'Schließt sich in drei Sekunden'),
    about: texts(
      'A damper catches the last ten centimetres. It fits every van built since 2012.',
      'Ein Dämpfer fängt die letzten zehn Zentimeter ab. Er passt in jeden Transporter seit Baujahr 2012.',
    ),
    subMarks: { availability: 'in-stock' },
  }),
  product25: product('exhibitor1', 'lorries', 'local_shipping', {
    name: texts('Twelve tonnes for the night', 'Zwölf Tonnen für die Nacht'),
    subtitle: texts('The lorry that towns let in', 'Der Lkw, der in die Stadt darf'),
    about: texts(
      'Motor, body and tail lift were tested together, and together they stay below 60 decibels.',
      'Motor, Aufbau und Ladebordwand wurden zusammen gemessen und bleiben zusammen unter 60 Dezibel.',
    ),
    subMarks: { drive: 'electric', load: 'above-1000', availability: 'on-order' },
  }),
  product26: product('exhibitor10', 'lorries', 'delivery_truck_speed', {
    name: texts('Shunting lorry', 'Rangier-Lkw'),
    subtitle: texts('From the siding to the shop', 'Vom Gleis bis zum Laden'),
    about: texts(
      'It takes a container off our night train and drives the last two kilometres, eleven times a day.',
      'Er nimmt einen Container vom Nachtzug und fährt die letzten zwei Kilometer, elfmal am Tag.',
    ),
    subMarks: { drive: 'electric', load: 'above-1000', availability: 'on-order' },
  }),
  product27: product('exhibitor38', 'lorries', 'visibility', {
    name: texts('Turning assistant', 'Abbiegeassistent'),
    subtitle: texts('Sees the bike beside the cab', 'Sieht das Rad neben der Kabine'),
    about: texts(
      'It brakes first and beeps afterwards. Can be fitted to lorries of any age.',
      'Erst bremst er, dann piept er. Lässt sich in Lkw jeden Alters einbauen.',
    ),
    subMarks: { availability: 'in-stock' },
  }),
  product28: product('exhibitor38', 'cargo-trikes', 'videocam', {
    name: texts('Rear view for trikes', 'Rückblick für Dreiräder'),
    subtitle: texts('A mirror without dead angle', 'Ein Spiegel ohne toten Winkel'),
    about: texts(
      'A camera under the roof and a screen on the handlebar, both rainproof and both switched on by the first turn of the pedal.',
      'Kamera unter dem Dach, Bildschirm am Lenker: beide regenfest, und beide gehen mit der ersten Pedalumdrehung an.',
    ),
    subMarks: { availability: 'in-stock' },
  }),
  product29: product('exhibitor15', 'cargo-bikes', 'electric_bike', {
    name: texts('Bike by the kilometre', 'Rad pro Kilometer'),
    subtitle: texts('Nineteen cents, service included', 'Neunzehn Cent, Wartung inbegriffen'),
    about: texts(
      'You pay for what you ride. In weeks of rain that is little, and that is our risk.',
      'Sie zahlen, was Sie fahren. In Regenwochen ist das wenig, und das ist unser Risiko.',
    ),
    subMarks: { drive: 'electric', load: 'up-to-250', availability: 'in-stock' },
  }),
  product30: product('exhibitor15', 'cargo-trikes', 'storefront', {
    name: texts('Market trike', 'Marktdreirad'),
    subtitle: texts('A stall that rides home', 'Ein Stand, der nach Hause fährt'),
    about: texts(
      'Two flaps, one awning and a drawer for change. It opens in four minutes.',
      'Zwei Klappen, eine Markise und eine Schublade für Wechselgeld. In vier Minuten ist es offen.',
    ),
    subMarks: { drive: 'electric', load: 'up-to-250', availability: 'on-order' },
    photos: ['market'],
  }),
  product31: product('exhibitor15', 'bike-trailers', 'luggage', {
    name: texts('Pallet trailer', 'Palettenanhänger'),
    subtitle: texts('A whole pallet behind a bike', 'Eine ganze Palette am Rad'),
    about: texts(
      'You push it under the pallet, pull a lever, and ride off. Its own motor and brake do the heavy part.',
      'Sie schieben ihn unter die Palette, ziehen einen Hebel und fahren los. Das Schwere erledigen sein eigener Motor und seine Bremse.',
    ),
    subMarks: { load: 'up-to-1000', availability: 'in-stock' },
  }),
  product32: product('exhibitor15', 'bike-trailers', 'umbrella', {
    name: texts('Trailer with a roof', 'Anhänger mit Dach'),
    subtitle: texts('Dry bread in any weather', 'Trockenes Brot bei jedem Wetter'),
    about: texts(
      'The cover is sewn from old sails, and no two of them look the same.',
      'Die Plane ist aus alten Segeln genäht, und keine gleicht der anderen.',
    ),
    subMarks: { load: 'up-to-250', availability: 'in-stock' },
  }),
  product33: product('exhibitor13', 'small-vans', 'tire_repair', {
    name: texts('Tyre for heavy batteries', 'Reifen für schwere Akkus'),
    subtitle: texts('Two hundred kerbs a day', 'Zweihundert Bordsteine am Tag'),
    about: texts(
      'Its flank is as thick as a thumb. When the profile is gone, we put on a new one, up to three times.',
      'Seine Flanke ist daumendick. Ist das Profil abgefahren, kommt ein neues darauf, bis zu dreimal.',
    ),
    subMarks: { availability: 'in-stock' },
  }),
  product34: product('exhibitor13', 'cargo-bikes', 'adjust', {
    name: texts('Puncture-proof tube', 'Pannensicherer Schlauch'),
    subtitle: texts('Foam in place of air', 'Schaum statt Luft'),
    about: texts(
      'It rides a little harder than air, and you never again kneel in the rain.',
      'Er rollt etwas härter als Luft, dafür knien Sie nie wieder im Regen.',
    ),
    subMarks: { availability: 'in-stock' },
  }),
  product35: product('exhibitor3', 'barges', 'houseboat', {
    name: texts('Floating depot', 'Schwimmendes Depot'),
    subtitle: texts('Loaded at night, moored by morning', 'Nachts beladen, morgens am Anleger'),
    about: texts(
      'In the morning it lies in the middle of the town, and cargo bikes take 600 parcels from its deck.',
      'Morgens liegt es mitten in der Stadt, und Lastenräder holen 600 Pakete von Deck.',
    ),
    subMarks: { drive: 'electric', load: 'above-1000', availability: 'on-order' },
    photos: ['harbour'],
  }),
  product36: product('exhibitor3', 'barges', 'anchor', {
    name: texts('Quay crane for one', 'Anlegerkran für eine Person'),
    subtitle: texts('Lifts 500 kilos ashore', 'Hebt 500 Kilo an Land'),
    about: texts(
      'The crane folds behind the wheelhouse, so it fits under every bridge that the barge fits under.',
      'Der Kran klappt hinter das Steuerhaus und passt unter jede Brücke, unter die auch der Kahn passt.',
    ),
    subMarks: { availability: 'on-order' },
  }),
  product37: product('exhibitor39', 'barges', 'directions_boat', {
    name: texts('Island ferry for freight', 'Frachtfähre für Inseln'),
    subtitle: texts('Four lorries, no diesel', 'Vier Lkw, kein Diesel'),
    about: texts('She charges while she is being unloaded.', 'Sie lädt ihren Akku, während sie entladen wird.'),
    subMarks: { drive: 'electric', load: 'above-1000', availability: 'on-order' },
  }),
  product38: product('exhibitor10', 'freight-trams', 'tram', {
    name: texts('Freight tram', 'Gütertram'),
    subtitle: texts('Runs between the passenger trams', 'Fährt zwischen den Straßenbahnen'),
    about: texts(
      'Two cars for parcels on rails that are there already. It leaves when the next tram is four minutes away.',
      'Zwei Wagen für Pakete auf Schienen, die schon liegen. Sie fährt los, wenn die nächste Bahn vier Minuten entfernt ist.',
    ),
    subMarks: { drive: 'electric', load: 'above-1000', availability: 'on-order' },
    photos: ['hall'],
  }),
  product39: product('exhibitor10', 'freight-trams', 'train', {
    name: texts('Box that rides along', 'Box zum Mitfahren'),
    subtitle: texts('Parcels in the driver’s old cab', 'Pakete im alten Führerstand'),
    about: texts(
      'Most trams have a cab at the rear that nobody sits in. Our box fits through its door and is locked to the floor.',
      'Die meisten Bahnen haben hinten einen Führerstand, in dem niemand sitzt. Unsere Box passt durch die Tür und rastet am Boden ein.',
    ),
    subMarks: { load: 'up-to-250', availability: 'in-stock' },
  }),
  product40: product('exhibitor10', 'freight-trams', 'subway', {
    name: texts('Platform trolley', 'Bahnsteigwagen'),
    subtitle: texts('Level with every door', 'Auf Höhe jeder Tür'),
    about: texts(
      'It lifts its load by the width of a hand, which is what most platforms are out.',
      'Er hebt seine Ladung um eine Handbreit. So viel fehlt an den meisten Bahnsteigen.',
    ),
    subMarks: { load: 'up-to-1000', availability: 'on-order' },
  }),
  product41: product('exhibitor27', 'hand-trucks', 'trolley', {
    name: texts('Cart that follows you', 'Karre, die Ihnen folgt'),
    subtitle: texts('Hands free for the doorbell', 'Die Hände frei für die Klingel'),
    about: texts(
      'It keeps two steps behind the courier, waits at stairs, and comes when it is whistled for.',
      'Sie bleibt zwei Schritte hinter der Kurierin, wartet an Treppen und kommt auf Pfiff.',
    ),
    subMarks: { drive: 'electric', load: 'up-to-250', availability: 'prototype' },
    isNew: true,
  }),
  product42: product('exhibitor27', 'hand-trucks', 'luggage', {
    name: texts('Backpack with wheels', 'Rucksack mit Rollen'),
    subtitle: texts('Forty litres, two ways to carry', 'Vierzig Liter, zwei Arten zu tragen'),
    about: texts(
      'On flat ground it rolls, on stairs you put it on. The wheels fold away from your coat.',
      'In der Ebene rollt er, auf Treppen setzen Sie ihn auf. Die Räder klappen weg von der Jacke.',
    ),
    subMarks: { drive: 'manual', load: 'up-to-50', availability: 'in-stock' },
  }),
  product43: product('exhibitor31', 'stair-climbers', 'stairs', {
    name: texts('Stair climber', 'Treppensteiger'),
    subtitle: texts('A washing machine to the fifth floor', 'Eine Waschmaschine in den fünften Stock'),
    about: texts(
      'Six wheels in two stars walk up one step at a time. You only keep the balance.',
      'Sechs Räder in zwei Sternen steigen Stufe für Stufe. Sie halten nur das Gleichgewicht.',
    ),
    subMarks: { drive: 'electric', load: 'up-to-250', availability: 'in-stock' },
  }),
  product44: product('exhibitor12', 'stair-climbers', 'stairs', {
    name: texts('Cold box that climbs', 'Kühlbox, die Treppen steigt'),
    subtitle: texts('For pharmacies without a lift', 'Für Apotheken ohne Aufzug'),
    about: texts(
      'The box stays level on every stair, because vaccines must not be shaken.',
      'Die Box bleibt auf jeder Stufe waagerecht, denn Impfstoffe darf man nicht schütteln.',
    ),
    subMarks: { drive: 'electric', load: 'up-to-250', availability: 'in-stock' },
  }),
  product45: product('exhibitor8', 'stair-climbers', 'elevator', {
    name: texts('Rope lift for courtyards', 'Seilaufzug für Innenhöfe'),
    subtitle: texts('Up the facade within a minute', 'In einer Minute die Fassade hinauf'),
    about: texts(
      'It hangs from the beam that old warehouses still have above their top window.',
      'Er hängt an dem Balken, den alte Speicher über dem obersten Fenster noch haben.',
    ),
    subMarks: { load: 'up-to-250', availability: 'in-stock' },
  }),
  product46: product('exhibitor21', 'roll-cages', 'radio_button_checked', {
    name: texts('Soft castors', 'Weiche Rollen'),
    subtitle: texts('Turn old cages into quiet ones', 'Machen alte Rollbehälter leise'),
    about: texts(
      'Four castors and a key. Changing them takes six minutes, and the neighbours write thank-you letters.',
      'Vier Rollen und ein Schlüssel. Der Wechsel dauert sechs Minuten, und die Nachbarschaft schreibt Dankesbriefe.',
    ),
    subMarks: { availability: 'in-stock' },
  }),
  product47: product('exhibitor25', 'roll-cages', 'grid_on', {
    name: texts('Cage that nests', 'Stapelbarer Rollbehälter'),
    subtitle: texts('Ten empty ones in the space of three', 'Zehn leere auf dem Platz von drei'),
    about: texts(
      'The base folds up and the next cage slides in, as with shopping trolleys.',
      'Der Boden klappt hoch, und der nächste Behälter schiebt sich hinein, wie beim Einkaufswagen.',
    ),
    subMarks: { drive: 'manual', load: 'up-to-1000', availability: 'in-stock' },
  }),
  product48: product('exhibitor14', 'mobile-depots', 'garage', {
    name: texts('Depot in a parking bay', 'Depot auf dem Parkplatz'),
    subtitle: texts('Twelve square metres, locked and lit', 'Zwölf Quadratmeter, verschlossen und hell'),
    about: texts(
      'It stands on a parking deck for as long as you need it. We bring it in the morning and take it away in the evening of your last day.',
      'Es steht auf dem Parkdeck, solange Sie es brauchen. Wir bringen es morgens und holen es am Abend Ihres letzten Tages ab.',
    ),
    subMarks: { availability: 'on-order' },
    photos: ['depot'],
  }),
  product49: product('exhibitor14', 'shelves', 'shelves', {
    name: texts('Shelf for low ceilings', 'Regal für niedrige Decken'),
    subtitle: texts('Two metres is enough', 'Zwei Meter genügen'),
    about: texts(
      'Car parks are low. So the lowest board pulls out like a drawer, and nothing is wasted below the knee.',
      'Parkhäuser sind niedrig. Darum lässt sich das unterste Brett wie eine Schublade ziehen, und unter Kniehöhe bleibt nichts ungenutzt.',
    ),
    subMarks: { drive: 'manual', availability: 'in-stock' },
  }),
  product50: product('exhibitor8', 'shelves', 'view_module', {
    name: texts('Shelf with lights', 'Regal mit Licht'),
    subtitle: texts('The right parcel glows', 'Das richtige Paket leuchtet'),
    about: texts(
      'Scan the tour, and the boards light up in the order in which you load. New colleagues are as fast as old ones by Wednesday.',
      'Tour scannen, und die Bretter leuchten in der Reihenfolge, in der Sie laden. Neue Leute sind ab Mittwoch so schnell wie alte.',
    ),
    subMarks: { availability: 'in-stock' },
  }),
  product51: product('exhibitor25', 'shelves', 'view_week', {
    name: texts('Rolling shelf', 'Rollregal'),
    subtitle: texts('Filled in the depot, emptied in the van', 'Im Depot gefüllt, im Wagen geleert'),
    about: texts(
      'The shelf rolls into the van as it is, and its feet lock into the floor.',
      'Das Regal rollt, wie es ist, in den Wagen, und seine Füße rasten im Boden ein.',
    ),
    subMarks: { drive: 'manual', availability: 'in-stock' },
  }),
  product52: product('exhibitor23', 'ramps', 'sailing', {
    name: texts('Floating ramp', 'Schwimmende Rampe'),
    subtitle: texts('Rises and falls with the tide', 'Steigt und sinkt mit der Tide'),
    about: texts(
      'Eight metres long, made of aluminium, and laid out by two people before the first boat comes.',
      'Acht Meter lang, aus Aluminium, und von zwei Leuten ausgelegt, bevor das erste Boot kommt.',
    ),
    subMarks: { availability: 'on-order' },
  }),
  product53: product('exhibitor1', 'ramps', 'height', {
    name: texts('Ramp that folds flat', 'Rampe zum Umklappen'),
    subtitle: texts('Bridges a kerb in one movement', 'Überbrückt den Bordstein mit einem Griff'),
    about: texts(
      'It hangs inside the rear door, weighs nine kilos, and spares you the permit for a lowered kerb.',
      'Sie hängt innen an der Hecktür, wiegt neun Kilo und erspart Ihnen den Antrag auf einen abgesenkten Bordstein.',
    ),
    subMarks: { load: 'up-to-250', availability: 'in-stock' },
  }),
  product54: product('exhibitor14', 'ramps', 'swap_vert', {
    name: texts('Lifting table for one step', 'Hubtisch für eine Stufe'),
    subtitle: texts('For shops that are not at street level', 'Für Läden, die nicht ebenerdig liegen'),
    about: texts(
      'Stand the roll cage on it, press a button, and push it through the door. Wheelchairs are welcome, too.',
      'Rollbehälter daraufstellen, Knopf drücken, durch die Tür schieben. Rollstühle sind ebenso willkommen.',
    ),
    subMarks: { drive: 'electric', load: 'up-to-1000', availability: 'on-order' },
  }),
  product55: product('exhibitor8', 'shared-lockers', 'ac_unit', {
    name: texts('Chilled locker', 'Gekühlter Paketschrank'),
    subtitle: texts('Dinner waits at five degrees', 'Das Abendessen wartet bei fünf Grad'),
    about: texts(
      'Twelve compartments for groceries. They cool only while there is something inside.',
      'Zwölf Fächer für Lebensmittel. Gekühlt wird nur, solange etwas darin liegt.',
    ),
    subMarks: { availability: 'in-stock' },
  }),
  product56: product('exhibitor8', 'shared-lockers', 'train', {
    name: texts('Locker for railway stations', 'Paketschrank für Bahnhöfe'),
    subtitle: texts('Fetch it on the way home', 'Auf dem Heimweg abholen'),
    about: texts(
      'It opens for the ticket that you already have on your phone, and tells you which platform door is nearest.',
      'Er öffnet sich mit der Fahrkarte auf Ihrem Telefon und nennt Ihnen den nächsten Ausgang.',
    ),
    subMarks: { availability: 'in-stock' },
  }),
  product57: product('exhibitor37', 'house-lockers', 'markunread_mailbox', {
    name: texts('Parcel box for ten flats', 'Paketkasten für zehn Wohnungen'),
    subtitle: texts('As wide as the letterboxes below', 'So breit wie die Briefkästen darunter'),
    about: texts(
      'Ten families share four compartments. That has been enough on every day except the twentieth of December.',
      'Zehn Haushalte teilen sich vier Fächer. Das hat bisher an jedem Tag genügt, außer am zwanzigsten Dezember.',
    ),
    subMarks: { availability: 'in-stock' },
  }),
  product58: product('exhibitor37', 'house-lockers', 'key', {
    name: texts('Key safe with a log', 'Schlüsseltresor mit Protokoll'),
    subtitle: texts('Know who was in the hallway', 'Wissen, wer im Hausflur war'),
    about: texts(
      'Couriers open the front door with a code that works once. Everybody in the house can read the log.',
      'Boten öffnen die Haustür mit einem Code, der einmal gilt. Alle im Haus können das Protokoll lesen.',
    ),
    subMarks: { availability: 'in-stock' },
  }),
  product59: product('exhibitor8', 'house-lockers', 'deployed_code', {
    name: texts('Box on the balcony', 'Kiste am Balkon'),
    subtitle: texts('Let down on a rope, as in Naples', 'Am Seil herabgelassen, wie in Neapel'),
    about: texts(
      'A basket with a motor and a lock. It started as a joke, and there are 900 of them now.',
      'Ein Korb mit Motor und Schloss. Am Anfang war er ein Scherz, inzwischen hängen 900.',
    ),
    subMarks: { load: 'up-to-50', availability: 'in-stock' },
    isNew: true,
  }),
  product60: product('exhibitor25', 'reusable-crates', 'package_2', {
    name: texts('Parcel bag', 'Mehrwegtasche für Pakete'),
    subtitle: texts('Posted back through any letterbox', 'Zurück durch jeden Briefkastenschlitz'),
    about: texts(
      'Unpack your shoes, fold the bag, and drop it into the next letterbox. The postage is sewn in.',
      'Schuhe auspacken, Tasche falten, in den nächsten Briefkasten werfen. Das Porto ist eingenäht.',
    ),
    subMarks: { availability: 'in-stock' },
  }),
  product61: product('exhibitor25', 'reusable-crates', 'takeout_dining', {
    name: texts('Crate for meals', 'Kiste für Mahlzeiten'),
    subtitle: texts('Soup arrives as soup', 'Suppe kommt als Suppe an'),
    about: texts(
      'Forty bowls that cannot tip, in a crate that goes into any dishwasher.',
      'Vierzig Schalen, die nicht kippen können, in einer Kiste, die in jede Spülmaschine passt.',
    ),
    subMarks: { availability: 'in-stock' },
  }),
  product62: product('exhibitor25', 'reusable-crates', 'local_florist', {
    name: texts('Flower crate', 'Blumenkiste'),
    subtitle: texts('Water stays where it belongs', 'Das Wasser bleibt, wo es hingehört'),
    about: texts(
      'Sixty roses travel upright, with two litres of water that do not spill in a bend.',
      'Sechzig Rosen reisen im Stehen, mit zwei Litern Wasser, die in keiner Kurve schwappen.',
    ),
    subMarks: { availability: 'in-stock' },
  }),
  product63: product('exhibitor12', 'cold-boxes', 'kitchen', {
    name: texts('Box for one warm day', 'Box für einen heißen Tag'),
    subtitle: texts('Keeps five degrees in full sun', 'Hält fünf Grad in der prallen Sonne'),
    about: texts(
      'Walls of cork, a lid of wool, and a small cold plate. Nothing in it needs a bin for special waste.',
      'Wände aus Kork, ein Deckel aus Wolle und eine kleine Kälteplatte. Nichts davon muss je in den Sondermüll.',
    ),
    subMarks: { availability: 'in-stock' },
  }),
  product64: product('exhibitor9', 'cold-boxes', 'medical_services', {
    name: texts('Medicine case', 'Arzneimittelkoffer'),
    subtitle: texts('Between two and eight degrees for 30 hours', 'Dreißig Stunden zwischen zwei und acht Grad'),
    about: texts(
      'The case writes down every minute and refuses to open if one of them was too warm.',
      'Der Koffer schreibt jede Minute mit und bleibt zu, wenn eine davon zu warm war.',
    ),
    subMarks: { load: 'up-to-50', availability: 'in-stock' },
  }),
  product65: product('exhibitor12', 'cold-boxes', 'icecream', {
    name: texts('Ice cream sleeve', 'Eishülle'),
    subtitle: texts('Two hours at minus 18', 'Zwei Stunden bei minus 18'),
    about: texts(
      'A sleeve for the last stretch by bike. It holds six tubs, or one wedding cake.',
      'Eine Hülle für das letzte Stück mit dem Rad. Sie fasst sechs Becher oder eine Hochzeitstorte.',
    ),
    subMarks: { availability: 'in-stock' },
  }),
  product66: product('exhibitor25', 'padding', 'eco', {
    name: texts('Padding from straw', 'Polster aus Stroh'),
    subtitle: texts('Grown next to the depot', 'Gewachsen neben dem Depot'),
    about: texts(
      'Pressed mats that protect a vase on cobbles, and afterwards the tomatoes from the frost.',
      'Gepresste Matten, die erst die Vase auf dem Kopfsteinpflaster schützen und dann die Tomaten vor dem Frost.',
    ),
    subMarks: { availability: 'in-stock' },
  }),
  product67: product('exhibitor25', 'padding', 'spa', {
    name: texts('Paper that springs back', 'Papier, das zurückfedert'),
    subtitle: texts('Folded, not foamed', 'Gefaltet, nicht geschäumt'),
    about: texts(
      'A machine the size of a printer folds old maps and newspapers into cushions.',
      'Ein Gerät, so groß wie ein Drucker, faltet alte Karten und Zeitungen zu Kissen.',
    ),
    subMarks: { availability: 'in-stock' },
  }),
  product68: product('exhibitor23', 'padding', 'waves', {
    name: texts('Fenders for crates', 'Fender für Kisten'),
    subtitle: texts('Old rope, new job', 'Altes Tau, neue Aufgabe'),
    about: texts(
      'Mooring ropes, cut and knotted into corners. They last longer than the crate.',
      'Festmacherleinen, zerschnitten und zu Ecken geknotet. Sie halten länger als die Kiste.',
    ),
    subMarks: { availability: 'in-stock' },
  }),
  product69: product('exhibitor2', 'tour-planning', 'groups', {
    name: texts('Tours for three firms', 'Touren für drei Betriebe'),
    subtitle: texts('One van instead of three half-empty ones', 'Ein voller Wagen statt drei halb leerer'),
    about: texts(
      'Competitors share a van without seeing each other’s customers. We keep the addresses apart and split the bill.',
      'Konkurrenten teilen sich einen Wagen, ohne die Kundschaft der anderen zu sehen. Wir trennen die Adressen und teilen die Rechnung.',
    ),
  }),
  product70: product('exhibitor28', 'tour-planning', 'schedule', {
    name: texts('Ramp calendar', 'Rampenkalender'),
    subtitle: texts('Twenty minutes that are yours', 'Zwanzig Minuten nur für Sie'),
    about: texts(
      'Book your slot at the ramp as you book a table. Whoever is late swaps with whoever is early.',
      'Buchen Sie Ihre Zeit an der Rampe wie einen Tisch im Restaurant. Wer zu spät kommt, tauscht mit dem, der zu früh ist.',
    ),
  }),
  product71: product('exhibitor2', 'tour-planning', 'elderly', {
    name: texts('Unhurried tours', 'Touren ohne Hetze'),
    subtitle: texts('Plans that include a cup of coffee', 'Pläne mit Zeit für einen Kaffee'),
    about: texts(
      'You set how long a stop may take at the homes of people who wait for a chat as much as for the parcel.',
      'Sie legen fest, wie lange ein Stopp bei Menschen dauern darf, die sich auf das Gespräch so freuen wie auf das Paket.',
    ),
  }),
  product72: product('exhibitor22', 'shift-planning', 'bedtime', {
    name: texts('Night rota', 'Nachtplan'),
    subtitle: texts('Nobody has more than three in a row', 'Niemand hat mehr als drei am Stück'),
    about: texts(
      'It knows the last bus, the opening hours of nurseries and the law, and plans around all three.',
      'Er kennt den letzten Bus, die Öffnungszeiten der Kitas und das Arbeitsrecht und plant um alle drei herum.',
    ),
  }),
  product73: product('exhibitor2', 'shift-planning', 'beach_access', {
    name: texts('Holiday planner', 'Urlaubsplaner'),
    subtitle: texts('Fair about the summer weeks', 'Gerecht bei den Sommerwochen'),
    about: texts(
      'Who had to work last August chooses first this year.',
      'Wer im letzten August arbeiten musste, wählt dieses Jahr zuerst.',
    ),
  }),
  product74: product('exhibitor5', 'shift-planning', 'record_voice_over', {
    name: texts('Handover by voice', 'Übergabe mit der Stimme'),
    subtitle: texts('Three sentences instead of a form', 'Drei Sätze statt Formular'),
    about: texts(
      'The early shift hears what the late shift saw, while it loads.',
      'Die Frühschicht hört beim Beladen, was die Spätschicht gesehen hat.',
    ),
  }),
  product75: product('exhibitor33', 'kerb-planning', 'front_hand', {
    name: texts('Bollard with manners', 'Poller mit Manieren'),
    subtitle: texts('Lowers itself for those who may pass', 'Senkt sich für alle, die durchdürfen'),
    about: texts(
      'It reads the permit, not the face, and comes up again slowly enough for a dog.',
      'Er liest die Genehmigung, nicht das Gesicht, und kommt so langsam wieder hoch, dass auch ein Hund noch wegkommt.',
    ),
    subMarks: { availability: 'in-stock' },
  }),
  product76: product('exhibitor5', 'kerb-planning', 'draw', {
    name: texts('Chalk kit', 'Kreideset'),
    subtitle: texts('Try a loading bay before you build it', 'Ladezone ausprobieren, bevor gebaut wird'),
    about: texts(
      'Stencils, chalk that survives one shower, and a counter for passers-by. One street takes an afternoon.',
      'Schablonen, Kreide, die einen Schauer übersteht, und ein Zählgerät. Für eine Straße reicht ein Nachmittag.',
    ),
    subMarks: { availability: 'in-stock' },
  }),
  product77: product('exhibitor33', 'kerb-planning', 'approval', {
    name: texts('Permits on a map', 'Genehmigungen auf der Karte'),
    subtitle: texts('Apply by drawing a line', 'Beantragen mit einem Strich'),
    about: texts(
      'Draw where you need to drive, say when, and see which rules are in your way. The town answers in the same map.',
      'Zeichnen Sie, wo Sie fahren müssen, und sehen Sie, welche Regeln dagegensprechen. Die Stadt antwortet in derselben Karte.',
    ),
  }),
  product78: product('exhibitor36', 'parcel-tracking', 'co2', {
    name: texts('Footprint per parcel', 'Fußabdruck pro Paket'),
    subtitle: texts('Measured, not estimated', 'Gemessen, nicht geschätzt'),
    about: texts(
      'Printed on the receipt in grams, with the tour that it came from.',
      'Steht in Gramm auf dem Lieferschein, samt der Tour, zu der er gehört.',
    ),
  }),
  product79: product('exhibitor36', 'parcel-tracking', 'qr_code_scanner', {
    name: texts('One label for all carriers', 'Ein Etikett für alle Dienste'),
    subtitle: texts('Scan once, from factory to doorstep', 'Einmal scannen, vom Werk bis zur Haustür'),
    about: texts(
      'Five carriers have agreed on the same eleven digits. It took them four years.',
      'Fünf Paketdienste haben sich auf dieselben elf Ziffern geeinigt. Gedauert hat das vier Jahre.',
    ),
  }),
  product80: product('exhibitor2', 'parcel-tracking', 'notifications_active', {
    name: texts('Ten minutes before', 'Zehn Minuten vorher'),
    subtitle: texts('A message that is worth reading', 'Eine Nachricht, die sich lohnt'),
    about: texts(
      'One message per parcel, sent when the van turns into your street, so that you can finish your coffee first.',
      'Eine Nachricht pro Paket, wenn der Wagen in Ihre Straße biegt. Den Kaffee schaffen Sie noch.',
    ),
  }),
  product81: product('exhibitor11', 'fleet-tracking', 'my_location', {
    name: texts('Fleet on one page', 'Flotte auf einer Seite'),
    subtitle: texts('Where is everybody, and who needs help', 'Wo sind alle, und wer braucht Hilfe'),
    about: texts(
      'Vans that are on time stay grey. The page shows in colour only those for whom you can do something.',
      'Wagen, die pünktlich sind, bleiben grau. Farbig wird nur, wem Sie gerade helfen können.',
    ),
  }),
  product82: product('exhibitor30', 'fleet-tracking', 'health_and_safety', {
    name: texts('Careful miles', 'Umsichtige Kilometer'),
    subtitle: texts('Insurance that thanks good drivers', 'Versicherung, die gutes Fahren belohnt'),
    about: texts(
      'The box measures braking, not places. At the end of the year the drivers get half of what was saved.',
      'Die Box misst das Bremsen, nicht den Ort. Am Jahresende bekommen die Fahrerinnen und Fahrer die Hälfte der Ersparnis.',
    ),
  }),
  product83: product('exhibitor3', 'fleet-tracking', 'water', {
    name: texts('Lock traffic', 'Schleusenverkehr'),
    subtitle: texts('Be there when the gate opens', 'Da sein, wenn das Tor aufgeht'),
    about: texts(
      'Shows the water level, the queue and the lunch break of every lock between Bremen and Utrecht.',
      'Zeigt Pegel, Warteschlange und Mittagspause jeder Schleuse zwischen Bremen und Utrecht.',
    ),
  }),
  product84: product('exhibitor32', 'temperature-logs', 'thermostat', {
    name: texts('Logger like a button', 'Logger wie ein Knopf'),
    subtitle: texts('Two years on one cell', 'Zwei Jahre mit einer Zelle'),
    about: texts(
      'Put it between the yoghurts. It measures every five minutes and tells the lid when something is wrong.',
      'Legen Sie ihn zwischen die Joghurts. Er misst alle fünf Minuten und meldet sich am Deckel, wenn etwas nicht stimmt.',
    ),
    subMarks: { availability: 'in-stock' },
  }),
  product85: product('exhibitor32', 'temperature-logs', 'receipt_long', {
    name: texts('Cold record', 'Kälteprotokoll'),
    subtitle: texts('The report that inspectors accept', 'Der Bericht, den Prüfer anerkennen'),
    about: texts(
      'All loggers of a tour in one sheet of paper, with the warm minutes on top.',
      'Alle Logger einer Tour auf einem Blatt, die warmen Minuten ganz oben.',
    ),
    subMarks: { availability: 'in-stock' },
  }),
  product86: product('exhibitor12', 'temperature-logs', 'vital_signs', {
    name: texts('Plate that counts', 'Platte, die mitzählt'),
    subtitle: texts('Knows how much cold is left', 'Weiß, wie viel Kälte noch da ist'),
    about: texts(
      'A row of lights on the handle, as on a battery. Green is enough for your tour, because it knows your tour.',
      'Eine Lichterreihe am Griff, wie bei einem Akku. Grün heißt: Es reicht für Ihre Tour, denn die Platte kennt sie.',
    ),
    subMarks: { availability: 'in-stock' },
  }),
  product87: product('exhibitor16', 'bay-sensors', 'traffic', {
    name: texts('Sign that knows', 'Schild, das Bescheid weiß'),
    subtitle: texts('Says where the next free bay is', 'Zeigt die nächste freie Ladezone'),
    about: texts('It hangs on the lamp post and lives on daylight.', 'Es hängt am Laternenmast und lebt vom Tageslicht.'),
    subMarks: { availability: 'in-stock' },
  }),
  product88: product('exhibitor5', 'bay-sensors', 'directions_bike', {
    name: texts('Counter for a week', 'Zählgerät für eine Woche'),
    subtitle: texts('How many bikes, prams and vans', 'Wie viele Räder, Kinderwagen und Transporter'),
    about: texts(
      'Strap it to a tree on Monday and read it on Sunday. It counts shapes and keeps no pictures.',
      'Montags an einen Baum gurten, sonntags ablesen. Es zählt Umrisse und behält keine Bilder.',
    ),
    subMarks: { availability: 'in-stock' },
  }),
  product89: product('exhibitor33', 'bay-sensors', 'timer', {
    name: texts('Bay with a clock', 'Ladezone mit Uhr'),
    subtitle: texts('Fifteen minutes, visible to all', 'Fünfzehn Minuten, für alle sichtbar'),
    about: texts(
      'A line of lights in the kerb grows shorter while a van is parked. Nobody wants to be the one with no light left.',
      'Eine Lichterkette im Bordstein wird kürzer, solange ein Wagen steht. Niemand will der ohne Licht sein.',
    ),
    subMarks: { availability: 'prototype' },
    isNew: true,
  }),
  product90: product('exhibitor11', 'route-maps', 'door_front', {
    name: texts('Back door atlas', 'Hintertür-Atlas'),
    subtitle: texts('40,000 entrances that no map shows', '40.000 Eingänge, die keine Karte zeigt'),
    about: texts(
      'With the height of the archway, the number of steps and the hour at which the caretaker has lunch.',
      'Mit Höhe der Durchfahrt, Zahl der Stufen und der Uhrzeit, zu der der Hausmeister isst.',
    ),
  }),
  product91: product('exhibitor2', 'route-maps', 'map', {
    name: texts('Map for trikes', 'Karte für Dreiräder'),
    subtitle: texts('No bollard narrower than a metre', 'Kein Poller enger als ein Meter'),
    about: texts(
      'Tell it how wide and how heavy you are. It avoids tram rails, wet leaves and the hill behind the station.',
      'Sagen Sie ihr, wie breit und wie schwer Sie sind. Sie meidet Gleise, nasses Laub und den Berg hinter dem Bahnhof.',
    ),
  }),
  product92: product('exhibitor4', 'depot-charging', 'cable', {
    name: texts('Cable from above', 'Kabel von oben'),
    subtitle: texts('Nothing to trip over', 'Nichts zum Stolpern'),
    about: texts(
      'The plug comes down when the van stops, and goes up when it is full.',
      'Der Stecker kommt herunter, wenn der Wagen hält, und verschwindet, wenn er voll ist.',
    ),
    subMarks: { availability: 'in-stock' },
  }),
  product93: product('exhibitor4', 'depot-charging', 'bolt', {
    name: texts('Night tariff pilot', 'Nachttarif-Pilot'),
    subtitle: texts('Charges when wind is cheap', 'Lädt, wenn der Wind günstig ist'),
    about: texts(
      'You say when each van has to leave. The pilot picks the hours, and shows every morning what they cost.',
      'Sie sagen, wann welcher Wagen losmuss. Der Pilot wählt die Stunden und zeigt jeden Morgen, was sie gekostet haben.',
    ),
    subMarks: { availability: 'in-stock' },
  }),
  product94: product('exhibitor29', 'kerb-charging', 'sailing', {
    name: texts('Shore power post', 'Landstromsäule'),
    subtitle: texts('For barges and for vans', 'Für Kähne und für Transporter'),
    about: texts(
      'Two sockets at the quay, at a height that suits both high and low water.',
      'Zwei Steckdosen am Kai, in einer Höhe, die bei Hoch- und Niedrigwasser passt.',
    ),
    subMarks: { availability: 'in-stock' },
  }),
  product95: product('exhibitor4', 'kerb-charging', 'light', {
    name: texts('Lamp post socket', 'Steckdose im Laternenmast'),
    subtitle: texts('Eight hours, one full van', 'Acht Stunden, ein voller Transporter'),
    about: texts(
      'The cable for the lamp is there already. At night, when the lamp is dimmed, there is power to spare.',
      'Das Kabel für die Laterne liegt schon. Nachts, wenn sie gedimmt ist, bleibt Strom übrig.',
    ),
    subMarks: { availability: 'in-stock' },
  }),
  product96: product('exhibitor20', 'kerb-charging', 'outlet', {
    name: texts('Charging kerb', 'Ladebordstein'),
    subtitle: texts('A socket that nobody stumbles over', 'Eine Steckdose, über die niemand stolpert'),
    about: texts(
      'It replaces one kerbstone, survives a snow plough and drains by itself.',
      'Sie ersetzt einen Bordstein, übersteht den Schneepflug und leert sich bei Regen von selbst.',
    ),
    subMarks: { availability: 'in-stock' },
  }),
  product97: product('exhibitor34', 'battery-swapping', 'battery_change', {
    name: texts('Battery with a handle', 'Akku mit Griff'),
    subtitle: texts('Four kilos, one hand', 'Vier Kilo, eine Hand'),
    about: texts(
      'The same battery fits a bike, a cart and the lamp at the market stall.',
      'Derselbe Akku passt ins Rad, in die Karre und in die Lampe am Marktstand.',
    ),
    subMarks: { availability: 'in-stock' },
  }),
  product98: product('exhibitor15', 'battery-swapping', 'electric_moped', {
    name: texts('Swap round', 'Tauschrunde'),
    subtitle: texts('We bring full batteries to your bikes', 'Volle Akkus kommen zu Ihren Rädern'),
    about: texts(
      'Every night at three, a colleague with a trailer passes by. In the morning all bikes are full.',
      'Nachts um drei kommt jemand mit dem Anhänger vorbei. Morgens sind alle Räder voll.',
    ),
    subMarks: { availability: 'in-stock' },
  }),
  product99: product('exhibitor20', 'yard-batteries', 'power', {
    name: texts('Battery for building sites', 'Akku für Baustellen'),
    subtitle: texts('Replaces the generator', 'Ersetzt den Generator'),
    about: texts(
      'On wheels, as quiet as a fridge, and big enough for a day with two saws.',
      'Auf Rädern, leise wie ein Kühlschrank und groß genug für einen Tag mit zwei Sägen.',
    ),
    subMarks: { availability: 'in-stock' },
  }),
  product100: product('exhibitor20', 'used-batteries', 'recycling', {
    name: texts('Battery passport', 'Akkupass'),
    subtitle: texts('What it has been through, in one page', 'Ein Akkuleben auf einer Seite'),
    about: texts(
      'We test a used battery in twenty minutes and print what it is still good for.',
      'Wir prüfen einen gebrauchten Akku in zwanzig Minuten und drucken, wofür er noch taugt.',
    ),
    subMarks: { availability: 'in-stock' },
  }),
  product101: product('exhibitor20', 'used-batteries', 'battery_horiz_075', {
    name: texts('Second-hand cells', 'Zellen aus zweiter Hand'),
    subtitle: texts('Tested, sorted, with a guarantee', 'Geprüft, sortiert, mit Garantie'),
    about: texts(
      'From buses that have retired. You get three years of guarantee and a picture of the bus.',
      'Aus Bussen im Ruhestand. Dazu gibt es drei Jahre Garantie und ein Foto des Busses.',
    ),
    subMarks: { availability: 'in-stock' },
  }),
  product102: product('exhibitor24', 'solar-roofs', 'solar_power', {
    name: texts('Roof that is rented', 'Dach zur Miete'),
    subtitle: texts('You own the roof, we own the sun', 'Ihnen gehört das Dach, uns die Sonne'),
    about: texts(
      'We build and repair the panels, and you buy their electricity for half the price.',
      'Wir bauen und warten die Module, und Sie kaufen den Strom zum halben Preis.',
    ),
    subMarks: { availability: 'on-order' },
  }),
  product103: product('exhibitor24', 'solar-roofs', 'sunny', {
    name: texts('Sun on the van', 'Sonne auf dem Wagen'),
    subtitle: texts('Eleven kilometres a day for nothing', 'Elf Kilometer am Tag geschenkt'),
    about: texts(
      'A film as thin as a poster, glued to the roof. In winter it is four kilometres, and we say so.',
      'Eine Folie, dünn wie ein Plakat, auf das Dach geklebt. Im Winter sind es vier Kilometer, das sagen wir dazu.',
    ),
    subMarks: { availability: 'prototype' },
    isNew: true,
  }),
  product104: product('exhibitor4', 'wind-turbines', 'wind_power', {
    name: texts('Turbine for the yard', 'Windrad für den Hof'),
    subtitle: texts('Turns at a breeze, sleeps in a storm', 'Dreht bei Brise, ruht bei Sturm'),
    about: texts(
      'Six metres high and quieter than the leaves beside it. In most towns it needs no permit.',
      'Sechs Meter hoch und leiser als das Laub daneben. In den meisten Orten braucht es keine Genehmigung.',
    ),
    subMarks: { availability: 'on-order' },
  }),
  product105: product('exhibitor29', 'wind-turbines', 'air', {
    name: texts('Wind for the quay', 'Wind für den Kai'),
    subtitle: texts('Three blades where it blows anyway', 'Drei Flügel, wo es ohnehin weht'),
    about: texts(
      'It stands on the mole, feeds our shore power posts, and tells the barges which way the wind blows.',
      'Es steht auf der Mole, speist unsere Landstromsäulen und zeigt den Kähnen, woher der Wind weht.',
    ),
    subMarks: { availability: 'on-order' },
  }),
};

/** In the catalogue "services". */
export const serviceRows: Readonly<Record<string, ProductRow>> = {
  service0: product('exhibitor15', 'bike-couriers', 'pedal_bike', {
    name: texts('Couriers for a day', 'Kuriere für einen Tag'),
    subtitle: texts('Twelve riders, tomorrow at seven', 'Zwölf Leute, morgen um sieben'),
    about: texts(
      'For openings, moves and the week before the holidays. The riders bring their own bikes and know the town; you bring the parcels.\n\nAll of them have a permanent contract with us. That is why there are twelve and not a hundred.',
      'Für Eröffnungen, Umzüge und die Woche vor den Feiertagen. Unsere Leute bringen Räder und Ortskenntnis mit, Sie die Pakete.\n\nAlle sind bei uns fest angestellt. Darum sind es zwölf und nicht hundert.',
    ),
    subMarks: { area: 'in-town' },
    photos: ['bikes'],
  }),
  service1: product('exhibitor6', 'night-deliveries', 'bedtime', {
    name: texts('Warm meals on the night shift', 'Warmes Essen in der Nachtschicht'),
    subtitle: texts('Served at your ramp at one', 'Um eins an Ihrer Rampe'),
    about: texts(
      'Two dishes, one of them without meat, for depots with ten people or more.',
      'Zwei Gerichte, eines davon ohne Fleisch, für Depots ab zehn Leuten.',
    ),
    subMarks: { area: 'in-town' },
  }),
  service2: product('exhibitor10', 'night-deliveries', 'train', {
    name: texts('Night train for pallets', 'Nachtzug für Paletten'),
    subtitle: texts('Linz to Bremen while you sleep', 'Von Linz nach Bremen, während Sie schlafen'),
    about: texts(
      'Leaves at nine in the evening and arrives at half past five. You book single pallets, not wagons.',
      'Abfahrt um neun Uhr abends, Ankunft um halb sechs. Sie buchen einzelne Paletten, keine Waggons.',
    ),
    subMarks: { area: 'abroad' },
  }),
  service3: product('exhibitor9', 'cold-deliveries', 'medical_services', {
    name: texts('Medicine round', 'Arzneirunde'),
    subtitle: texts('Twice a day to every pharmacy', 'Zweimal täglich in jede Apotheke'),
    about: texts(
      'One van for all wholesalers of a town, at five degrees and always in the same order.',
      'Ein Wagen für alle Großhändler einer Stadt, bei fünf Grad und immer in derselben Reihenfolge.',
    ),
    subMarks: { area: 'in-town' },
  }),
  service4: product('exhibitor0', 'bike-hire', 'pedal_bike', {
    name: texts('Cargo bike on trial', 'Lastenrad auf Probe'),
    subtitle: texts('Four weeks in your own streets', 'Vier Wochen in Ihren eigenen Straßen'),
    about: texts(
      'We bring two bikes and a mechanic who shows everything once. After four weeks you keep them, or you do not.',
      'Wir bringen zwei Räder und jemanden aus der Werkstatt, der alles einmal zeigt. Nach vier Wochen behalten Sie die Räder, oder eben nicht.',
    ),
    subMarks: { area: 'in-town' },
  }),
  service5: product('exhibitor0', 'van-hire', 'airport_shuttle', {
    name: texts('Lane van by the hour', 'Gassentransporter für Stunden'),
    subtitle: texts('For movers, bands and bakers', 'Für Umzüge, Bands und Bäckereien'),
    about: texts(
      'Six vans stand around Bremen and open with your phone. The first hour is the cheapest.',
      'Sechs Wagen stehen in Bremen und öffnen sich mit dem Telefon. Die erste Stunde ist die günstigste.',
    ),
    subMarks: { area: 'in-town' },
  }),
  service6: product('exhibitor26', 'mobile-workshops', 'build', {
    name: texts('Workshop at your gate', 'Werkstatt am Tor'),
    subtitle: texts('Repaired where it stands', 'Repariert, wo es steht'),
    about: texts(
      'Our van has a lift, a lathe and coffee. Nine of ten faults are mended before your next shift begins.',
      'Unser Wagen hat eine Hebebühne, eine Drehbank und Kaffee. Neun von zehn Schäden sind vor der nächsten Schicht behoben.',
    ),
    subMarks: { area: 'in-country' },
    isNew: true,
  }),
  service7: product('exhibitor20', 'battery-checks', 'battery_unknown', {
    name: texts('Battery check-up', 'Akku-Sprechstunde'),
    subtitle: texts('Before the winter finds out', 'Bevor der Winter es merkt'),
    about: texts(
      'We test every battery in your yard in one day, and mark it green, yellow or “flat streets only”.',
      'Wir prüfen an einem Tag alle Akkus auf Ihrem Hof und markieren sie: grün, gelb oder „nur für flache Straßen“.',
    ),
    subMarks: { area: 'in-country', languages: ['english', 'danish'] },
  }),
  service8: product('exhibitor25', 'crate-washing', 'local_laundry_service', {
    name: texts('Crate laundry', 'Kistenwäscherei'),
    subtitle: texts('Dirty at six, clean at noon', 'Um sechs schmutzig, mittags sauber'),
    about: texts(
      'Four thousand crates an hour, with rainwater that is used three times.',
      'Viertausend Kisten pro Stunde, mit Regenwasser, das dreimal benutzt wird.',
    ),
    subMarks: { area: 'in-town' },
  }),
  service9: product('exhibitor26', 'vehicle-washing', 'local_car_wash', {
    name: texts('Wash without water', 'Wäsche ohne Wasser'),
    subtitle: texts('While your vans charge', 'Während Ihre Wagen laden'),
    about: texts(
      'Two people, forty cloths and a fluid that you could drink, though we advise against it.',
      'Zwei Leute, vierzig Tücher und ein Mittel, das man trinken könnte. Wir raten davon ab.',
    ),
    subMarks: { area: 'in-town' },
  }),
  service10: product('exhibitor5', 'traffic-studies', 'query_stats', {
    name: texts('One street, one week', 'Eine Straße, eine Woche'),
    subtitle: texts('A study that fits on two pages', 'Eine Studie, die auf zwei Seiten passt'),
    about: texts(
      'We count who stops, for how long and why, and propose three changes. One of them always costs less than a lunch.',
      'Wir zählen, wer hält, wie lange und warum, und schlagen drei Änderungen vor. Eine davon kostet immer weniger als ein Mittagessen.',
    ),
    subMarks: { area: 'in-country', languages: ['english', 'dutch'] },
  }),
  service11: product('exhibitor7', 'permits', 'gavel', {
    name: texts('Tender without tears', 'Ausschreibung ohne Tränen'),
    subtitle: texts('Written so that small firms can win', 'So geschrieben, dass auch Kleine gewinnen'),
    about: texts(
      'We draft the text, answer the questions and sit beside you when the envelopes are opened.',
      'Wir schreiben den Text, beantworten die Fragen und sitzen neben Ihnen, wenn die Umschläge geöffnet werden.',
    ),
    subMarks: { area: 'in-country', languages: ['english', 'german'] },
  }),
  service12: product('exhibitor18', 'permits', 'anchor', {
    name: texts('Harbour papers', 'Hafenpapiere'),
    subtitle: texts('Cleared before you are moored', 'Fertig vor dem Festmachen'),
    about: texts(
      'Customs, berth and electricity in one form, in seven languages.',
      'Zoll, Liegeplatz und Strom in einem Formular, in sieben Sprachen.',
    ),
    subMarks: { area: 'abroad', languages: ['english', 'german', 'danish', 'dutch'] },
  }),
  service13: product('exhibitor7', 'funding-advice', 'savings', {
    name: texts('Grant finder', 'Fördermittel-Lotse'),
    subtitle: texts('Which of the 214 programmes is yours?', 'Welches der 214 Programme passt zu Ihnen?'),
    about: texts(
      'Six questions, one evening, and a list with deadlines. We only send a bill if the money arrives.',
      'Sechs Fragen, ein Abend und eine Liste mit Fristen. Eine Rechnung kommt nur, wenn auch das Geld kommt.',
    ),
    subMarks: { area: 'abroad', languages: ['english', 'german', 'danish'] },
  }),
  service14: product('exhibitor17', 'funding-advice', 'euro', {
    name: texts('Fleet on instalments', 'Flotte auf Raten'),
    subtitle: texts('From five vehicles on', 'Ab fünf Fahrzeugen'),
    about: texts(
      'The rate follows your season: florists pay in May, toy shops in December.',
      'Die Rate folgt Ihrer Saison: Blumenläden zahlen im Mai, Spielwarenläden im Dezember.',
    ),
    subMarks: { area: 'abroad', languages: ['english', 'german'] },
  }),
  service15: product('exhibitor19', 'driver-training', 'school', {
    name: texts('From car to cargo bike', 'Vom Auto aufs Lastenrad'),
    subtitle: texts('Half a day, much laughter', 'Ein halber Tag, viel Gelächter'),
    about: texts(
      'Braking with 100 kilos, turning with a trailer, and what to do about tram rails.',
      'Bremsen mit 100 Kilo, Wenden mit Anhänger, und was bei Straßenbahnschienen hilft.',
    ),
    subMarks: { area: 'in-country', languages: ['english', 'german'] },
  }),
  service16: product('exhibitor19', 'driver-training', 'nightlight', {
    name: texts('Driving at night', 'Fahren bei Nacht'),
    subtitle: texts('For people who start at two', 'Für alle, die um zwei anfangen'),
    about: texts(
      'About light, sleep and food, taught by a doctor and a baker.',
      'Über Licht, Schlaf und Essen, unterrichtet von einer Ärztin und einem Bäcker.',
    ),
    subMarks: { area: 'in-country', languages: ['english', 'german'] },
  }),
  service17: product('exhibitor35', 'safety-training', 'checkroom', {
    name: texts('Clothes that are seen', 'Kleidung, die man sieht'),
    subtitle: texts('Fitted on your team, not on a dummy', 'An Ihrem Team angepasst, nicht an einer Puppe'),
    about: texts(
      'We measure everybody, show how to lift without pain, and come back when the jackets are worn out.',
      'Wir nehmen bei allen Maß, zeigen rückenschonendes Heben und kommen wieder, wenn die Jacken durch sind.',
    ),
    subMarks: { area: 'in-country', languages: ['english', 'danish'] },
  }),
};
