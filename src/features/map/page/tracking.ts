import type { MapTrackingMode } from '../map-data';

/** The button that shows the user's position, and then leads to the next way to follow it. */
export interface TrackingButton {
  readonly next: MapTrackingMode;
  /** What a press does. */
  readonly label: string;
  readonly icon: string;
  /** The camera follows the user. */
  readonly isFollowing: boolean;
}

export interface Tracking {
  readonly mode?: MapTrackingMode;
  readonly hasSelection: boolean;
  /** The device knows where it points. */
  readonly hasHeading: boolean;
}

export function trackingButton({ mode = 'STD_FRAME', hasSelection, hasHeading }: Tracking): TrackingButton {
  const button = { icon: icons[mode], isFollowing: mode in displaced };
  switch (mode) {
    case 'STD_FRAME':
      return { ...button, next: hasSelection ? 'ROUTE' : 'CENTERED', label: show };
    case 'DISPLACED':
      return { ...button, next: 'CENTERED', label: show };
    case 'ROUTE_DISPLACED':
      return { ...button, next: 'ROUTE', label: show };
    case 'ROUTE':
      return { ...button, next: 'CENTERED', label: center };
    case 'CENTERED':
      return hasHeading ? { ...button, next: 'COMPASS', label: turn } : { ...button, next: 'STD_FRAME', label: hide };
    case 'COMPASS':
      return { ...button, next: 'STD_FRAME', label: hide };
  }
}

type Change = Readonly<Partial<Record<MapTrackingMode, MapTrackingMode>>>;

/** After the user has moved the map. */
export const displaced: Change = { CENTERED: 'DISPLACED', COMPASS: 'DISPLACED', ROUTE: 'ROUTE_DISPLACED' };
/** When there is a way to show. */
export const withRoute: Change = { CENTERED: 'ROUTE', COMPASS: 'ROUTE', DISPLACED: 'ROUTE_DISPLACED' };
/** When nothing is selected any more. */
export const withoutRoute: Change = { ROUTE: 'CENTERED', ROUTE_DISPLACED: 'DISPLACED' };

const icons: Readonly<Record<MapTrackingMode, string>> = {
  STD_FRAME: 'kiv-location-access',
  CENTERED: 'kiv-map-paper-plane-infilled',
  COMPASS: 'kiv-map-orientation',
  ROUTE: 'kiv-map-route',
  DISPLACED: 'kiv-map-paper-plane-unfilled',
  ROUTE_DISPLACED: 'kiv-map-route-unfilled',
};

const show = $localize`:@@map_lib.position.show:Show my position`;
const center = $localize`:@@map_lib.position.center:Center the map on my position`;
const turn = $localize`:@@map_lib.position.turn:Turn the map with me`;
const hide = $localize`:@@map_lib.position.hide:Hide my position`;
