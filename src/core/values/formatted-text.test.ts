import { FormattedText } from './formatted-text';

describe('FormattedText', () => {
  it.each([
    ['markdown with its HTML', FormattedText.fromJson('**a**', '<p><b>a</b></p>'), { plain: 'a', markdown: true, empty: false }],
    ['markdown that was not rendered', FormattedText.fromJson('**a** < b', null), { plain: '**a** < b', markdown: true, empty: false }],
    [
      'HTML alone',
      FormattedText.fromJson(undefined, '<h1>a &amp; b</h1>\n<p>c<br>d</p>'),
      { plain: 'a & b\nc\nd', markdown: false, empty: false },
    ],
    [
      'a link that shows its address',
      FormattedText.fromHtml('<p>See <a-link link="https%3A%2F%2Fa.test"></a-link></p>'),
      { plain: 'See https://a.test', markdown: false, empty: false },
    ],
    ['nothing', FormattedText.fromJson(null, undefined), { plain: '', markdown: false, empty: true }],
  ])('reads %s', (_, text, expected) => {
    expect({ plain: text.plain, markdown: text.isMarkdown(), empty: text.isEmpty() }).toEqual(expected);
  });
});
