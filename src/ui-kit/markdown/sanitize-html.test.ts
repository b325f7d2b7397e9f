/*
 * Checks which HTML is left after `sanitizeHtml` and `sanitizeMessage`, by comparing it as a
 * string. Most cases are table rows of a name, the input and the expected rest, and go through
 * `shown`. The first groups cover long texts: what stays, what goes, and how addresses become
 * links. Then come texts of participants, and at the end chat messages, which allow less.
 */
import { linkAddress } from '@core/links/safe-address';
import { sanitizeHtml, sanitizeMessage } from './sanitize-html';

/**
 * Puts the returned fragment into a box, as a fragment has no `innerHTML`. Calls the sanitiser
 * without its third argument, so `sanitizeHtml` treats the text as not personal unless a test
 * wraps it.
 */
function shown(html: string, sanitize = sanitizeHtml): string {
  const box = document.createElement('div');
  box.append(sanitize(html, (link) => linkAddress(link, 'https://app.test')));
  return box.innerHTML;
}

// The output must equal the input to the letter, so the examples are written as the browser
// serialises them: `controls=""`, not `controls`.
it.each([
  '<p><b>Bold</b>, <u>underlined</u>, <s>struck</s><br></p><ol start="3"><li>Three</li></ol><blockquote>Quoted</blockquote>',
  '<a href="https://example.test/">Web</a><a href="mailto:a@example.test">Mail</a><a href="tel:+4930123">Call</a>',
  '<img src="https://example.test/a.png" alt="Hall"><video src="https://example.test/a.mp4" controls=""></video>',
])('keeps %s', (html) => expect(shown(html)).toBe(html));

// Two outcomes differ here: a form, dialog or unknown element goes but leaves its text, while
// scripts, style sheets, frames and `svg` go with their content. `sms:` and `ftp:` links lose only
// the link, because just http, https, mailto and tel may stay.
it.each([
  ['classes of the app', '<div class="cdk-overlay-container">A</div>', '<div>A</div>'],
  ['classes beside our own', '<p class="mv-passage clamp-here">A</p>', '<p class="clamp-here">A</p>'],
  ['ids, styles and roles', '<p id="a" style="position:fixed" role="alert" aria-hidden="true" data-a="b" popover>A</p>', '<p>A</p>'],
  ['scripts', '<img src="x" onerror="alert(1)"><script>alert(1)</script>', '<img src="x">'],
  ['style sheets and frames', 'A<style>p{color:red}</style><iframe src="https://example.test"></iframe>', 'A'],
  ['forms and dialogs', '<dialog open><form><input type="password"><button>Log in</button></form></dialog>', 'Log in'],
  ['elements of the app', '<kiv-mivora-app>A</kiv-mivora-app><svg><a href="https://example.test">B</a></svg>', 'A'],
  ['links of other kinds', '<a href="javascript:alert(1)">A</a><a href="sms:+4930123">B</a><a href="ftp://example.test">C</a>', 'ABC'],
])('takes out %s', (_, html, rest) => expect(shown(html)).toBe(rest));

it('completes addresses, so that a link leads to the same place however it is opened', () => {
  expect(shown('<a href="example.test" target="_top">A</a><a href="/go/expo">B</a>')).toBe(
    '<a href="https://example.test">A</a><a href="https://app.test/go/expo">B</a>',
  );
});

// The link goes inside the element and takes over its content. As a real `a` with an `href`, it
// can be reached by keyboard. An email address gets `mailto:` in front first.
it.each([sanitizeHtml, sanitizeMessage])('makes links of the addresses in a text, which work without a mouse', (sanitize) => {
  const html =
    '<kiv-chat-link link="https://example.test/">Web</kiv-chat-link> <kiv-chat-email email="a@example.test">Mail</kiv-chat-email>';
  expect(shown(html, sanitize)).toBe(
    '<kiv-chat-link link="https://example.test/"><a href="https://example.test/">Web</a></kiv-chat-link> ' +
      '<kiv-chat-email email="a@example.test"><a href="mailto:a@example.test">Mail</a></kiv-chat-email>',
  );
});

// An encoded address is decoded exactly once: `%252F` becomes `%2F` and stays so. A plain one is
// not decoded at all, or its `%2F` would turn into a slash and lead elsewhere. Elements of any
// other name count through their `link` attribute.
it.each([
  ['a plain address', '<kiv-chat-link link="https://a.test/b%2Fc?d">', 'https://a.test/b%2Fc?d'],
  ['an encoded one', '<kiv-chat-link link="https%3A%2F%2Fa.test%2Fb%252Fc%3Fd">', 'https://a.test/b%2Fc?d'],
  ['an element of another name', '<markdown-link link="mailto%3Aanna%40a.test">', 'mailto:anna@a.test'],
  ['a phone number', '<span link="tel%3A%2B491">', 'tel:+491'],
])('takes %s as a link, which shows its address if it has no text', (_, element, address) => {
  const links = (text: string) => {
    const box = document.createElement('div');
    // The replacement makes the closing tag from the opening one: `<span link="…">` gives
    // `</span>`.
    box.innerHTML = shown(`<p>${element}${text}${element.replace(/<([\w-]+).*/, '</$1>')}</p>`);
    return [...box.querySelectorAll('a')].map((link) => [link.getAttribute('href'), link.textContent]);
  };
  // Text within the element stays as the link's text, here across a nested `b`. A single space
  // counts as no text, so the address itself shows.
  expect([links('our <b>page</b>'), links(' ')]).toEqual([[[address, 'our page']], [[address, address]]]);
});

// The first two decode to schemes that are not allowed. `100%` is malformed percent-encoding, on
// which `decodeURIComponent` throws; the text must still come out.
it.each(['javascript%3Aalert(1)', 'maps%3A%3Fq%3Da', '100%'])('makes no link of %s', (link) => {
  expect(shown(`<a-link link="${link}">A</a-link>`)).toBe('A');
});

// The heading is renamed, and its child elements move along.
it("leaves the page's main heading to the screen", () => expect(shown('<h1>A <i>b</i></h1>')).toBe('<h2>A <i>b</i></h2>'));

it("loads nothing for a participant's text, whose author could learn who reads it", () => {
  const html = '<h2>Me</h2><p>A <img src="https://a.test/seen.png"><b>b</b></p><audio src="https://a.test/a.mp3"></audio>';
  // The wrapper is needed to pass true for `isPersonal`. Headings stay here, unlike in a chat
  // message; the picture and the sound go.
  expect(shown(html, (it, addressOf) => sanitizeHtml(it, addressOf, true))).toBe('<h2>Me</h2><p>A <b>b</b></p>');
});

describe('a chat message', () => {
  // Class `highlight` survives because the list for personal texts names it, and `msg_p` does not.
  // Of two nested links the outer one stays, and the inner element is replaced by its content. URL
  // parsers drop tabs and line breaks, so `\tjava\nscript:` has to be caught as well. An `h1` ends
  // as a paragraph in two steps: `sanitize` makes it an `h2`, then `sanitizeMessage` turns the
  // remaining headings into `p`.
  it.each([
    [
      'keeps its paragraphs, lists and what was found in it',
      '<div class="msg_div"><p class="msg_p">A <b class="highlight">word</b><br>B</p><ul><li>C</li></ul></div>',
      '<div><p>A <b class="highlight">word</b><br>B</p><ul><li>C</li></ul></div>',
    ],
    [
      'runs no script from a link',
      '<kiv-chat-link link="javascript:alert(1)">A</kiv-chat-link><a href="\tjava\nscript:alert(1)">B</a>',
      'AB',
    ],
    [
      'runs no handler',
      '<kiv-chat-link link="https://a.test" onclick="alert(1)" onfocus="alert(1)" tabindex="0" autofocus>A</kiv-chat-link>',
      '<kiv-chat-link link="https://a.test"><a href="https://a.test">A</a></kiv-chat-link>',
    ],
    [
      'has no link within a link',
      '<a href="https://a.test"><kiv-chat-link link="https://b.test">A</kiv-chat-link></a>',
      '<a href="https://a.test">A</a>',
    ],
    [
      'loads nothing',
      '<img src="https://a.test/seen.png"><video src="https://a.test/a.mp4"></video><style>@import "https://a.test"</style>A',
      'A',
    ],
    [
      'styles nothing',
      '<p style="position:fixed;inset:0" class="cdk-overlay-container" id="a" bgcolor="red">A</p><font size="7">B</font>',
      '<p>A</p>B',
    ],
    ['draws nothing', '<svg><script>alert(1)</script><style>p{}</style></svg><math><mi>x</mi></math>A', 'A'],
    ['holds no other element of the app', '<kiv-mivora-app>A</kiv-mivora-app><kiv-chat-lib-streak>B</kiv-chat-lib-streak>', 'AB'],
    ['does not look like the screen', '<h1>A</h1><h3>B</h3><form><button>C</button></form>', '<p>A</p><p>B</p>C'],
  ])('%s', (_, html, rest) => expect(shown(html, sanitizeMessage)).toBe(rest));
});
