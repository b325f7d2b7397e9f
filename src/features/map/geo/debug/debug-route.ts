import { log } from '@core/log/logger';
import type { GeoJSONSource, Map as LibraryMap } from 'maplibre-gl';
import { RoutingGraph, type RoutingVertex } from './routing-graph';
import { sampleGraph } from './sample-graph';

const ROUTE_MS = 3_000;
const SOURCE = 'mivora-debug';

/** Draws the shortest way between two random places, and another one every 3 seconds, until the map is gone. */
export function showDebugRoutes(map: LibraryMap): void {
  const graph = RoutingGraph.fromJson(sampleGraph);
  const randomVertex = () => graph.vertices[Math.floor(Math.random() * graph.vertices.length)]!;
  map.addSource(SOURCE, { type: 'geojson', data: lineOf([]) });
  map.addLayer({ id: SOURCE, type: 'line', source: SOURCE, paint: { 'line-color': '#d81b60', 'line-width': 5 } });
  const timer = setInterval(() => {
    const route = graph.route(randomVertex(), randomVertex());
    log.debug('route:', route?.length ?? 'none');
    void map.getSource<GeoJSONSource>(SOURCE)?.setData(lineOf(route ?? []));
  }, ROUTE_MS);
  map.once('remove', () => clearInterval(timer));
}

function lineOf(route: readonly RoutingVertex[]) {
  const coordinates = route.map(({ lon, lat }) => [lon, lat]);
  return { type: 'Feature' as const, properties: {}, geometry: { type: 'LineString' as const, coordinates } };
}
