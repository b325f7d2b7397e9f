/*
 * Builds small static pages once, when the module loads, and exports them by name. `addControls`
 * turns each key into a route, so a new entry needs no other registration, and renaming a key
 * changes its address. The poll's form depends on this: it submits to `/sample/thanks`, which is
 * the entry `thanks`.
 */
import { page } from '../server/html';

/**
 * Each answer serves as both the value and the label of a radio button. They are inserted
 * unescaped, so they must not contain quotes or markup.
 */
const answers = ['Cargo bikes', 'Night deliveries', 'Shared depots'];

/**
 * `as const` makes each entry a pair of question and answer, as `quiz` requires. A plain array
 * would be typed as a list of strings of any length.
 */
const guesses = [
  ['How many parcels arrive in a street with a hundred homes, on one day?', 'Forty-six. Nine of them come back the day after.'],
  ['How many of them does a van deliver before it is full of empty boxes?', 'All. Empty boxes are the only thing that fits everywhere.'],
  ['How long does a van stop at the kerb?', 'Eleven minutes. The driver says four, the neighbours say thirty.'],
  ['And how long does it look for the kerb?', 'Longer than that.'],
] as const;

/**
 * Has the same questions in the same order as the English list. Nothing checks that, so a change
 * to one list has to be repeated in the other.
 */
const guessesInGerman = [
  [
    'Wie viele Pakete kommen an einem Tag in einer Straße mit hundert Wohnungen an?',
    'Sechsundvierzig. Neun davon gehen am Tag danach zurück.',
  ],
  ['Wie viele davon stellt ein Transporter zu, bevor er voller leerer Kartons ist?', 'Alle. Leere Kartons passen immer noch hinein.'],
  ['Wie lange hält ein Transporter am Bordstein?', 'Elf Minuten. Die Fahrerin sagt vier, die Nachbarn sagen dreißig.'],
  ['Und wie lange sucht er den Bordstein?', 'Länger.'],
] as const;

/**
 * `details` elements open and close without a script, so an answer stays hidden until its question
 * is pressed. The texts go in as HTML.
 */
const quiz = (questions: readonly (readonly [question: string, answer: string])[]) =>
  questions.map(([question, answer]) => `<details><summary>${question}</summary><p>${answer}</p></details>`).join('');

/** Placeholders for the external pages that events link to, by their names under /sample/. */
export const outsidePages = {
  terms: page(
    'Terms of the sample events',
    `<h1>Terms and conditions</h1>
    <p>These events do not take place.</p>
    <h2 id="privacy">Privacy policy</h2>
    <p>What you enter stays in the memory of this server.</p>`,
  ),
  client: page(
    'Parcel Atlas',
    '<h1>Parcel Atlas</h1><p>Welcome back. Our server now asks for your name, with the code in the address.</p>',
  ),
  directions: page('Directions', '<h1>Room Aspen</h1><p>Up the stairs behind the cloakroom, then the second door on the left.</p>'),
  form: page(
    'Form',
    `<h1>This form is not part of the app</h1>
    <p>It is a page of its own, which the sample backend does not have. Nothing can be filled in here.</p>`,
  ),
  polls: page(
    'Poll',
    `<h1>What would help your town most?</h1>
    <form action="/sample/thanks">
      ${answers.map((it) => `<label><input type="radio" name="answer" value="${it}" required /> ${it}</label>`).join('')}
      <button>Vote</button>
    </form>`,
  ),
  quiz: page('Guess your street', `<h1>Guess first, then open</h1>${quiz(guesses)}`),
  'quiz-de': page('Schätzen Sie Ihre Straße', `<h1>Erst schätzen, dann öffnen</h1>${quiz(guessesInGerman)}`, 'de'),
  thanks: page('Poll', '<h1>Thank you</h1><p>The sample backend counts no votes.</p>'),
  welcome: page('Welcome', '<video src="/sample/media/talk.mp4" controls aria-label="Welcome"></video>'),
};
