// The large world is for benchmarks. Its rows are combinations of the hand-written ones, and are appended to them.
import { MINUTE } from '../src/core/time/time-units';
import type { Chat } from './features/chats/chats.data';
import { type ExhibitorRow, exhibitorRows } from './features/exhibitors/exhibitors.rows';
import type { PostRow } from './features/news/posts.data';
import { postRows } from './features/news/posts.rows';
import { innovationMarks, type MarkRow } from './features/marks/marks.rows';
import { peopleRows, type PersonRow } from './features/people/people.rows';
import { type ProductRow, productRows } from './features/products/products.rows';
import { session, type SessionRow } from './features/programme/session-row';
import { expoSessions } from './features/programme/sessions.rows';
import { list, pick, texts, towns } from './world/words';

const people = Object.values(peopleRows);
const sessions = Object.values(expoSessions).filter(({ orgIsBlocker }) => !orgIsBlocker);
const exhibitors = Object.values(exhibitorRows);
const products = Object.values(productRows);
const posts = Object.values(postRows);
const townNames = Object.keys(towns);

const angles = [
  { en: 'lessons from', de: 'gelernt in' },
  { en: 'questions from', de: 'Fragen aus' },
  { en: 'one year in', de: 'ein Jahr in' },
  { en: 'the numbers from', de: 'Zahlen aus' },
  { en: 'a walk through', de: 'unterwegs in' },
];

const parts = [
  { en: 'Batteries', de: 'Batterien' },
  { en: 'Brakes', de: 'Bremsen' },
  { en: 'Cables', de: 'Kabel' },
  { en: 'Covers', de: 'Planen' },
  { en: 'Displays', de: 'Anzeigen' },
  { en: 'Hinges', de: 'Scharniere' },
  { en: 'Lamps', de: 'Lampen' },
  { en: 'Locks', de: 'Schlösser' },
  { en: 'Motors', de: 'Motoren' },
  { en: 'Scales', de: 'Waagen' },
  { en: 'Sensors', de: 'Sensoren' },
  { en: 'Wheels', de: 'Räder' },
];

/** With the five accounts there are 10,000 people. */
export function largeRows() {
  return {
    people: filled(peopleRows, 'person', 9_995, generatedPerson),
    sessions: filled(expoSessions, 'session', 2_000, generatedSession),
    exhibitors: filled(exhibitorRows, 'exhibitor', 1_000, generatedExhibitor),
    marks: [...innovationMarks, ...list(3_000 - innovationMarks.length, generatedMark)],
    products: filled(productRows, 'product', 5_000, generatedProduct),
    posts: filled(postRows, 'post', 500, generatedPost),
  };
}

/** With those that are written by hand, Anna has 1,000 chats. Their texts come from the longest, and the first has 5,000. */
export function largeChats(all: readonly Chat[], now: number): readonly Chat[] {
  const written = all.filter(({ id }) => !id.startsWith('POST-'));
  const own = written.filter(({ id }) => id.startsWith('PAIR-anna-'));
  const texts = own.flatMap(({ messages }) => messages.flatMap(({ text }) => (text && text.length < 300 ? text : [])));
  const others = written.filter((it) => !own.includes(it) && (it.id.endsWith('-anna') || it.messages.some((m) => m.accountId === 'anna')));
  const people = list(1_100, (i) => `person${i}`).filter((it) => !own.some(({ id }) => id === `PAIR-anna-${it}`));
  return people.slice(0, 1_000 - own.length - others.length).map((accountId, i) => {
    const count = i ? 1 + (i % 3) : 5_000;
    const end = now - (i + 1) * 20 * MINUTE;
    const messages = list(count, (k) => ({
      ...{ blurbType: 'TEXT', blurbId: `message${k}`, accountId: (i + k) % 3 ? accountId : 'anna' },
      ...{ text: pick(texts, i * 7 + k), time: end - (count - k) * 5 * MINUTE },
    }));
    return { id: `PAIR-anna-${accountId}`, ctime: messages[0]!.time, mtime: messages.at(-1)!.time, messages };
  });
}

function filled<R>(written: Readonly<Record<string, R>>, kind: string, count: number, generate: (i: number) => R): Record<string, R> {
  return Object.fromEntries(list(count, (i) => [`${kind}${i}`, written[`${kind}${i}`] ?? generate(i)]));
}

/** The first name of one person with the last name of another, and an initial once these are used up. */
function generatedPerson(i: number): PersonRow {
  const [name, ...rest] = pick(people, i);
  const round = Math.floor(i / people.length);
  const initial = pick(['', 'A.', 'B.', 'C.'], Math.floor(round / people.length));
  const [firstName, lastName] = [name.split(' ')[0], pick(people, i + round)[0].split(' ')[1]];
  return [[firstName, initial, lastName].filter(Boolean).join(' '), ...rest];
}

/** "The quiet lorry: lessons from Tampere", on three days with twelve slots each. */
function generatedSession(i: number): SessionRow {
  const { title, about, format, topic, course, orgTags } = pick(sessions, i);
  const round = Math.floor(i / sessions.length);
  const [angle, town] = [pick(angles, Math.floor(round / townNames.length)), pick(townNames, round)];
  const slot = { day: 1 + (i % 3), hour: 9, minute: 45 * (Math.floor(i / 3) % 12), minutes: 45 };
  return session(slot, course === 'ONLINE' ? 'room3' : pick(['room1', 'room2', 'room5'] as const, round), course, format, topic, {
    title: texts(`${title.EN_US}: ${angle.en} ${town}`, `${title.DE_DE}: ${angle.de} ${town}`),
    about,
    orgTags,
    speakers: i % 8 === 0 ? ['sam', `person${i % 40}`] : [`person${i % 40}`],
    vendors: i % 5 === 0 ? [`exhibitor${i % 39}`] : [],
  });
}

/** "Batteries from Tampere", on the third level of the tree. */
function generatedMark(i: number): MarkRow {
  const groups = innovationMarks.filter(([code]) => code.split('.').length === 2);
  const [[above], part, town] = [pick(groups, i), pick(parts, Math.floor(i / groups.length)), pick(townNames, Math.floor(i / 100))];
  return [`${above}.${100 + i}`, `mark${i}`, `${part.en} from ${town}`, `${part.de} aus ${town}`];
}

/** "Quiet tail lift from Tampere", of one of the branches that are generated, too. */
export function generatedProduct(i: number): ProductRow {
  const { mark, symbol, name, subtitle, about, subMarks } = pick(products, i);
  const town = pick(townNames, Math.floor(i / products.length));
  const vendorId = `exhibitor${exhibitors.length + (i % (1_000 - exhibitors.length))}`;
  return { vendorId, mark, symbol, name: texts(`${name.EN_US} from ${town}`, `${name.DE_DE} aus ${town}`), subtitle, about, subMarks };
}

/** Older than those that are written by hand: eight a day, of which every third has comments. */
function generatedPost(i: number): PostRow {
  const { creator, title, text, photos, comments } = pick(posts, i);
  const [angle, town] = [pick(angles, i), pick(townNames, Math.floor(i / posts.length))];
  const { EN_US = title['DE_DE'], DE_DE = title['EN_US'] } = title;
  return {
    written: [-22 - Math.floor(i / 8), `${9 + (i % 8)}:00`],
    ...{ creator, text, photos },
    title: texts(`${EN_US}: ${angle.en} ${town}`, `${DE_DE}: ${angle.de} ${town}`),
    comments: i % 3 ? undefined : comments,
  };
}

/** A branch of a hand-written exhibitor: "Quayline Basel". */
export function generatedExhibitor(i: number): ExhibitorRow {
  const { name, level, subject, town, booth, logo, subtitle, about, isBare } = pick(exhibitors, i);
  const round = Math.floor(i / exhibitors.length);
  return { name: `${name} ${pick(townNames, round)}`, level, subject, town, booth: `${booth[0]}${100 + i}`, logo, subtitle, about, isBare };
}
