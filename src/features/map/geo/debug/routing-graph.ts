export interface RoutingVertex {
  readonly lon: number;
  readonly lat: number;
}

/** It leads both ways. */
export interface RoutingEdge {
  readonly p: RoutingVertex;
  readonly q: RoutingVertex;
  readonly cost: number;
}

export interface RoutingGraphJson {
  /** Longitudes and latitudes. */
  readonly vertices: readonly (readonly [number, number])[];
  /** `vertices` are two indexes in that list. */
  readonly edges: readonly { readonly vertices: readonly [number, number]; readonly cost: number }[];
}

/** Places and the ways between them. */
export class RoutingGraph {
  static fromJson({ vertices, edges }: RoutingGraphJson): RoutingGraph {
    const places = vertices.map(([lon, lat]) => ({ lon, lat }));
    return new RoutingGraph(
      places,
      edges.map(({ vertices: [p, q], cost }) => ({ p: places[p]!, q: places[q]!, cost })),
    );
  }

  constructor(
    readonly vertices: readonly RoutingVertex[],
    readonly edges: readonly RoutingEdge[],
  ) {
    if (!vertices.length) throw new Error('must have at least one vertex');
  }

  /** The vertices on the shortest way, with both ends; undefined if there is none. */
  route(start: RoutingVertex, stop: RoutingVertex): readonly RoutingVertex[] | undefined {
    const { prev, dist } = shortestPaths(start, this);
    if (dist.get(stop) === Infinity) return undefined;
    const route = [stop];
    for (let at = prev.get(stop); at; at = prev.get(at)) route.unshift(at);
    return route;
  }

  neighborsWithCost(vertex: RoutingVertex): readonly (readonly [RoutingVertex, number])[] {
    return this.edges.flatMap(({ p, q, cost }) => [
      ...(p === vertex ? [[q, cost] as const] : []),
      ...(q === vertex ? [[p, cost] as const] : []),
    ]);
  }
}

/**
 * Dijkstra's algorithm: how far each vertex is from the source (infinitely, if no way leads there), and the vertex before it on the
 * shortest way.
 */
export function shortestPaths(source: RoutingVertex, graph: RoutingGraph) {
  const prev = new Map<RoutingVertex, RoutingVertex>();
  const dist = new Map(graph.vertices.map((it) => [it, it === source ? 0 : Infinity]));
  const far = (it: RoutingVertex) => dist.get(it) ?? Infinity;
  const unvisited = new Set(graph.vertices);
  while (unvisited.size) {
    const nearest = [...unvisited].reduce((best, it) => (far(it) < far(best) ? it : best));
    unvisited.delete(nearest);
    for (const [neighbor, cost] of graph.neighborsWithCost(nearest)) {
      if (!unvisited.has(neighbor) || far(nearest) + cost >= far(neighbor)) continue;
      dist.set(neighbor, far(nearest) + cost);
      prev.set(neighbor, nearest);
    }
  }
  return { prev, dist };
}
