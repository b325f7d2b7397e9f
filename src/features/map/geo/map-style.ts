import type { LayerSpecification, StyleSpecification } from 'maplibre-gl';
import type { PolygonLook, SymbolLook } from './geo-features';

/** Where the map's look comes from. */
export interface StyleAddress {
  /** Empty for a plain background. */
  readonly url: string;
  readonly token: string;
}

export const plainStyle: StyleSpecification = {
  version: 8,
  sources: {},
  layers: [{ id: 'land', type: 'background', paint: { 'background-color': '#f3f0ea' } }],
};

/** The URL to request for a part of the map. Only the style's own server gets the token. */
export function withToken(address: string, { url, token }: StyleAddress): string {
  if (!token) return address;
  const [requested, style] = [new URL(address, document.baseURI), new URL(url, document.baseURI)];
  if (requested.origin !== style.origin) return address;
  requested.searchParams.set('access_token', token);
  return requested.href;
}

/** The sources of our features. Hosted styles have ids of their own. */
export const POLYGONS = 'mivora-polygons';
export const SYMBOLS = 'mivora-symbols';
/** The symbols of what is selected or below the pointer are also here, to be drawn over the others. */
export const MARKED_SYMBOLS = 'mivora-marked-symbols';

/** How a feature stands at the moment. It changes without new data for the source. */
export interface FeatureState {
  readonly isActive: boolean;
  readonly isHover: boolean;
}

const look = (key: keyof PolygonLook | keyof SymbolLook | 'symbolSortKey') => ['get', key] as const;
const isIn = (state: keyof FeatureState) => ['boolean', ['feature-state', state], false] as const;

/** The layers that draw the features. Of names that collide, the one in the later layer shows. */
export function featureLayers(activeColor: string): readonly LayerSpecification[] {
  return [
    {
      id: 'mivora-fills',
      type: 'fill',
      source: POLYGONS,
      paint: { 'fill-color': ['case', isIn('isHover'), look('hoverColor'), look('fillColor')] },
    },
    {
      id: 'mivora-outlines',
      type: 'line',
      source: POLYGONS,
      layout: { 'line-join': 'round' },
      paint: {
        'line-color': ['case', isIn('isActive'), activeColor, look('outlineColor')],
        'line-width': ['case', isIn('isActive'), 4, isIn('isHover'), 3, 1.5],
      },
    },
    symbolLayer(SYMBOLS),
    symbolLayer(MARKED_SYMBOLS, { 'symbol-sort-key': look('symbolSortKey') }),
  ] as unknown as readonly LayerSpecification[]; // the library's type of an expression accepts only literal arrays
}

export const featureLayerIds = featureLayers('').map(({ id }) => id);

function symbolLayer(source: string, order = {}) {
  const isIcon = ['!=', look('kind'), 'LABEL'];
  return {
    id: source,
    type: 'symbol',
    source,
    layout: {
      ...order,
      'icon-image': look('icon'),
      'icon-allow-overlap': true,
      'text-field': look('label'),
      'text-font': ['Semibold', 'Figtree Variable'], // the library reads the weight from the first name
      'text-size': ['interpolate', ['linear'], ['zoom'], 15, 11, 19, 15],
      'text-anchor': ['case', isIcon, 'top', 'center'],
      'text-offset': ['match', look('kind'), 'SYMBOL', ['literal', [0, 1.3]], 'LOGO', ['literal', [0, 2]], ['literal', [0, 0]]],
      'text-optional': true,
      'text-max-width': ['case', isIcon, 8, 6],
    },
    paint: { 'text-color': look('labelColor'), 'text-halo-color': look('haloColor'), 'text-halo-width': 1.5 },
  };
}
