/*
 * Checks the route search on one small graph: the same way in both directions, the costs, an
 * island and an empty graph.
 */
import { RoutingGraph, shortestPaths } from './routing-graph';

// 0 and 3 are joined directly, but the way over 1 and 2 is shorter. 4 is an island.
const graph = RoutingGraph.fromJson({
  vertices: [[0, 0], [1, 0], [2, 0], [3, 0], [9, 9]], // prettier-ignore
  edges: [
    { vertices: [0, 3], cost: 10 },
    { vertices: [1, 0], cost: 2 },
    { vertices: [1, 2], cost: 3 },
    { vertices: [3, 2], cost: 4 },
  ],
});
/**
 * Vertices are told apart by identity, so equal copies of these objects would not be found.
 */
const [a, b, c, d, island] = graph.vertices as [never, never, never, never, never];

it('finds the shortest way, in both directions', () => {
  expect(graph.route(a, d)).toEqual([a, b, c, d]);
  expect(graph.route(d, a)).toEqual([d, c, b, a]);
  expect(graph.route(a, a)).toEqual([a]);
  // In the order of the vertices: 2, 2 + 3 = 5, 5 + 4 = 9, which beats the direct 10.
  expect([...shortestPaths(a, graph).dist.values()]).toEqual([0, 2, 5, 9, Infinity]);
});

it('finds no way to where none leads', () => expect(graph.route(a, island)).toBeUndefined());

it('refuses a graph without vertices', () =>
  expect(() => RoutingGraph.fromJson({ vertices: [], edges: [] })).toThrow('must have at least one vertex'));
