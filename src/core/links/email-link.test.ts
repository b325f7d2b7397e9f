/*
 * Checks how an address is split into the parts of a link: a value in the query replaces that of
 * the path, unknown keys such as `utm` are dropped, and a plus stays a plus.
 */
import { type EmailLink, emailLinkOf } from './email-link';

const link = { accountId: 'ada', linkTarget: 'EVENT_CHAT', linkId: '7' };

it.each<[string, EmailLink | undefined]>([
  ['/link/ada/EVENT_CHAT/7', link],
  [
    '/link/ada/EVENT_CHAT/7?locale=DE_DE&email=ada+1%40sample.test&utm=x&accountId=bea',
    { ...link, accountId: 'bea', locale: 'DE_DE', email: 'ada+1@sample.test' },
  ],
  ['/link-auth/ada/secret/HOME/', { accountId: 'ada', otp: 'secret', linkTarget: 'HOME', linkId: '' }],
  ['/link/DE_DE/to.ke.n', undefined],
])('the link of an older e-mail: %s', (address, parts) => {
  expect(emailLinkOf(address)).toEqual(parts);
});
