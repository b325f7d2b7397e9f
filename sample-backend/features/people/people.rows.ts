/*
 * Holds the tables from which the sample people are made, joined by ids and company names. A row's
 * company must be a key of employers or the name of an exhibitor, or else the building of the
 * people throws. The position of a row matters too: ticket, topic, visit days and ratings follow
 * from it, so a row inserted in the middle changes the people after it. The ratings are keyed
 * person0 to person49, so these ids have to stay in use by people with accounts, with the guests
 * after them.
 */
import type { Look } from '../../world/pictures/portraits';
import { type Category, type Keyword, texts, type Texts, type Town } from '../../world/words';

/** One to three, as in "kerb data". */
type Keywords = `${Keyword}` | `${Keyword} ${Keyword}` | `${Keyword} ${Keyword} ${Keyword}`;

/** The company is an exhibitor, whose staff the person then belongs to, or one of `employers`. */
export type PersonRow = readonly [
  name: string,
  look: Look,
  job: string,
  jobInGerman: string,
  company: string,
  offers: Keywords,
  seeks: Keywords,
];

/** The profiles of the accounts that take part in the Sample Expo. */
// prettier-ignore
export const accountRows: Readonly<Record<string, PersonRow>> = {
  anna: ['Anna Wintermoor', 'long brown light',         'Freight Planner',      'Planerin Wirtschaftsverkehr', 'City of Elmsund',  'kerb data',                'cargo-bikes lockers night'],
  ben:  ['Ben Adeyami',     'crop black brown glasses', 'Head of Dispatch',     'Leiter Disposition',          'Weserbote Kurier', 'routing night',            'fleets charging'],
  sam:  ['Sam Kilbride',    'quiff brown fair beard',   'Head of Night Routes', 'Leiter Nachttouren',          'Frostmere Foods',  'cold-chain night',         'funding charging'],
  vera: ['Vera Halloran',   'bob red fair',             'Head of Marketing',    'Marketingleiterin',           'Quayline',         'fleets cargo-bikes',       'kerb charging'],
  olga: ['Olga Sternfeld',  'bun grey light glasses',   'Programme Director',   'Programmleiterin',            'Townway Events',   'funding',                  'lockers data'],
};

/** They never log in. The sessions determine which of them are speakers. */
// prettier-ignore
export const peopleRows: Readonly<Record<string, PersonRow>> = {
  person0:  ['Amara Lindqvist',    'afro black brown',              'Founder',                    'Gründerin',                    'Kerbside Studio',        'kerb data night',          'funding lockers'],
  person1:  ['Mateo Olivarez',     'curls black olive',             'Acoustics Engineer',         'Akustikingenieur',             'Halvoro',                'fleets night',             'cold-chain data'],
  person2:  ['Ingrid Solheim',     'bob blond fair glasses',        'Head of Procurement',        'Leiterin Einkauf',             'City of Elmsund',        'funding data',             'fleets cargo-bikes'],
  person3:  ['Kenji Moritake',     'parting black light glasses',   'Data Artist',                'Datenkünstler',                'Tessavo',                'routing data',             'kerb harbours'],
  person4:  ['Yasmin Aydiner',     'braids black tan',              'Depot Manager',              'Depotleiterin',                'Norrvik',                'routing night',            'lockers charging'],
  person5:  ['Tobias Renner',      'parting grey light glasses',    'Professor of Transport',     'Professor für Verkehr',        'Varnholm University',    'kerb data',                'funding'],
  person6:  ['Mei Tanaka-Ross',    'bob black light',               'Product Manager',            'Produktmanagerin',             'Pinegrid',               'fleets charging',          'routing data'],
  person7:  ['Hugo Marchetto',     'bald brown light beard',        'Market Trader',              'Markthändler',                 'Marchetto & Sons',       'cold-chain',               'cargo-bikes kerb'],
  person8:  ['Clara Vogtland',     'waves red fair',                'Street Designer',            'Straßenplanerin',              'Kerbside Studio',        'kerb cargo-bikes',         'lockers data'],
  person9:  ['Oskar Nylander',     'curls blond fair beard',        'Sales Engineer',             'Vertriebsingenieur',           'Halvoro',                'fleets night',             'funding'],
  person10: ['Leila Haddadi',      'scarf teal olive',              'Market Hall Director',       'Leiterin der Markthalle',      'City of Elmsund',        'cold-chain night',         'fleets kerb'],
  person11: ['Nadia Petrenko',     'bun brown fair',                'Community Lead',             'Community-Managerin',          'Lanternway',             'routing night training',   'funding'],
  person12: ['Priya Ramanath',     'long black tan',                'Grid Planner',               'Netzplanerin',                 'Pinegrid',               'fleets charging',          'cold-chain data'],
  person13: ['Jonas Feldkamp',     'quiff blond light',             'Barge Captain',              'Binnenschiffer',               'Norrvik',                'routing harbours',         'cargo-bikes'],
  person14: ['Elena Brandtner',    'waves brown light glasses',     'Transport Lawyer',           'Anwältin für Verkehrsrecht',   'Brindle + Fenn',         'kerb',                     'routing data'],
  person15: ['Samuel Okonedo',     'crop black dark beard',         'Managing Director',          'Geschäftsführer',              'Rundelle Cycles',        'cargo-bikes training',     'lockers kerb'],
  person16: ['Ida Winterberg',     'braids blond fair',             'Tram Operations Planner',    'Betriebsplanerin Straßenbahn', 'Elmsund Tramways',       'routing night',            'cargo-bikes'],
  person17: ['Rafael Castellane',  'quiff black olive beard',       'Network Manager',            'Netzwerkmanager',              'Cargonest',              'lockers cargo-bikes',      'kerb data'],
  person18: ['Noor Dahlgaard',     'scarf plum tan glasses',        'Open Data Officer',          'Open-Data-Beauftragte',        'City of Tessbrück',      'routing data',             'kerb training'],
  person19: ['Emil Ferreiro',      'curls brown light glasses',     'Workshop Foreman',           'Werkstattmeister',             'Mendhaven',              'cargo-bikes',              'fleets training'],
  person20: ['Greta Grundmann',    'bob grey fair',                 'Works Council Chair',        'Betriebsratsvorsitzende',      'Weserbote Kurier',       'routing training',         'funding night'],
  person21: ['Tariq Holmquist',    'parting black tan beard',       'Battery Engineer',           'Batterieingenieur',            'Voltmarsh',              'fleets charging',          'funding'],
  person22: ['Wanda Ivarsen',      'long grey fair glasses',        'Head of Winter Service',     'Leiterin Winterdienst',        'City of Tessbrück',      'routing night',            'fleets data'],
  person23: ['Luca Jankovic',      'quiff brown olive',             'Vehicle Designer',           'Fahrzeugdesigner',             'Quayline',               'cargo-bikes fleets',       'cold-chain kerb'],
  person24: ['Zofia Kowalczyk',    'waves blond fair',              'Doctoral Researcher',        'Doktorandin',                  'Varnholm University',    'kerb data',                'lockers'],
  person25: ['Anton Laurentis',    'bald grey fair beard glasses',  'Harbour Master',             'Hafenkapitän',                 'Port of Varnholm',       'routing harbours',         'fleets charging'],
  person26: ['Maren Mbeki-Roth',   'bun black dark',                'Funding Adviser',            'Förderberaterin',              'Brindle + Fenn',         'funding',                  'cargo-bikes lockers'],
  person27: ['Idris Nakashiro',    'curls black brown',             'Robotics Lead',              'Leiter Robotik',               'Trundlewick',            'lockers data',             'kerb'],
  person28: ['Selma Ostrander',    'bob brown tan glasses',         'Pharmacy Logistics Lead',    'Leiterin Apothekenlogistik',   'Stillhaven',             'cold-chain night',         'routing'],
  person29: ['Pavel Pellegrin',    'crop brown light',              'Driving Instructor',         'Fahrtrainer',                  'Quayline',               'fleets training',          'routing'],
  person30: ['Lotte Quistorp',     'bun blond fair glasses',        'Master Baker',               'Bäckermeisterin',              'Bäckerei Quistorp',      'cargo-bikes night',        'kerb'],
  person31: ['Andrei Rosendahl',   'parting brown fair',            'Rail Freight Manager',       'Leiter Schienengüterverkehr',  'Ostervane',              'routing harbours',         'funding'],
  person32: ['Femke Sandoval',     'braids brown olive glasses',    'Packaging Developer',        'Verpackungsentwicklerin',      'Kistlund',               'cold-chain',               'lockers cargo-bikes'],
  person33: ['Dario Tervonen',     'crop grey olive beard',         'Fleet Manager',              'Fuhrparkleiter',               'Frostmere Foods',        'cold-chain night',         'fleets charging'],
  person34: ['Aino Ueland',        'bob brown fair',                'Cartographer',               'Kartografin',                  'Mapplewick',             'routing data',             'kerb'],
  person35: ['Joris Vantongeren',  'quiff red fair glasses',        'Parking Enforcement Lead',   'Leiter Verkehrsüberwachung',   'City of Tessbrück',      'kerb training',            'routing data'],
  person36: ['Thandi Westergren',  'afro brown dark glasses',       'Investor',                   'Investorin',                   'Amberhaul Capital',      'funding',                  'fleets lockers'],
  person37: ['Milan Yilmazer',     'curls black tan beard',         'Bicycle Courier',            'Fahrradkurier',                'Weserbote Kurier',       'cargo-bikes night',        'routing'],
  person38: ['Runa Zandstra',      'long blond light',              'Shore Power Engineer',       'Ingenieurin Landstrom',        'Port of Varnholm',       'fleets charging harbours', 'funding'],
  person39: ['Felix Abernethy',    'parting red fair beard',        'Account Manager',            'Kundenbetreuer',               'Ortavia',                'cold-chain',               'routing fleets'],
  person40: ['Marisol Bellacourt', 'waves black tan',               'Property Manager',           'Immobilienmanagerin',          'Dockhollow',             'lockers',                  'funding kerb'],
  person41: ['Henrik Cederstrom',  'crop blond fair glasses',       'Sensor Engineer',            'Sensorikingenieur',            'Fjordbyte',              'kerb data',                'fleets'],
  person42: ['Halina Drozdowska',  'bun red light',                 'Bookseller',                 'Buchhändlerin',                'Elmsund Traders’ Guild', 'lockers',                  'cargo-bikes'],
  person43: ['Kwame Eikeland',     'bald black dark glasses',       'Customs Broker',             'Zollagent',                    'Greywharf',              'routing harbours',         'cold-chain data'],
  person44: ['Giulia Fontanelli',  'long black olive glasses',      'Sustainability Manager',     'Nachhaltigkeitsmanagerin',     'Frostmere Foods',        'cold-chain charging',      'funding cargo-bikes'],
  person45: ['Nils Gyllenhammar',  'quiff grey fair',               'Deputy Mayor',               'Bürgermeister für Verkehr',    'City of Elmsund',        'funding',                  'kerb data night'],
  person46: ['Orla Hartigan',      'braids red fair',               'Recruiter',                  'Personalreferentin',           'Swiftmoor',              'routing training',         'cargo-bikes'],
  person47: ['Bao Isaksen',        'crop black light',              'Software Developer',         'Softwareentwickler',           'Tessavo',                'routing data',             'lockers'],
  person48: ['Esther Jurgens',     'afro grey tan',                 'Occupational Physician',     'Betriebsärztin',               'Varnholm University',    'funding training',         'routing night'],
  person49: ['Reto Krahenbuhl',    'curls grey light beard',        'Tyre Specialist',            'Reifenfachmann',               'Vellomere',              'fleets',                   'cargo-bikes training'],
  person50: ['Wanjiru Kamande',    'braids black dark',             'Founder',                    'Gründerin',                    'Bodaloop',               'cargo-bikes charging',     'funding'],
  person51: ['Joaquín Arrieta',    'parting black olive',           'Night Delivery Coordinator', 'Koordinator Nachtlieferung',   'Red Nocturna',           'kerb night',               'fleets'],
  person52: ['Hana Sorimachi',     'bun black light glasses',       'Urban Researcher',           'Stadtforscherin',              'Machinami Lab',          'lockers data',             'kerb'],
  person53: ['Marit Oddekalv',     'waves grey fair',               'Harbour Pilot',              'Hafenlotsin',                  'Port of Varnholm',       'routing harbours',         'fleets'],
  person54: ['Desmond Achterberg', 'crop grey brown beard glasses', 'Journalist',                 'Journalist',                   'The Loading Bay',        'kerb',                     'cold-chain data'],
};

/** Speakers whom the organisers have entered, and who have no account. */
export const guestSpeakers = ['person50', 'person51', 'person52', 'person53', 'person54'];

/**
 * Only membership counts for person, not the order. Somebody listed here is highlighted and gets
 * the 'headliner' badge just in those events where a session names them as a speaker, so an entry
 * alone has no effect. The ids may come from either table and may include guests: 'sam' has an
 * account that logs in, and 'person50' has none.
 */
export const topSpeakers = ['sam', 'person0', 'person3', 'person5', 'person8', 'person10', 'person12', 'person15', 'person50'];

/** The companies and authorities that do not exhibit. */
// prettier-ignore
export const employers: Readonly<Record<string, readonly [Category, Town]>> = {
  'City of Elmsund':        ['town',     'Elmsund'],
  'City of Tessbrück':      ['town',     'Tessbrück'],
  'Port of Varnholm':       ['town',     'Varnholm'],
  'Elmsund Tramways':       ['operator', 'Elmsund'],
  'Elmsund Traders’ Guild': ['operator', 'Elmsund'],
  'Weserbote Kurier':       ['operator', 'Bremen'],
  'Frostmere Foods':        ['operator', 'Cork'],
  'Marchetto & Sons':       ['operator', 'Trieste'],
  'Bäckerei Quistorp':      ['operator', 'Tessbrück'],
  'Townway Events':         ['operator', 'Bremen'],
  'Bodaloop':               ['operator', 'Nairobi'],
  'Red Nocturna':           ['operator', 'Bogotá'],
  'Varnholm University':    ['research', 'Varnholm'],
  'Machinami Lab':          ['research', 'Osaka'],
  'The Loading Bay':        ['research', 'Leeds'],
};

/** The biographies of the speakers. */
export const bios: Readonly<Record<string, Texts>> = {
  sam: texts(
    'Drove a fish lorry for six years, and now plans the night for ninety of them.\n\nHosts the Main Stage for the third time.',
    'Fuhr sechs Jahre lang einen Fischlaster und plant heute die Nacht für neunzig davon.\n\nModeriert zum dritten Mal die Hauptbühne.',
  ),
  person0: texts(
    'Founded Kerbside Studio after a year of timing deliveries from a café window. Has advised fourteen towns since.',
    'Gründete Kerbside Studio, nachdem sie ein Jahr lang vom Caféfenster aus Lieferzeiten gestoppt hatte. Hat seither vierzehn Städte beraten.',
  ),
  person1: texts(
    'Built concert halls before he turned to tail lifts. Carries a sound meter on holiday.',
    'Baute Konzertsäle, bevor er zu Ladebordwänden kam. Nimmt den Pegelmesser mit in den Urlaub.',
  ),
  person2: texts(
    'Buys everything that Elmsund needs, from chalk to refuse lorries, and has halved the trips that bring it.',
    'Kauft alles, was Elmsund braucht, von der Kreide bis zum Müllwagen, und hat die Fahrten dafür halbiert.',
  ),
  person3: texts(
    'Turns position data into pictures that councillors understand.',
    'Macht aus Positionsdaten Bilder, die ein Stadtrat versteht.',
  ),
  person4: texts(
    'Runs a depot with forty doors and three hundred neighbours.',
    'Leitet ein Depot mit vierzig Toren und dreihundert Nachbarn.',
  ),
  person5: texts(
    'Has studied urban freight for thirty years, and wrote the textbook that he now disagrees with.',
    'Erforscht seit dreißig Jahren den Wirtschaftsverkehr und schrieb das Lehrbuch, dem er heute widerspricht.',
  ),
  person6: texts(
    'Responsible for the software that decides which van charges first.',
    'Verantwortet die Software, die entscheidet, welcher Transporter zuerst lädt.',
  ),
  person8: texts('Designs streets with chalk first and concrete later.', 'Entwirft Straßen erst mit Kreide, dann mit Beton.'),
  person10: texts(
    'Looks after 120 stalls, two loading ramps and one listed roof.',
    'Kümmert sich um 120 Stände, zwei Laderampen und ein denkmalgeschütztes Dach.',
  ),
  person11: texts(
    'Started a network for night workers that now meets in eleven towns.',
    'Gründete ein Netzwerk für Nachtarbeitende, das sich heute in elf Städten trifft.',
  ),
  person12: texts(
    'Tells depots how much power they can have, and how to need less.',
    'Sagt Depots, wie viel Strom sie bekommen können und wie sie mit weniger auskommen.',
  ),
  person13: texts(
    'A skipper in the fourth generation, and the first to carry parcels.',
    'Schiffer in vierter Generation und der erste, der Pakete fährt.',
  ),
  person14: texts(
    'Writes access rules for towns, and defends them in court.',
    'Schreibt Zufahrtsregeln für Städte und verteidigt sie vor Gericht.',
  ),
  person15: texts(
    'Began with two bikes and a garage. Today his firm keeps 600 on the road.',
    'Begann mit zwei Rädern und einer Garage. Heute hält seine Firma 600 am Laufen.',
  ),
  person16: texts(
    'Finds the gaps in the timetable through which a freight tram fits.',
    'Findet die Lücken im Fahrplan, durch die eine Güterbahn passt.',
  ),
  person17: texts(
    'Has persuaded five rival carriers to share one key.',
    'Hat fünf konkurrierende Paketdienste dazu gebracht, sich einen Schlüssel zu teilen.',
  ),
  person18: texts(
    'Publishes every roadwork in Tessbrück before the first barrier is up.',
    'Veröffentlicht jede Baustelle in Tessbrück, bevor die erste Bake steht.',
  ),
  person19: texts('Has seen every way in which a loaded bike can break.', 'Kennt jede Art, auf die ein beladenes Rad kaputtgehen kann.'),
  person20: texts(
    'Sorted parcels for nineteen years, and speaks for 800 colleagues.',
    'Hat neunzehn Jahre Pakete sortiert und spricht für 800 Kolleginnen und Kollegen.',
  ),
  person21: texts(
    'Opens used van batteries to see how much life is left in them.',
    'Öffnet gebrauchte Transporterakkus, um zu sehen, wie viel Leben noch in ihnen steckt.',
  ),
  person22: texts(
    'Decides at three in the morning which streets are cleared first.',
    'Entscheidet um drei Uhr früh, welche Straßen zuerst geräumt werden.',
  ),
  person23: texts('Rides along for a week before he draws a vehicle.', 'Fährt eine Woche mit, bevor er ein Fahrzeug zeichnet.'),
  person24: texts('Writes her thesis on how long vans really stop.', 'Promoviert darüber, wie lange Lieferwagen wirklich halten.'),
  person25: texts(
    'Went to sea at sixteen, and has run the Port of Varnholm for twelve years.',
    'Fuhr mit sechzehn zur See und leitet seit zwölf Jahren den Hafen Varnholm.',
  ),
  person26: texts(
    'Assessed grant applications for eight years, and now helps to write them.',
    'Hat acht Jahre lang Förderanträge geprüft und hilft heute, sie zu schreiben.',
  ),
  person27: texts('Teaches delivery robots to give way.', 'Bringt Lieferrobotern bei, Platz zu machen.'),
  person28: texts(
    'A pharmacist who wanted to know what happens before the parcel arrives.',
    'Apothekerin, die wissen wollte, was geschieht, bevor das Paket ankommt.',
  ),
  person29: texts(
    'Has trained two thousand drivers, most of them in reverse gear.',
    'Hat zweitausend Fahrerinnen und Fahrer geschult, die meisten im Rückwärtsgang.',
  ),
  person30: texts('Bakes for nine shops and supplies them without a van.', 'Backt für neun Läden und beliefert sie ohne Transporter.'),
  person31: texts(
    'Reopens sidings that others have written off.',
    'Nimmt Anschlussgleise wieder in Betrieb, die andere abgeschrieben haben.',
  ),
  person32: texts('Designs crates, and follows them until they come back.', 'Entwirft Kisten und verfolgt sie, bis sie zurückkommen.'),
  person33: texts(
    'Keeps ninety refrigerated lorries running, and his phone beside the bed.',
    'Hält neunzig Kühllaster am Laufen und das Telefon neben dem Bett.',
  ),
  person35: texts(
    'Leads thirty wardens, and would rather move a van on than fine it.',
    'Führt dreißig Verkehrsaufseher und schickt einen Wagen lieber weiter, als ihn aufzuschreiben.',
  ),
  person36: texts('Invests in young firms that move real things.', 'Investiert in junge Firmen, die echte Dinge bewegen.'),
  person38: texts(
    'Lays the cables that let ships switch off their engines.',
    'Verlegt die Kabel, mit denen Schiffe ihre Motoren abstellen können.',
  ),
  person42: texts(
    'Sells books, and takes in the parcels of half her street.',
    'Verkauft Bücher und nimmt die Pakete der halben Straße an.',
  ),
  person45: texts('Has been in charge of Elmsund’s streets for two terms.', 'Ist in zweiter Amtszeit für Elmsunds Straßen zuständig.'),
  person48: texts(
    'Studies what shift work does to sleep, backs and families.',
    'Untersucht, was Schichtarbeit mit Schlaf, Rücken und Familien macht.',
  ),
  person50: texts(
    'Runs 300 electric motorcycles and the kiosks at which they swap batteries.',
    'Betreibt 300 Elektromotorräder und die Kioske, an denen sie Akkus tauschen.',
  ),
  person51: texts(
    'Brings shopkeepers, drivers and residents to one table, usually after dark.',
    'Bringt Läden, Fahrer und Anwohner an einen Tisch, meist nach Einbruch der Dunkelheit.',
  ),
  person52: texts(
    'Walks with handcart couriers through lanes too narrow for cars.',
    'Begleitet Handkarrenboten durch Gassen, die für Autos zu schmal sind.',
  ),
  person53: texts(
    'Has brought four thousand ships into port, half of them at night.',
    'Hat viertausend Schiffe in den Hafen gebracht, die Hälfte davon nachts.',
  ),
  person54: texts(
    'Writes a weekly letter on freight, and asks the second question.',
    'Schreibt einen wöchentlichen Brief über Güterverkehr und fragt gern nach.',
  ),
};
