/*
 * Checks redact() from both sides: texts whose secret must give way to "…" while the rest stays
 * intact, near misses that must come back unchanged, and long texts that must not slow it down.
 * Each text runs through all the patterns in turn, so a row also shows that no other pattern
 * spoils the result.
 */
import { processorTime } from '../time/processor-time.testing';
import { redact } from './redact';

/**
 * Exactly 43 characters of the token alphabet, the length that the last pattern demands; one more
 * or fewer would not be matched.
 */
const signature = 'Q3J5cHRvZ3JhcGhpY19zaWduYXR1cmVfb2ZfNDNfY2g';

describe('redact', () => {
  // A bare number comes back in quotes, so the JSON stays valid. In the nested JSON the value
  // opens with one backslash before its quote, while the quote inside the password has three
  // there, so the match runs on to the real end of the value.
  it.each([
    ['a session token', `jwt is eyJhbGciOi.eyJzdWIiOi.SECRET-sig_`, 'jwt is …'],
    ['an authorization header', '{"Authorization":"Bearer SECRET"}', '{"Authorization":"Bearer …"}'],
    ['a hyperlink token', `https://x.test/action/SECRET.SECRET.${signature}?a=1`, 'https://x.test/action/…?a=1'],
    ['a hyperlink token without options', `/link/de_de/SECRET..${signature}`, '/link/de_de/…'],
    ['a short token', `{"link":"${signature}"}`, '{"link":"…"}'],
    ['query values', 'https://x.test/?code=SECRET&a=1&state=SECRET#b', 'https://x.test/?code=…&a=1&state=…#b'],
    [
      'the secret of a payment',
      'https://x.test/?payment_intent_client_secret=SECRET#/a',
      'https://x.test/?payment_intent_client_secret=…#/a',
    ],
    ['a one-time password in a path', '#/link-auth/account/SECRET/HOME/id?locale=de', '#/link-auth/account/…/HOME/id?locale=de'],
    ['the key of a calendar', 'https://x.test/ical/account/SECRET/event', 'https://x.test/ical/account/…/event'],
    ['the signature of an address', '/storage/a.pdf?expires=1&X-Goog-Signature=SECRET', '/storage/a.pdf?expires=1&X-Goog-Signature=…'],
    [
      'a typed address',
      'load https://x.test/#/ngx-signin/ticket/result/SECRET?authLink=a -> /b',
      'load https://x.test/#/ngx-signin/ticket/result… -> /b',
    ],
    ['an address in a query', '"/ngx-signin/login/email?email=SECRET%40x.test"', '"/ngx-signin/login/email…"'],
    ['a password with spaces and quotes', String.raw`{"newPassword":"a \"SECRET","email":"e"}`, '{"newPassword":"…","email":"e"}'],
    ['a number', '{"otp": 123456, "a": 1}', '{"otp": "…", "a": 1}'],
    [
      'JSON inside of JSON',
      JSON.stringify({ body: JSON.stringify({ password: 'a "SECRET', a: 1 }) }),
      String.raw`{"body":"{\"password\":\"…\",\"a\":1}"}`,
    ],
  ])('hides %s', (_, text, expected) => {
    expect(redact(text)).toBe(expected);
  });

  // Each text comes close to a pattern: the UUID has 36 characters instead of 43, zipCode and
  // statusCode have no word boundary before "code", and the sign-in address has neither a slash
  // nor a question mark after its screen name.
  it.each([
    'GET https://x.test/api/v1/org/3f2504e0-4f89-41d3-9a0c-0305e82c3301?zipCode=12345',
    'at RootComponent.ngOnInit (http://localhost:4200/chunk-ABCDEFGH.js:12:34)',
    'load https://x.test/#/ngx-signin/ticket/menu -> https://x.test/',
    '{"statusCode":404,"reason":"NOT_FOUND"}',
  ])('leaves %s', (text) => {
    expect(redact(text)).toBe(text);
  });

  it('keeps up with long texts', () => {
    // Long runs without a secret are the worst case for patterns that start with \w* or an
    // optional group, as a failed match could be retried from every position.
    const texts = ['x'.repeat(1_000_000), 'password'.repeat(100_000), 'a.'.repeat(500_000)];
    expect(processorTime(() => texts.forEach(redact))).toBeLessThan(2_000);
  });
});
