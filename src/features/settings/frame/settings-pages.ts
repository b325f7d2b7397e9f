/*
 * Lists the pages of the settings with all that the frame needs: how to recognise a page by its
 * screen, how to list it in the menu, how to navigate to it and how to load its component. The
 * order of the array is the order within each menu group, and its first entry is what desktops
 * show if no screen fits. The tuple type demands at least one entry, so that this fallback exists.
 * The labels are translated when the module is evaluated, so the translations have to be loaded
 * before it.
 */
import type { Type } from '@angular/core';
import type { AnyScreen } from '@navigation/screens/screen';
import { settingsScreens, type SettingsLibRouteService } from '@navigation/screens/settings-lib-route.service';
import type { AccountModel } from '@repositories/account/account-model';
import type { icons } from '@ui-kit/icons/icons';

/**
 * A page of the settings. The frame shows its name as the heading, so the component begins with `h2`. The pages look alike by
 * `settings-page.scss`.
 */
export interface SettingsPage {
  /**
   * Has to be the very object from settingsScreens: loadSettings finds the page by identity, while
   * the view model of the frame compares the desktop or phone state in it with the current one.
   */
  readonly screen: AnyScreen;
  /**
   * Both the text of the menu item and the title of the header on phones.
   */
  readonly label: string;
  /**
   * Only the type of the icons is imported, so a misspelt name fails to compile and the icons add
   * nothing to this module at runtime.
   */
  readonly icon: keyof typeof icons;
  /** Where phones list it. */
  readonly group: 'ACCOUNT' | 'GENERAL';
  /**
   * Gets the route service as an argument, because this constant is made outside of any injection
   * context. The view model of the frame passes its own.
   */
  readonly open: (settings: SettingsLibRouteService) => Promise<void>;
  /**
   * Fetches the code of the page on demand. loadSettings waits for it before it returns the frame,
   * so a failed import fails the opening as a whole instead of showing a frame without content.
   */
  readonly load: () => Promise<Type<unknown>>;
  /** For a page that not everybody has. */
  readonly isFor?: (account: AccountModel) => boolean;
}

/** In the order of the menu. */
export const settingsPages: readonly [SettingsPage, ...(readonly SettingsPage[])] = [
  {
    screen: settingsScreens.account,
    label: $localize`:@@settings_lib.menu.account:Account`,
    icon: 'kiv-preferences-account',
    group: 'ACCOUNT',
    open: (settings) => settings.gotoAccount(),
    load: () => import('../account/account-prefs.component').then((m) => m.AccountPrefsComponent),
  },
  {
    screen: settingsScreens.organization,
    label: $localize`:@@settings_lib.menu.organization:Networks`,
    icon: 'kiv-preferences-organization',
    group: 'ACCOUNT',
    open: (settings) => settings.gotoOrganization(),
    load: () => import('../organization/organization-prefs.component').then((m) => m.OrganizationPrefsComponent),
  },
  {
    screen: settingsScreens.bot,
    label: $localize`:@@settings_lib.menu.bot:Bot`,
    icon: 'kiv-preferences-bot',
    group: 'ACCOUNT',
    open: (settings) => settings.gotoBot(),
    load: () => import('../bot/bot-prefs.component').then((m) => m.BotPrefsComponent),
    // Without an account the menu leaves this page out and does not call the function, so it can
    // read isBot without a check for undefined.
    isFor: ({ isBot }) => isBot,
  },
  {
    screen: settingsScreens.security,
    label: $localize`:@@settings_lib.menu.security:Security`,
    icon: 'kiv-preferences-security',
    group: 'ACCOUNT',
    // The route to the security screen goes by the name of the login.
    open: (settings) => settings.gotoLogin(),
    load: () => import('../security/security-prefs-view.component').then((m) => m.SecurityPrefsViewComponent),
  },
  {
    screen: settingsScreens.notification,
    label: $localize`:@@settings_lib.menu.notifications:Notifications`,
    icon: 'kiv-preferences-notifications',
    group: 'GENERAL',
    open: (settings) => settings.gotoNotification(),
    load: () => import('../notification/notification-prefs.component').then((m) => m.NotificationPrefsComponent),
  },
  {
    screen: settingsScreens.colorTheme,
    label: $localize`:@@settings_lib.settings.color_theme_prefs.title:Color Theme`,
    icon: 'kiv-preferences-display',
    group: 'GENERAL',
    open: (settings) => settings.gotoColorTheme(),
    load: () => import('../color-theme/color-theme-prefs.component').then((m) => m.ColorThemePrefsComponent),
  },
  {
    screen: settingsScreens.language,
    label: $localize`:@@language:Language`,
    icon: 'kiv-preferences-language',
    group: 'GENERAL',
    open: (settings) => settings.gotoLanguage(),
    load: () => import('../language/language-prefs.component').then((m) => m.LanguagePrefsComponent),
  },
  {
    screen: settingsScreens.permission,
    label: $localize`:@@settings_lib.menu.permissions:Permissions`,
    icon: 'kiv-preferences-permissions',
    group: 'GENERAL',
    open: (settings) => settings.gotoPermissions(),
    load: () => import('../permission/permission-prefs.component').then((m) => m.PermissionPrefsComponent),
  },
  {
    screen: settingsScreens.betaFeatures,
    label: $localize`:@@settings_lib.menu.beta:Beta features`,
    icon: 'kiv-preferences-beta',
    group: 'GENERAL',
    open: (settings) => settings.gotoBetaFeatures(),
    load: () => import('../beta/beta-features.component').then((m) => m.BetaFeaturesComponent),
  },
  {
    screen: settingsScreens.bugReport,
    label: $localize`:@@settings_lib.settings.bugreport.title:Bug Report`,
    icon: 'kiv-preferences-bug',
    group: 'GENERAL',
    open: (settings) => settings.gotoBugReport(),
    load: () => import('../bug-report/bugreport-prefs.component').then((m) => m.BugreportPrefsComponent),
  },
];
