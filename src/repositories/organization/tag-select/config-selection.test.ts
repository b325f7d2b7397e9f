/*
 * Checks the behaviour that selections share, using SubMarkSelection for changes and
 * CraftSelection for ids that include a role. Both go from JSON to a selection and back.
 */
import { OrgCraftId, OrgSubMarkId } from '@core/ids/org-ids';
import { CraftSelection } from './craft-selection';
import { SubMarkSelection } from './sub-mark-selection';

describe('a selection of tags by configuration', () => {
  const drive = OrgSubMarkId.make('expo', 'catalog', 'drive');
  const size = OrgSubMarkId.make('expo', 'catalog', 'size');
  const json = [
    { catalogId: 'catalog', subMarkConfigId: 'drive', subMarks: ['electric'] },
    { catalogId: 'catalog', subMarkConfigId: 'size', subMarks: [] },
  ];
  const selection = SubMarkSelection.fromJson(json, 'expo');

  it('keeps configurations from which nothing is chosen', () => {
    expect(selection.toJson()).toEqual(json);
    expect(selection.usedIds()).toEqual([drive]);
    const none = selection.withToggled(drive, 'electric', false);
    // Switching off the only tag leaves its entry with an empty list: isEmpty looks at chosen
    // tags, toJson writes both entries.
    expect([none.isEmpty(), none.toJson().length]).toEqual([true, 2]);
  });

  it('answers a new selection for each change', () => {
    // The flag sets a state and does not flip it, so switching on twice gives 'large' once.
    const changed = selection.withToggled(size, 'large', true).withToggled(size, 'large', true);
    expect([changed.get(size), selection.get(size)]).toEqual([['large'], []]);
    // Updating an existing key keeps its place in the map, so the JSON returns in its first order.
    expect(changed.withUpdated(size, []).toJson()).toEqual(json);
  });

  it('has the crafts of an exhibitor by role', () => {
    const crafts = [{ vendorRoleId: 'VendorRole.SPONSOR', craftConfigId: 'support', crafts: ['meals'] }];
    expect(CraftSelection.fromJson(crafts, 'expo').toJson()).toEqual(crafts);
    expect(CraftSelection.fromJson(crafts, 'expo').get(OrgCraftId.make('expo', 'VendorRole.SPONSOR', 'support'))).toEqual(['meals']);
  });
});
