import { loadLocale } from './locales/load-locale';

// Texts are translated as the code that holds them runs, so the application comes after them.
void loadLocale()
  .then(() => import('./app/start'))
  .then(({ start }) => start());
