import { AccountJwt, type Jwt, OrgAnonJwt, OrgEditJwt } from '../session/jwt';

/** Firebase has the login of another user than the session. */
export class FirebaseAuthMismatchError extends Error {}

/** Whom Firebase knows the user as. */
export type FirebaseIdentity =
  | { readonly firebaseUserId: string; readonly accountId: string }
  | { readonly firebaseUserId: string; readonly orgId: string; readonly sessionId: string };

const VISITOR = 'org-anon:';

/** Throws unless the Firebase login, with the claims of its token, belongs to the session. */
export function checkFirebaseAuth(uid: string, claims: Readonly<Record<string, unknown>>, jwt: Jwt | undefined): FirebaseIdentity {
  if (!jwt) throw new Error('must be logged in');
  if (claims['sub'] !== uid) throw new Error(`firebase id token sub mismatch: ${claims['sub']}`);
  if (jwt instanceof AccountJwt) {
    if (jwt.accountId !== uid) throw new FirebaseAuthMismatchError(`firebase uid mismatch: ${uid}`);
    return { firebaseUserId: uid, accountId: jwt.accountId };
  }
  if (jwt instanceof OrgAnonJwt || jwt instanceof OrgEditJwt) {
    const orgId = claims['org_id'];
    if (typeof orgId !== 'string' || !orgId) throw new FirebaseAuthMismatchError('firebase claims missing org id');
    if (!uid.startsWith(VISITOR)) throw new FirebaseAuthMismatchError(`firebase uid not prefixed: ${uid}`);
    return { firebaseUserId: uid, orgId, sessionId: uid.slice(VISITOR.length) };
  }
  throw new Error('firebase auth not possible for jwt');
}
