/*
 * Turns the movement of the map into searches and gathers what they find in one growing list. The
 * visible area decides what is searched and, separately, which booths are wide enough for logos;
 * rooms and exhibitors are then added to the features, and marks and logos join last. Each change
 * builds the list anew but reuses every entry that is equal to the one before, so that renderers
 * can compare by identity. What is gathered lives in the streams, so each subscription starts with
 * an empty list.
 */
import { inject, Injectable } from '@angular/core';
import type { OrgMapFeatureId, OrgRoomId, OrgVendorId } from '@core/ids/org-ids';
import { OnlineFacade } from '@core/requests/online.facade';
import type { ListStatus } from '@core/store/status-array';
import { isSameArray } from '@core/values/same-array';
import type { MapFeatureModel } from '@repositories/map/map-feature.service';
import { MapCoordinateSystem, type MapLayerModel } from '@repositories/map/map-layer.service';
import { MapSearchService } from '@repositories/map/map-search.service';
import type { MapArea, RangeJson } from '@repositories/map/map.api';
import { type MapPoint, toDegrees } from '@repositories/map/plan-coordinates';
import { type RoomModel, RoomService } from '@repositories/room/room.service';
import { type VendorProjection, VendorService } from '@repositories/vendor/vendor.service';
import {
  combineLatest,
  defer,
  distinctUntilChanged,
  finalize,
  identity,
  map,
  type Observable,
  of,
  scan,
  shareReplay,
  startWith,
  switchMap,
} from 'rxjs';
import type { MapFeatureData, MapLogo } from '../map-data';
import { MapLogos } from './map-logos';
import { onLayer, searchedArea } from './searched-area';

/** The pixels that a booth needs to show a logo. */
const LOGO_SIZE = 14;

export interface FeatureMarks {
  readonly active: readonly OrgMapFeatureId[];
  readonly hover?: OrgMapFeatureId;
}

/**
 * `status` is that of the latest search, while `features` also holds what earlier ones found.
 */
export interface MapFeatures {
  readonly features: readonly MapFeatureData[];
  readonly status: ListStatus;
}

/**
 * Keeps the order in which features were first found, which is also the order of the resulting
 * list.
 */
type Found = ReadonlyMap<OrgMapFeatureId, MapFeatureModel>;

/** Loads what is on a layer of the map, with its rooms, exhibitors and logos, as the user moves over it. */
@Injectable({ providedIn: 'root' })
export class MapFeaturesService {
  private readonly searches = inject(MapSearchService);
  private readonly vendors = inject(VendorService);
  private readonly rooms = inject(RoomService);
  private readonly connections = inject(OnlineFacade).connectedAt;

  /** What is loaded stays. Each value of `attempts` after the first repeats a search that has failed. */
  features(
    layer: MapLayerModel,
    visible: Observable<MapArea>,
    marks: Observable<FeatureMarks>,
    attempts: Observable<unknown>,
  ): Observable<MapFeatures> {
    // The first search covers what the layer shows at first, without waiting for `visible`. Later
    // areas are compared by reference: only another object from `searchedArea` starts a search.
    const initial = searchedArea(undefined, { x: layer.xInit, y: layer.yInit, zoom: 0 });
    const areas = visible.pipe(
      scan((area, next) => searchedArea(area, onLayer(next, layer)), initial),
      startWith(initial),
      distinctUntilChanged(),
      shareReplay({ bufferSize: 1, refCount: true }),
    );
    // A new attempt searches the same area again, and `switchMap` drops the search before it.
    // `scan` comes after that, so what is already found survives both.
    const contents = combineLatest([areas, attempts]).pipe(
      switchMap(([area]) => this.searches.search(layer.orgMapLayerId, 'map', area)),
      scan((held, { array, status }) => ({ found: withNew(held.found, array), status }), {
        found: new Map() as Found,
        status: 'INITIAL' as ListStatus,
      }),
      switchMap(({ found, status }) => this.withContents([...found.values()], status)),
    );
    const sizes = visible.pipe(
      startWith({ x: layer.xInit }),
      map(({ x }) => smallestWithLogo(layer, x)),
      distinctUntilChanged(),
    );
    const hasLogos = combineLatest([areas, sizes]).pipe(map(([area, size]) => hasLogosIn(layer, area, size)));
    // Gives each subscription its own `MapLogos`, so that one which ends does not release the
    // logos of another.
    return defer(() => {
      const logos = new MapLogos(this.connections);
      // Nothing is emitted until all four have a value, so `marks` has to emit at the start even
      // if nothing is marked.
      return combineLatest([contents, marks, hasLogos, logos.changes]).pipe(
        scan<[Contents, FeatureMarks, HasLogos, void], MapFeatures>(
          (held, [contents, marks, hasLogos]) => {
            const features = this.data(contents, marks, (feature) => (hasLogos(feature) ? logos : undefined), held.features);
            // Has to come after `data`, which asks for the pictures that are still wanted.
            logos.releaseOthers();
            return { features, status: contents.status };
          },
          { features: [], status: 'INITIAL' },
        ),
        finalize(() => logos.releaseOthers()),
      );
    });
  }

  /**
   * The sets ask only once for an exhibitor with several booths.
   */
  private withContents(features: readonly MapFeatureModel[], status: ListStatus): Observable<Contents> {
    return combineLatest({
      status: of(status),
      features: of(features),
      vendors: this.vendors.vendorProjectionMap(new Set(features.flatMap((it) => it.vendors)), true),
      rooms: this.rooms.roomMap(new Set(features.flatMap((it) => it.rooms)), true),
    });
  }

  /** What has not changed is the same object as before. */
  private data(
    { features, vendors, rooms }: Contents,
    marks: FeatureMarks,
    logosFor: (feature: MapFeatureModel) => MapLogos | undefined,
    before: readonly MapFeatureData[],
  ): readonly MapFeatureData[] {
    const held = new Map(before.map((it) => [it.feature.orgMapFeatureId, it]));
    const active = new Set(marks.active);
    const data = features.map((feature): MapFeatureData => {
      const exhibitors = present(feature.vendors, vendors);
      const last = held.get(feature.orgMapFeatureId);
      const next = {
        feature,
        vendors: exhibitors,
        rooms: present(feature.rooms, rooms),
        logos: logosOf(exhibitors, logosFor(feature)),
        isActive: active.has(feature.orgMapFeatureId),
        isHover: marks.hover === feature.orgMapFeatureId,
      };
      // Works because `withNew` keeps the held model of an unchanged feature; with a fresh model
      // each time, no entry would be reused.
      return last && isSameData(last, next) ? last : next;
    });
    return isSameArray(before, data) ? before : data;
  }
}

function logosOf(exhibitors: readonly VendorProjection[], held: MapLogos | undefined): MapFeatureData['logos'] {
  if (!held) return undefined;
  // Asks for the pictures of all exhibitors, even if one is already there. No photo counts as one
  // that cannot be shown.
  const pictures = exhibitors.map(({ photo }) => (photo ? held.picture(photo) : false));
  const logos = exhibitors.flatMap(({ orgVendorId }, i): MapLogo[] => (pictures[i] ? [{ orgVendorId, picture: pictures[i] }] : []));
  if (logos.length) return logos;
  // The marker waits until every picture is certain to be missing: two times false gives SPONSOR,
  // but one false and one still loading gives undefined, as does a booth without exhibitors.
  return exhibitors.length && pictures.every((it) => it === false) ? 'SPONSOR' : undefined;
}

interface Contents {
  readonly status: ListStatus;
  readonly features: readonly MapFeatureModel[];
  readonly vendors: ReadonlyMap<OrgVendorId, VendorProjection>;
  readonly rooms: ReadonlyMap<OrgRoomId, RoomModel>;
}

type HasLogos = (feature: MapFeatureModel) => boolean;

/** Whether a booth is in the area, and at least so wide, in degrees. Logos that nobody sees are not kept. */
function hasLogosIn({ coordinateSystem }: MapLayerModel, { x, y }: MapArea, width: number): HasLogos {
  const inDegrees = coordinateSystem === MapCoordinateSystem.PIXELS ? toDegrees : identity<MapPoint>;
  const [min, max] = [inDegrees({ x: x.min, y: y.min }), inDegrees({ x: x.max, y: y.max })];
  // Ranges overlap if each starts no later than the other ends. Touching is enough: a booth from 5
  // to 6 counts for an area from 2 to 5.
  return ({ xBound, yBound }) =>
    xBound.max - xBound.min >= width && xBound.max >= min.x && xBound.min <= max.x && yBound.max >= min.y && yBound.min <= max.y;
}

/**
 * How wide a booth has to be, in degrees, for its logos to be loaded. On the plan of a large fair most are too small to be seen at first.
 * It changes only with every doubling of the zoom.
 */
function smallestWithLogo({ coordinateSystem }: MapLayerModel, { min, max }: RangeJson): number {
  if (coordinateSystem !== MapCoordinateSystem.PIXELS) return 0;
  const needed = (LOGO_SIZE * (max - min)) / innerWidth;
  // Rounds down to a power of two: with 4000 units visible in a window of 1400 pixels, `needed` is
  // 40 and the result 32 units; with 2000 visible it is 20 and becomes 16. The threshold thus lies
  // between half of `LOGO_SIZE` and all of it.
  return toDegrees({ x: 2 ** Math.floor(Math.log2(needed)), y: 0 }).x;
}

/**
 * Any other `mtime` replaces the held model, even an earlier one. A replaced feature keeps its
 * place, new ones go to the end, and those the search did not return stay. Without news the same
 * map is returned.
 */
function withNew(held: Found, found: readonly MapFeatureModel[]): Found {
  const news = found.filter((it) => held.get(it.orgMapFeatureId)?.mtime.getTime() !== it.mtime.getTime());
  return news.length ? new Map([...held, ...news.map((it) => [it.orgMapFeatureId, it] as const)]) : held;
}

/**
 * Follows the order of `ids`. One whose model is not loaded or not normal is left out, and appears
 * once a later map has it.
 */
function present<Id, M extends { isNormal(): boolean }>(ids: readonly Id[], models: ReadonlyMap<Id, M>): readonly M[] {
  return ids.flatMap((id) => {
    const model = models.get(id);
    return model?.isNormal() ? model : [];
  });
}

/**
 * `rooms`, `vendors` and `logos` are new arrays on each pass, so their elements are compared.
 */
function isSameData(a: MapFeatureData, b: MapFeatureData): boolean {
  return (
    a.feature === b.feature &&
    a.isActive === b.isActive &&
    a.isHover === b.isHover &&
    isSameArray(a.rooms, b.rooms) &&
    isSameArray(a.vendors, b.vendors) &&
    isSameLogos(a.logos, b.logos)
  );
}

/**
 * The entries are new objects each time too, so the pictures count. A list never equals SPONSOR or
 * undefined.
 */
function isSameLogos(a: MapFeatureData['logos'], b: MapFeatureData['logos']): boolean {
  return Array.isArray(a) && Array.isArray(b) ? isSameArray(a.map((it) => it.picture), b.map((it) => it.picture)) : a === b; // prettier-ignore
}
