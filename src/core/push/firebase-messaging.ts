// Loaded only for users who have allowed notifications.
import { initializeApp } from 'firebase/app';
import { getMessaging, getToken } from 'firebase/messaging';
import type { FirebaseConfig } from '../config/config.service';

/** The backend addresses devices by registration token, not yet by the installation id that Firebase now prefers. */
export function webPushToken(project: FirebaseConfig, serviceWorkerRegistration: ServiceWorkerRegistration): Promise<string> {
  return getToken(getMessaging(initializeApp(project)), { serviceWorkerRegistration });
}
