/*
 * Checks how `makeJwt` sorts tokens into their classes, what it refuses and how it normalises
 * claims. Apart from one plain text, the tokens come from `encodeJwt`, whose header and signature
 * are dummies, so the outcome depends on the payload alone. `encodeJwt` also fills in an empty
 * `scope`, without which the constructor of each kind would fail.
 */
import { OrgVendorId } from '../ids/org-ids';
import { AuthScope, RegistrationOption, type TokenClaims } from './claims.api';
import { AccountJwt, EventJwt, makeJwt, OrgAnonJwt, OrgEditJwt } from './jwt';
import { encodeJwt } from './jwt.testing';

const account = { accountId: 'a', profileId: 'p' };

describe('makeJwt', () => {
  // `sub` decides before `eventId` does: the second row has both, and still has to become an
  // `OrgEditJwt`.
  it.each([
    { claims: { ...account, sub: 'anon', orgId: 'o' }, kind: OrgAnonJwt },
    { claims: { ...account, sub: 'edit', orgId: 'o', eventId: 'e' }, kind: OrgEditJwt },
    { claims: { ...account, eventId: 'e' }, kind: EventJwt },
    { claims: { ...account, sub: 'a' }, kind: AccountJwt },
  ])('makes the kind that the claims $claims say', ({ claims, kind }) => {
    expect(makeJwt(encodeJwt(claims))).toBeInstanceOf(kind);
  });

  it.each([
    ['an event without an account', encodeJwt({ eventId: 'e', email: 'ada@example.test' })],
    ['an account without a profile', encodeJwt({ accountId: 'a', email: 'ada@example.test' })],
    ['an unknown organisation access', encodeJwt({ ...account, org: { kind: 'other' } as unknown as TokenClaims['org'] })],
    ['another text', 'no token'],
  ])('refuses %s, without quoting the claims', (_, encoded) => {
    // The first alternative is jwt-decode's own message for a text without the parts of a token.
    // The lookahead keeps the e-mail address out of the messages that `makeJwt` and `need` write.
    expect(() => makeJwt(encoded)).toThrow(/^Invalid token|^invalid jwt: (?!.*ada)/);
  });

  it('reads what an anonymous visitor may do; empty claims are absent', () => {
    const visitor = { sub: 'anon', orgId: 'o', configId: '', registrationOption: 'EXTERNAL' };
    expect(makeJwt(encodeJwt({ ...visitor, vendorId: 'v' }))).toMatchObject({
      configId: undefined,
      orgVendorId: OrgVendorId.make('o', 'v'),
      tickets: [],
      registrationOption: RegistrationOption.EXTERNAL,
    });
    expect(makeJwt(encodeJwt({ ...visitor, vendorId: '' }))).toMatchObject({ vendorId: undefined, orgVendorId: undefined });
  });

  it('passes over a scope that this version does not know', () => {
    // `NEW` has no value in `AuthScope`, so `flatMap` drops it and leaves `[LOGIN]`.
    expect(makeJwt(encodeJwt({ ...account, scope: ['NEW', 'LOGIN'] })).scope).toEqual([AuthScope.LOGIN]);
  });
});
