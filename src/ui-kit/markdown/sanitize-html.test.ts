import { linkAddress } from '@core/links/safe-address';
import { sanitizeHtml } from './sanitize-html';

function shown(html: string): string {
  const box = document.createElement('div');
  box.append(sanitizeHtml(html, (link) => linkAddress(link, 'https://app.test')));
  return box.innerHTML;
}

it.each([
  '<p><b>Bold</b>, <u>underlined</u>, <s>struck</s><br></p><ol start="3"><li>Three</li></ol><blockquote>Quoted</blockquote>',
  '<a href="https://example.test/">Web</a><a href="mailto:a@example.test">Mail</a><a href="tel:+4930123">Call</a>',
  '<img src="https://example.test/a.png" alt="Hall"><video src="https://example.test/a.mp4" controls=""></video>',
])('keeps %s', (html) => expect(shown(html)).toBe(html));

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

it("leaves the page's main heading to the screen", () => expect(shown('<h1>A <i>b</i></h1>')).toBe('<h2>A <i>b</i></h2>'));
