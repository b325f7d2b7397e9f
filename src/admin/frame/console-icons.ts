/*
 * Holds the SVG markup for the icons of the console's areas and registers it under names that the
 * menus can use. Each import asks for the text loader, so the bundler puts the file's contents
 * into the code as a string, and showing an icon needs no separate image file. The table pairs a
 * plain and a filled drawing under one name, and both the type of valid names and the registration
 * derive from it, so a new area needs its two imports and one row. Registration has to run before
 * a view asks for one of these names.
 */
import campaign_fill from '@material-symbols/svg-400/rounded/campaign-fill.svg' with { loader: 'text' };
import campaign from '@material-symbols/svg-400/rounded/campaign.svg' with { loader: 'text' };
import confirmation_number_fill from '@material-symbols/svg-400/rounded/confirmation_number-fill.svg' with { loader: 'text' };
import confirmation_number from '@material-symbols/svg-400/rounded/confirmation_number.svg' with { loader: 'text' };
import diversity_3_fill from '@material-symbols/svg-400/rounded/diversity_3-fill.svg' with { loader: 'text' };
import diversity_3 from '@material-symbols/svg-400/rounded/diversity_3.svg' with { loader: 'text' };
import door_open_fill from '@material-symbols/svg-400/rounded/door_open-fill.svg' with { loader: 'text' };
import door_open from '@material-symbols/svg-400/rounded/door_open.svg' with { loader: 'text' };
import event_available_fill from '@material-symbols/svg-400/rounded/event_available-fill.svg' with { loader: 'text' };
import event_available from '@material-symbols/svg-400/rounded/event_available.svg' with { loader: 'text' };
import event_note_fill from '@material-symbols/svg-400/rounded/event_note-fill.svg' with { loader: 'text' };
import event_note from '@material-symbols/svg-400/rounded/event_note.svg' with { loader: 'text' };
import forward_to_inbox_fill from '@material-symbols/svg-400/rounded/forward_to_inbox-fill.svg' with { loader: 'text' };
import forward_to_inbox from '@material-symbols/svg-400/rounded/forward_to_inbox.svg' with { loader: 'text' };
import groups_fill from '@material-symbols/svg-400/rounded/groups-fill.svg' with { loader: 'text' };
import groups from '@material-symbols/svg-400/rounded/groups.svg' with { loader: 'text' };
import handshake_fill from '@material-symbols/svg-400/rounded/handshake-fill.svg' with { loader: 'text' };
import handshake from '@material-symbols/svg-400/rounded/handshake.svg' with { loader: 'text' };
import inventory_2_fill from '@material-symbols/svg-400/rounded/inventory_2-fill.svg' with { loader: 'text' };
import inventory_2 from '@material-symbols/svg-400/rounded/inventory_2.svg' with { loader: 'text' };
import label_fill from '@material-symbols/svg-400/rounded/label-fill.svg' with { loader: 'text' };
import label from '@material-symbols/svg-400/rounded/label.svg' with { loader: 'text' };
import location_on_fill from '@material-symbols/svg-400/rounded/location_on-fill.svg' with { loader: 'text' };
import location_on from '@material-symbols/svg-400/rounded/location_on.svg' with { loader: 'text' };
import mail_fill from '@material-symbols/svg-400/rounded/mail-fill.svg' with { loader: 'text' };
import mail from '@material-symbols/svg-400/rounded/mail.svg' with { loader: 'text' };
import mic_fill from '@material-symbols/svg-400/rounded/mic-fill.svg' with { loader: 'text' };
import mic from '@material-symbols/svg-400/rounded/mic.svg' with { loader: 'text' };
import palette_fill from '@material-symbols/svg-400/rounded/palette-fill.svg' with { loader: 'text' };
import palette from '@material-symbols/svg-400/rounded/palette.svg' with { loader: 'text' };
import person_fill from '@material-symbols/svg-400/rounded/person-fill.svg' with { loader: 'text' };
import person from '@material-symbols/svg-400/rounded/person.svg' with { loader: 'text' };
import settings_fill from '@material-symbols/svg-400/rounded/settings-fill.svg' with { loader: 'text' };
import settings from '@material-symbols/svg-400/rounded/settings.svg' with { loader: 'text' };
import storefront_fill from '@material-symbols/svg-400/rounded/storefront-fill.svg' with { loader: 'text' };
import storefront from '@material-symbols/svg-400/rounded/storefront.svg' with { loader: 'text' };
import tab_fill from '@material-symbols/svg-400/rounded/tab-fill.svg' with { loader: 'text' };
import tab from '@material-symbols/svg-400/rounded/tab.svg' with { loader: 'text' };
import tune_fill from '@material-symbols/svg-400/rounded/tune-fill.svg' with { loader: 'text' };
import tune from '@material-symbols/svg-400/rounded/tune.svg' with { loader: 'text' };
import web_fill from '@material-symbols/svg-400/rounded/web-fill.svg' with { loader: 'text' };
import web from '@material-symbols/svg-400/rounded/web.svg' with { loader: 'text' };
import { inject } from '@angular/core';
import { IconRegistryService } from '@ui-kit/icons/icon-registry.service';

/** The icon of each area, and the one for the area that is open. */
const consoleIcons = {
  'kiv-org-admin-announce': [campaign, campaign_fill],
  'kiv-org-admin-booking': [event_available, event_available_fill],
  'kiv-org-admin-email-configurations': [mail, mail_fill],
  'kiv-org-admin-general': [settings, settings_fill],
  'kiv-org-admin-graphics': [palette, palette_fill],
  'kiv-org-admin-groups': [groups, groups_fill],
  'kiv-org-admin-info': [web, web_fill],
  'kiv-org-admin-invite': [forward_to_inbox, forward_to_inbox_fill],
  'kiv-org-admin-lectures': [event_note, event_note_fill],
  'kiv-org-admin-meeting-spots': [location_on, location_on_fill],
  'kiv-org-admin-onboard': [label, label_fill],
  'kiv-org-admin-options': [tune, tune_fill],
  'kiv-org-admin-participant': [person, person_fill],
  'kiv-org-admin-participant-meetings': [diversity_3, diversity_3_fill],
  'kiv-org-admin-partner-meetings': [handshake, handshake_fill],
  'kiv-org-admin-products': [inventory_2, inventory_2_fill],
  'kiv-org-admin-rooms': [door_open, door_open_fill],
  'kiv-org-admin-speakers': [mic, mic_fill],
  'kiv-org-admin-table': [tab, tab_fill],
  'kiv-org-admin-ticketing': [confirmation_number, confirmation_number_fill],
  'kiv-org-admin-vendor': [storefront, storefront_fill],
} as const;
/**
 * Only the plain names belong to this union. The names with "-filled" are built at run time, so
 * the compiler knows nothing of them, and code that wants the filled drawing has to add the suffix
 * to a plain name itself. The menu's areas carry this type, so renaming a key in the table turns
 * every area that still uses the old name into a compile error.
 */
export type ConsoleIcon = keyof typeof consoleIcons;

/** They come with the console's code, and are not in the list that loads with the app. */
export function registerConsoleIcons(): void {
  // Each row becomes two pairs, and flatMap puts them into one flat list: the row of
  // 'kiv-org-admin-general' gives that name with settings, then 'kiv-org-admin-general-filled'
  // with settings_fill. The order inside a row matters, since the first drawing gets the bare name
  // and both are strings, so the compiler would not notice a swap. The "as const" keeps each pair
  // a tuple of two, where TypeScript would otherwise infer an array of any length.
  const icons = Object.entries(consoleIcons).flatMap(([name, [plain, filled]]) => [
    [name, plain] as const,
    [`${name}-filled`, filled] as const,
  ]);
  // Angular's inject works only in an injection context, such as a constructor, a field
  // initializer or a provider factory, so this function must be called from one, and not after an
  // await or in an event handler, where it throws. The second half of each pair is SVG text from
  // the imports, not an address, whatever the method's name suggests.
  inject(IconRegistryService).registerAllIconUrls(icons);
}
