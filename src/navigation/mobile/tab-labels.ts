/** The labels of the five tabs, from left to right. */
export const tabLabels = {
  posts: $localize`:@@posts:Posts`,
  directory: $localize`:@@contacts:Contacts`,
  org: $localize`:@@screens.home:Home`,
  inbox: $localize`:@@chats:Chats`,
  agenda: $localize`:@@mobile_lib.tab.calendar:Calendar`,
};

export type MobileTabId = keyof typeof tabLabels;
