/*
 * Turns the map's URL, the repositories and the user's actions into one view for the page. A route
 * from the URL is resolved to a place, which is a layer with an optional flight of the camera, and
 * each new layer starts a fresh combination of its model, features, position, floors and panel.
 * Events come in through handle, and either navigate, so that the change returns through the URL,
 * or update the small state that the URL does not hold. The shared streams need the view to stay
 * subscribed, because they start again once nobody listens.
 */
import { inject, Injectable } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { GeoLocationError, GeoLocationService } from '@core/geo-location/geo-location.service';
import { type OrgMapFeatureId, OrgMapLayerId } from '@core/ids/org-ids';
import { ExternalLinkService } from '@core/links/external-link.service';
import { log } from '@core/log/logger';
import { OnlineFacade } from '@core/requests/online.facade';
import { type Absence, absenceOf } from '@core/store/absence';
import { ViewState } from '@core/view-model/view-state';
import { HistoryRouteService } from '@navigation/history/history-route.service';
import { HistoryService } from '@navigation/history/history.service';
import type { MobileHeader } from '@navigation/mobile/show-mobile-header';
import { HomeLibRouteService } from '@navigation/screens/home-lib-route.service';
import { injectScreen } from '@navigation/screens/inject-screen';
import { MapLibRouteService, mapScreens } from '@navigation/screens/map-lib-route.service';
import { MapOpenVendorBoothRouteService } from '@navigation/screens/map-open-vendor-booth-route.service';
import { entityId, type MapEntity, MapRoute, type MapRouteOptions, MapRouteQueryParam } from '@navigation/states/map-route';
import type { MapFeatureModel } from '@repositories/map/map-feature.service';
import { MapFeatureClickActionType } from '@repositories/map/map-interaction';
import { MapCoordinateSystem, type MapLayerModel, MapLayerService } from '@repositories/map/map-layer.service';
import { MapAvailability } from '@repositories/organization/organization-model';
import { type OrganizationModel, OrganizationService } from '@repositories/organization/organization.service';
import type { VendorProjection } from '@repositories/vendor/vendor.service';
import { ActionMenuService } from '@ui-kit/action-sheet/action-menu.service';
import type { ActionSheetAction } from '@ui-kit/action-sheet/action-sheet.component';
import { ErrorNotificationService } from '@ui-kit/error-notification/error-notification.service';
import { GeoLocationPermissionRequestService } from '@ui-kit/permissions/geo-location-permission-request.service';
import {
  catchError,
  combineLatest,
  distinctUntilChanged,
  filter,
  map,
  type Observable,
  of,
  shareReplay,
  skip,
  startWith,
  Subject,
  switchMap,
  take,
  tap,
} from 'rxjs';
import { clickEvent, isClickable } from '../click-event';
import type { MapData, MapFeatureData, MapRendererEvent, MapTrackingMode, MapViewport } from '../map-data';
import type { MapPanelEvent, MapPanelView } from '../panel/map-panel-view';
import { MapPanelService } from '../panel/map-panel.service';
import type { FloorView } from './floor-switcher.component';
import { type MapFeatures, MapFeaturesService } from './map-features.service';
import { MapPlaceService } from './map-place.service';
import { SelectInteractionDialogService } from './select-interaction-dialog.component';
import { displaced, type TrackingButton, trackingButton, withoutRoute, withRoute } from './tracking';

export interface MapPageView {
  /**
   * The layer that is shown in the end, which a flight to a feature can make different from the
   * one in the URL. It is set even when there is no map.
   */
  readonly orgMapLayerId: OrgMapLayerId;
  readonly map?: MapData;
  /** Why there is no map. OFF: the event does not offer it, or no longer. */
  readonly absence?: Absence | 'OFF';
  /** The name of the layer; the event's own word for its map if it has none. */
  readonly title: string;
  /** The event's main map, unless it is shown. */
  readonly mainMap?: OrgMapLayerId;
  /** The highest first. */
  readonly floors: readonly FloorView[];
  /** What a press on the map leads to, for those who cannot aim at it. The search has the exhibitors. */
  readonly places: readonly ActionSheetAction<MapRendererEvent>[];
  /** The exhibitor or the room that the user has opened. */
  readonly panel?: MapPanelView;
  /** Undefined if this layer or device cannot show the user's position. */
  readonly tracking?: TrackingButton;
  /** Not everything on this part of the layer could be loaded. */
  readonly isIncomplete: boolean;
  /** Why the map cannot be drawn. */
  readonly failure?: string;
  readonly header: MobileHeader<MapPageEvent>;
}

/**
 * Presses on the map and in the panel are wrapped as RENDERER and PANEL, so that the page needs
 * only one handler.
 */
export type MapPageEvent =
  | { readonly type: 'BACK' | 'RETRY' }
  | { readonly type: 'TRACK'; readonly mode: MapTrackingMode }
  | { readonly type: 'MAIN_MAP' | 'SWITCH_FLOOR'; readonly orgMapLayerId: OrgMapLayerId }
  | { readonly type: 'CHOOSE_PLACE'; readonly places: MapPageView['places']; readonly button: EventTarget | null }
  | { readonly type: 'SEARCH_RESULT'; readonly vendor: VendorProjection }
  | { readonly type: 'PANEL'; readonly action: MapPanelEvent }
  | { readonly type: 'RENDERER'; readonly event: MapRendererEvent };

/**
 * What is gone when the page is left, as opposed to what the URL keeps.
 */
interface State {
  /**
   * Cleared when another layer is shown, as the feature belongs to the old one.
   */
  readonly hover?: OrgMapFeatureId;
  /** Undefined before the position is asked for, and after it was lost. */
  readonly tracking?: MapTrackingMode;
  /**
   * Stays until the user retries, the connection returns or another layer is shown.
   */
  readonly failure?: string;
  /** Counts the times that the user wanted to load everything again. */
  readonly attempt: number;
}

/**
 * Late subscribers get the last value at once, and the source is released with its last
 * subscriber.
 */
const replay = { bufferSize: 1, refCount: true };

/** The event's map. Its URL holds what is shown: the layer, what is highlighted, the open panel, and where the camera went. */
@Injectable()
export class MapPageViewModel {
  private readonly layers = inject(MapLayerService);
  private readonly places = inject(MapPlaceService);
  private readonly contents = inject(MapFeaturesService);
  private readonly panels = inject(MapPanelService);
  private readonly routes = inject(MapLibRouteService);
  private readonly booths = inject(MapOpenVendorBoothRouteService);
  private readonly home = inject(HomeLibRouteService);
  private readonly history = inject(HistoryService);
  private readonly historyRoutes = inject(HistoryRouteService);
  private readonly links = inject(ExternalLinkService);
  private readonly choices = inject(SelectInteractionDialogService);
  private readonly menus = inject(ActionMenuService);
  private readonly location = inject(GeoLocationService);
  private readonly permissions = inject(GeoLocationPermissionRequestService);
  private readonly errors = inject(ErrorNotificationService);

  private readonly screen = injectScreen(mapScreens.detail);
  private readonly orgId = this.screen.params.orgId;
  private readonly state = new ViewState<State>({ attempt: 0 });
  private readonly viewports = new Subject<MapViewport>();
  /**
   * An empty object that counts only by its identity: a new one asks for the whole map again, the
   * same one asks for nothing.
   */
  private overview = {};
  /** The user moves on from what the camera shows. */
  private isMoving = false;

  private readonly route = this.screen.changes.pipe(
    map(({ mapLayerId, map }) => new MapRoute(OrgMapLayerId.make(this.orgId, mapLayerId), readOptions(map, this.orgId))),
    shareReplay(replay),
  );
  /**
   * Has side effects on tracking and on the overview. Sharing makes them run once for each route,
   * however many streams read the place.
   */
  private readonly place = this.route.pipe(
    switchMap((route) => {
      // Comes before the check for an overview, so that displaced is applied to the mode that
      // results from this step.
      this.changeTracking(route.primaryFeature() ? withRoute : withoutRoute);
      if (this.isOverview(route)) {
        this.overview = {};
        this.changeTracking(displaced);
      }
      // Each place that this route yields carries the same object, so one that is updated later
      // does not zoom out a second time.
      const { overview } = this;
      return this.places.place(route).pipe(map((place) => ({ ...place, overview })));
    }),
    shareReplay(replay),
  );
  private readonly organization = inject(OrganizationService).organizationModel(this.orgId, true).pipe(shareReplay(replay));
  /**
   * Compares the entity and not the route, so that a change of the highlighted features alone does
   * not load the open panel again.
   */
  private readonly panel = this.route.pipe(
    map(({ options: { active } }) => active),
    distinctUntilChanged((a, b) => entityId(a) === entityId(b)),
    switchMap((active) => (active ? this.panels.view(active) : of(undefined))),
  );
  /**
   * What is highlighted comes from the URL, what is hovered from the state; together they mark the
   * features.
   */
  private readonly marks = combineLatest([this.route, this.state.select('hover')]).pipe(
    map(([{ options }, hover]) => ({ active: options.features, hover })),
  );
  /**
   * Follows the device only while the mode needs it, and a change between two tracked modes does
   * not restart it. The undefined at the start lets the view appear before the first position is
   * known. The error is caught inside the switch, so that the outer stream survives and the user
   * can start tracking again.
   */
  private readonly position = this.state.select('tracking').pipe(
    map(isTracked),
    distinctUntilChanged(),
    switchMap((isTracking) =>
      isTracking
        ? this.location.position.pipe(
            startWith(undefined),
            catchError((error) => this.stopTracking(error)),
          )
        : of(undefined),
    ),
  );

  readonly isPhone = this.screen.isPhone;
  /**
   * Rebuilds only when the layer changes; a new flight on the same layer reaches the map through
   * the camera in show. The failure and the hover are cleared before the switch, so that the first
   * view of the new layer does not carry those of the old one.
   */
  readonly view: Observable<MapPageView> = this.place.pipe(
    map(({ orgMapLayerId }) => orgMapLayerId),
    distinctUntilChanged(),
    tap(() => this.state.update({ failure: undefined, hover: undefined })),
    switchMap((orgMapLayerId) => this.show(orgMapLayerId)),
  );

  /**
   * The first value is skipped, so only later connections count. They cause a retry only if the
   * map has failed, and leave a working map alone.
   */
  constructor() {
    inject(OnlineFacade)
      .connectedAt.pipe(skip(1), takeUntilDestroyed())
      .subscribe(() => this.state.value.failure && this.handle({ type: 'RETRY' }));
  }

  handle(event: MapPageEvent): void {
    switch (event.type) {
      case 'BACK':
        return void this.historyRoutes.back(() => this.home.gotoHome(this.orgId));
      case 'MAIN_MAP':
        return void this.routes.gotoDetail(event.orgMapLayerId);
      case 'SWITCH_FLOOR':
        // Keeps the panel and the highlights but leaves out flyTo. A flight to a feature on the
        // upper floor would lead straight back there, whatever floor was chosen.
        return this.withPlace((_, { options: { active, features } }) => this.move(event.orgMapLayerId, { active, features }));
      // A chosen entry holds the event of a press on that feature, and so takes the same way as
      // the press itself.
      case 'CHOOSE_PLACE':
        return void this.menus
          .open(event.button as HTMLElement, placesLabel, event.places)
          .subscribe((chosen) => this.handleRenderer(chosen));
      case 'SEARCH_RESULT': {
        const { orgVendorId, primaryRole } = event.vendor;
        return void this.booths.gotoVendor(orgVendorId, primaryRole).catch(() => this.errors.showErrorPopup(noBooth));
      }
      // Closing changes the URL and is done here; the other actions belong to the panel's own
      // service.
      case 'PANEL':
        return event.action.type === 'CLOSE' ? this.closePanel() : this.panels.handle(event.action);
      case 'TRACK':
        return void this.track(event.mode);
      // Reloads the layer's model and raises the attempt, which the features stream listens to.
      // Clearing the failure takes the error away and allows tracking again.
      case 'RETRY':
        this.withPlace((layer) => this.layers.reload([layer]));
        return this.state.update({ attempt: this.state.value.attempt + 1, failure: undefined });
      case 'RENDERER':
        return this.handleRenderer(event.event);
    }
  }

  private handleRenderer(event: MapRendererEvent): void {
    switch (event.type) {
      case 'VIEWPORT_CHANGE':
        return this.viewports.next(event.visible);
      case 'DISPLACED':
        return this.changeTracking(displaced);
      // Uses the same table of modes as a route that leads to a feature.
      case 'FAR_AWAY':
        return this.changeTracking(withRoute);
      case 'FEATURE_HOVER':
        return this.state.update({ hover: event.orgMapFeatureId });
      case 'FEATURE_INTERACT':
        return this.interact(event.feature, event.entity);
      case 'SELECT_INTERACTION':
        // Nothing happens if the dialog ends without a choice.
        return void this.choices.select(event.feature).then((entity) => entity && this.interact(event.feature, entity));
      case 'BACKDROP_CLICK':
        return this.closePanel();
      case 'ORG_LOGO_MARKER_CLICK':
        return this.openMainMap();
      // Also hides the tracking button, as there is no map to show the position on.
      case 'FAILED':
        return this.state.update({ failure: event.text });
    }
  }

  /**
   * The primary type decides what a press does, and the details come from the first click action
   * of that type. If there is none, for example a URL type without a URL action, the press does
   * nothing.
   */
  private interact({ orgMapFeatureId, interaction }: MapFeatureModel, active?: MapEntity): void {
    const actions = interaction.array.flatMap((it) => (it.isClick ? it.action : []));
    switch (interaction.primary) {
      case MapFeatureClickActionType.URL: {
        const url = actions.find((it) => it.type === 'URL')?.url;
        return void (url && this.links.open(url).catch(() => this.errors.showErrorPopup(brokenLink)));
      }
      case MapFeatureClickActionType.SWITCH_LAYER: {
        // Only the first of the layers is used.
        const [layer] = actions.find((it) => it.type === 'SWITCH_LAYER')?.layers ?? [];
        return void (layer && this.routes.gotoDetail(layer));
      }
      // Both open the panel on the layer that is shown and highlight just the pressed feature.
      // Without an entity there is nothing to open.
      case MapFeatureClickActionType.VENDOR:
      case MapFeatureClickActionType.ROOM:
        return void (active && this.withPlace((layer) => this.move(layer, { active, features: [orgMapFeatureId] })));
      case MapFeatureClickActionType.NONE:
    }
  }

  /**
   * The layer's model is shared, because the view, the contents, the logo and the floors all read
   * it.
   */
  private show(orgMapLayerId: OrgMapLayerId): Observable<MapPageView> {
    const layer = this.layers.mapLayerModel(orgMapLayerId, true).pipe(shareReplay(replay));
    // Waits for the first usable model and then keeps to it, so that later updates of the layer do
    // not start the search again.
    const contents = layer.pipe(
      filter((it): it is MapLayerModel => !!it?.isNormal()),
      take(1),
      switchMap((it) => this.contents.features(it, this.viewports, this.marks, this.state.select('attempt'))),
    );
    // Emits only after each source has emitted once, which is why the contents start with an empty
    // list. The camera accepts only places on this layer, so that a flight meant for another one
    // stays out.
    return combineLatest({
      layer,
      contents: contents.pipe(startWith<MapFeatures>({ features: [], status: 'INITIAL' })),
      camera: this.place.pipe(filter((place) => place.orgMapLayerId === orgMapLayerId)),
      position: this.position,
      logo: combineLatest([layer, this.organization]).pipe(map(([layer, organization]) => orgLogo(layer, organization))),
      floors: this.floors(layer),
      panel: this.panel,
      organization: this.organization,
      state: this.state,
    }).pipe(
      map(({ layer, contents, camera, position, logo, floors, panel, organization, state }): MapPageView => {
        const { features, status } = contents;
        const { flyTo, overview } = camera;
        const { tracking, failure } = state;
        const { initialLayerId, mapTab, availability } = organization?.mapConfig ?? {};
        // Matters only if the layer itself is not usable: one that loads is drawn even when the
        // event has its map switched off.
        const isOff = organization?.isNormal() && availability === MapAvailability.DISABLED;
        // An empty name counts as none, so the next choice is taken.
        const title = layer?.name || mapTab || this.screen.title;
        // The position can be placed only on a geographic layer, and only if the map is drawn and
        // the device can locate itself.
        const canTrack = !!layer && isGeographic(layer) && !failure && this.location.isAvailable;
        // Holds either the map or the reason for its absence, not both.
        return {
          ...(layer?.isNormal()
            ? { map: { layer, features, flyTo, overview, position, tracking, orgLogo: logo } }
            : { absence: isOff ? 'OFF' : absenceOf(layer) }),
          orgMapLayerId,
          title,
          panel,
          mainMap: initialLayerId === orgMapLayerId ? undefined : initialLayerId,
          floors,
          places: placesOf(features),
          tracking: canTrack
            ? trackingButton({ mode: tracking, hasSelection: !!flyTo, hasHeading: position?.heading !== undefined })
            : undefined,
          isIncomplete: status === 'ERROR',
          failure,
          header: { title, showGoBackButton: true, backEvent: { type: 'BACK' } },
        };
      }),
    );
  }

  /**
   * The list of all layers is read only for a layer that is a floor. The others get an empty list
   * at once, as the view would otherwise wait for it.
   */
  private floors(layer: Observable<MapLayerModel | undefined>): Observable<readonly FloorView[]> {
    return layer.pipe(
      switchMap((it) => (it?.floor ? this.layers.list(this.orgId, true).pipe(map(({ array }) => floorsOf(it, array))) : of([]))),
    );
  }

  /** Who opens the map from elsewhere, or asks for the main map, wants to see all of it. */
  private isOverview({ options: { active, features, flyTo } }: MapRoute): boolean {
    // The empty route after closing the panel looks like a request for the main map. isMoving
    // tells them apart, and hasReturned does so for steps back in the history, so that the camera
    // stays where it was.
    return !this.isMoving && !this.history.hasReturned && !active && !features.length && !flyTo;
  }

  /**
   * The flag has to be set before the navigation starts and stay until it is over, as the route
   * reads it when the URL changes in between.
   */
  private async move(orgMapLayerId: OrgMapLayerId, options?: MapRouteOptions): Promise<void> {
    this.isMoving = true;
    await this.routes.gotoDetail(orgMapLayerId, options);
    this.isMoving = false;
  }

  /**
   * A press beside the features navigates only if something is open or highlighted.
   */
  private closePanel(): void {
    this.withPlace((layer, { options: { active, features } }) => (active || features.length ? this.move(layer) : undefined));
  }

  private openMainMap(): void {
    this.organization.pipe(take(1)).subscribe((it) => it?.mapConfig.initialLayerId && this.routes.gotoDetail(it.mapConfig.initialLayerId));
  }

  /**
   * Acts once, with the latest place, or with the first one if it is still loading. The layer
   * comes from the place and not from the URL: a link to ground with a flight to a feature on
   * upper shows upper, and a step from there has to start on upper.
   */
  private withPlace(act: (orgMapLayerId: OrgMapLayerId, route: MapRoute) => unknown): void {
    combineLatest([this.place, this.route])
      .pipe(take(1))
      .subscribe(([{ orgMapLayerId }, route]) => act(orgMapLayerId, route));
  }

  /**
   * Changing the mode while the position is already followed needs no new permission. If the
   * permission is refused, the mode stays as it is.
   */
  private async track(mode: MapTrackingMode): Promise<void> {
    // Without a question, during the press: iPhones tell only then where they point.
    const mayTrack = isTracked(this.state.value.tracking) || !this.permissions.isNeeded;
    if (mayTrack || (await this.permissions.maybeRequestPermission())) this.state.update({ tracking: mode });
  }

  /**
   * Looks up the mode that follows the current one. Tracking that is off stays off, and a mode
   * without an entry in the table is kept.
   */
  private changeTracking(change: typeof displaced): void {
    const { tracking } = this.state.value;
    if (tracking && change[tracking]) this.state.update({ tracking: change[tracking] });
  }

  /**
   * Tells the user why, sets the mode back, and returns an undefined position, so that the last
   * known one disappears from the map.
   */
  private stopTracking(error: unknown): Observable<undefined> {
    const isRefused = error instanceof GeoLocationError && error.isRefused;
    void this.errors.showErrorPopup(isRefused ? refused : notFound, noPosition);
    this.state.update({ tracking: undefined });
    return of(undefined);
  }
}

/** The floors of the layer's building, the highest first. One floor alone gives no choice. */
function floorsOf({ floor, orgMapLayerId }: MapLayerModel, layers: readonly MapLayerModel[]): readonly FloorView[] {
  // Floors belong together if they share multiFloorId. Orders of 0, 2 and 1 come out as 2, 1 and
  // 0. Sorting is done on the new list, so the repository's array keeps its order.
  const floors = layers
    .flatMap((it) => (it.floor && it.floor.multiFloorId === floor?.multiFloorId ? { ...it.floor, title: it.name } : []))
    .sort((a, b) => b.order - a.order);
  return floors.length > 1
    ? floors.map((it) => ({ orgMapLayerId: it.orgMapLayerId, name: it.name, title: it.title, isShown: it.orgMapLayerId === orgMapLayerId }))
    : [];
}

/**
 * Features with exhibitors are left to the search. The label is the feature's name, or else its
 * rooms, such as "A1, A2", or else its hall; a feature with none of these is left out, as its
 * entry could not be read.
 */
function placesOf(features: readonly MapFeatureData[]): MapPageView['places'] {
  return features
    .filter((it) => isClickable(it) && !it.feature.vendors.length)
    .map((it) => ({ label: it.feature.name || it.rooms.map(({ name }) => name).join(', ') || it.feature.hall, event: clickEvent(it) }))
    .filter(({ label }) => label)
    .sort((a, b) => a.label.localeCompare(b.label));
}

/**
 * STD_FRAME is a mode too, but it does not need the position.
 */
const isTracked = (mode?: MapTrackingMode) => !!mode && mode !== 'STD_FRAME';

/**
 * EPSG:3857 is the Web Mercator projection, in which a latitude and longitude have a fixed place;
 * other layers are plain drawings to this page.
 */
const isGeographic = ({ coordinateSystem }: MapLayerModel) => coordinateSystem === MapCoordinateSystem.EPSG_3857;

/**
 * Puts the logo in the middle of the layer: bounds of 0 to 100 and 0 to 50 give 50 and 25.
 */
function orgLogo(layer: MapLayerModel | undefined, organization: OrganizationModel | undefined): MapData['orgLogo'] {
  if (!layer || !organization || !isGeographic(layer)) return undefined;
  const { xBound, yBound } = layer;
  const center = { x: (xBound.min + xBound.max) / 2, y: (yBound.min + yBound.max) / 2 };
  return { logo: organization.logo, name: organization.name, center };
}

export const placesLabel = $localize`:@@map_lib.places:Places on this map`;

const noPosition = $localize`:@@map_lib.position.title:Your position cannot be shown`;
const refused = $localize`:@@map_lib.position.refused:This device does not tell the app where you are. You can allow it in the settings of your browser.`;
const notFound = $localize`:@@map_lib.position.not_found:Your device could not find out where you are. Please try again in a moment.`;

const noBooth = $localize`:@@map_lib.no_booth:The place of this exhibitor could not be loaded. Please try again.`;
const brokenLink = $localize`:@@map_lib.broken_link:This link cannot be opened.`;

/** A URL that somebody has mistyped still shows its layer. */
function readOptions(text: string, orgId: string): MapRouteQueryParam {
  // Runs inside the route stream, where an error that is thrown would end the stream, and the page
  // would no longer follow its URL.
  try {
    return MapRouteQueryParam.fromQueryParam(text, orgId);
  } catch (error) {
    log.warn('cannot read the map part of the URL:', error);
    return MapRouteQueryParam.makeEmpty();
  }
}
