/*
 * Pairs a Firebase uid and its token claims with a session, and expects either the identity or the
 * kind of error that tells another user's login from other failures.
 */
import { makeJwt } from '../session/jwt';
import { encodeJwt } from '../session/jwt.testing';
import { checkFirebaseAuth, FirebaseAuthMismatchError } from './check-firebase-auth';

const ada = { accountId: 'ada', profileId: 'p', sessionId: 's' };
const visitor = { sub: 'anon', orgId: 'expo', sessionId: 's' };
/**
 * The `sub` claim equals the uid unless a case overrides it, so that the later checks are reached.
 */
const check = (uid: string, claims: object, session?: object) =>
  checkFirebaseAuth(uid, { sub: uid, ...claims }, session && makeJwt(encodeJwt(session)));

describe('checkFirebaseAuth', () => {
  it('knows an account, and a visitor of an event', () => {
    expect(check('ada', {}, ada)).toEqual({ firebaseUserId: 'ada', accountId: 'ada' });
    // The session id is what follows `org-anon:` in the uid, hence s1 and not the s of the jwt.
    const identity = { firebaseUserId: 'org-anon:s1', orgId: 'expo', sessionId: 's1' };
    expect(check('org-anon:s1', { org_id: 'expo' }, visitor)).toEqual(identity);
  });

  // The second case has an org id but no prefix in its uid, the third has the prefix but no org
  // id.
  it.each([
    ['the account of a former user', 'ben', {}, ada],
    ['an account instead of a visitor', 'ada', { org_id: 'expo' }, visitor],
    ['a visitor of no event', 'org-anon:s1', {}, visitor],
  ])('refuses %s as a mismatch', (_, uid, claims, session) => {
    expect(() => check(uid, claims, session)).toThrow(FirebaseAuthMismatchError);
  });

  it.each([
    ['must be logged in', {}, undefined],
    ['firebase id token sub mismatch: ben', { sub: 'ben' }, ada],
    ['firebase auth not possible for jwt', {}, { ...ada, eventId: 'talk' }],
  ])('fails with "%s"', (message, claims, session) => {
    expect(() => check('ada', claims, session)).toThrow(new Error(message));
  });
});
