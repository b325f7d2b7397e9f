import type { AnyScreen, ScreenViews } from '@navigation/screens/screen';
import { settingsScreens } from '@navigation/screens/settings-lib-route.service';

const load = (screen: AnyScreen) => () => import('./frame/settings-frame.component').then((m) => m.loadSettings(screen));

/** The components of the pages are listed in `frame/settings-pages.ts`. Desktops show the first page in place of the list. */
export const settingsViews: readonly ScreenViews[] = Object.values<AnyScreen>(settingsScreens).map((screen) => [
  screen,
  { desktop: load(screen === settingsScreens.list ? settingsScreens.account : screen), phone: load(screen) },
]);
