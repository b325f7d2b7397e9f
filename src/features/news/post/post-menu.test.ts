import { postActions } from './post-menu.service';

it.each([
  ['a visitor', { isLoggedIn: false, isOrganiser: false, iAmCreator: false }, ['COPY_LINK']],
  ['a participant', { isLoggedIn: true, isOrganiser: false, iAmCreator: false }, ['COPY_LINK', 'REPORT']],
  ['the author', { isLoggedIn: true, isOrganiser: false, iAmCreator: true }, ['COPY_LINK', 'EDIT', 'DELETE']],
  ['another organiser', { isLoggedIn: true, isOrganiser: true, iAmCreator: false }, ['COPY_LINK', 'EDIT', 'REPORT', 'DELETE']],
])('offers %s what they may do', (_, user, actions) => {
  expect(postActions(user, user).map(({ event }) => event)).toEqual(actions);
});
