import type { OrgMapFeatureId } from '@core/ids/org-ids';
import type { MapFeatureModel } from '@repositories/map/map-feature.service';
import { type MapLayerModel, MapLayerType } from '@repositories/map/map-layer.service';
import type { RangeJson } from '@repositories/map/map.api';
import type { Coordinate } from 'ol/coordinate';
import { buffer, containsExtent, equals, type Extent, getCenter, getHeight, getWidth } from 'ol/extent';
import Feature from 'ol/Feature';
import GeoJSON from 'ol/format/GeoJSON';
import type Geometry from 'ol/geom/Geometry';
import { fromExtent } from 'ol/geom/Polygon';
import { defaults as defaultInteractions } from 'ol/interaction/defaults';
import ImageLayer from 'ol/layer/Image';
import VectorLayer from 'ol/layer/Vector';
import OlMap from 'ol/Map';
import type MapBrowserEvent from 'ol/MapBrowserEvent';
import type MapEvent from 'ol/MapEvent';
import ImageStatic from 'ol/source/ImageStatic';
import VectorSource from 'ol/source/Vector';
import View from 'ol/View';
import { defer, fromEvent, repeat, take } from 'rxjs';
import { clickEvent, isClickable } from '../click-event';
import type { MapData, MapFeatureData, MapFlyTo, MapLogo, MapPadding, MapRendererEvent } from '../map-data';
import { kindOf } from './feature-rules';
import { featureStyle } from './feature-styles';
import { LogoBitmaps } from './logo-bitmaps';
import { logoGrid, nearestBox } from './logo-grid';
import { dataOf, type DrawnProperties, LogoStyles } from './logo-styles';

/** One pixel of a plan is one metre of this projection, so that it also converts the shapes, which are in degrees. */
const PROJECTION = 'EPSG:3857';
/** The distance in pixels at which a point is still hit. */
const POINT_REACH = 12;
/** The window has moved to a finer or a coarser screen, or the user has zoomed the page. */
const densityChanges = defer(() => fromEvent(matchMedia(`(resolution: ${devicePixelRatio}dppx)`), 'change').pipe(take(1))).pipe(repeat());
const FLIGHT_MS = 500;
const ZOOM_MS = 200;

export interface PictureMapEvents {
  readonly send: (event: MapRendererEvent) => void;
  /** The map has been turned, by an angle in radians. */
  readonly turned: (rotation: number) => void;
}

/** A plan on a canvas. */
export class PictureMap {
  private readonly drawn = new Map<OrgMapFeatureId, Feature>();
  /** Booths lie side by side, so that those with the same colours can be drawn together. */
  private readonly source = new VectorSource({ overlaps: false });
  private readonly map: OlMap;
  private readonly bitmaps = new LogoBitmaps(() => this.map.render());
  private readonly logoStyles = new LogoStyles(this.bitmaps);
  private layer?: MapLayerModel;
  private padding: MapPadding = {};
  private flyTo?: MapFlyTo;
  private overview?: object;
  private hovered?: OrgMapFeatureId;
  /** What the camera shows until the user moves it: also after the size of the map or of the panels has changed. */
  private aim?: (duration: number) => void;
  private readonly density = densityChanges.subscribe(() => this.map.setPixelRatio(devicePixelRatio));

  constructor(
    private readonly element: HTMLElement,
    private readonly events: PictureMapEvents,
  ) {
    const features = new VectorLayer({ source: this.source, declutter: true, zIndex: 2 });
    this.map = new OlMap({
      target: element,
      pixelRatio: devicePixelRatio, // the library's own value is that of the screen on which the page was loaded
      controls: [],
      interactions: defaultInteractions(),
      layers: [features],
    });
    this.map.on('change:size', () => {
      this.applyPadding();
      this.aim?.(0);
    });
    this.map.on('moveend', (event) => setTimeout(() => this.reportView(event))); // the frame need not wait for the search that follows
    this.map.on('postrender', () => {
      const view = this.map.getView();
      this.bitmaps.endFrame(view.getAnimating() || view.getInteracting());
    });
    this.map.on('singleclick', (event) => this.click(event));
    this.map.on('pointermove', (event) => this.hover(event.dragging || isTouch(event) ? undefined : this.hit(event.coordinate)));
    element.addEventListener('pointerleave', () => this.hover(undefined));
    for (const type of ['pointerdown', 'wheel', 'keydown']) element.addEventListener(type, () => (this.aim = undefined), { passive: true });
  }

  show({ layer, features, flyTo, overview }: MapData, padding: MapPadding): void {
    if (layer !== this.layer) this.showLayer(layer);
    this.showFeatures(features);
    this.padding = padding;
    const isCovered = this.applyPadding();
    if (overview !== this.overview) {
      this.aim = () => this.showFrame(layer);
      this.aim(0);
    }
    this.overview = overview;
    if (flyTo && flyTo !== this.flyTo) {
      this.aim = (duration) => this.fly(flyTo, duration);
      this.aim(FLIGHT_MS);
    } else if (isCovered) this.aim?.(FLIGHT_MS);
    this.flyTo = flyTo;
  }

  /** Zooms by one level, or by a part of it. */
  zoomBy(levels: number): void {
    this.aim = undefined;
    const view = this.map.getView();
    view.cancelAnimations();
    view.animate({ zoom: view.getConstrainedZoom((view.getZoom() ?? 0) + levels), duration: withMotion(ZOOM_MS) });
  }

  turnNorth(): void {
    this.map.getView().animate({ rotation: 0, duration: withMotion(ZOOM_MS) });
  }

  close(): void {
    this.density.unsubscribe();
    this.map.setTarget(undefined);
    this.map.dispose();
  }

  private showLayer(layer: MapLayerModel): void {
    const previous = this.layer;
    this.layer = layer;
    const bounds = extentOf(layer.xBound, layer.yBound);
    this.map.getLayers().forEach((it) => it instanceof ImageLayer && this.map.removeLayer(it));
    if (layer.layerType === MapLayerType.IMAGE) this.map.addLayer(this.pictureLayer(layer, bounds));
    else this.fail();
    // Another floor of the same size is shown from where the user was.
    if (previous && equals(extentOf(previous.xBound, previous.yBound), bounds)) return;
    const size = Math.max(getWidth(bounds), getHeight(bounds));
    const view = new View({
      projection: PROJECTION,
      center: getCenter(bounds),
      resolution: size / 1000,
      rotation: layer.rotation,
      extent: bounds,
      constrainOnlyCenter: true,
      // Without limits of its own, a plan can be as small as a thumb and many screens wide.
      minZoom: layer.zoomBound.min ?? Math.max(zoomOf(size / 200), 2),
      maxZoom: layer.zoomBound.max ?? Math.min(zoomOf(size / 30_000), 30),
      padding: this.map.getView().padding,
    });
    view.on('change:rotation', () => this.events.turned(view.getRotation()));
    this.map.setView(view);
    this.events.turned(layer.rotation);
    this.aim = () => this.showFrame(layer);
    this.aim(0);
  }

  private pictureLayer({ url }: MapLayerModel, imageExtent: Extent) {
    const source = new ImageStatic({ url, projection: PROJECTION, imageExtent, crossOrigin: 'Anonymous' });
    source.on('imageloaderror', () => this.fail());
    return new ImageLayer({ source, zIndex: 1 });
  }

  private fail(): void {
    this.events.send({ type: 'FAILED', text: $localize`:@@map_lib.picture_failed:The map could not be loaded.` });
  }

  private showFeatures(features: readonly MapFeatureData[]): void {
    const gone = new Set(this.drawn.keys());
    const added: Feature[] = [];
    for (const data of features) {
      const id = data.feature.orgMapFeatureId;
      gone.delete(id);
      const drawn = this.drawn.get(id);
      const previous = drawn && dataOf(drawn);
      if (previous === data) continue;
      if (drawn && previous?.feature === data.feature) {
        drawn.set('data', data, true);
        drawn.setStyle(featureStyle(data, this.logoStyles));
        continue;
      }
      if (drawn) this.source.removeFeature(drawn);
      const geometry = shapeOf(data.feature);
      const properties: DrawnProperties = { data, box: fromExtent(geometry.getExtent()) };
      const feature = new Feature({ ...properties, geometry });
      feature.setStyle(featureStyle(data, this.logoStyles));
      this.drawn.set(id, feature);
      added.push(feature);
    }
    for (const id of gone) {
      this.source.removeFeature(this.drawn.get(id)!);
      this.drawn.delete(id);
    }
    this.source.addFeatures(added);
  }

  /** Returns whether the panels cover something else than before. */
  private applyPadding(): boolean {
    const { top = 0, right = 0, bottom = 0, left = 0 } = this.padding;
    const [width = 0, height = 0] = this.map.getSize() ?? [];
    const view = this.map.getView();
    const padding = [top, right, bottom, left];
    // Behind a panel that covers nearly everything, the map stays as it is.
    if (String(padding) === String(view.padding ?? [0, 0, 0, 0]) || width - left - right < 80 || height - top - bottom < 80) return false;
    view.padding = padding;
    return true;
  }

  /** What a layer shows at first. */
  private showFrame({ xInit, yInit, initialViewPadding, rotation }: MapLayerModel): void {
    if (!this.hasSize()) return;
    const frame = extentOf(xInit, yInit);
    const view = this.map.getView();
    view.setRotation(rotation);
    view.fit(buffer(frame, (initialViewPadding / 2) * Math.min(getWidth(frame), getHeight(frame))));
  }

  private fly({ feature, adjustCamera }: MapFlyTo, duration: number): void {
    const { layer } = this;
    if (!layer || !this.hasSize()) return;
    const view = this.map.getView();
    const shape = shapeOf(feature).getExtent();
    const layerFit = view.getResolutionForExtent(extentOf(layer.xBound, layer.yBound));
    const featureFit = view.getResolutionForExtent(shape);
    const current = view.getResolution() ?? layerFit;
    // The feature gets four times the room that it needs. A point, or a tiny booth, keeps more of its surroundings.
    const resolution = adjustCamera ? Math.max(4 * featureFit, layerFit / 8) : Math.min(Math.max(current, 1.2 * featureFit), layerFit);
    const isSeen = containsExtent(view.calculateExtent(), shape);
    view.cancelAnimations();
    const center = adjustCamera || !isSeen ? getCenter(shape) : view.getCenter();
    view.animate({ center, resolution, duration: withMotion(duration) });
  }

  private hasSize(): boolean {
    return !!this.map.getSize()?.every((length) => length > 0);
  }

  private reportView({ frameState }: MapEvent): void {
    if (!this.map.getTarget()) return; // closed meanwhile
    const [left = 0, bottom = 0, right = 0, top = 0] = frameState?.extent ?? [];
    const zoom = this.map.getView().getZoom() ?? 0;
    this.events.send({ type: 'VIEWPORT_CHANGE', visible: { x: { min: left, max: right }, y: { min: bottom, max: top }, zoom } });
  }

  private hover(data: MapFeatureData | undefined): void {
    const orgMapFeatureId = data?.feature.orgMapFeatureId;
    if (orgMapFeatureId === this.hovered) return;
    this.hovered = orgMapFeatureId;
    this.element.classList.toggle('is-over-feature', !!data);
    this.events.send({ type: 'FEATURE_HOVER', orgMapFeatureId });
  }

  private click({ coordinate }: MapBrowserEvent): void {
    const data = this.hit(coordinate);
    this.events.send(data ? clickEvent(data, this.logoAt(data, coordinate)) : { type: 'BACKDROP_CLICK' });
  }

  /** The smallest feature at a place that a click does something with. */
  private hit(place: Coordinate): MapFeatureData | undefined {
    const reach = POINT_REACH * (this.map.getView().getResolution() ?? 0);
    return this.source
      .getFeaturesInExtent(buffer([...place, ...place], reach))
      .filter((it) => kindOf(dataOf(it)) === 'POINT' || it.getGeometry()!.intersectsCoordinate(place))
      .map(dataOf)
      .filter(isClickable)
      .sort((a, b) => a.feature.area - b.feature.area)[0];
  }

  /** The logo that is nearest to a click in a booth. Beside the logos, a click means none of them if other exhibitors have no logo. */
  private logoAt({ feature, logos }: MapFeatureData, [x = 0, y = 0]: Coordinate): MapLogo | undefined {
    if (!logos?.length || logos === 'SPONSOR') return undefined;
    // The logos turn with the map, so the place on the plan tells which one it is, as the pixel would on a map that is not turned.
    const shape = shapeOf(feature).getExtent();
    const [left = 0, , , top = 0] = shape;
    const boxes = logoGrid(
      logos.map(({ picture }) => picture),
      { width: getWidth(shape), height: getHeight(shape) },
    );
    const { index, distance } = nearestBox(boxes, x - left, top - y);
    return distance && logos.length < feature.vendors.length ? undefined : logos[index];
  }
}

const shapes = new GeoJSON({ featureProjection: PROJECTION });
const shapeOf = ({ geoJson }: MapFeatureModel) => shapes.readGeometry(geoJson.geometry) as Geometry;
/** The zoom at which a pixel shows so many metres. Zoom 0 shows the world in 256 pixels. */
const zoomOf = (resolution: number) => Math.log2((2 * Math.PI * 6_378_137) / 256 / resolution);
const extentOf = (x: RangeJson, y: RangeJson): Extent => [x.min, y.min, x.max, y.max];
const withMotion = (duration: number) => (matchMedia('(prefers-reduced-motion)').matches ? 0 : duration);
const isTouch = ({ originalEvent }: MapBrowserEvent) => originalEvent instanceof PointerEvent && originalEvent.pointerType === 'touch';
