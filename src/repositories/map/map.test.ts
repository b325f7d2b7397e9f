import { TestBed } from '@angular/core/testing';
import { OrgMapFeatureId, OrgMapLayerId, OrgVendorId } from '@core/ids/org-ids';
import { provideStoreWith } from '@core/store/entity-store.testing';
import { filter, firstValueFrom } from 'rxjs';
import { organizationApi } from '../organization/organization.api';
import { MapFeatureQueryService, MapFeatureService } from './map-feature.service';
import { MapFeatureClickActionType, mapInteractions, primaryClickAction } from './map-interaction';
import { MapSearchService } from './map-search.service';
import { type MapFeatureJson, type MapInteractionJson, mapSearchApi } from './map.api';

const { NONE, ROOM, SWITCH_LAYER, URL, VENDOR } = MapFeatureClickActionType;
const click = (action: MapInteractionJson['action']): MapInteractionJson => ({ gesture: 'CLICK', action });

const booth = (mapFeatureId: string): MapFeatureJson => ({
  mapFeatureId,
  mtime: 1,
  layerRefs: [
    { layerId: 'hall1', zoomLimit: 0 },
    { layerId: 'ground', zoomLimit: 2 },
  ],
  center: { x: 3, y: 5 },
  radius: 1,
  vendors: ['quayline'],
  geoJson: {
    type: 'Feature',
    properties: {},
    geometry: {
      type: 'MultiPolygon',
      coordinates: [[[[2, 4], [4, 4], [4, 6], [2, 4]]], [[[8, 1], [9, 1], [9, 2], [8, 1]]]], // prettier-ignore
    },
  },
});

describe('the map', () => {
  it.each([
    ['nothing without a click', [{ ...click({ type: 'URL', url: 'https://a.test' }), gesture: 'HOVER' }], NONE],
    ['the exhibitor before the room', [click({ type: 'ENTITY', vendors: ['a'], rooms: ['b'] })], VENDOR],
    ['the room', [click({ type: 'ENTITY', rooms: ['b'] })], ROOM],
    ['nothing for an empty booth', [click({ type: 'ENTITY' })], NONE],
    ['the page before the floor, in any order', [click({ type: 'SWITCH_LAYER', layers: [] }), click({ type: 'URL', url: '' })], URL],
    ['the floor', [click({ type: 'SWITCH_LAYER', layers: ['upper'] })], SWITCH_LAYER],
  ])('opens %s', (_, interactions, expected) => {
    expect(primaryClickAction(mapInteractions(interactions, 'expo'))).toBe(expected);
  });

  it('knows the extent of a booth that has several parts', async () => {
    TestBed.configureTestingModule({
      providers: provideStoreWith(() => ({ success: true, mapFeatureById: { a: { success: true, model: booth('a') } } })),
    });
    const features = TestBed.inject(MapFeatureService).mapFeatureModel(OrgMapFeatureId.make('expo', 'a'), true);
    const found = await firstValueFrom(features.pipe(filter((it) => !!it)));
    expect(found).toMatchObject({
      xBound: { min: 2, max: 9 },
      yBound: { min: 1, max: 6 },
      primaryLayer: { orgMapLayerId: OrgMapLayerId.make('expo', 'hall1') },
      vendors: [OrgVendorId.make('expo', 'quayline')],
    });
    expect(found.area).toBeGreaterThan(0);
  });

  it.each([
    ['ENABLED', false, 1],
    ['ADMIN', true, 1],
    ['ADMIN', false, 0],
    ['DISABLED', true, 0],
  ])(
    'looks for the booth of an exhibitor only for those who can see the map: %s, as an organiser: %s',
    async (availability, iAmAdmin, count) => {
      const model = { orgId: 'expo', mtime: 1, iAmAdmin, mapConfig: { availability } };
      const asked: string[] = [];
      const answer = ({ url }: { readonly url: string }) => {
        asked.push(url);
        if (url === organizationApi.read.url) return { success: true, organizationById: { expo: { success: true, model } } };
        return { success: true, mapFeatures: [booth('a')], more: false };
      };
      TestBed.configureTestingModule({ providers: provideStoreWith(answer) });
      const places: number[] = [];
      TestBed.inject(MapFeatureQueryService)
        .ofVendor(OrgVendorId.make('expo', 'quayline'))
        .subscribe(({ length }) => places.push(length));
      await vi.waitFor(() => expect(asked).toContain(organizationApi.read.url));
      await vi.waitFor(() => expect(places.at(-1)).toBe(count));
      expect(asked.filter((url) => url === mapSearchApi.query.url)).toHaveLength(count);
    },
  );

  it('reads an area page by page, and not again at another zoom', async () => {
    const cursors: unknown[] = [];
    TestBed.configureTestingModule({
      providers: provideStoreWith((_, { cursor }: { cursor?: string | null }) => {
        cursors.push(cursor);
        const page = Number(cursor ?? 0);
        return { success: true, mapFeatures: [booth(`booth${page}`)], more: page < 2, cursor: String(page + 1) };
      }),
    });
    const searches = TestBed.inject(MapSearchService);
    const search = (min: number, zoom: number) => {
      const area = { x: { min, max: 9 }, y: { min: 0, max: 9 }, zoom };
      const results = searches.search(OrgMapLayerId.make('expo', 'hall1'), 'map', area);
      return firstValueFrom(results.pipe(filter(({ status }) => status === 'COMPLETE')));
    };
    expect((await search(0, 3)).array.map(({ orgMapFeatureId }) => orgMapFeatureId.mapFeatureId)).toEqual(['booth0', 'booth1', 'booth2']);
    await search(0, 5);
    expect(cursors).toEqual([null, '1', '2']);
    await search(1, 5);
    expect(cursors).toHaveLength(6);
  });
});
