import type { IconChoice } from '../card/label-entry';

/** The icons that a tab with info pages can have. The first one is that of a new tab. */
export const pageIcons: readonly IconChoice[] = [
  { value: 'PAGE_INFO', label: $localize`:@@repo_lib.page.icon.info:Info`, icon: 'kiv-info' },
  { value: 'PAGE_MAP', label: $localize`:@@repo_lib.page.icon.map:Map`, icon: 'kiv-map' },
  { value: 'PAGE_POLL', label: $localize`:@@repo_lib.page.icon.poll:Poll`, icon: 'kiv-meeting-poll' },
  { value: 'PAGE_CONTACT', label: $localize`:@@repo_lib.page.icon.contact:Contact`, icon: 'kiv-contact' },
  { value: 'PAGE_HELP', label: $localize`:@@repo_lib.page.icon.help:Help`, icon: 'kiv-mivora-question' },
  { value: 'PAGE_SEARCH', label: $localize`:@@repo_lib.page.icon.search:Search`, icon: 'kiv-search' },
  { value: 'PAGE_LINKS', label: $localize`:@@repo_lib.page.icon.links:Links`, icon: 'kiv-link' },
  { value: 'PAGE_LISTING', label: $localize`:@@repo_lib.page.icon.listing:Listing`, icon: 'kiv-listing' },
  { value: 'PAGE_SOCIALWALL', label: $localize`:@@repo_lib.page.icon.socialwall:Socialwall`, icon: 'kiv-live-chat' },
  { value: 'PAGE_MEDIAFILES', label: $localize`:@@repo_lib.page.icon.mediafiles:Mediafiles`, icon: 'kiv-photos' },
  { value: 'CUSTOM_URL', label: $localize`:@@repo_lib.page.icon.custom:Custom`, icon: 'kiv-globe' },
];
