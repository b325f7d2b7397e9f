/*
 * Compares the complete HTML of small messages with what is expected, wrappers included, so that a
 * changed tag, class or escape fails here. It then limits the processor time that long runs of
 * unfinished markup may take, and checks which texts count as emoji only.
 */
import { processorTime } from '@core/time/processor-time.testing';
import { messageFontSize, messageMarkup } from './message-markup';

const paragraph = (html: string) => `<div class="msg_div"><p class="msg_p">${html}</p></div>`;

describe('the HTML of a message', () => {
  it.each([
    ['markup', '<img src=x onerror="x()"> & \'co\'', '&lt;img src=x onerror=&quot;x()&quot;&gt; &amp; &#39;co&#39;'],
    ['rows', 'one\n\ntwo\r\nthree', 'one<br><br>two<br>three'],
    ['formats', '*b* _i_ +u+ ~s~, *_both_*', '<b>b</b> <i>i</i> <u>u</u> <s>s</s>, <b><i>both</i></b>'],
    ['signs that format nothing', '2*3*4, a_b_c, * x * ** *open *b*', '2*3*4, a_b_c, * x * ** *open <b>b</b>'],
    ['formats that overlap', '*a _b* c_', '<b>a _b</b> c_'],
    [
      'an address',
      '(see https://a.test/x_(y)_z?q="1).',
      '(see <kiv-chat-link link="https://a.test/x_(y)_z?q=">https://a.test/x_(y)_z?q=</kiv-chat-link>&quot;1).',
    ],
    ['an address in bold', '*www.a.test*', '<b><kiv-chat-link link="https://www.a.test">www.a.test</kiv-chat-link></b>'],
    ['an e-mail address', 'to ann_b@a.test.', 'to <kiv-chat-email email="ann_b@a.test">ann_b@a.test</kiv-chat-email>.'],
    ['a script', 'javascript:alert(1)', 'javascript:alert(1)'],
  ])('has %s', (_, text, html) => {
    expect(messageMarkup(text)).toBe(paragraph(html));
  });

  it('has lists in lists, quotes, and the text around them', () => {
    expect(messageMarkup('a\n- b\n  # c\n  # *d*\n- e\n\nf')).toBe(
      `${paragraph('a')}<div class="msg_div"><ul><li>b<ol><li>c</li><li><b>d</b></li></ol></li><li>e</li></ul></div>${paragraph('f')}`,
    );
    // One ">" quotes its own row, so "c" stands outside. After ">>" the rows belong to the quote
    // until an empty one, so "e" is inside and "f" is not.
    expect(messageMarkup('> a\n> b\nc\n>> d\ne\n\nf')).toBe(
      `<blockquote>${paragraph('a<br>b')}</blockquote>${paragraph('c')}<blockquote>${paragraph('d<br>e')}</blockquote>${paragraph('f')}`,
    );
  });

  // These parts begin a format, an address or a quote without finishing it, or are mere blanks.
  // Work that grows with the square of the length would show at this size.
  it.each(['*', ' *a', 'a@', 'a.', 'www.a)', 'https://', '> ', '  '])('is made quickly of 20,000 times "%s"', (part) => {
    expect(processorTime(() => messageMarkup(part.repeat(20_000)))).toBeLessThan(1000);
  });
});

// The second sample counts as three emoji, since a joined sequence, a flag and a heart with its
// selector are one match each.
it.each([
  ['👍', 2.5],
  ['👩🏽‍🚀 🇩🇪 ❤️', 2.5],
  ['😀😀😀😀', 1.5],
  ['👍 ok', 1],
  ['123', 1],
  ['', 1],
])('sets %s in the size %s', (text, size) => {
  expect(messageFontSize(text)).toBe(size);
});
