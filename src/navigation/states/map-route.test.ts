/*
 * Checks the map part of a URL by reading text into a `MapRouteQueryParam` and writing it back.
 */
import { OrgMapFeatureId, OrgRoomId, OrgVendorId } from '@core/ids/org-ids';
import { MapRouteQueryParam } from './map-route';

const read = (text: string | undefined) => MapRouteQueryParam.fromQueryParam(text, 'o');

describe('the map part of an address', () => {
  // Empty tokens and a feature list without ids vanish, the last of two active entities wins, and
  // the active one is written before the features whatever the order read.
  it.each([
    ['', ''],
    [undefined, ''],
    ['__', ''],
    ['features', ''],
    ['active-vendor!v', 'active-vendor!v'],
    ['active-vendor!a_active-vendor!b', 'active-vendor!b'],
    ['features!f!g_active-room!r', 'active-room!r_features!f!g'],
  ])('reads %o and writes it as %o', (text, written) => {
    expect(read(text).toQueryParam('o')).toBe(written);
  });

  it('makes every flight to a feature a new address', () => {
    const first = read('flyTo!f!300'); // as after a reload
    expect(first.uniqueId).toBeGreaterThan(300);
    // Reading flight n raises the shared counter to at least n + 1, so reading 300 gives 301 or
    // more, and reading that one gives the next number.
    const second = read(first.toQueryParam('o'));
    expect(first.toQueryParam('o')).toBe(`flyTo!f!${first.uniqueId}`);
    expect(second.toQueryParam('o')).toBe(`flyTo!f!${first.uniqueId + 1}`);
  });

  it('refuses unknown tokens, and ids of another organisation', () => {
    expect(() => read('zoom!3')).toThrow('token unknown: zoom');
    const ofOther = [
      { active: { entityType: 'VENDOR', orgVendorId: OrgVendorId.make('p', 'v') } },
      { active: { entityType: 'ROOM', orgRoomId: OrgRoomId.make('p', 'r') } },
      { features: [OrgMapFeatureId.make('p', 'f')] },
      { flyTo: OrgMapFeatureId.make('p', 'f') },
    ] as const;
    // The ids belong to organisation `p`, and the mismatch shows only on writing for `o`.
    for (const options of ofOther) expect(() => new MapRouteQueryParam(options).toQueryParam('o')).toThrow('org id mismatch');
  });
});
