import { phoneSize } from '@core/config/phone-size';
import { keepStartOfWait, longFirstWait } from '@core/lazy-load/first-wait';
import { fetchAhead, joinedBuild } from '@core/lazy-load/joined-build';
import { importWhenConnected, whyCodeIsMissing } from '@core/lazy-load/missing-code';
import { SESSION_STORAGE_KEY } from '@core/session/claims.api';
import { loadLocale } from './locales/load-locale';

const language = loadLocale();
let texts: Promise<void> | undefined;

// Texts are translated as the code that holds them runs, so the application comes after them.
void language
  .then(() => importWhenConnected(() => import('./app/start')))
  .then(({ start }) => start())
  .catch(async (error: unknown) => {
    // A release has come between the page and its scripts. Nobody has typed anything yet.
    if ((await whyCodeIsMissing(error)) !== 'REPLACED') throw error;
    location.reload();
  });

if (joinedBuild) {
  const { startFiles, phoneFiles, desktopFiles, linkFiles } = joinedBuild;
  const sessionFiles = matchMedia(phoneSize).matches ? phoneFiles : desktopFiles;
  const isLink = /^#\/(?:action|go|hyperlink|join|link|link-auth)\//.test(location.hash); // most of them begin a session
  texts = fetchAhead(startFiles);
  void fetchAhead(`${isLink || hasStoredSession() ? sessionFiles : ''} ${isLink ? linkFiles : ''}`);
}

// On a slow line, a word below the circle. Where the app has drawn something, it says so itself.
keepStartOfWait(() => !!document.querySelector('kiv-mivora-app:empty, kiv-mivora-app > ui-view:empty, .mv-passage'));
void Promise.all([language, texts, longFirstWait()]).then(() => {
  const word = $localize`:@@org_admin.grid.loading:Still loading…`;
  document.documentElement.style.setProperty('--mv-still-loading', JSON.stringify(word));
});

function hasStoredSession(): boolean {
  try {
    return !!localStorage.getItem(SESSION_STORAGE_KEY);
  } catch {
    return false; // storage is switched off
  }
}
