import { FormControl } from '@angular/forms';
import { TranslatedText } from '../locale/translated-text.api';
import { isPlayerAddress, isWebAddress, playerAddress, watchAddress } from './web-address';

it.each([
  ['https://www.youtube.com/watch?list=x&v=dQw4-w_X', 'https://www.youtube.com/embed/dQw4-w_X'],
  ['youtu.be/dQw4?t=3', 'https://www.youtube.com/embed/dQw4'],
  ['https://vimeo.com/76979871/ab12', 'https://player.vimeo.com/video/76979871?h=ab12'],
  ['https://vimeo.com/76979871', 'https://player.vimeo.com/video/76979871'],
  [' https://player.vimeo.com/video/7 ', 'https://player.vimeo.com/video/7'],
  ['<iframe width="560" src="//videos.test/embed/7?a=1&amp;b=2"></iframe>', `${location.protocol}//videos.test/embed/7?a=1&b=2`],
  ['//videos.test/embed/7', 'https://videos.test/embed/7'],
  ['/sample/media/talk.mp4', '/sample/media/talk.mp4'],
  ['javascript:alert(1)', undefined],
  ['<iframe src="javascript:alert(1)"></iframe>', undefined],
  ['data:text/html,<script>alert(1)</script>', undefined],
  ['mailto:anna@sample.test', undefined],
  ['my holiday', undefined],
  ['holiday', undefined],
  ['', undefined],
])('finds the player for %s', (text, address) => {
  expect(playerAddress(text)).toBe(address);
});

it.each([
  ['https://www.youtube.com/embed/dQw4-w_X?rel=0&start=90', 'https://www.youtube.com/watch?v=dQw4-w_X&t=90'],
  ['https://www.youtube-nocookie.com/embed/dQw4', 'https://www.youtube.com/watch?v=dQw4'],
  ['https://www.youtube.com/embed/videoseries?list=x', 'https://www.youtube.com/embed/videoseries?list=x'],
  ['https://player.vimeo.com/video/7?h=ab12', 'https://player.vimeo.com/video/7?h=ab12'],
  ['javascript:alert(1)', undefined],
  ['mailto:anna@sample.test', undefined],
])('finds where to watch the video of %s', (player, address) => {
  expect(watchAddress(player)).toBe(address);
});

it.each([
  ['', null],
  ['  ', null],
  [null, null],
  ['quiz.test/room?id=7', null],
  ['http://intranet/quiz', null],
  ['our quiz page', ['our quiz page']],
  ['hall 2, first floor', ['hall 2, first floor']],
  ['javascript:alert(1)', ['javascript:alert(1)']],
  [TranslatedText.fromJson({ EN_US: 'quiz.test', DE_DE: '' }), null],
  [TranslatedText.fromJson({ EN_US: 'quiz.test', DE_DE: 'our quiz' }), ['our quiz']],
])('finds in %o what is no address of a web page: %o', (value, wrong) => {
  const errors = wrong && { webAddress: wrong };
  expect([isWebAddress(new FormControl(value)), isPlayerAddress(new FormControl(value))]).toEqual([errors, errors]);
});
