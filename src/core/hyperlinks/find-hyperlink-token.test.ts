import { findHyperlinkToken } from './find-hyperlink-token';

const short = 'Q3J5cHRvZ3JhcGhpY19zaWduYXR1cmVfb2ZfNDNfY2g';
const full = `eyJh.e30.${short}`;

describe('findHyperlinkToken', () => {
  it.each([
    ['a short token', short, short],
    ['a whole token', full, full],
    ['a token with nothing before its signature', `..${short}`, `..${short}`],
    ['an address', `https://app.test/#/action/${full}?a=1`, full],
    ['an address in a text', `Look: https://app.test/link/en/${short} and tell me`, short],
    ['an address of a development server', `http://localhost:4300/#/action/${full}`, full],
    ['the last token of an address', `https://app.test/${'a'.repeat(43)}/${full}`, full],
    ['a longer last segment', `https://app.test/${short}1234567`, short],
  ])('finds %s', (_, text, expected) => {
    expect(findHyperlinkToken(text, 'https://app.test')).toEqual({ short: expected === short, token: expected });
  });

  it.each([
    ['too few characters', short.slice(1)],
    ['too many characters', `${short}1`],
    ['another server', `https://other.test/#/action/${full}`],
    ['another server whose name begins as ours', `https://app.test.other.test/#/action/${full}`],
    ['another server behind our name', `https://app.test@other.test/${full}`],
    ['another server with our address in its query', `https://other.test/?to=https://app.test/#/action/${full}`],
    ['a server that only looks like a pattern of ours', `https://appxtest/#/action/${full}`],
  ])('finds nothing in %s', (_, text) => {
    expect(findHyperlinkToken(text, 'https://app.test')).toBeUndefined();
  });
});
