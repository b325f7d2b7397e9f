/*
 * Holds chats of the sample backend as rows, which `makeChats` in chat-row turns into messages
 * with ids and times. Inside a template, a message is written as `accountId: text`; a row that
 * does not fit this pattern is dropped without an error, and the id may have only plain letters,
 * digits and underscores. What comes from `picture`, `meeting`, `email` or a plain object has to
 * be the whole text of its row, since a placeholder beside other words is not resolved.
 * `makeReadStates` pairs chats and rows by their index, so it needs the same array in the same
 * order as `makeChats`.
 */
import { ChatId } from '../../../src/core/ids/chat-id';
import { OrgEventId, OrgVendorId } from '../../../src/core/ids/org-ids';
import { harbourPhoto, marketPhoto, norrvikTimetable, yardPhoto } from '../files/files.data';
import { annaAndBen } from './anna-and-ben.rows';
import { bargeLetter, bargeLetterText } from './barge-letter';
import { ago, at, chat, type ChatRow, email, meeting, picture } from './chat-row';
import { profileIdOf } from '../../records/event-access';

/**
 * Three chats are built on this id: those of the accounts `anna` and `person24`, and that of the
 * session `visitor1`. `partsOf` cuts a chat id at its hyphens and keeps three ids after the type,
 * here the event, the exhibitor and the visitor, so none of them may contain a hyphen itself. With
 * an account, the visitor is a member beside the exhibitor's staff and admins. In the chat of a
 * session only the latter are members; `mayRead` lets its visitor in by comparing the last id with
 * the session id in the claims.
 */
const quayline = OrgVendorId.make('expo', 'exhibitor0');
/**
 * Writing in the chat of a session makes nobody a member. `membersOf` goes by the hosts and the
 * enrolled seats, so other writers get no read state unless `unread` names them, and `ownChats`
 * does not list the chat for them. They can still open it if `mayRead` agrees. For that, the
 * session needs its `commentChat` and has to be visible to the caller, and either the event has
 * switched on chats for its sessions or this one has a host.
 */
const session = (eventId: string) => ChatId.fromOrgEventId(OrgEventId.make('expo', eventId));
/**
 * A row with this id does more than show messages. `haveChat` finds the stored chat, and through
 * it `isAcquainted` and `isReachable` are true between the two, even without a contact, a group or
 * a meeting. So `person46`, who has only written once, counts as known to `anna`, and removing the
 * row can take that away. `haveChat` looks for the two ids in sorted order; `anna` comes before
 * all the ids that are used here.
 */
const withAnna = (accountId: string) => ChatId.fromPairId('anna', accountId);

/** A kind of message that this version of the app does not know. */
const fromTheFuture = { blurbType: 'HOLOGRAM' };

/**
 * An exchange starts at its own time, but at least a minute after the message before it, so
 * exchanges belong in order of time. Each message except a chat's first then adds a pause: 120 ms
 * per character, up to 300 characters, plus 8 seconds after the same author or 25 to 84 after
 * another. In the chat with `person2`, `ago(12)` follows a message of the same author, so its 48
 * characters arrive 8 + 5.76 = 13.76 seconds after the start, and the next 22 another 10.64 later.
 * `unread` makes these two new to `anna`. Without exchanges, a chat is dated three days back.
 */
export const chatRows: readonly ChatRow[] = [
  annaAndBen,

  // Ingrid Solheim buys for the town in which Anna plans.
  chat(
    withAnna('person2'),
    [
      at(-1, '15:12')`
        person2: Did you keep the receipt for the five pretzels?
        anna: I did not even keep the pretzels.
      `,
      ago(62)`
        person2: I liked your question about shared depots. We have two empty ones near the ring road, and nobody to run them.
        anna: That is exactly what we are looking for. Shall we take half an hour tomorrow?
        anna: ${meeting('PAIR_EVENT_INVITATION', 'meeting4')}
        person2: ${meeting('PAIR_EVENT_RSVP', 'meeting4')}
      `,
      ago(12)`
        person2: Nine o’clock works. I will bring the route maps.
        person2: Coffee is on the city.
      `,
    ],
    { unread: { anna: 2 } },
  ),

  // Jonas Feldkamp, who sends many pictures of rivers.
  chat(
    withAnna('person13'),
    [
      at(-1, '21:05')`
        person13: ${picture(harbourPhoto, 'Where we were at this time yesterday')}
        person13: Forty bikes fit on deck. I have measured it again.
        anna: And the band?
        person13: On the roof, if they are not too heavy.
      `,
      ago(33)`
        person13: I am showing the boat plans at the Norrvik booth, if you want to see where your parcels would sleep.
        anna: I have just been there. Great plans, thank you!
        person13: ${email('Forty bikes, one barge', bargeLetterText, [harbourPhoto, norrvikTimetable], bargeLetter)}
        person13: Then come and see the boat itself.
        person13: ${meeting('PAIR_EVENT_INVITATION', 'meeting13')}
      `,
    ],
    { silentFor: ['anna'] },
  ),

  // The exhibitor Quayline. Vera and Luca answer for it.
  chat(
    ChatId.fromOrgVendorAccountId(quayline, 'anna'),
    [
      at(-1, '11:02')`
        anna: Hello! Is the small van really 1.30 metres wide, with mirrors?
        vera: Hello Anna, 1.30 without, 1.52 with both mirrors out. They fold in, and a camera takes over.
        anna: Our old town ends at 1.20.
        vera: I have heard that from three towns today. Could you send me the drawing of your narrowest street?
        anna: It is the one with the two steps. I will look for it.
      `,
      ago(46)`
        anna: Could I take a colleague for a ride in it? She buys our vehicles.
        person23: Of course. I designed the cab, so I would like to come along and listen.
        person23: The demo van is free in half an hour. Shall I keep it for you?
      `,
    ],
    { unread: { anna: 1 } },
  ),

  chat(ChatId.fromGroupId('nightTable'), [
    at(-9, '10:30')`
      person4: Welcome! I have opened this group for everybody who works while others sleep.
      person4: ${{ blurbType: 'SYS_CHANGE_MEMBERS', added: ['anna', 'sam', 'person1', 'person10', 'person33'], removed: [] }}
      sam: Good idea. I am usually awake when nobody answers.
      person10: We answer. We are just unloading.
      person33: Same here, until six.
    `,
    at(-8, '23:41')`
      person1: I have a recording of our new tail lift at 58 decibels. Who wants to hear it?
      person4: Please. My neighbours will want to hear it as well. Or rather not.
      person1: ${fromTheFuture}
      sam: That is quieter than my fridge.
      anna: Could you play it in a council meeting? Half of ours do not believe that it is possible.
      person1: With pleasure. I bring my own loudspeaker.
    `,
    at(-6, '09:15')`
      person4: ${{ blurbType: 'SYS_CHANGE_MEMBERS', added: ['ben', 'person46'], removed: [] }}
      ben: Hello from Bremen! We start at four, so I may belong here.
      person46: Hi all! I have eleven open positions for drivers, and I can send you the list every morning.
      person33: Please do not.
      person4: ${{ blurbType: 'SYS_KICK_GROUP', userId: 'person46', groupName: 'Night logistics table' }}
      person4: Sorry. No advertising here, also not from nice people.
    `,
    at(-3, '20:20')`
      person10: Which of you supplies shops with steps at the door? Ours have complained about the noise of the sack trucks.
      person33: Rubber edges on the steps. It cost us 40 euros per shop, and nobody has called since.
      anna: We did the same at the pharmacy. I can send you the name of the firm.
      person10: Yes, please!
      sam: And talk to the driver who comes first. Whatever he does, the others copy.
    `,
    at(-1, '13:15')`
      person4: Thank you for coming today. Nine people, and only one fell asleep.
      sam: I was thinking.
      person1: With sound.
      person10: ${picture(marketPhoto, 'For those who asked: this is how it looks at five')}
      anna: That is beautiful, Leila.
      person4: We should do this again, with breakfast.
      person4: ${meeting('EVENT_INVITATION', 'meeting9', { isPoll: true })}
      ben: ${meeting('SYS_BALLOT_VOTE', 'meeting9')}
      sam: ${meeting('SYS_BALLOT_VOTE', 'meeting9')}
      sam: At six I am either asleep or on a motorway.
    `,
    ago(84)`
      person4: Who joins for soup in the canteen? I have a table for eight, at the window.
      ben: Two of us, please.
      person4: Noted. Who else joins? Sam, are you awake?
    `,
  ]),

  // Begins soon. Anna has a seat.
  chat(session('session1'), [
    at(-1, '18:30')`
      person8: Hello everybody, I am looking forward to planning with you. Paper and pens are on the tables.
      person24: Can I bring a street from another country?
      person8: Gladly. Kerbs are kerbs.
    `,
    ago(96)`
      anna: Is it all right if I bring one that has been planned already? I would like to know what we have missed.
      person8: Those are the best ones.
      person8: Please bring a photo of your street, taken at the busiest hour.
    `,
  ]),

  // Runs now.
  chat(session('session0'), [
    ago(34)`
      person30: Hello from the bakery! Can everybody hear the stage?
      person44: Loud and clear in Cork.
      person39: Here as well. The picture is a little behind the sound.
      person30: Then I will clap too early.
    `,
    ago(27)`
      person24: Does anybody have the source for the forty thousand crates?
      person10: Partly from us. We count them at the ramp, every night since March.
      person24: Could I use that for my thesis?
      person10: Come by at the Night logistics table, I have the lists with me.
    `,
    ago(19)`
      person28: The point about stairs is so true. Two thousand kilometres of cold, and then the fourth floor.
      ben: Our riders have stopped counting the floors. They count the doorbells without names.
      person33: How do you keep the boxes cold between two customers?
      ben: Frozen plates from the depot. They hold for a tour, but not for a tour with a coffee break.
      person39: Ours hold for fourteen hours. Booth A12, if I may say so.
      person44: You may. We use them 🙂
    `,
    ago(11)`
      person18: Question for Amara: who owns the cool boxes at the kerb, the town or the carriers?
      person5: And who pays for the power?
      person2: In Elmsund it would be the town, with a fee per crate. I have brought the calculation.
      person18: Could you share it?
      person2: After the session. There is one page that I want to explain first.
    `,
    ago(4)`
      person42: I am a bookseller and understand half of it, but I would take such a box outside my shop at once.
      person30: Me too. Where do we sign?
      sam: I am passing your questions on to Amara. Hers is the last part, so stay with us.
    `,
  ]),

  // Kenji Moritake wrote to Anna's profile first; since they know each other, they use the chat of their accounts.
  chat(
    ChatId.fromProfileId(profileIdOf('anna'), profileIdOf('person3')),
    [
      at(-5, '11:40')`
        person3: Hello Ms Wintermoor, I make pictures from position data, and Elmsund is missing from my map.
        anna: Hello Mr Moritake, that can be changed. What do you need?
        person3: One day of your delivery vans, without number plates.
        anna: Let us talk about that at the Expo.
      `,
    ],
    { supersededBy: withAnna('person3') },
  ),
  chat(withAnna('person3'), [
    at(-4, '08:50')`
      anna: Good morning, Kenji. I have found you a Tuesday, 4,300 vans and no names.
      person3: A Tuesday is perfect. Nothing special ever happens on a Tuesday, so one sees everything.
    `,
    at(-1, '16:48')`
      person3: Your Tuesday is nearly done. The old town glows.
      anna: I am very curious!
      person3: ${picture(yardPhoto)}
    `,
  ]),

  // Samuel Okonedo.
  chat(withAnna('person15'), [
    at(-1, '17:20')`
      anna: Thank you for the honest numbers. May I show the one with the brake cables to our council?
      person15: Please do. Tell them that we are still proud of the bikes.
      person15: Are you coming to the repair workshop? Emil has an apron for you.
      anna: If I find the yard. See you there!
    `,
  ]),

  // Nadia Petrenko.
  chat(withAnna('person11'), [
    at(-2, '12:10')`
      person11: Hi Anna, I hear that Elmsund wants to open a rest room for night drivers. We run eleven of them, may I give you some advice?
      anna: As much as you have. We have got as far as “a room”.
      person11: Then we are early enough. Start with the door: it has to open at three in the morning.
      anna: ${meeting('PAIR_EVENT_INVITATION', 'meeting5')}
      person11: ${meeting('PAIR_EVENT_RSVP', 'meeting5')}
    `,
  ]),

  // Orla Hartigan, whom Anna does not know.
  chat(
    withAnna('person46'),
    [
      ago(152)`
        person46: Hello Anna, we have not met. I am looking for planners who want to move to Leeds, and your profile fits very well. Do you have five minutes today?
      `,
    ],
    { unread: { anna: 1 } },
  ),

  // Anna is the admin.
  chat(ChatId.fromGroupId('elmsund'), [
    at(-4, '10:00')`
      anna: This is our group for the Expo. Please write here and not in four different mails.
      anna: ${{ blurbType: 'SYS_CHANGE_MEMBERS', added: ['person2', 'person10', 'person45'], removed: [] }}
      person45: Splendid. Who has the tickets?
      person2: I have the tickets, the receipts, and a list of both.
      person10: I am coming by the early train, the market does not close for me.
    `,
    at(-2, '14:31')`
      anna: We leave from platform 3. The box is with me.
      person45: Is the model of the loading bay in it, or the loading bay?
      anna: It feels like the latter.
    `,
    at(-1, '07:55')`
      person2: Breakfast until ten. The receipts go into the blue folder.
      person45: I have promised the gentleman from the tramways that we will listen to his talk tomorrow. Who is coming?
      anna: I have a seat already.
    `,
  ]),

  // Sam Kilbride.
  chat(withAnna('sam'), [
    at(-3, '17:44')`
      sam: Will you be in the first rows when I moderate? I need a friendly face for the first question.
      anna: Which question shall I ask?
      sam: One that I can answer.
    `,
    at(-1, '12:22')`
      anna: That was a good panel. You let the locker people talk without letting them sell.
      sam: I had a bell under the table. They want to have lunch with us, by the way.
      sam: ${meeting('PAIR_EVENT_INVITATION', 'meeting8')}
      anna: ${meeting('PAIR_EVENT_RSVP', 'meeting8')}
    `,
    at(-1, '18:05')`
      anna: ${meeting('PAIR_EVENT_INVITATION', 'meeting11', { eventType: 'SPOT' })}
      sam: ${meeting('PAIR_EVENT_CANCEL', 'meeting8')}
      sam: They have sold their last locker, and with it the reason for lunch.
      sam: ${meeting('PAIR_EVENT_COUNTER_PROPOSAL', 'meeting11', { eventType: 'SPOT' })}
      sam: Half past ten is when I hand out the bells. Is four o’clock all right?
    `,
  ]),

  // A video call with Sam and Olga, which was moved.
  chat(ChatId.fromEventId('meeting1'), [
    at(-1, '09:05')`
      sam: Short call about the slides for tomorrow, so that we do not show the same map three times.
      anna: ${{ blurbType: 'SYS_EVENT_RSVP', reply: 'YES' }}
      olga: ${{ blurbType: 'SYS_EVENT_RSVP', reply: 'MAYBE' }}
      olga: I have to open the doors, but I will try.
      sam: ${{ blurbType: 'SYS_PERIOD_MOVE', eventType: 'VIDEOCALL', periodType: 'INSTANT' }}
      sam: Better like this?
      anna: Much better, thank you.
    `,
  ]),

  // Hugo Marchetto, with whom nobody has begun yet.
  chat(withAnna('person7'), []),

  chat(ChatId.fromPairId('ben', 'vera'), [
    ago(100)`
      ben: Moin Vera, hast du kurz Zeit? Es geht um einen kleinen Transporter für die erste Woche in Elmsund.
      vera: Für dich immer. Wie klein?
      ben: So klein, dass Milan damit rückwärts durch die Altstadt kommt.
      vera: Ich habe ihn gestern fahren sehen. Ihr bekommt den Vorführwagen, aber nur mit ihm am Steuer.
      ben: Abgemacht. Ich bringe dir heute noch den Vertrag vorbei.
    `,
  ]),
  chat(
    ChatId.fromGroupId('weserbote'),
    [
      at(-3, '16:10')`
        ben: Hier sammeln wir alles für die Messe: wer wann am Stand hilft, und was wir mitbringen.
        ben: ${{ blurbType: 'SYS_CHANGE_MEMBERS', added: ['person20', 'person37'], removed: [] }}
        person37: Ich nehme das Rad ohne Kratzer.
        ben: Das Rad ohne Kratzer nimmt der Bürgermeister.
        person20: Denkt bitte an die Ruhezeiten. Auch auf Messen.
      `,
      at(-1, '20:15')`
        person37: Heute 14 Probefahrten, kein Sturz, ein Heiratsantrag.
        person20: Hast du Pause gemacht?
        person37: Nach dem Antrag.
      `,
      ago(55)`
        person20: Die Frühschicht lässt grüßen, alles lief ruhig. Wann seid ihr morgen zurück?
        person37: Ich brauche noch jemanden für die Räder ab 16 Uhr. Ben, kannst du?
      `,
    ],
    { unread: { ben: 2 } },
  ),
  chat(ChatId.fromPairId('ben', 'person37'), [
    at(-1, '18:02')`
      person37: Die Stelle ist online: https://weserbote.test/stellen/disposition
      ben: Sehr gut. „Abends sind alle wieder da“ gefällt mir.
      person37: Stimmt ja auch. Meistens.
    `,
  ]),

  // Visitors of the exhibitor Quayline, one of them without an account.
  chat(
    ChatId.fromOrgVendorAccountId(quayline, 'person24'),
    [
      ago(140)`
        person24: Hello, could I time how long it takes to unload your van? It is for my thesis.
      `,
    ],
    { unread: { vera: 1 } },
  ),
  chat(ChatId.fromOrgVendorSessionId(quayline, 'visitor1'), [
    at(-1, '15:40')`
      anonymous: Do I need a special driving licence for the small van?
      vera: No, the one for cars is enough. Come and try it, we are at booth A10.
    `,
  ]),

  chat(ChatId.fromPairId('agnes', 'olga'), [
    at(-1, '21:30')`
      agnes: The first day looked wonderful from outside. How was it inside?
      olga: Loud, warm, and nobody got lost. I am going to bed with my shoes on.
    `,
  ]),
];
