/*
 * Defines the fixed sets of string values with which route states describe their place in the
 * menus and networks. Each constant shares its name with a type derived from it, so one import
 * serves for comparing at run time and for typing fields. `RouteStateConfig` takes these values as
 * optional fields, and the `RouteState` constructor puts `NONE` in place of several missing ones.
 */
import { type EnumValue, stringEnum } from '@core/values/string-enum';

/**
 * Unlike a missing menu value, a missing level is not turned into `NONE`: `RouteState.navLevel`
 * stays undefined.
 */
export const NavLevel = stringEnum(
  'NavLevel',
  ['NONE', 'ROOT', 'ORG', 'EVENT', 'GROUP', 'CONTACT', 'CONTEXT', 'VIDEO', 'WORKFLOW'],
  'NONE',
);
export type NavLevel = EnumValue<typeof NavLevel>;

/** The buttons of the desktop header. */
export const UserMenuState = stringEnum('UserMenuState', ['NONE', 'ORG', 'INBOX', 'DIRECTORY', 'AGENDA', 'PROFILE', 'OTP'], 'NONE');
export type UserMenuState = EnumValue<typeof UserMenuState>;

export const MobileMenuState = stringEnum(
  'MobileMenuState',
  ['NONE', 'ORG', 'INBOX', 'DIRECTORY', 'AGENDA', 'SETTINGS', 'ALARM', 'PERSONAL', 'SEARCH', 'OTP', 'POST_COMMON', 'ORG_SELECT'],
  'NONE',
);
export type MobileMenuState = EnumValue<typeof MobileMenuState>;

/** The kind of network that a screen belongs to. */
export const NetworkState = stringEnum('NetworkState', ['NONE', 'AGENCY', 'ORG'], 'NONE');
export type NetworkState = EnumValue<typeof NetworkState>;

export const SubmenuState = stringEnum(
  'SubmenuState',
  [
    'NONE',
    'PROFILE',
    'RATING',
    'CHAT',
    'FILE',
    'PREFERENCES',
    'PARTICIPANT_LIST_PARTICIPANTS',
    'PARTICIPANT_LIST_FAVORITES',
    'PARTICIPANT_LIST_SPEAKERS',
  ],
  'NONE',
);
export type SubmenuState = EnumValue<typeof SubmenuState>;

export const SidebarItem = stringEnum('SidebarItem', ['NONE', 'PROPOSALS', 'INVITE'], 'NONE');
export type SidebarItem = EnumValue<typeof SidebarItem>;

export const WorkflowState = stringEnum('WorkflowState', ['NONE'], 'NONE');
export type WorkflowState = EnumValue<typeof WorkflowState>;

/** The back office of an agency: first the items of its sidebar, then those of its submenus. */
export const AgencyMenuItem = stringEnum('AgencyMenuItem', [
  'AGENCY_GENERAL',
  'AGENCY_EVENT_CLASSIFICATION',
  'AGENCY_EVENTS',
  'EMAIL_TEMPLATE',
  'AGENCY_COMPANY',
  'AGENCY_LANGUAGE_SUPPORT',
  'AGENCY_EVENT_FORMATS',
  'AGENCY_EVENTS_OVERVIEW',
  'EMAIL_TEMPLATE_GRID',
]);
/**
 * Has no `NONE`: without an item `agencyMenuItem` stays undefined, and
 * `AgencyRouteState.networkMenu` then returns no menu.
 */
export type AgencyMenuItem = EnumValue<typeof AgencyMenuItem>;
