/*
 * Shows map data with MapLibre and reports what the user does with it. `draw()` may be called at
 * any time, but the data waits until the style has loaded and `start()` has added the sources,
 * images and layers. After that, each call is compared with what was drawn last, and only the
 * differences reach the library. The comparison is by reference, so changed data must come as new
 * objects. Clicks, hovering and camera moves go back through the callbacks in the options.
 */
import { log } from '@core/log/logger';
import type { OrgMapFeatureId } from '@core/ids/org-ids';
import { isSameArray } from '@core/values/same-array';
import type { MapLayerModel } from '@repositories/map/map-layer.service';
import type { Feature } from 'geojson';
import { type EaseToOptions, type GeoJSONSource, Map as LibraryMap, Marker, type PointLike, setWorkerUrl } from 'maplibre-gl';
import workerUrl from 'maplibre-gl/dist/maplibre-gl-worker.mjs' with { loader: 'file' };
import libraryStyle from 'maplibre-gl/dist/maplibre-gl.css' with { loader: 'text' };
import { clickEvent, isClickable } from '../click-event';
import type { MapControl } from '../controls/map-controls.component';
import type { MapData, MapFeatureData, MapFlyTo, MapPadding, MapRendererEvent } from '../map-data';
import { boxOf, contains, flyToZoom, MAX_FLY_ZOOM, minZoom, viewportOf, widen, withPlace } from './geo-camera';
import { onlyLogo, polygonOf, symbolOf } from './geo-features';
import { ICON_PIXEL_RATIO, IconPainter, symbolIcons } from './map-icons';
import {
  featureLayerIds,
  featureLayers,
  type FeatureState,
  MARKED_SYMBOLS,
  plainStyle,
  POLYGONS,
  type StyleAddress,
  SYMBOLS,
  withToken,
} from './map-style';

// By itself, the library would look for its worker beside the script that it is part of.
setWorkerUrl(new URL(workerUrl, document.baseURI).href);
/**
 * One sheet for all maps of the document. It is adopted once and stays when a map is removed.
 */
const sheet = new CSSStyleSheet();
sheet.replaceSync(libraryStyle);

const noPadding: Required<MapPadding> = { top: 0, right: 0, bottom: 0, left: 0 };
const STYLE_DEADLINE_MS = 30_000;
/**
 * While the camera moves, the viewport is reported at most this often.
 */
const VIEWPORT_MS = 750;
const FLY_MS = 500;
/** The pixels between a route and the edges of the map, which have buttons. */
const EDGE = 72;

export interface VectorMapOptions {
  readonly container: HTMLElement;
  /** What screen readers call the map. */
  readonly name: string;
  readonly style: StyleAddress;
  /** The colour of what is selected. */
  readonly color: string;
  /** The elements that mark the user's position and, on a map that is zoomed out, the event. The map moves and hides them. */
  readonly position: HTMLElement;
  readonly orgLogo: HTMLElement;
  /** Shows where labels collide, and routes. */
  readonly isDebug: boolean;
  readonly emit: (event: MapRendererEvent) => void;
  readonly onRotate: (degrees: number) => void;
  /**
   * Called for errors before the start, for a style that takes too long, and for a missing worker
   * even after the start.
   */
  readonly onFail: (hasNoWorker: boolean) => void;
}

/**
 * What was made of one feature. A point has no polygon, and a feature with neither label nor icon
 * has no symbol. Both objects are kept as long as the look stays the same, since their identity
 * tells whether a source needs new data.
 */
interface DrawnFeature {
  readonly data: MapFeatureData;
  readonly polygon?: Feature;
  readonly symbol?: Feature;
}

/** One map of the library with our features on it. Its constructor throws on devices without WebGL. */
export class VectorMap {
  private readonly library: LibraryMap;
  private readonly icons = new IconPainter();
  private readonly position: Marker;
  private readonly orgLogo: Marker;
  private readonly styleDeadline: number;

  /** What to draw, and what of it is drawn; nothing is before the style has come. */
  private data?: MapData;
  /**
   * Lags behind `data` until the style has loaded.
   */
  private drawn?: MapData;
  /**
   * By `mapFeatureId`, in the order of the data.
   */
  private features: ReadonlyMap<string, DrawnFeature> = new Map();
  /** Those that are selected or below the pointer. */
  private marked: readonly DrawnFeature[] = [];
  private padding = noPadding;
  private isReady = false;
  /** Neither the user nor a request has moved the camera: it still shows what the layer shows at first. */
  private isAtStart = true;
  /**
   * Below this zoom the features are hidden and the organiser's logo stands for them.
   * `showStart()` sets it for each layer.
   */
  private minZoom = 0;
  private hovered?: OrgMapFeatureId;
  private viewportTimer?: number;

  constructor(private readonly options: VectorMapOptions) {
    const { container, name, style, position, orgLogo, onRotate } = options;
    if (!document.adoptedStyleSheets.includes(sheet)) document.adoptedStyleSheets.push(sheet);
    const map = new LibraryMap({
      container,
      style: style.url ? new URL(style.url, document.baseURI).href : plainStyle,
      // Runs for every request of the library, so that the style, its tiles and its fonts are all
      // covered.
      transformRequest: (url) => ({ url: withToken(url, style) }),
      zoom: 15,
      maxPitch: 0,
      attributionControl: { compact: true },
      locale: { 'Map.Title': name },
    });
    this.library = map;
    map.showCollisionBoxes = options.isDebug;
    this.position = new Marker({ element: position, rotationAlignment: 'map' });
    this.orgLogo = new Marker({ element: orgLogo, anchor: 'bottom', offset: [0, -8] });

    // Set after the map and the markers are built: if the constructor throws, no timer is left
    // behind.
    this.styleDeadline = setTimeout(() => this.fail('timeout'), STYLE_DEADLINE_MS);
    map.on('error', ({ error }) => {
      const { name, message } = error instanceof Error ? error : { name: 'error', message: '' };
      this.fail(name, message.startsWith('Worker failed to load')); // the message of another error can contain the token
    });
    map.once('style.load', () => this.start());
    // Also makes up for a start in a container that had no size yet.
    map.on('resize', () => this.isAtStart && this.showStart());
    // Only moves by the user's own gestures have an original event; `jumpTo()` and `easeTo()`
    // called from here have none.
    map.on('movestart', ({ originalEvent }) => originalEvent && this.leavePlace());
    // The first move starts the timer and later ones leave it running. A long move is thus
    // reported on the way, and its end as well.
    map.on('move', () => (this.viewportTimer ??= setTimeout(() => this.tellViewport(), VIEWPORT_MS)));
    map.on('zoom', () => this.showOrgLogo());
    map.on('rotate', () => onRotate(-map.getBearing()));
    map.on('click', ({ point }) => this.click(point));
    map.on('mousemove', ({ point }) => map.isMoving() || this.hover(this.featuresAt(point)[0]));
    map.on('mouseout', () => this.hover(undefined));
  }

  draw(data: MapData, padding: MapPadding): void {
    this.data = data;
    this.padding = { ...noPadding, ...padding };
    if (this.isReady) this.drawChanges(data);
  }

  control(action: MapControl): void {
    // Has to be said here, because zooming by a method call gives `movestart` no original event.
    this.leavePlace();
    if (action === 'NORTH') this.library.resetNorth();
    else if (action === 'ZOOM_IN') this.library.zoomIn();
    else this.library.zoomOut();
  }

  /** The user wants to see something else. */
  private leavePlace(): void {
    // From now on, a resize keeps the camera where it is.
    this.isAtStart = false;
    this.options.emit({ type: 'DISPLACED' });
  }

  /** Gives the graphics memory and the worker back. */
  remove(): void {
    // A timer that fired later would work with a map that is already removed.
    clearTimeout(this.styleDeadline);
    clearTimeout(this.viewportTimer);
    this.library.remove();
  }

  /** Without its worker, the library draws nothing. Other errors after the start concern single tiles, which the map shows without. */
  private fail(kind: string, hasNoWorker = false): void {
    log.warn('geographic map:', hasNoWorker ? 'no worker' : kind);
    // Before the start, any error counts as a failure, since the style may never come.
    if (this.isReady && !hasNoWorker) return;
    clearTimeout(this.styleDeadline);
    this.options.onFail(hasNoWorker);
  }

  /**
   * The order matters: a layer needs its source, and the features need both before they are drawn.
   */
  private start(): void {
    const { library: map } = this;
    clearTimeout(this.styleDeadline);
    // `promoteId` makes this property the id of a feature in the library, by which
    // `setFeatureState()` finds it later.
    for (const id of [POLYGONS, SYMBOLS, MARKED_SYMBOLS])
      map.addSource(id, { type: 'geojson', data: collection([]), promoteId: 'mapFeatureId' });
    // An image of the same name that the style brings along is kept.
    for (const name of symbolIcons)
      if (!map.hasImage(name)) map.addImage(name, this.icons.symbol(name, this.options.color), { pixelRatio: ICON_PIXEL_RATIO });
    for (const layer of featureLayers(this.options.color)) map.addLayer(layer);
    this.isReady = true;
    if (this.data) this.drawChanges(this.data);
    if (this.options.isDebug) void import('./debug/debug-route').then((m) => m.showDebugRoutes(map));
  }

  private drawChanges(data: MapData): void {
    const before = this.drawn;
    // Set before the steps below, because `showStart()`, `showOrgLogo()` and `tellViewport()` read
    // it.
    this.drawn = data;
    // Choosing the standard frame brings the camera back to the start, but only at the moment of
    // the change, not with every later update.
    const isReset = data.tracking === 'STD_FRAME' && before?.tracking !== 'STD_FRAME';
    if (before?.layer.orgMapLayerId !== data.layer.orgMapLayerId || before.overview !== data.overview || isReset) {
      this.isAtStart = true;
      this.showStart();
      this.tellViewport();
    }
    // The features come after `showStart()`, and the flight after both, so that it sets out from
    // the new layer's first view.
    if (before?.features !== data.features) this.drawFeatures(data.features);
    if (before?.orgLogo !== data.orgLogo) this.showOrgLogo();
    if (before?.position !== data.position) this.showPosition(data.position);
    // On a route with a known position, `follow()` frames the goal and the user together; a flight
    // to the goal would compete with it.
    const isOnTheWay = data.position && data.tracking === 'ROUTE';
    if (data.flyTo && before?.flyTo !== data.flyTo && !isOnTheWay) this.fly(data.layer, data.flyTo);
    this.follow(data, before);
  }

  private drawFeatures(features: readonly MapFeatureData[]): void {
    const before = this.features;
    this.features = new Map(
      features.map((data) => {
        const id = data.feature.orgMapFeatureId.mapFeatureId;
        const held = before.get(id);
        // The same data keeps its entry. If only the state differs, the entry is new but holds the
        // old polygon and symbol, so hovering over one feature does not send all of them to the
        // worker again.
        if (held?.data === data) return [id, held];
        return [id, held && looksSame(held.data, data) ? { ...held, data } : this.make(data)];
      }),
    );
    const [now, then] = [[...this.features.values()], [...before.values()]];
    for (const key of ['polygon', 'symbol'] as const) {
      // Order counts too. The lengths are compared first, so `then[i]` exists.
      if (now.length === then.length && now.every((it, i) => it[key] === then[i]![key])) continue;
      this.fill(
        key === 'polygon' ? POLYGONS : SYMBOLS,
        now.flatMap((it) => it[key] ?? []),
      );
    }
    const marked = now.filter(({ data }) => data.isActive || data.isHover);
    // An entry with a new state is a new object, so a change from hovered to selected also gets
    // here and renews the sort key.
    if (!isSameArray(marked, this.marked)) this.fill(MARKED_SYMBOLS, marked.flatMap(markedSymbol));
    this.marked = marked;
    for (const [id, { data, polygon }] of this.features) {
      const { isActive, isHover } = data;
      const old = before.get(id)?.data ?? { isActive: false, isHover: false };
      // Points are not in the polygon source. For the others, only a changed state is passed on.
      if (!polygon || (old.isActive === isActive && old.isHover === isHover)) continue;
      this.library.setFeatureState({ source: POLYGONS, id }, { isActive, isHover } satisfies FeatureState);
    }
  }

  private fill(source: string, features: Feature[]): void {
    void this.library.getSource<GeoJSONSource>(source)?.setData(collection(features));
  }

  private make(data: MapFeatureData): DrawnFeature {
    // Comes first, because the symbol refers to the image by name. Without a readable logo, the
    // symbol is made as if there were none: the only exhibitor A then gets the label "A" instead
    // of an empty one.
    const isReadable = this.addLogo(data);
    return { data, polygon: polygonOf(data), symbol: symbolOf(isReadable ? data : { ...data, logos: undefined }) };
  }

  /** Whether the feature's logo can be shown, if it has one. */
  private addLogo(data: MapFeatureData): boolean {
    const logo = onlyLogo(data);
    // Images are registered by their address, so features with the same logo share one.
    if (!logo || this.library.hasImage(logo.picture.src)) return true;
    try {
      // Reading the canvas throws if the picture's server does not allow it. The feature then
      // falls back to its name.
      this.library.addImage(logo.picture.src, this.icons.logo(logo.picture), { pixelRatio: ICON_PIXEL_RATIO });
      return true;
    } catch {
      log.warn('a logo cannot be read:', logo.orgVendorId.vendorId);
      return false;
    }
  }

  /** What the layer shows at first. */
  private showStart(): void {
    if (!this.drawn) return;
    const { xInit, yInit, xBound, yBound, initialViewPadding, rotation } = this.drawn.layer;
    const { library: map, padding } = this;
    const { clientWidth, clientHeight } = map.getContainer();
    // Nothing can be fitted into a container without a size. `isAtStart` stays true, so the next
    // resize tries again.
    if (!clientWidth || !clientHeight) return;
    // If the whole layer fits at 15, features show from 13 on; if it fits at 11, from 11 on.
    this.minZoom = minZoom(map.cameraForBounds(boxOf(xBound, yBound))?.zoom);
    for (const id of featureLayerIds) map.setLayerZoomRange(id, this.minZoom, 24);
    // The bearing is part of the calculation, since a turned box needs more room. A negative
    // padding counts as none.
    const camera = map.cameraForBounds(widen(boxOf(xInit, yInit), Math.max(0, initialViewPadding)), {
      bearing: toBearing(rotation),
      padding,
    });
    if (camera) map.jumpTo(camera);
    // The limit may have changed without any change of the zoom, and then no event would update
    // the logo.
    this.showOrgLogo();
  }

  private fly(layer: MapLayerModel, { feature, adjustCamera }: MapFlyTo): void {
    const { library: map, padding } = this;
    const fit = ({ xBound, yBound }: Pick<MapLayerModel, 'xBound' | 'yBound'>) =>
      map.cameraForBounds(boxOf(xBound, yBound), { padding })?.zoom;
    // A feature without a radius is treated as a point, with the default zoom of `flyToZoom()`.
    const zoom = flyToZoom({
      layerFit: fit(layer) ?? 0,
      featureFit: feature.radius ? fit(feature) : undefined,
      current: map.getZoom(),
      adjustCamera,
    });
    // If the user has not asked for the feature, the map still counts as being at its start.
    if (adjustCamera) this.isAtStart = false;
    // What is left out stays as it is. Without `adjustCamera` at most the zoom changes, and the
    // centre is kept.
    map.easeTo({
      duration: FLY_MS,
      ...(zoom !== undefined && { zoom }),
      ...(adjustCamera && { center: [feature.center.x, feature.center.y], offset: this.middle }),
      ...(adjustCamera && feature.radius && { bearing: toBearing(layer.rotation) }),
    });
  }

  private showPosition(position: MapData['position']): void {
    if (!position) return void this.position.remove();
    const { longitude, latitude, heading } = position;
    this.options.position.classList.toggle('has-heading', heading !== undefined);
    // A marker needs its place before it is added. Adding it again with each position is harmless.
    this.position
      .setRotation(heading ?? 0)
      .setLngLat([longitude, latitude])
      .addTo(this.library);
  }

  /** Moves the camera if the user has walked or turned, or wants to be followed in another way. */
  private follow(data: MapData, before?: MapData): void {
    const { layer, position, tracking, flyTo } = data;
    if (!position) return;
    const isWanted = before?.position && before.flyTo === flyTo; // the user has pressed the button while the position showed
    const isOnSite = contains(boxOf(layer.xBound, layer.yBound), position);
    // The camera stays where it is if the first known position is outside the layer; the user is
    // told instead.
    if (tracking === 'CENTERED' && !isWanted && !isOnSite) return this.options.emit({ type: 'FAR_AWAY' });
    // After such a change there is no last position to compare with, so the camera moves even if
    // the user has stood still.
    const isNew = (['layer', 'tracking', 'flyTo'] as const).some((key) => before?.[key] !== data[key]);
    const last = isNew ? undefined : before?.position;
    const hasWalked = last?.longitude !== position.longitude || last.latitude !== position.latitude;
    const hasTurned = !last || last.heading !== position.heading;
    if (tracking === 'COMPASS') {
      // Without a heading, north is up.
      if (hasTurned) this.ease({ bearing: position.heading ?? 0 });
    } else if (hasWalked && tracking === 'ROUTE') {
      // Without a goal of its own, the route is framed with the layer's first view.
      const goal = flyTo ? boxOf(flyTo.feature.xBound, flyTo.feature.yBound) : boxOf(layer.xInit, layer.yInit);
      const { top, right, bottom, left } = this.padding;
      const padding = { top: top + EDGE, right: right + EDGE, bottom: bottom + EDGE, left: left + EDGE };
      const bearing = toBearing(layer.rotation);
      // The library finds no camera if the padding leaves no room; `ease()` then does not move the
      // map.
      this.ease(this.library.cameraForBounds(withPlace(goal, position), { padding, bearing, maxZoom: MAX_FLY_ZOOM }));
    } else if (hasWalked && tracking === 'CENTERED') {
      this.ease({ center: [position.longitude, position.latitude], offset: this.middle });
    }
  }

  private ease(camera: EaseToOptions | undefined): void {
    this.isAtStart = false;
    if (camera) this.library.easeTo({ ...camera, duration: FLY_MS });
  }

  /** Where the middle of what no panel covers is, in pixels from that of the map. */
  private get middle(): [number, number] {
    // With a panel of 300 pixels on the left and nothing else, this is [150, 0]: the centre shows
    // further right.
    const { top, right, bottom, left } = this.padding;
    return [(left - right) / 2, (top - bottom) / 2];
  }

  private showOrgLogo(): void {
    const { center } = this.drawn?.orgLogo ?? {};
    // At exactly `minZoom` the layers already show, so the logo goes.
    if (center && this.library.getZoom() < this.minZoom) this.orgLogo.setLngLat([center.x, center.y]).addTo(this.library);
    else this.orgLogo.remove();
  }

  private tellViewport(): void {
    // May also be called directly, so a waiting timer is dropped. Without the reset, `??=` would
    // never start another one.
    clearTimeout(this.viewportTimer);
    this.viewportTimer = undefined;
    const { library: map } = this;
    const [[west, south], [east, north]] = map.getBounds().toArray();
    if (this.drawn) this.options.emit({ type: 'VIEWPORT_CHANGE', visible: viewportOf([west, south, east, north], map.getZoom()) });
  }

  private click(point: PointLike): void {
    // A second click on what is selected reaches what lies below.
    const hit = this.featuresAt(point).find(({ isActive }) => !isActive);
    // If everything below the pointer is already selected, the click counts as one on the
    // background.
    this.options.emit(hit ? clickEvent(hit) : { type: 'BACKDROP_CLICK' });
  }

  private hover(data: MapFeatureData | undefined): void {
    const id = data?.feature.orgMapFeatureId;
    // The pointer moves far more often than it changes features, so only changes are reported.
    if (id === this.hovered) return;
    this.hovered = id;
    this.library.getCanvas().style.cursor = data ? 'pointer' : '';
    this.options.emit({ type: 'FEATURE_HOVER', orgMapFeatureId: id });
  }

  /** Those that a click does something with, the topmost first. */
  private featuresAt(point: PointLike): readonly MapFeatureData[] {
    // Before the start, the layers to search do not exist.
    if (!this.isReady) return [];
    const found = this.library.queryRenderedFeatures(point, { layers: [...featureLayerIds] });
    // The library returns copies of the properties, so the id leads back to the current data. Ids
    // that are no longer drawn are dropped.
    return found.flatMap(({ properties }) => this.features.get(properties['mapFeatureId'])?.data ?? []).filter(isClickable);
  }
}

/** Is drawn over the other symbols. The name of what is selected comes before that of what is below the pointer. */
function markedSymbol({ data, symbol }: DrawnFeature): Feature[] {
  // Lower keys are placed first, and a label placed first keeps its room when names collide.
  return symbol ? [{ ...symbol, properties: { ...symbol.properties, symbolSortKey: data.isActive ? 0 : 1 } }] : [];
}

/** Whether only the state of the feature has changed. */
function looksSame(a: MapFeatureData, b: MapFeatureData): boolean {
  // Compares what the polygon and the symbol are made from. A new field that changes the look has
  // to be added here, or the old drawing stays.
  return a === b || (['feature', 'rooms', 'vendors', 'logos'] as const).every((key) => a[key] === b[key]);
}

/**
 * Turns the other way round: a layer rotation of π / 2 becomes a bearing of -90 degrees.
 */
const toBearing = (radians: number) => (-radians * 180) / Math.PI;
const collection = (features: Feature[]) => ({ type: 'FeatureCollection' as const, features });
