import { texts } from '../../world/words';
import { ago, at } from '../chats/chat-row';
import type { PostRow } from './posts.data';

/** The news of the Sample Expo, whose second day is today. Olga and Nadia Petrenko write them. */
export const postRows: Readonly<Record<string, PostRow>> = {
  post0: {
    written: [-21, '10:00'],
    creator: 'olga',
    title: texts('The programme is here', 'Das Programm ist da'),
    text: texts(
      'Three days, two halls and one yard in which you may break things. The programme is complete, except for what you add yourselves.\n\nMark with a star what you do not want to miss. *Workshops have few seats:* enrol early, and give your seat back if your plans change.\n\nIs a topic missing? Propose a meet-up. It takes place as soon as three people want it.',
      'Drei Tage, zwei Hallen und ein Hof, auf dem Sie etwas kaputt machen dürfen. Das Programm steht, bis auf das, was Sie selbst dazu beitragen.\n\nMarkieren Sie mit einem Stern, was Sie nicht verpassen wollen. *In Workshops gibt es wenige Plätze:* Melden Sie sich früh an, und geben Sie Ihren Platz zurück, wenn sich etwas ändert.\n\nFehlt ein Thema? Schlagen Sie ein Treffen vor. Es findet statt, sobald drei Leute es wollen.',
    ),
    photos: ['stage'],
    comments: [
      at(-21, '10:48')`
        person24: Two sessions at one o’clock on the last day. Who is supposed to choose?
        olga: You are. The talks on the Main Stage are recorded, so start with the workshops.
      `,
      at(-20, '08:15')`
        person30: Gibt es das auch zum Ausdrucken? Bei uns in der Backstube überlebt kein Handy.
        olga: Ja, am Eingang liegen Hefte. Mehlfest sind sie nicht.
      `,
    ],
    unread: { anna: 0, ben: 0 },
  },

  post1: {
    written: [-12, '09:30'],
    creator: 'person11',
    title: texts('Is this your first Expo?', 'Zum ersten Mal auf der Expo?'),
    text: texts(
      'Then take a green badge at the entrance. It means: “Please talk to me, I know nobody here.”\n\nThree more things that help:\n- Write into your profile what you are looking for. We suggest people who offer it.\n- Ask for two meetings a day, not for ten.\n- Come to the Winter Garden on the first evening. Everything on the buffet arrives by bike or barge.',
      'Dann nehmen Sie am Eingang ein grünes Schild. Es bedeutet: „Bitte sprechen Sie mich an, ich kenne hier niemanden.“\n\nDrei Dinge helfen außerdem:\n- Schreiben Sie in Ihr Profil, was Sie suchen. Wir schlagen Ihnen Leute vor, die es bieten.\n- Fragen Sie nach zwei Treffen am Tag, nicht nach zehn.\n- Kommen Sie am ersten Abend in den Wintergarten. Alles auf dem Buffet kommt per Rad oder Kahn.',
    ),
    comments: [
      at(-12, '11:20')`
        person27: Can I have a green badge in my sixth year?
        person11: If you promise to sit with somebody new.
        person47: I only know the man who sold me the ticket. I would like three badges.
      `,
    ],
    unread: { anna: 0 },
  },

  // Exists only in German.
  post2: {
    written: [-8, '14:05'],
    creator: 'olga',
    title: { DE_DE: 'Für Ausstellende: So kommt Ihr Stand in die Halle' },
    text: {
      DE_DE:
        'Aufgebaut wird am Vortag von 7 bis 20 Uhr. Jeder Stand hat ein Zeitfenster von dreißig Minuten an der Rampe; Sie finden es in der E-Mail mit Ihrer Standnummer.\n\n# Melden Sie sich am Tor mit dem Kennzeichen Ihres Fahrzeugs an.\n# Laden Sie aus, dann parken Sie. Bitte nicht umgekehrt.\n# Leere Kisten nehmen wir mit und bringen sie am letzten Abend zurück.\n\nEine Messe über pünktliche Lieferungen sollte das können. Wir messen mit.',
    },
    photos: ['depot'],
    comments: [
      at(-8, '15:31')`
        person23: Unser Stand fährt selbst. Braucht er auch ein Zeitfenster?
        olga: Ja. Und ein Kennzeichen.
      `,
      at(-7, '09:02')`
        vera: Er hat beides.
      `,
    ],
    unread: { anna: 0, vera: 0 },
  },

  post3: {
    written: [-4, '16:20'],
    creator: 'person11',
    title: texts('The last mile to the last mile', 'Die letzte Meile zur letzten Meile'),
    text: texts(
      'The Harbour Hall has 900 stands for bikes and 60 parking spaces for cars. We have done the sums for you: come by bike, tram or boat.\n\nFrom the station, the boat takes eleven minutes and has coffee on board. All ways, and the timetable, are under *Practical info*.',
      'Die Hafenhalle hat 900 Stellplätze für Räder und 60 für Autos. Wir haben für Sie gerechnet: Kommen Sie mit Rad, Bahn oder Schiff.\n\nVom Bahnhof braucht das Schiff elf Minuten und hat Kaffee an Bord. Alle Wege und den Fahrplan finden Sie unter *Gut zu wissen*.',
    ),
    photos: ['harbour', 'bikes'],
    comments: [
      at(-4, '17:05')`
        person13: I will be at the helm of the 8:10. Wave if you want to see the bridge.
        person25: I will be standing behind you. Wave if you want to see a harbour master relax.
      `,
      at(-3, '12:44')`
        ben: Darf man mit beladenem Lastenrad aufs Schiff?
        person13: Bis 250 Kilo. Danach sind Sie Fracht und fahren umsonst.
      `,
    ],
    unread: { anna: 0, ben: 0 },
  },

  post4: {
    written: [-1, '08:05'],
    creator: 'olga',
    title: texts('Welcome to the Sample Expo', 'Willkommen zur Sample Expo'),
    text: texts(
      'The doors are open, the coffee is strong, and the first van has already been parked where it should not be.\n\nTobias Renner opens the Expo at *9:30 on the Main Stage*, with thirty years of counts and three things that he got wrong. If you are not in Bremen, watch the stream from the programme.\n\nHave a good first day!',
      'Die Türen sind offen, der Kaffee ist stark, und der erste Transporter steht schon dort, wo er nicht stehen soll.\n\nTobias Renner eröffnet die Expo um *9:30 Uhr auf der Hauptbühne*, mit Zählungen aus dreißig Jahren und drei eigenen Irrtümern. Wer nicht in Bremen ist, sieht den Stream über das Programm.\n\nEinen guten ersten Tag!',
    ),
    photos: ['hall', 'stage'],
    pushMessage: true,
    comments: [
      at(-1, '08:12')`
        person23: The van is ours. Sorry. It parks itself, and it likes the shade.
        person35: I have already written the ticket.
        person23: It will pay by itself, too.
      `,
      at(-1, '08:40')`
        person7: Good morning from the queue for the coffee. It moves at 0.4 metres a minute. I am counting.
        anna: Good morning! Then I will come at half past nine.
        sam: There is a second machine behind booth B11. You did not hear it from me.
      `,
    ],
    unread: { anna: 0, ben: 2, sam: 0, olga: 0 },
  },

  post5: {
    written: [-1, '13:25'],
    creator: 'person11',
    title: texts('Found: one glove, one sack truck, one speech', 'Gefunden: ein Handschuh, eine Sackkarre, eine Rede'),
    text: texts(
      'At the information desk you can pick up:\n- a green glove, left hand, smells of apples\n- a sack truck with the name “Berta”\n- four pages of a speech that ends with “and that is why I resign”\n\nThe last one is kept in a closed envelope.',
      'Am Infostand können Sie abholen:\n- einen grünen Handschuh, links, riecht nach Äpfeln\n- eine Sackkarre namens „Berta“\n- vier Seiten einer Rede, die mit „und deshalb trete ich zurück“ endet\n\nLetztere liegt in einem verschlossenen Umschlag.',
    ),
    comments: [
      at(-1, '13:31')`
        person7: Berta! I have looked everywhere for her.
        person45: For the record, the speech is not mine.
        person2: Nobody had asked, Nils.
      `,
      at(-1, '14:10')`
        person10: The glove is mine. The apples are from Hugo.
      `,
    ],
    unread: { anna: 1, sam: 0 },
  },

  // Has a video.
  post6: {
    written: [-1, '17:15'],
    creator: 'olga',
    title: texts('Four in the morning, in eight seconds', 'Vier Uhr morgens, in acht Sekunden'),
    text: texts(
      'This is what happens before your breakfast: two vans, three roll cages, and rain.\n\nYasmin Aydiner has filmed her depot for a neighbour who wanted to know what wakes her every night. The answer surprised them both. Hear it on the last day, at noon in Room Birch. The seats are taken, but the talk is also streamed.',
      'Das geschieht vor Ihrem Frühstück: zwei Transporter, drei Rollbehälter und Regen.\n\nYasmin Aydiner hat ihr Depot für eine Nachbarin gefilmt, die wissen wollte, wovon sie jede Nacht aufwacht. Die Antwort hat beide überrascht. Zu hören am letzten Tag um zwölf im Raum Birke. Die Plätze sind vergeben, aber der Vortrag wird auch gestreamt.',
    ),
    video: texts('/sample/media/talk.mp4', '/sample/media/talk.mp4'),
    comments: [
      at(-1, '17:40')`
        person1: I know what it is. I am not allowed to say.
        person4: You are on stage with me, Mateo. You are allowed to say it there.
        anna: Is it the reversing beeper?
        person4: Everybody says the beeper.
      `,
      at(-1, '18:22')`
        person28: The lights?
        person20: Der Kollege, der pfeift.
      `,
    ],
    unread: { anna: 2, ben: 0 },
  },

  post7: {
    written: [-1, '21:50'],
    creator: 'person11',
    title: texts('Thank you for the evening', 'Danke für den Abend'),
    text: texts(
      'Forty kilos of apples, eleven cheeses and one cello came to the Winter Garden by bike and barge. What left it were empty crates and, as far as we know, two job offers.\n\nHere is what the market looked like at five this morning, when Leila and Hugo chose all of it for us.',
      'Vierzig Kilo Äpfel, elf Käse und ein Cello kamen per Rad und Kahn in den Wintergarten. Hinaus gingen leere Kisten und, soweit wir wissen, zwei Stellenangebote.\n\nSo sah der Markt heute früh um fünf aus, als Leila und Hugo alles für uns ausgesucht haben.',
    ),
    photos: ['market', 'bikes', 'harbour'],
    comments: [
      at(-1, '22:04')`
        person15: The cello was the hardest part. It has no place for a belt.
        person30: Das Brot war von uns. Die Butter auch, aber das war Zufall.
      `,
      at(-1, '22:31')`
        person46: And one of the job offers was from me!
        person33: We know.
      `,
    ],
    unread: { anna: 0 },
  },

  // An announcement, without comments.
  post8: {
    written: 170,
    creator: 'olga',
    title: texts('Cancelled: Reading a harbour by its night lights', 'Fällt aus: Den Hafen an seinen Lichtern lesen'),
    text: texts(
      'The port has taken its satellite pictures back, so Kenji Moritake cannot show them on the last day at nine. He will tell you why if you meet him for a coffee.\n\n*Instead:* Marit Oddekalv speaks half an hour later on the Main Stage, about two hundred metres of ship and two metres of room.',
      'Der Hafen hat seine Satellitenbilder zurückgezogen, deshalb kann Kenji Moritake sie am letzten Tag um neun nicht zeigen. Warum, erzählt er Ihnen gern bei einem Kaffee.\n\n*Stattdessen:* Marit Oddekalv spricht eine halbe Stunde später auf der Hauptbühne über zweihundert Meter Schiff und zwei Meter Platz.',
    ),
    isChatEnabled: false,
    pushMessage: true,
  },

  post9: {
    written: 125,
    creator: 'person11',
    title: texts('Which street should we plan next year?', 'Welche Straße planen wir nächstes Jahr?'),
    text: texts(
      'Clara Vogtland plans a street on the big screen today. Next year it could be yours.\n\nTell us in a comment: the name of the street, what goes wrong there, and who would be angry if it changed. The best one gets a workshop, a plan, and a cake from Lotte Quistorp.',
      'Clara Vogtland plant heute eine Straße auf der Leinwand. Nächstes Jahr könnte es Ihre sein.\n\nSchreiben Sie uns in einem Kommentar, wie die Straße heißt, was dort schiefgeht und wer sich ärgern würde, wenn sich etwas ändert. Die beste bekommt einen Workshop, einen Plan und einen Kuchen von Lotte Quistorp.',
    ),
    comments: [
      ago(118)`
        person42: Guild Lane in Elmsund. Lorries back in, and nobody backs out. Angry: everybody, already.
        anna: I can confirm that. We have had it on our list for six years.
        person45: Seven.
      `,
      ago(92)`
        person37: Böttcherweg. Kopfsteinpflaster, vier Bäckereien, keine Ladezone. Ärgern würde sich der Hund von Nummer 9.
        person30: Eine der Bäckereien bin ich. Der Hund ist auch meiner.
        ben: Dann ist Nummer 9 die Lieferadresse, an der immer jemand bellt.
      `,
      ago(54)`
        person38: Pier Road in Varnholm. Nothing goes wrong at night. Everything goes wrong at eight.
        person8: I would like to plan all three. Lotte, how large is the cake?
        person30: 60 mal 40. Eine Palette hat 120 mal 80.
        person5: So a quarter of a pallet. For once, an honest load factor.
      `,
    ],
    unread: { anna: 4, ben: 4, olga: 0 },
  },

  // Exists only in English.
  post10: {
    written: 75,
    creator: 'person11',
    title: { EN_US: 'Joining from another time zone?' },
    text: {
      EN_US:
        'Our guests from Nairobi, Bogotá and Osaka talk to each other today, each from the street outside. You find them in the World Stream.\n\nIf it is the middle of the night where you are: all talks of the Main Stage can be watched later, from the programme. Sleep well.',
    },
    comments: [
      ago(66)`
        person34: I am watching from Tampere, in slippers. Can I ask questions?
        person11: Yes, in the chat of the session. Nobody sees the slippers.
      `,
    ],
    unread: { anna: 2 },
  },

  post11: {
    written: 40,
    creator: 'olga',
    title: texts('Ride before you buy', 'Erst fahren, dann kaufen'),
    text: texts(
      'Nine cargo bikes are waiting in the Test Yard, behind hall 2, and each is loaded with what its maker recommends plus ten kilos. Helmets and honest advice are free.\n\n*On all three days.* Turn left at the cones. If you hit one, put it back, and nobody has seen it.',
      'Neun Lastenräder warten auf dem Testhof hinter Halle 2, jedes beladen mit dem, was der Hersteller empfiehlt, plus zehn Kilo. Helme und ehrliche Ratschläge gibt es umsonst.\n\n*An allen drei Tagen.* An den Hütchen links. Wenn Sie eines umfahren, stellen Sie es wieder auf, dann hat es niemand gesehen.',
    ),
    photos: ['bikes', 'hall', 'depot'],
    comments: [
      ago(33)`
        person19: Eleven cones so far. We count the cones, not the names.
        ben: Das gelbe zieht nach links. Oder ich.
        person15: It is you, Ben. I have built it.
      `,
      ago(17)`
        person2: Can I try one with four boxes of files? That is what our town really transports.
        person19: Bring them. We have always wanted to know what bureaucracy weighs.
      `,
    ],
    unread: { anna: 5, ben: 2 },
  },
};
