/*
 * Answers the calls that read, list and search the map of an event. Each handler passes checkMap
 * before it touches a layer or a feature. Layers go out through show, features through
 * showFeatures, which first removes exhibitors that the caller may not see. The two searches
 * filter all records of the event and then cut a page from what is left.
 */
import { coordAll } from '@turf/meta';
import { mapFeatureApi, mapLayerApi, mapSearchApi, type RangeJson } from '../../../src/repositories/map/map.api';
import { type MapPoint, toPixels } from '../../../src/repositories/map/plan-coordinates';
import { pageOf, readEach, recordIn, recordsIn } from '../../records/entities';
import { present } from '../../records/present';
import { checkKeys } from '../../records/requests';
import { type Caller, on, refuse } from '../../server/protocol';
import { findEvent, rightsOf } from '../../records/event-access';
import { mayReadPages, visibleExhibitors } from '../exhibitors/exhibitor-access';
import type { MapFeature, MapLayer } from './map.data';

const readers = ['LOGIN', 'ORG_ANON'] as const;

/** While organisers prepare the map, it is for them only. */
function checkMap(caller: Caller, orgId: string): void {
  // Without a mapConfig, or with any other availability, the map is closed to organisers too.
  const { availability } = findEvent(caller, orgId).mapConfig ?? {};
  const isOpen = availability === 'ENABLED' || (availability === 'ADMIN' && rightsOf(caller, orgId).isOrganiser);
  if (!isOpen || !mayReadPages(caller, orgId)) throw refuse('FORBIDDEN');
}

const show = <R extends object>(caller: Caller, record: R) => present(record, caller, false);

/** Exhibitors that are not published yet are left out of their booth. Without any, a click on it does nothing. */
function showFeatures(caller: Caller, orgId: string, features: readonly MapFeature[]) {
  const published = new Set(visibleExhibitors(caller, orgId).map(({ vendorId }) => vendorId));
  // A feature without a list of vendors keeps it undefined; one whose vendors are all hidden gets
  // an empty list.
  const shown = (vendors?: readonly string[]) => vendors?.filter((id) => published.has(id));
  return features.map((it) => {
    // A booth whose only exhibitor is hidden ends up with vendors [] and no rooms, so its click is
    // dropped. With one of two exhibitors hidden, the click stays and names the other. Actions of
    // other types pass unchanged.
    const interactions = it.interactions
      ?.map(({ gesture, action }) => ({
        gesture,
        action: action.type === 'ENTITY' ? { ...action, vendors: shown(action.vendors) } : action,
      }))
      .filter(({ action }) => action.type !== 'ENTITY' || action.vendors?.length || action.rooms?.length);
    return show(caller, { ...it, vendors: shown(it.vendors), interactions });
  });
}

on(mapLayerApi.read, readers, (request, caller) => {
  checkKeys(request, ['orgId', 'mapLayerIdList']);
  const { orgId, mapLayerIdList } = request;
  checkMap(caller, orgId);
  return { mapLayerById: readEach(mapLayerIdList, (id) => show(caller, recordIn(caller.world.mapLayer, orgId, id))) };
});

on(mapLayerApi.list, readers, ({ orgId }, caller) => {
  checkMap(caller, orgId);
  return { mapLayers: recordsIn(caller.world.mapLayer, orgId).map((it) => show(caller, it)) };
});

on(mapFeatureApi.read, readers, (request, caller) => {
  checkKeys(request, ['orgId', 'mapFeatureIdList']);
  const { orgId, mapFeatureIdList } = request;
  checkMap(caller, orgId);
  // showFeatures returns as many features as it gets, so the list of one has a first entry.
  return {
    mapFeatureById: readEach(mapFeatureIdList, (id) => showFeatures(caller, orgId, [recordIn(caller.world.mapFeature, orgId, id)])[0]!),
  };
});

/** The corners of a shape, in the coordinates of the layer: pixels on a plan, else degrees. */
function cornersOn({ coordinateSystem }: MapLayer, { geoJson }: MapFeature): readonly MapPoint[] {
  // coordAll flattens points and polygons alike into one list. A polygon's ring repeats its first
  // corner, which does not matter for a smallest and largest value.
  const corners = coordAll(geoJson).map(([x = 0, y = 0]) => ({ x, y }));
  return coordinateSystem === 'PIXELS' ? corners.map(toPixels) : corners;
}

/**
 * Touching is enough: the values 4 and 10 meet a range from 10 to 12, since 10 >= 10 and 4 <= 12.
 * Without values the result is false, as the maximum is then -Infinity.
 */
const meets = (range: RangeJson, values: readonly number[]) => Math.max(...values) >= range.min && Math.min(...values) <= range.max;

on(mapSearchApi.search, readers, (request, caller) => {
  checkKeys(request, ['orgId', 'limit', 'mapLayerId', 'x', 'y', 'zoom', 'cursor']);
  const { orgId, mapLayerId, x, y } = request;
  checkMap(caller, orgId);
  const layer = recordIn(caller.world.mapLayer, orgId, mapLayerId);
  // Compares the box around a shape with the box searched, so a slanted shape can be found beside
  // its outline.
  const found = recordsIn(caller.world.mapFeature, orgId).filter((it) => {
    if (!it.layerRefs.some(({ layerId }) => layerId === mapLayerId)) return false;
    const corners = cornersOn(layer, it);
    return meets(x, corners.map((it) => it.x)) && meets(y, corners.map((it) => it.y)); // prettier-ignore
  });
  const { page, rest } = pageOf(found, request);
  return { ...rest, mapFeatures: showFeatures(caller, orgId, page) };
});

on(mapSearchApi.query, [...readers, 'ORG_EDIT'], (request, caller) => {
  checkKeys(request, ['orgId', 'limit', 'cursor'], ['vendorId', 'roomId']);
  const { orgId, vendorId, roomId } = request;
  checkMap(caller, orgId);
  // Filters what showFeatures has left over, not the records. Otherwise asking for a hidden
  // exhibitor would find its booth and so give away the place. If both ids are given, a feature
  // has to have both.
  const found = showFeatures(caller, orgId, recordsIn(caller.world.mapFeature, orgId)).filter(
    (it) => (!vendorId || it.vendors?.includes(vendorId)) && (!roomId || it.rooms?.includes(roomId)),
  );
  const { page, rest } = pageOf(found, request);
  return { ...rest, mapFeatures: page };
});
