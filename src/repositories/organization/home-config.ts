/*
 * Turns the JSON list of home screen entries into typed items in their given order, keeping those
 * whose type name the enum has.
 */
import { type EnumValue, stringEnum } from '@core/values/string-enum';
import { list } from '../json-fields';

export const OrgHomeItemType = stringEnum('OrgHomeItemType', [
  'AGENDA',
  'VIDEO',
  'IMAGE',
  'MENU',
  'FAVORITES',
  'SPEAKERS',
  'VENDORS',
  'MATCHES',
  'PAGE',
]);
export type OrgHomeItemType = EnumValue<typeof OrgHomeItemType>;

/** What the home screen shows, from top to bottom. */
export const homeConfig = list((json: { readonly orgHomeItemType: string }) => {
  const orgHomeItemType = OrgHomeItemType.getValueOrUndefined(json.orgHomeItemType);
  // An unknown name gives undefined, which `list` filters out.
  return orgHomeItemType && { orgHomeItemType };
}, 'home item');
