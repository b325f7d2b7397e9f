/*
 * Checks both steps that prepare an e-mail for the frame: rewriting its HTML as a string, and
 * finishing the page once it is a document. The table sets styles that must change beside
 * lookalikes that must stay, each with a label, the input and the exact output.
 */
import { finishPage, pageForFrame } from './preview-page';

it.each([
  ['of an element', '<td class="a" style="color: red">', '<td class="a" data-style="color: red">'],
  ['without a blank before it', `<p id='a'STYLE = 'margin: 0'>`, `<p id='a'data-style = 'margin: 0'>`],
  ['after a ">" in another attribute', '<img alt="a > b" style="width: 1px">', '<img alt="a > b" data-style="width: 1px">'],
  ['in a text', '<p title="style=bold">style="x"</p>', '<p title="style=bold">style="x"</p>'],
  ['with another name', '<p data-style="a" my-style="b">', '<p data-style="a" my-style="b">'],
  [
    'of the page',
    '<style type="text/css">td > p { color: red }</style>',
    '<style nonce="n0" type="text/css">td > p { color: red }</style>',
  ],
])('makes a style %s fit for the security policy', (_where, html, expected) => {
  expect(pageForFrame(html, 'n0', '')).toBe(expected);
});

it('reads the pictures of the backend from there', () => {
  // Builds the input and the expected result alike, so they differ only in the two pictures of the
  // backend. The addresses with a host and the link must come out unchanged.
  const html = (server: string) =>
    `<img alt="a" src="${server}/logo.svg"><img src='${server}/a b.png'><img src="//cdn.test/a.png"><img src="https://a.test/a.png"><a href="/x">`;
  expect(pageForFrame(html(''), 'n0', 'https://backend.test')).toBe(html('https://backend.test'));
});

it('applies the styles, and keeps links from being followed', () => {
  const page = document.implementation.createHTMLDocument();
  page.body.append(Object.assign(page.createElement('a'), { href: 'https://mivora.test' }));
  // Set by hand, since `finishPage` reads the attribute that `pageForFrame` leaves behind.
  page.links[0]!.dataset['style'] = 'color: red';
  finishPage(page);
  expect(page.links[0]!.style.color).toBe('red');
  // It must bubble to reach the listener on the page, and be cancelable, or `defaultPrevented`
  // would stay false.
  const press = new MouseEvent('click', { bubbles: true, cancelable: true });
  page.links[0]!.dispatchEvent(press);
  expect(press.defaultPrevented).toBe(true);
});
