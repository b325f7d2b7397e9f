import { texts } from '../../world/words';
import { cargoBikeSlides, coldChainSlides, loadingBayChecklist } from '../files/files.data';
import { fileJson } from '../../records/files';
import { stageVideo } from './rooms.data';
import { day, session, type SessionRow, soon } from './session-row';

/**
 * The programme of the Sample Expo, whose second day is today. Up to `session13` there is one session of each kind. Today `room0` to
 * `room2` are reserved for the sessions around the current time, and so are their speakers.
 */
export const expoSessions: Readonly<Record<string, SessionRow>> = {
  // Runs until the next one begins, and has parts and a chat.
  session0: session(soon(-45, 45), 'room0', 'HYBRID', 'keynote', 'cold', {
    title: texts('Cold chains, warm cities', 'Kühlketten, warme Städte'),
    about: texts(
      'Every night, forty thousand crates of food cross the ring road before anyone wakes up. Hotter summers make that harder each year, unless the cooling moves from the lorry to the kerb.\n\nThree cities tried it, two kept it. Amara Lindqvist shows what made the difference, and the power bill.',
      'Jede Nacht überqueren vierzigtausend Kisten Lebensmittel den Ring, bevor jemand aufwacht. Heißere Sommer machen das jedes Jahr schwerer, es sei denn, die Kühlung wandert vom Lkw an den Bordstein.\n\nDrei Städte haben es versucht, zwei sind dabei geblieben. Amara Lindqvist zeigt, woran es lag, und die Stromrechnung.',
    ),
    speakers: ['sam', 'person0'],
    moderators: ['sam'],
    vendors: ['exhibitor0'],
    orgIsHighlight: true,
    partCollection: {
      parts: [
        { partId: 'opening', speakers: ['sam'], nameSource: texts('Opening', 'Eröffnung') },
        {
          partId: 'figures',
          speakers: ['person0'],
          nameSource: texts('What the meters say', 'Was die Zähler sagen'),
          deck: fileJson(coldChainSlides),
        },
      ],
    },
  }),
  // Is about to begin, and has a video call.
  session1: session(soon(0, 90), 'room0', 'HYBRID', 'workshop', 'streets', {
    title: texts('Build a kerb plan in ninety minutes', 'Ein Bordsteinplan in neunzig Minuten'),
    about: texts(
      'Bring a street that you know. Clara Vogtland plans one on the big screen, step by step, and you draw along: who stops here, for how long, and where else they could.\n\nYou leave with a plan, and with the names of those who have to agree.',
      'Bringen Sie eine Straße mit, die Sie kennen. Clara Vogtland plant eine auf der Leinwand, Schritt für Schritt, und Sie zeichnen mit: Wer hält hier, wie lange, und wo ginge es sonst?\n\nSie gehen mit einem Plan und mit den Namen derer, die zustimmen müssen.',
    ),
    speakers: ['person8'],
    orgTags: ['hands-on'],
    phone: 'ENROLLED',
    partCollection: { deck: fileJson(loadingBayChecklist) },
  }),
  // Is over, and can be watched.
  session2: session(day(1, '16:00', 45), 'room0', 'HYBRID', 'talk', 'streets', {
    title: texts('Cargo bikes after the pilot phase', 'Lastenräder nach der Testphase'),
    about: texts(
      'The grant has run out and the photographers have left. Five years of figures from 600 bikes show where they beat the van, and where they never will.',
      'Die Förderung ist ausgelaufen, die Fotografen sind weg. Zahlen aus fünf Jahren und von 600 Rädern zeigen, wo sie den Transporter schlagen und wo nie.',
    ),
    speakers: ['person15'],
    orgTags: ['research'],
    orgVendorId: 'exhibitor15',
    vendors: ['exhibitor15'],
    lectureVideo: 'LECTURE_VOD',
    video: stageVideo,
    partCollection: { deck: fileJson(cargoBikeSlides) },
  }),
  // Is cancelled.
  session3: session(day(3, '09:00', 30), 'room3', 'ONLINE', 'talk', 'harbours', {
    title: texts('Reading a harbour by its night lights', 'Den Hafen an seinen Lichtern lesen'),
    about: texts(
      'Satellite pictures show which terminals work at night and which only leave the lights on. A year of one port, in twelve images.',
      'Satellitenbilder zeigen, welche Terminals nachts arbeiten und welche nur das Licht anlassen. Ein Jahr eines Hafens in zwölf Bildern.',
    ),
    speakers: ['person3'],
    eventState: 'CANCELED',
  }),
  // By invitation.
  session4: session(day(3, '12:15', 45), 'room4', 'HYBRID', 'meet-up', 'people', {
    title: texts('Lunch table: first year in a new city', 'Mittagstisch: das erste Jahr in einer neuen Stadt'),
    about: texts(
      'For those who have just moved for a job in freight. Soup, bread and no slides. Who cannot travel joins on the screen at the end of the table.',
      'Für alle, die gerade für eine Stelle in der Logistik umgezogen sind. Suppe, Brot und keine Folien. Wer nicht anreisen kann, sitzt per Bildschirm am Tischende.',
    ),
    speakers: ['person11'],
    orgTags: ['beginners'],
    isInviteRequired: true,
  }),
  // Is full, and has a waiting list.
  session5: session(day(3, '11:00', 60), 'room1', 'HYBRID', 'panel', 'streets', {
    title: texts('Who owns the last hundred metres?', 'Wem gehören die letzten hundert Meter?'),
    about: texts(
      'A lawyer, a deputy mayor and a locker operator all claim the same strip of pavement. We sit in one circle, and one chair stays free for whoever wants to object.',
      'Eine Anwältin, ein Bürgermeister und ein Paketschrankbetreiber beanspruchen denselben Streifen Gehweg. Wir sitzen in einem Kreis, und ein Stuhl bleibt frei für alle, die widersprechen wollen.',
    ),
    speakers: ['person54', 'person14', 'person45', 'person17'],
    moderators: ['person54'],
    orgTags: ['research'],
    capacity: 24,
    hasWaitlist: true,
  }),
  // Is full.
  session6: session(day(3, '12:00', 30), 'room5', 'HYBRID', 'talk', 'night', {
    title: texts('What a depot sounds like at four', 'Wie ein Depot um vier Uhr klingt'),
    about: texts(
      'Recordings from a neighbour’s bedroom, before and after the depot was rebuilt. The engines are not what wakes her. There are twelve pairs of headphones in the room.',
      'Aufnahmen aus dem Schlafzimmer einer Nachbarin, vor und nach dem Umbau des Depots. Es sind nicht die Motoren, die sie wecken. Im Raum gibt es zwölf Kopfhörer.',
    ),
    speakers: ['person4', 'person1'],
    orgVendorId: 'exhibitor1',
    vendors: ['exhibitor1'],
    capacity: 12,
  }),
  // Overlaps with the next one.
  session7: session(day(3, '13:00', 60), 'room1', 'ON_PREMISE', 'workshop', 'harbours', {
    title: texts('Parcels by tram', 'Pakete in der Straßenbahn'),
    about: texts(
      'Ninety seconds at the stop, eight roll cages, and passengers waiting behind. With a real timetable and wooden models, you plan a freight run that delays nobody.',
      'Neunzig Sekunden an der Haltestelle, acht Rollbehälter, und dahinter warten Fahrgäste. Mit echtem Fahrplan und Holzmodellen planen Sie eine Güterfahrt, die niemanden aufhält.',
    ),
    speakers: ['person16'],
    orgTags: ['hands-on'],
  }),
  session8: session(day(3, '13:30', 45), 'room3', 'ONLINE', 'talk', 'night', {
    title: texts('The quiet lorry', 'Der leise Lastwagen'),
    about: texts(
      'Sam Kilbride’s fleet has supplied supermarkets between ten and six for two years. What the permit demanded, what the conversion cost, and the eleven complaints, one by one.',
      'Sam Kilbrides Flotte beliefert seit zwei Jahren Supermärkte zwischen zehn und sechs. Was die Genehmigung verlangte, was der Umbau kostete, und die elf Beschwerden, eine nach der anderen.',
    ),
    speakers: ['sam'],
  }),
  // Not for visitors' tickets.
  session9: session(day(3, '14:30', 45), 'room2', 'ON_PREMISE', 'panel', 'streets', {
    title: texts('A loading bay for every street', 'Eine Ladezone für jede Straße'),
    about: texts(
      'Elmsund gave up 400 parking spaces for deliveries, Tessbrück chose fines instead. Both open their books for trade visitors.',
      'Elmsund gab 400 Parkplätze für den Lieferverkehr auf, Tessbrück setzte auf Bußgelder. Beide öffnen für das Fachpublikum ihre Bücher.',
    ),
    speakers: ['person2', 'person35', 'person5'],
    excludeTickets: ['visitor', 'day', 'tour'],
  }),
  // Only for those whom the organisers have given a seat.
  session10: session(day(3, '15:30', 60), 'room5', 'HYBRID', 'workshop', 'energy', {
    title: texts('Batteries that come back', 'Batterien, die zurückkommen'),
    about: texts(
      'We open a van battery with 200,000 kilometres behind it, measure its cells, and work out what it is still worth. Seats go to those who have done the safety briefing.',
      'Wir öffnen einen Transporterakku mit 200.000 Kilometern, messen seine Zellen und rechnen aus, was er noch wert ist. Plätze erhält, wer an der Sicherheitsunterweisung teilgenommen hat.',
    ),
    speakers: ['person21'],
    orgTags: ['hands-on'],
    orgVendorId: 'exhibitor20',
    vendors: ['exhibitor20'],
    enrollment: 'VISIBLE_IF_ASSIGNED',
  }),
  // Is still a draft.
  session11: session(day(3, '16:30', 30), 'room0', 'HYBRID', 'keynote', 'cold', {
    title: texts('How markets wake up', 'Wie Märkte aufwachen'),
    about: texts(
      'Between three and seven, 120 traders share two ramps without a written rule. Leila Haddadi on what planners can learn from them.',
      'Zwischen drei und sieben teilen sich 120 Händler zwei Rampen, ohne eine geschriebene Regel. Leila Haddadi darüber, was die Planung von ihnen lernen kann.',
    ),
    speakers: ['person10'],
    orgIsPublished: false,
  }),
  // Proposed by Ben, and takes place if three people enrol.
  session12: session(day(3, '17:00', 45), 'room4', 'HYBRID', 'meet-up', 'streets', {
    title: texts('Counting vans without cameras', 'Lieferwagen zählen ohne Kameras'),
    about: texts(
      'We have tried tubes, radar and students with clipboards. Who else needs figures without filming the street? Let us compare notes.',
      'Wir haben Schläuche, Radar und Studierende mit Klemmbrett ausprobiert. Wer braucht noch Zahlen, ohne die Straße zu filmen? Lassen Sie uns vergleichen.',
    ),
    speakers: ['ben'],
    creator: 'ben',
    orgIsPublished: false,
    autoPublish: { mode: 'ATTENDEES_CREATOR', limit: 3 },
  }),
  // A new partner to talk to every five minutes.
  session13: session(day(3, '17:15', 45), 'room2', 'HYBRID', 'meet-up', 'harbours', {
    title: texts('Rivers are roads too', 'Auch Flüsse sind Straßen'),
    about: texts(
      'Those with freight meet those with boats, five minutes at a time. Know your tonnes and your nearest quay.',
      'Wer Fracht hat, trifft die, die Schiffe haben, jeweils für fünf Minuten. Sie sollten Ihre Tonnen kennen und Ihren nächsten Anleger.',
    ),
    speakers: ['person13'],
    vendors: ['exhibitor3'],
    speedDate: { isEnabled: true, duration: 5 },
  }),

  // Yesterday.
  session14: session(day(1, '09:30', 45), 'room0', 'HYBRID', 'keynote', 'streets', {
    title: texts('The city is a warehouse', 'Die Stadt ist ein Lagerhaus'),
    about: texts(
      'At any moment, a day’s goods for the whole town are standing in its streets. Tobias Renner opens the Expo with thirty years of counts, and three things that he got wrong.',
      'In jedem Augenblick steht der Tagesbedarf einer ganzen Stadt auf ihren Straßen. Tobias Renner eröffnet die Expo mit Zählungen aus dreißig Jahren und drei eigenen Irrtümern.',
    ),
    speakers: ['person5'],
    orgTags: ['research'],
  }),
  session15: session(day(1, '10:45', 90), 'room1', 'ON_PREMISE', 'workshop', 'people', {
    title: texts('Shift plans people keep', 'Schichtpläne, die halten'),
    about: texts(
      'A works council chair and a physician go through your rota with you. Bring last month’s, without the names.',
      'Eine Betriebsrätin und eine Ärztin gehen mit Ihnen Ihren Dienstplan durch. Bringen Sie den vom letzten Monat mit, ohne Namen.',
    ),
    speakers: ['person20', 'person48'],
    orgTags: ['hands-on'],
    orgLanguages: ['DEU'],
  }),
  session16: session(day(1, '11:30', 45), 'room0', 'HYBRID', 'panel', 'streets', {
    title: texts('One locker, many carriers', 'Ein Schließfach, viele Zusteller'),
    about: texts(
      'Five rivals share one locker beside a bookshop. Who pays, who is liable, and whose name is on the door?',
      'Fünf Konkurrenten teilen sich einen Paketschrank neben einer Buchhandlung. Wer zahlt, wer haftet, und wessen Name steht auf der Tür?',
    ),
    speakers: ['sam', 'person17', 'person42'],
    moderators: ['sam'],
    orgVendorId: 'exhibitor8',
    vendors: ['exhibitor8'],
  }),
  session17: session(day(1, '14:00', 30), 'room2', 'ON_PREMISE', 'talk', 'night', {
    title: texts('When the snow comes early', 'Wenn der Schnee früh kommt'),
    about: texts(
      'Thirty centimetres in October, and half the ploughs still in the workshop. How Tessbrück kept its pharmacies and care homes supplied.',
      'Dreißig Zentimeter im Oktober, und die Hälfte der Pflüge stand noch in der Werkstatt. Wie Tessbrück seine Apotheken und Pflegeheime versorgt hat.',
    ),
    speakers: ['person22'],
    orgLanguages: ['DEU'],
  }),
  session25: session(day(1, '18:00', 120), 'room4', 'ON_PREMISE', 'meet-up', 'people', {
    title: texts('Welcome evening under glass', 'Begrüßungsabend unter Glas'),
    about: texts(
      'Everything on the buffet came by bike or barge. If this is your first Expo, take a green badge, and somebody will introduce you.',
      'Alles auf dem Buffet kam per Rad oder Kahn. Wenn dies Ihre erste Expo ist, nehmen Sie ein grünes Schild, dann stellt Sie jemand vor.',
    ),
    speakers: ['person11'],
    orgTags: ['beginners'],
    vendors: ['exhibitor10'],
  }),

  // Today, at fixed hours.
  session18: session(day(2, '09:00', 45), 'room4', 'ON_PREMISE', 'meet-up', 'night', {
    title: texts('Bread at six, books at nine', 'Brot um sechs, Bücher um neun'),
    about: texts(
      'Breakfast with a baker and a bookseller who share one bike. The rolls are from this morning’s tour.',
      'Frühstück mit einer Bäckerin und einer Buchhändlerin, die sich ein Rad teilen. Die Brötchen stammen von der heutigen Tour.',
    ),
    speakers: ['person30', 'person42'],
    orgTags: ['beginners'],
    orgLanguages: ['DEU'],
  }),
  // Is a recording, which can be watched from the start on.
  session19: session(day(2, '11:00', 30), 'room3', 'ONLINE', 'talk', 'streets', {
    title: texts('Open data for closed streets', 'Offene Daten für gesperrte Straßen'),
    about: texts(
      'A closure reaches the satnav in four minutes, if the town publishes it properly. One format, one clerk, and no new software.',
      'Eine Sperrung ist in vier Minuten im Navi, wenn die Stadt sie richtig veröffentlicht. Ein Format, eine Sachbearbeiterin und keine neue Software.',
    ),
    speakers: ['person18'],
    orgTags: ['beginners'],
    lectureVideo: 'LECTURE_VOD',
    video: stageVideo,
    player: { vodTime: 'START' },
  }),
  session20: session(day(2, '14:00', 90), 'room6', 'ON_PREMISE', 'workshop', 'people', {
    title: texts('Repair before replace', 'Erst reparieren, dann ersetzen'),
    about: texts(
      'Brakes, spokes and connectors cause most breakdowns of loaded bikes. You mend all three yourself. Aprons are provided.',
      'Bremsen, Speichen und Stecker verursachen die meisten Pannen an beladenen Rädern. Sie reparieren alle drei selbst. Schürzen liegen bereit.',
    ),
    speakers: ['person19'],
    orgTags: ['hands-on'],
    orgVendorId: 'exhibitor26',
    vendors: ['exhibitor26'],
  }),
  session26: session(day(2, '16:00', 45), 'room5', 'ON_PREMISE', 'talk', 'energy', {
    title: texts('Grants without tears', 'Fördermittel ohne Tränen'),
    about: texts(
      'Why most applications fail on page two, told by somebody who used to reject them.',
      'Warum die meisten Anträge auf Seite zwei scheitern, erzählt von einer, die sie früher abgelehnt hat.',
    ),
    speakers: ['person26'],
    orgTags: ['beginners'],
    orgVendorId: 'exhibitor7',
    vendors: ['exhibitor7'],
  }),

  // Around now, whatever the hour is. The first has a poll.
  session21: session(soon(-20, 45), 'room1', 'ON_PREMISE', 'talk', 'energy', {
    title: texts('Forty vans, one fuse box', 'Vierzig Transporter, ein Sicherungskasten'),
    about: texts(
      'The grid operator offered a bigger connection in three years. The depot went electric on the old one, by charging in the order of departure.',
      'Der Netzbetreiber bot einen größeren Anschluss in drei Jahren an. Das Depot stellte mit dem alten auf Strom um und lädt nun in der Reihenfolge der Abfahrt.',
    ),
    speakers: ['person12'],
    vendors: ['exhibitor4'],
    orgSurveyUrl: '/sample/polls',
  }),
  session22: session(soon(15, 30), 'room2', 'ON_PREMISE', 'talk', 'cold', {
    title: texts('Insulin on the fourth floor', 'Insulin im vierten Stock'),
    about: texts(
      'Medicines stay cold for two thousand kilometres and get warm on the stairs. What 5,000 loggers found out about the last ten minutes.',
      'Arzneimittel bleiben zweitausend Kilometer lang kalt und werden im Treppenhaus warm. Was 5.000 Logger über die letzten zehn Minuten herausfanden.',
    ),
    speakers: ['person28'],
    orgTags: ['research'],
    vendors: ['exhibitor9'],
  }),
  session23: session(soon(30, 45), 'room7', 'ONLINE', 'panel', 'night', {
    title: texts('Three cities, three time zones', 'Drei Städte, drei Zeitzonen'),
    about: texts(
      'Motorcycles in Nairobi, night rounds in Bogotá, handcarts in Osaka. Each guest shows the street outside, and answers the other two.',
      'Motorräder in Nairobi, Nachttouren in Bogotá, Handkarren in Osaka. Alle drei zeigen die Straße vor ihrer Tür und stellen sich den Fragen der anderen.',
    ),
    speakers: ['person50', 'person51', 'person52'],
  }),
  session24: session(soon(60, 45), 'room2', 'HYBRID', 'meet-up', 'people', {
    title: texts('Ask the night shift', 'Fragen Sie die Nachtschicht'),
    about: texts(
      'A fleet manager and a market director answer whatever you have always wanted to know about the hours in which a town is stocked.',
      'Ein Fuhrparkleiter und eine Marktleiterin beantworten alles, was Sie schon immer über die Stunden wissen wollten, in denen eine Stadt beliefert wird.',
    ),
    speakers: ['person33', 'person10'],
    orgTags: ['beginners'],
  }),
  // A speed date that runs now, with a round every minute.
  session30: session(soon(-20, 50), 'room7', 'ONLINE', 'meet-up', 'people', {
    title: texts('One minute, one new face', 'Eine Minute, ein neues Gesicht'),
    about: texts(
      'You meet somebody by video, say what you do and what you look for, and after a minute the next person is there. Whoever you want to see again gets a message with one click.\n\nNadia Petrenko hosts. If nobody new is free, you wait for the next round.',
      'Sie treffen jemanden per Video, sagen, was Sie tun und was Sie suchen, und nach einer Minute ist die nächste Person da. Wen Sie wiedersehen möchten, dem schicken Sie mit einem Klick eine Nachricht.\n\nNadia Petrenko moderiert. Ist gerade niemand Neues frei, warten Sie auf die nächste Runde.',
    ),
    speakers: ['person11'],
    orgTags: ['beginners'],
    lectureVideo: 'NONE',
    speedDate: { isEnabled: true, duration: 1 },
  }),

  // Tomorrow.
  session27: session(day(3, '09:30', 45), 'room0', 'HYBRID', 'keynote', 'harbours', {
    title: texts('Two hundred metres of ship, two metres of room', 'Zweihundert Meter Schiff, zwei Meter Platz'),
    about: texts(
      'A harbour pilot on tight places, tired crews and clear words, and on what of this holds for a lorry in an old town.',
      'Eine Hafenlotsin über enge Stellen, müde Besatzungen und klare Worte, und darüber, was davon für einen Lkw in der Altstadt gilt.',
    ),
    speakers: ['person53'],
  }),
  session28: session(day(3, '10:30', 60), 'room6', 'ON_PREMISE', 'workshop', 'streets', {
    title: texts('Reverse into the old town', 'Rückwärts in die Altstadt'),
    about: texts(
      'Drive a narrow van through a lane of cones, with its designer in the passenger seat. Bring your driving licence.',
      'Fahren Sie einen schmalen Transporter durch eine Gasse aus Hütchen, mit seinem Designer auf dem Beifahrersitz. Bitte Führerschein mitbringen.',
    ),
    speakers: ['person29', 'person23'],
    orgTags: ['hands-on'],
    orgVendorId: 'exhibitor0',
    vendors: ['exhibitor0'],
  }),
  session29: session(day(3, '15:00', 45), 'room0', 'HYBRID', 'panel', 'energy', {
    title: texts('Five minutes, three ideas', 'Fünf Minuten, drei Ideen'),
    about: texts(
      'A cart that follows, a crate that returns and a charger that waits. Three teams present, an investor asks, and the hall votes.',
      'Ein Karren, der folgt, eine Kiste, die zurückkommt, und eine Ladesäule, die wartet. Drei Teams stellen vor, eine Investorin fragt nach, der Saal stimmt ab.',
    ),
    speakers: ['person36', 'person27', 'person32', 'person6'],
    moderators: ['person36'],
  }),

  // Today: a break for everybody, a session beside another one in the same room, and one outdoors that ends after midnight.
  session31: session(day(2, '12:30', 60), 'room4', 'ON_PREMISE', 'meet-up', 'people', {
    title: texts('Lunch break', 'Mittagspause'),
    about: texts(
      'Soup and salad are in the Winter Garden, and the trucks with everything else are outside the main entrance.',
      'Suppe und Salat gibt es im Wintergarten, alles andere an den Imbisswagen vor dem Haupteingang.',
    ),
    orgIsBlocker: true,
  }),
  session32: session(day(2, '14:30', 45), 'room6', 'ON_PREMISE', 'workshop', 'energy', {
    title: texts('Pressure drop', 'Druckverlust'),
    about: texts(
      'On the other half of the yard, Reto Krahenbuhl lets the air out of forty tyres. You drive a loaded van before and after, and read from the meter what half a bar costs.',
      'Auf der anderen Hälfte des Hofs lässt Reto Krahenbuhl die Luft aus vierzig Reifen. Sie fahren einen beladenen Transporter vorher und nachher und lesen am Zähler ab, was ein halbes Bar kostet.',
    ),
    speakers: ['person49'],
    orgTags: ['hands-on'],
  }),
  session33: session(day(2, '22:30', 150), undefined, 'ON_PREMISE', 'meet-up', 'night', {
    title: texts('Along on the night tour', 'Mit auf Nachttour'),
    about: texts(
      'Milan Yilmazer delivers spare parts to garages while their owners sleep. Ten of you ride along on borrowed bikes. We meet at the main entrance, and are back at one.',
      'Milan Yilmazer bringt Werkstätten Ersatzteile, während deren Besitzer schlafen. Zehn von Ihnen fahren auf Leihrädern mit. Treffpunkt ist der Haupteingang, um eins sind wir zurück.',
    ),
    speakers: ['person37'],
    capacity: 10,
  }),

  // On all three days, and nights.
  session34: session(day(1, '10:00', 2 * 1440 + 360), undefined, 'ON_PREMISE', 'workshop', 'streets', {
    title: texts('Three days at one window', 'Drei Tage an einem Fenster'),
    about: texts(
      'A roll of paper runs along the window of the foyer, and a pencil hangs beside it. Write down what stops outside, and for how long.\n\nHenrik Cederstrom builds sensors for a living. On the last afternoon, he reads out what his own has missed.',
      'Am Fenster des Foyers läuft eine Papierrolle entlang, daneben hängt ein Bleistift. Notieren Sie, was draußen hält und wie lange.\n\nHenrik Cederstrom baut beruflich Sensoren. Am letzten Nachmittag liest er vor, was seinem eigenen entgangen ist.',
    ),
    speakers: ['person41'],
    isMeetBlocker: false, // one drops in
  }),
};

/** The sessions of the Harbour Summit. */
export const summitSessions: Readonly<Record<string, SessionRow>> = {
  summit0: session(day(1, '10:00', 45), 'summitHall', 'HYBRID', 'keynote', 'harbours', {
    title: texts('The port moves back into town', 'Der Hafen kehrt in die Stadt zurück'),
    about: texts(
      'Varnholm sold its inner quays for flats, and is now renting three of them back. The harbour master explains why.',
      'Varnholm verkaufte seine inneren Kais für Wohnungen und mietet nun drei davon zurück. Der Hafenkapitän erklärt, warum.',
    ),
    speakers: ['person25'],
    orgIsHighlight: true,
  }),
  summit1: session(day(1, '14:00', 30), 'summitLoft', 'HYBRID', 'talk', 'energy', {
    title: texts('Engines off at the quay', 'Motoren aus am Kai'),
    about: texts(
      'Shore power is there, yet one ship in three leaves the plug alone. It is rarely about the price.',
      'Landstrom ist da, doch jedes dritte Schiff lässt den Stecker liegen. Am Preis liegt es selten.',
    ),
    speakers: ['person38'],
    orgTags: ['research'],
  }),
  summit2: session(day(2, '09:30', 120), 'summitPier', 'ON_PREMISE', 'workshop', 'harbours', {
    title: texts('From barge to bike in eight minutes', 'Vom Kahn aufs Rad in acht Minuten'),
    about: texts(
      'We unload a real barge against the clock, rearrange the pier, and try again. Wear sturdy shoes.',
      'Wir entladen einen echten Kahn gegen die Uhr, bauen den Anleger um und versuchen es noch einmal. Bitte feste Schuhe tragen.',
    ),
    speakers: ['person13', 'person4'],
    orgTags: ['hands-on'],
    partCollection: { deck: fileJson(loadingBayChecklist) },
  }),
  summit3: session(day(2, '15:00', 60), 'summitHall', 'HYBRID', 'panel', 'harbours', {
    title: texts('Low water, full trains', 'Niedrigwasser, volle Züge'),
    about: texts(
      'When the river falls, everybody wants the same rails. Who goes first?',
      'Wenn der Fluss fällt, wollen alle auf dieselben Gleise. Wer fährt zuerst?',
    ),
    speakers: ['person54', 'person31', 'person53'],
    moderators: ['person54'],
  }),
  summit4: session(day(3, '11:00', 90), 'summitPier', 'ON_PREMISE', 'meet-up', 'people', {
    title: texts('Round the harbour with a pilot', 'Hafenrunde mit einer Lotsin'),
    about: texts(
      'The Summit ends on the water, between the terminals that it talked about.',
      'Der Gipfel endet auf dem Wasser, zwischen den Terminals, um die es ging.',
    ),
    speakers: ['person53'],
  }),
};

/** The sessions of the Depot Days. */
export const depotSessions: Readonly<Record<string, SessionRow>> = {
  depot0: session(day(1, '09:00', 90), 'depotGate', 'ON_PREMISE', 'meet-up', 'night', {
    title: texts('After the morning wave', 'Nach der Morgenwelle'),
    about: texts(
      'A walk through the hall when the last van has left, with those who loaded it.',
      'Ein Gang durch die Halle, wenn der letzte Wagen weg ist, mit denen, die ihn beladen haben.',
    ),
    speakers: ['person4'],
  }),
  depot1: session(day(2, '11:00', 45), 'depotCanteen', 'HYBRID', 'talk', 'people', {
    title: texts('Backs that last until retirement', 'Rücken, die bis zur Rente halten'),
    about: texts(
      'Which lifting aids are used, and which stand in the corner. Results from nine depots.',
      'Welche Hebehilfen benutzt werden und welche in der Ecke stehen. Ergebnisse aus neun Depots.',
    ),
    speakers: ['person48'],
    orgTags: ['research'],
  }),
  depot2: session(day(3, '13:00', 90), 'depotGate', 'ON_PREMISE', 'workshop', 'energy', {
    title: texts('Where do the chargers go?', 'Wohin mit den Ladesäulen?'),
    about: texts(
      'With tape and cones we lay out a yard for thirty electric vans, and then drive it.',
      'Mit Band und Hütchen planen wir einen Hof für dreißig E-Transporter und fahren ihn dann ab.',
    ),
    speakers: ['person6', 'person12'],
    orgTags: ['hands-on'],
  }),
};

/** The sessions of the Kerbside Forum. */
export const forumSessions: Readonly<Record<string, SessionRow>> = {
  forum0: session(day(1, '10:00', 45), 'forumChamber', 'HYBRID', 'keynote', 'streets', {
    title: texts('The most valuable six metres in town', 'Die wertvollsten sechs Meter der Stadt'),
    about: texts(
      'One parked car, or forty deliveries a day. What a length of kerb is worth, and to whom.',
      'Ein geparktes Auto oder vierzig Lieferungen am Tag. Was ein Stück Bordstein wert ist, und für wen.',
    ),
    speakers: ['person0'],
    orgIsHighlight: true,
  }),
  forum1: session(day(1, '14:00', 30), 'forumChamber', 'HYBRID', 'talk', 'streets', {
    title: texts('Eleven minutes, on average', 'Elf Minuten im Durchschnitt'),
    about: texts(
      'Twenty thousand timed stops, and why a limit of half an hour helps nobody.',
      'Zwanzigtausend gestoppte Halte, und warum eine Höchstdauer von einer halben Stunde niemandem hilft.',
    ),
    speakers: ['person24'],
    orgTags: ['research'],
  }),
  forum2: session(day(2, '10:00', 120), 'forumStreet', 'ON_PREMISE', 'workshop', 'streets', {
    title: texts('A street in chalk', 'Eine Straße aus Kreide'),
    about: texts(
      'The street outside is ours for a morning. We draw new bays and watch what drivers make of them.',
      'Die Straße vor der Tür gehört einen Vormittag lang uns. Wir zeichnen neue Ladezonen und sehen zu, was die Fahrer daraus machen.',
    ),
    speakers: ['person8'],
    orgTags: ['hands-on'],
  }),
  forum3: session(day(3, '11:00', 60), 'forumChamber', 'HYBRID', 'panel', 'streets', {
    title: texts('Fine, fee or booking?', 'Bußgeld, Gebühr oder Buchung?'),
    about: texts(
      'Three ways to keep a loading bay free, and which of them holds up in court.',
      'Drei Wege, eine Ladezone freizuhalten, und welcher davon vor Gericht besteht.',
    ),
    speakers: ['person14', 'person35', 'person45'],
    moderators: ['person14'],
  }),
};
