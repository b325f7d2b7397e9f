/*
 * Tests the two services behind the map page with stubbed repositories: which layer and camera a
 * link leads to, and which features and logos are held as the visible area changes. The streams
 * are made from of, Subject and BehaviorSubject, so results arrive synchronously and each test can
 * compare them right after sending a value. Several checks compare object identity, because an
 * unchanged object is how these functions say that nothing new is needed.
 */
import { TestBed } from '@angular/core/testing';
import { OrgMapFeatureId, OrgMapLayerId } from '@core/ids/org-ids';
import { MapRoute, MapRouteQueryParam } from '@navigation/states/map-route';
import { MapFeatureService } from '@repositories/map/map-feature.service';
import { MapLayerService } from '@repositories/map/map-layer.service';
import { MapSearchService } from '@repositories/map/map-search.service';
import type { MapArea } from '@repositories/map/map.api';
import { RoomService } from '@repositories/room/room.service';
import { VendorService } from '@repositories/vendor/vendor.service';
import { BehaviorSubject, of, Subject } from 'rxjs';
import { type FeatureMarks, type MapFeatures, MapFeaturesService } from './map-features.service';
import { MapPlaceService } from './map-place.service';
import { onLayer, searchedArea } from './searched-area';

const layer = (id: string) => OrgMapLayerId.make('expo', id);
const feature = (id: string) => OrgMapFeatureId.make('expo', id);

describe('the layer that a link shows', () => {
  // A normal model by default; the fields that are passed replace these answers, as they are
  // spread last.
  const model = (fields: object) => ({ isNormal: () => true, isSpecialNetwork: () => false, ...fields });
  const on = (...layers: string[]) => model({ layerRefs: layers.map((id) => ({ orgMapLayerId: layer(id) })) });
  const features: Record<string, object> = {
    booth: on('hall', 'ground'),
    forum: on('roomPlan', 'upper'),
    stand: on('site', 'town'),
    gone: { isNormal: () => false, isSpecialNetwork: () => false },
  };
  // Layers that are not listed have no floor. So ground and upper are two floors of one building,
  // while hall, roomPlan, site and town belong to none.
  const buildings: Record<string, string> = { ground: 'centre', upper: 'centre' };

  // The columns are the map part of the URL, the layer that is expected, and adjustCamera. The
  // last is undefined where the place has no flyTo at all, which differs from false. Each link
  // starts from the layer called ground.
  it.each([
    ['the main map if the feature is on it', 'flyTo!booth!1', 'ground', true],
    ['the floor of the same building', 'flyTo!forum!1', 'upper', true],
    ['the layer of the feature outside the building', 'flyTo!stand!1', 'site', true],
    ['the main map if the feature no longer exists', 'flyTo!gone!1', 'ground', undefined],
    ['the floor that the user has chosen, without moving the camera', 'features!forum', 'ground', undefined],
    ['a highlighted feature, and moves the camera only if it has to', 'features!booth', 'ground', false],
  ])('is %s', (_, map, expected, adjustCamera) => {
    TestBed.configureTestingModule({
      providers: [
        { provide: MapFeatureService, useValue: { mapFeatureModel: (id: OrgMapFeatureId) => of(undefined, features[id.mapFeatureId]) } },
        {
          provide: MapLayerService,
          useValue: {
            mapLayerModelArray: (ids: readonly OrgMapLayerId[]) => {
              const floor = (id: string) => (buildings[id] ? { multiFloorId: buildings[id] } : undefined);
              return of(ids.map((orgMapLayerId) => ({ orgMapLayerId, floor: floor(orgMapLayerId.mapLayerId) })));
            },
          },
        },
      ],
    });
    const places: unknown[] = [];
    const route = new MapRoute(layer('ground'), MapRouteQueryParam.fromQueryParam(map, 'expo'));
    TestBed.inject(MapPlaceService).place(route).subscribe(({ orgMapLayerId, flyTo }) => places.push([orgMapLayerId, flyTo?.adjustCamera])); // prettier-ignore
    expect(places).toEqual([[layer(expected), adjustCamera]]);
  });
});

describe('the features of the visible area', () => {
  const area = (min: number, max: number): MapArea => ({ x: { min, max }, y: { min, max }, zoom: 1 });
  // The area that was searched for a first view of 0 to 100. It reaches beyond that view, as 20 to
  // 120 needs no new search.
  const first = searchedArea(undefined, area(0, 100));

  // Zooming in to 40 to 90 shows half of the first view and keeps it. At 40 to 50 only a tenth is
  // visible, and a new search may find features that the wider one left out.
  it.each([
    ['a small move', area(20, 120), false],
    ['leaving the area', area(90, 190), true],
    ['a look at a detail', area(40, 90), false],
    ['a close look, where there may be more', area(40, 50), true],
  ])('are searched again after %s', (_, visible, isNew) => {
    // The same object coming back means that the earlier search still serves.
    expect(searchedArea(first, visible) !== first).toBe(isNew);
  });

  it('do not depend on how much of the page is beside the layer', () => {
    // Within bounds of 0 to 100, a view of -500 to 900 counts as 0 to 100, which is the first view
    // again.
    expect(searchedArea(first, onLayer(area(-500, 900), { xBound: { min: 0, max: 100 }, yBound: { min: 0, max: 100 } }))).toBe(first);
  });

  it('stay while others are loaded, and are new objects only when they have changed', () => {
    const results = new Subject<object>();
    const none = { vendorProjectionMap: () => of(new Map()), roomMap: () => of(new Map()) };
    TestBed.configureTestingModule({
      providers: [
        { provide: MapSearchService, useValue: { search: () => results } },
        { provide: VendorService, useValue: none },
        { provide: RoomService, useValue: none },
      ],
    });
    const marks = new BehaviorSubject<FeatureMarks>({ active: [] });
    const seen: MapFeatures[] = [];
    const plan = { orgMapLayerId: layer('ground'), xInit: { min: 0, max: 9 }, yInit: { min: 0, max: 9 } };
    // The empty of() ends without a visible area, so the features have to come before the camera
    // has reported anything.
    const features = TestBed.inject(MapFeaturesService).features(plan as never, of(), marks, of(0));
    features.subscribe((it) => seen.push(it));
    const model = (id: string) => ({
      orgMapFeatureId: feature(id),
      mtime: new Date(1),
      vendors: [],
      rooms: [],
      xBound: { min: 0, max: 1 },
      yBound: { min: 0, max: 1 },
    });
    // Four values give four entries in seen. The second and third results do not contain a, yet it
    // has to stay, and c is added although its search ended with an error.
    results.next({ status: 'COMPLETE', array: [model('a'), model('b')] });
    results.next({ status: 'INITIAL', array: [model('b')] });
    results.next({ status: 'ERROR', array: [model('c')] });
    marks.next({ active: [feature('b')] });

    const [before, , after, marked] = seen.map((it) => it.features);
    expect(after?.map((it) => it.feature.orgMapFeatureId.mapFeatureId)).toEqual(['a', 'b', 'c']);
    expect(seen.at(-1)?.status).toBe('ERROR');
    // Marking b replaces only the object of b; a keeps its identity through the later results and
    // through the mark.
    expect([after?.[0] === before?.[0], marked?.[0] === after?.[0], marked?.[1] === after?.[1]]).toEqual([true, true, false]);
    expect(marked?.[1]?.isActive).toBe(true);
  });

  it('have their logos while they are in sight', () => {
    const pictures: { src?: string; onload?: () => void }[] = [];
    vi.stubGlobal('Image', function (this: object) {
      pictures.push(this);
    });
    const booth = (id: string, at: number) => ({
      orgMapFeatureId: feature(id),
      mtime: new Date(1),
      vendors: [id],
      rooms: [],
      xBound: { min: at, max: at + 1 },
      yBound: { min: at, max: at + 1 },
    });
    // Each booth names a vendor with its own id, so a shows a.png and b shows b.png.
    const vendors = new Map(['a', 'b'].map((id) => [id, { isNormal: () => true, photo: `${id}.png` }]));
    const found = of({ status: 'COMPLETE', array: [booth('a', 0), booth('b', 8)] });
    TestBed.configureTestingModule({
      providers: [
        { provide: MapSearchService, useValue: { search: () => found } },
        { provide: VendorService, useValue: { vendorProjectionMap: () => of(vendors) } },
        { provide: RoomService, useValue: { roomMap: () => of(new Map()) } },
      ],
    });
    const all = { min: 0, max: 9 };
    const site = { orgMapLayerId: layer('site'), xInit: all, yInit: all, xBound: all, yBound: all };
    const visible = new Subject<MapArea>();
    let withLogos: readonly string[] = [];
    const map = TestBed.inject(MapFeaturesService)
      .features(site as never, visible, of({ active: [] }), of(0))
      .subscribe(
        ({ features }) => (withLogos = features.flatMap(({ feature, logos }) => (logos ? feature.orgMapFeatureId.mapFeatureId : []))),
      );
    pictures.forEach((it) => it.onload!());
    visible.next(area(0, 9));
    // Only booth a, at 0 to 1, is left in sight, so b loses its logo. The new features arrive
    // during this call, without waiting for a timer.
    visible.next(area(0, 1));
    expect(withLogos).toEqual(['a']);

    // Booth b is requested a second time because its loaded picture was let go. The old picture
    // keeps its source, as there was no request left to end.
    visible.next(area(8, 9));
    expect(pictures.map(({ src }) => src)).toEqual(['a.png', 'b.png', 'b.png']);
    map.unsubscribe();
    // The second picture of b was still loading, so unsubscribing clears its source; the two that
    // had finished are untouched.
    expect(pictures.map(({ src }) => src)).toEqual(['a.png', 'b.png', '']);
    vi.unstubAllGlobals();
  });
});
