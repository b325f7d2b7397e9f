import { ChatId } from '@core/ids/chat-id';
import type { BlurbModel } from '@repositories/chat/blurb-model';
import { BlurbType } from '@repositories/chat/blurb-type';
import { menuButtons } from './menu-buttons';

const common = { chatId: ChatId.fromGroupId('night'), blurbId: 'b', trackBy: 'b', accountId: 'anna', time: new Date(), isComplete: true };
const text = { ...common, blurbType: BlurbType.TEXT, preview: 'Hello', fulltext: 'Hello', html: 'Hello', fontSize: 1 };
const video = { ...common, blurbType: BlurbType.VIDEO, caption: '' };
const picture = {
  ...common,
  blurbType: BlurbType.IMAGE,
  caption: '',
  mobileWidth: 1,
  mobileHeight: 1,
  desktopWidth: 1,
  desktopHeight: 1,
  isOriginal: false,
};
const user = { isLoggedIn: true, isModerator: false };

it.each([
  ['an own text', { ...text, isMyself: true }, user, 'COPY SHARE DELETE'],
  ["somebody else's text", { ...text, isMyself: false }, user, 'COPY SHARE REPORT'],
  ["somebody else's text, for who keeps order", { ...text, isMyself: false }, { ...user, isModerator: true }, 'COPY SHARE REPORT DELETE'],
  ['an own picture', { ...picture, isMyself: true }, user, 'SHARE DELETE'],
  ['an own video', { ...video, isMyself: true }, user, 'DELETE'],
  ['a text, for a visitor', { ...text, isMyself: false }, { ...user, isLoggedIn: false }, 'COPY'],
  ['a video, for a visitor', { ...video, isMyself: false }, { ...user, isLoggedIn: false }, ''],
  ['a text that is being sent', { ...text, isMyself: true, progress: { progressId: 'p', status: 'SENDING' } }, user, ''],
] satisfies [string, BlurbModel, typeof user, string][])('offers for %s what the user may do', (_, blurb, rights, buttons) =>
  expect(menuButtons(blurb, rights).join(' ')).toBe(buttons),
);
