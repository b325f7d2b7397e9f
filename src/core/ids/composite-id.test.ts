import { OrgCatalogId, OrgEventId, OrgProductId, OrgProfileId } from './org-ids';

describe('composite ids', () => {
  it('answer one object for equal parts of one kind', () => {
    expect(OrgProfileId.make('org', 'x')).toBe(OrgProfileId.make('org', 'x'));
    expect(OrgProfileId.make('org', 'x')).not.toBe(OrgEventId.make('org', 'x'));
    expect(OrgProductId.make('org', 'cat', 'p').orgCatalogId).toBe(OrgCatalogId.make('org', 'cat'));
  });

  it('turn into the plain ids of one organisation and back', () => {
    const ids = OrgEventId.addCommonOrgId('org', ['a', 'b']);
    expect(OrgEventId.removeCommonOrgId('org', ids)).toEqual(['a', 'b']);
    expect(() => OrgEventId.removeCommonOrgId('other', ids)).toThrow('org id mismatch: org-a');
  });

  it('refuse a part that is no plain id', () => {
    expect(() => OrgEventId.make('org', ids() as unknown as string)).toThrow('eventId is not a plain id');
  });
});

function ids() {
  return OrgEventId.make('org', 'nested');
}
