/*
 * Runs clampHtml on small pieces of HTML and compares the whole result: the remaining markup, the
 * lines left for the clamped paragraph, and whether elements were removed.
 */
import { clampHtml } from './clamped-html';

describe('clampHtml', () => {
  const p = (length: number) => `<p>${'x'.repeat(length)}</p>`;
  // Builds the expected markup, as the cut paragraph keeps its full text and merely gets a class.
  const clamped = (length: number) => p(length).replace('<p>', '<p class="clamp-here">');

  // In the first case, 100 characters take 2 of 3 lines. The next 200 count as 3 but have 1 left,
  // so they are clamped to 1, and the last paragraph is removed.
  it.each([
    ['a paragraph that exceeds the lines', 3, p(100) + p(200) + p(9), p(100) + clamped(200), 1, true],
    [
      'a list, which is never cut inside',
      2,
      `<ul><li>1</li><li>2</li><li>3</li></ul>${p(9)}`,
      '<ul><li>1</li><li>2</li><li>3</li></ul>',
      undefined,
      true,
    ],
    ['80 characters, which take two lines', 1, p(80), clamped(80), 1, false],
    ['79 characters, which take one', 1, p(79), p(79), undefined, false],
    ['a paragraph of short lines', 2, '<p>1\n2\n3</p>', '<p class="clamp-here">1\n2\n3</p>', 2, false],
    ['a paragraph with line breaks', 2, '<p>1<br>2<br>3</p>', '<p class="clamp-here">1<br>2<br>3</p>', 2, false],
    [
      'an address that a link shows',
      1,
      `<p><a-link link="https%3A%2F%2Fa.test%2F${'x'.repeat(80)}"></a-link></p>`,
      `<p class="clamp-here"><a-link link="https://a.test/${'x'.repeat(80)}">https://a.test/${'x'.repeat(80)}</a-link></p>`,
      1,
      false,
    ],
    ['lines that end with a paragraph', 2, `<div>${p(100)}</div><h2>More</h2>`, `<div>${p(100)}</div>`, undefined, true],
    ['headings, which do not count', 1, `<h2>Title</h2>${p(9)}`, `<h2>Title</h2>${p(9)}`, undefined, false],
  ])('cuts %s', (_, lines, source, innerHTML, clampLines, isHardTruncated) => {
    expect(clampHtml(source, lines)).toEqual({ innerHTML, clampLines, isHardTruncated });
  });
});
