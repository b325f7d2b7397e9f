/*
 * Holds the proposals the sample event starts with, as short rows that makeProposals expands into
 * full records. Each key becomes the proposalId, and the accounts named as author or in stars
 * become the owner and the raters. The rows run from the oldest to the newest, with ten published
 * ones first and the two waiting ones last. The tests name some of these rows and count the
 * published ones, so a change here can reach them.
 */
import { texts, type Texts, type Topic } from '../../world/words';
import { beeperPoster, kerbPoster, ovenPoster, pausePoster } from '../files/files.data';
import type { StoredFile } from '../../records/files';

/**
 * One row holds just what differs between proposals; makeProposals fills in the event, the times
 * and the flags. The optional fields may be left out: without stars there are no ratings, without
 * isWaiting the proposal is published. A further published row raises the number a visitor sees,
 * which the tests expect to be 10. A row put between others also shifts the position that
 * makeProposals passes to coverUrl for those after it.
 */
export interface ProposalRow {
  /** How many days before the start it was handed in. */
  readonly age: number;
  /**
   * The id of an account, stored as accountId. It decides who sees a waiting proposal besides the
   * organisers: proposal10 belongs to anna, so she finds it in her list and ben does not. The
   * author should not appear in the stars of the same row, because proposalApi.rate refuses
   * ratings of one's own proposal; the rows below keep to that.
   */
  readonly author: string;
  /**
   * Also picks the scene of the cover when hasPicture is set: makeProposals looks the topic up in
   * topics and falls back to 'town' if it finds none. A row may do without, as proposal11 does,
   * and its record then has an undefined topic.
   */
  readonly topic?: Topic;
  /**
   * Written with texts, English first and German second. It is stored whole as nameSource, and
   * present makes the name for a reply from it, so both languages have to be filled in here.
   */
  readonly name: Texts;
  /** Markdown; an empty line separates paragraphs. */
  readonly text: Texts;
  /**
   * Becomes the one entry in files, under the customId 'poster', with the id and name of the
   * stored file. That customId is what signedUrlApi.proposal is asked for. Without a poster files
   * is empty, and the same request ends in NOT_FOUND, as the tests expect of proposal9; they also
   * expect the file name of the poster of proposal0.
   */
  readonly poster?: StoredFile;
  /**
   * Asks for a cover and does not name one: coverUrl gets the scene of the topic and the position
   * of the row, which is 0 for proposal0 and 4 for proposal4. Left out, backgroundImage is null,
   * the same value that an organiser's deleteBackgroundImage leaves behind.
   */
  readonly hasPicture?: boolean;
  /** The stars that participants have given. */
  readonly stars?: Readonly<Record<string, number>>;
  /** The organisers have not decided yet. */
  readonly isWaiting?: boolean;
}

/** What participants have handed in for the programme of the Sample Expo. */
export const proposalRows: Readonly<Record<string, ProposalRow>> = {
  proposal0: {
    age: 64,
    author: 'person24',
    topic: 'streets',
    name: texts(
      'Who stands in the loading bay? 214 hours with a folding chair',
      'Wer steht in der Ladezone? 214 Stunden mit dem Klappstuhl',
    ),
    text: texts(
      'For nine weeks I sat beside eleven loading bays in Varnholm and wrote down every vehicle, its stay and its excuse.\n\nOnly 38 % of the time was anything loaded. The rest belonged to parents, pizza and one wedding. The poster shows each bay hour by hour, and what happened when we painted two of them blue.\n\n*I would like to talk about* how to count without cameras, and what to do with the answer.',
      'Neun Wochen lang saß ich neben elf Ladezonen in Varnholm und schrieb jedes Fahrzeug auf, seine Standzeit und seine Ausrede.\n\nNur in 38 % der Zeit wurde geladen. Der Rest gehörte Eltern, Pizza und einer Hochzeit. Das Poster zeigt jede Zone Stunde für Stunde, und was geschah, als wir zwei davon blau angemalt haben.\n\n*Ich möchte darüber sprechen,* wie man ohne Kameras zählt, und was man mit der Antwort anfängt.',
    ),
    poster: kerbPoster,
    hasPicture: true,
    stars: { ben: 5, sam: 4, person8: 5, person34: 4, person35: 5 },
  },
  proposal1: {
    age: 61,
    author: 'person30',
    topic: 'night',
    name: texts('Bread at four: a bakery without a van', 'Brot um vier: eine Bäckerei ohne Lieferwagen'),
    text: texts(
      'Our last van failed its inspection on a Tuesday. On Wednesday the tram took the bread.\n\nSince then, 340 loaves a night leave on the first tram of line 6, in crates that fit through its second door. Two couriers carry them from the stops. We are eleven minutes slower, and nobody has noticed except the cat.\n\nI bring the numbers, a crate, and rolls.',
      'Unser letzter Lieferwagen fiel an einem Dienstag durch die Prüfung. Am Mittwoch fuhr das Brot Straßenbahn.\n\nSeitdem verlassen uns jede Nacht 340 Laibe mit der ersten Bahn der Linie 6, in Kisten, die durch die zweite Tür passen. Zwei Kuriere tragen sie von den Haltestellen weiter. Wir sind elf Minuten langsamer, und gemerkt hat es nur die Katze.\n\nIch bringe die Zahlen mit, eine Kiste, und Brötchen.',
    ),
    poster: ovenPoster,
    hasPicture: true,
    stars: { anna: 5, person16: 5, person20: 5, person44: 4 },
  },
  proposal2: {
    age: 58,
    author: 'person48',
    topic: 'people',
    name: texts('The pause that is never taken', 'Die Pause, die niemand macht'),
    text: texts(
      'Drivers have a right to 45 minutes. In our study with 96 people, the median pause lasted seven, and took place in the cab.\n\nThe reason is rarely the schedule. There is no toilet, no bench, and nowhere to leave a loaded bike. The poster maps every place in Varnholm where a pause is possible at all. There are nine.\n\nFor planners, depot managers, and everybody who eats lunch at a steering wheel.',
      'Wer fährt, hat ein Recht auf 45 Minuten. In unserer Studie mit 96 Menschen dauerte die Pause im Median sieben, und fand in der Kabine statt.\n\nDas liegt selten am Fahrplan. Es gibt keine Toilette, keine Bank, und keinen Platz für ein beladenes Rad. Das Poster zeigt jeden Ort in Varnholm, an dem eine Pause überhaupt möglich ist. Es sind neun.\n\nFür alle, die planen, ein Depot leiten oder mittags am Lenkrad essen.',
    ),
    poster: pausePoster,
    stars: { person20: 5, person29: 4, person37: 5 },
  },
  proposal3: {
    age: 57,
    author: 'person41',
    topic: 'night',
    name: texts('What does a reversing beeper cost?', 'Was kostet ein Rückfahrpiepser?'),
    text: texts(
      'We gave 60 households a button to press whenever a delivery woke them. They pressed it 1,912 times in a month.\n\nEngines caused 9 % of it, rolling shutters 22 %, and reversing beepers 51 %. A broadband beeper costs 38 euros, and brought the presses down by half. The poster has the recordings, with headphones.',
      'Wir gaben 60 Haushalten einen Knopf, den sie drücken sollten, wenn eine Lieferung sie weckt. In einem Monat drückten sie 1.912 Mal.\n\n9 % gingen auf Motoren zurück, 22 % auf Rolltore, und 51 % auf Rückfahrpiepser. Ein Breitbandpiepser kostet 38 Euro, und halbierte die Zahl. Am Poster hängen die Aufnahmen, mit Kopfhörern.',
    ),
    poster: beeperPoster,
    stars: { ben: 4, person1: 5, person9: 3 },
  },
  proposal4: {
    age: 55,
    author: 'person13',
    topic: 'harbours',
    name: texts('Forty pallets and one lock keeper', 'Vierzig Paletten und ein Schleusenwärter'),
    text: texts(
      'My barge can take what five lorries take. It cannot phone a lock at six in the morning, because nobody is there.\n\nI show a year of my logbook: where the time goes, which quays have a crane that works, and why the last 300 metres cost more than the first 60 kilometres. I would rather discuss than present.',
      'Mein Kahn nimmt mit, was fünf Lastwagen mitnehmen. Morgens um sechs kann er keine Schleuse anrufen, denn dort ist niemand.\n\nIch zeige ein Jahr aus meinem Logbuch: wo die Zeit bleibt, welcher Kai einen Kran hat, der geht, und warum die letzten 300 Meter mehr kosten als die ersten 60 Kilometer. Lieber als vortragen möchte ich diskutieren.',
    ),
    hasPicture: true,
    stars: { person25: 5, person31: 4 },
  },
  proposal5: {
    age: 51,
    author: 'person42',
    topic: 'streets',
    name: texts('Thirty shops, one key', 'Dreißig Läden, ein Schlüssel'),
    text: texts(
      'Parcels for our street used to arrive at thirty different times. Now they wait in the back room of my bookshop, and each shop fetches its own.\n\nWhat we had to settle: insurance, a bell, and who waters the plants. I bring our two-page agreement. Take it, change the names, sign it.',
      'Die Pakete für unsere Straße kamen früher zu dreißig verschiedenen Zeiten. Jetzt warten sie im Hinterzimmer meiner Buchhandlung, und jeder Laden holt seine ab.\n\nZu klären waren: die Versicherung, eine Klingel, und wer die Blumen gießt. Ich bringe unsere Vereinbarung mit, zwei Seiten lang. Nehmen Sie sie mit, ändern Sie die Namen, unterschreiben Sie.',
    ),
    stars: { person17: 4, person40: 5 },
  },
  proposal6: {
    age: 49,
    author: 'person32',
    topic: 'cold',
    name: texts('A box that comes back 71 times', 'Eine Kiste, die 71 Mal zurückkommt'),
    text: texts(
      'Insulated boxes pay off after 19 trips. Most are lost after six.\n\nWe stitched the route home into the lid, and paid nothing for it: people bring back what looks as if it belongs to somebody. Two boxes have passed 70 trips. One has its own fan mail.',
      'Isolierte Kisten lohnen sich ab der 19. Fahrt. Die meisten sind nach sechs verschwunden.\n\nWir haben den Heimweg in den Deckel gestickt, und sonst nichts getan: Menschen bringen zurück, was aussieht, als gehöre es jemandem. Zwei Kisten haben mehr als 70 Fahrten hinter sich. Eine bekommt Fanpost.',
    ),
    hasPicture: true,
    stars: { sam: 5, person28: 4, person33: 4 },
  },
  proposal7: {
    age: 46,
    author: 'person34',
    topic: 'streets',
    name: texts('The map that lies about stairs', 'Die Karte, die bei Treppen lügt'),
    text: texts(
      'Route planners know every street in town, and no kerb. A courier with 120 kilos needs the opposite.\n\nWith 14 couriers I drew a map of what stops a loaded bike: steps, bollards, cobbles, one goose. It is open data, and 80 towns could have one by next summer. Bring a town.',
      'Routenplaner kennen jede Straße der Stadt, und keinen Bordstein. Wer mit 120 Kilo unterwegs ist, braucht es umgekehrt.\n\nMit 14 Kurierinnen und Kurieren habe ich gezeichnet, was ein beladenes Rad aufhält: Stufen, Poller, Kopfsteinpflaster, eine Gans. Die Daten sind offen, und bis zum nächsten Sommer könnten 80 Städte so eine Karte haben. Bringen Sie eine Stadt mit.',
    ),
    stars: { anna: 4, person18: 5, person37: 5 },
  },
  proposal8: {
    age: 44,
    author: 'person38',
    topic: 'energy',
    name: texts('Plug in a ship, and the lights stay on', 'Ein Schiff an die Steckdose, und das Licht bleibt an'),
    text: texts(
      'One ship at berth needs as much power as 900 homes. Ours shares its cable with the tram depot, because the two are never hungry at the same time.\n\nI explain how we found that out, what the contract says about fog, and which fuse we should have ordered earlier.',
      'Ein Schiff am Liegeplatz braucht so viel Strom wie 900 Wohnungen. Unseres teilt sich das Kabel mit dem Straßenbahndepot, denn die beiden haben nie gleichzeitig Hunger.\n\nIch erkläre, wie wir das herausgefunden haben, was der Vertrag über Nebel sagt, und welche Sicherung wir früher hätten bestellen sollen.',
    ),
    hasPicture: true,
    stars: { person12: 5, person21: 4 },
  },
  proposal9: {
    age: 41,
    author: 'person29',
    topic: 'people',
    name: texts('Learn to brake with a full load, in twenty minutes', 'Voll beladen bremsen lernen, in zwanzig Minuten'),
    text: texts(
      'Most falls with cargo bikes happen in the first week, at walking pace, in a bend.\n\nThree exercises prevent two thirds of them. We do them together in the Test Yard, with sandbags, and nobody has to go first.',
      'Die meisten Stürze mit Lastenrädern passieren in der ersten Woche, im Schritttempo, in der Kurve.\n\nDrei Übungen verhindern zwei Drittel davon. Wir machen sie gemeinsam auf dem Testhof, mit Sandsäcken, und niemand muss anfangen.',
    ),
  },
  // These wait for the organisers.
  proposal10: {
    age: 12,
    author: 'anna',
    topic: 'streets',
    name: texts('What a town learns from its parking tickets', 'Was eine Stadt aus ihren Strafzetteln lernt'),
    text: texts(
      'Elmsund writes 41,000 tickets a year. Put them on a map, and they show where the town has forgotten to plan a place to unload.\n\nI would like to show that map, and what we have built since: 26 bays, 9,000 tickets fewer, and one very bored colleague.',
      'Elmsund schreibt im Jahr 41.000 Strafzettel. Auf einer Karte zeigen sie, wo die Stadt vergessen hat, einen Platz zum Entladen zu planen.\n\nIch möchte diese Karte zeigen, und was wir seitdem gebaut haben: 26 Ladezonen, 9.000 Strafzettel weniger, und einen sehr gelangweilten Kollegen.',
    ),
    isWaiting: true,
  },
  proposal11: {
    age: 5,
    author: 'person49',
    name: texts('Tyres!', 'Reifen!'),
    text: texts(
      'Everything about tyres. I need about three hours, and a projector.',
      'Alles über Reifen. Ich brauche etwa drei Stunden, und einen Beamer.',
    ),
    isWaiting: true,
  },
};
