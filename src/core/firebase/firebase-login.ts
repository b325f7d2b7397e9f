// Loaded only where the page names a Firebase project.
import { type FirebaseApp, initializeApp } from 'firebase/app';
import {
  type Auth,
  browserLocalPersistence,
  indexedDBLocalPersistence,
  initializeAuth,
  signInWithCustomToken,
  signOut,
} from 'firebase/auth';
import type { FirebaseConfig } from '../config/config.service';
import { type Jwt, OrgEditJwt } from '../session/jwt';
import { checkFirebaseAuth } from './check-firebase-auth';

/** The browser keeps the login for later page loads. Rejects if it belongs to another user than the session. */
export async function logIn(project: FirebaseConfig, token: string, jwt: Jwt | undefined): Promise<void> {
  const auth = authOf(project, jwt);
  await signInWithCustomToken(auth, token);
  try {
    await check(auth, jwt);
  } catch (failure) {
    await signOut(auth);
    throw failure;
  }
}

export function logOut(project: FirebaseConfig, jwt: Jwt | undefined): Promise<void> {
  return signOut(authOf(project, jwt));
}

/** For other services of Firebase. Rejects unless the session's user is logged in to it. */
export async function loggedInApp(project: FirebaseConfig, jwt: Jwt | undefined): Promise<FirebaseApp> {
  const auth = authOf(project, jwt);
  await auth.authStateReady();
  await check(auth, jwt);
  return auth.app;
}

/**
 * Both functions of Firebase return what exists already. Without `getAuth`, which loads scripts for sign-in popups. Firebase keeps a login for
 * each name, so the session of an edit link leaves that of the account.
 */
function authOf(project: FirebaseConfig, jwt: Jwt | undefined): Auth {
  return initializeAuth(initializeApp(project, jwt instanceof OrgEditJwt ? 'edit' : undefined), {
    persistence: [indexedDBLocalPersistence, browserLocalPersistence],
  });
}

async function check({ currentUser }: Auth, jwt: Jwt | undefined): Promise<void> {
  if (!currentUser) throw new Error('not logged in to firebase');
  const { claims } = await currentUser.getIdTokenResult();
  checkFirebaseAuth(currentUser.uid, claims, jwt);
}
