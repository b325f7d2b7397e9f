import type { BuilderFunction, RawParams, StateObject, UrlMatcher } from '@uirouter/angular';

/**
 * Lets a state whose URL ends with "?query" take any query, and not only one with that name: its parameter `query` is everything behind
 * the "?". In the ticket shop, the names are those of tickets.
 */
export function takesAnyQuery(state: StateObject, build?: BuilderFunction): UrlMatcher | null {
  const url: UrlMatcher | null = build!(state);
  if (!url || !state.self.url?.endsWith('?query')) return url;
  const { exec, format } = url;
  return Object.assign(url, {
    exec(path: string, search: RawParams = {}, ...rest: [string?, unknown?]) {
      const query = Object.entries(search).map(([name, value]) => `${name}=${value}`);
      return exec.call(url, path, { query: encodeURIComponent(query.join('&')) }, ...rest);
    },
    format: (values?: RawParams) =>
      format.call(url, values)?.replace(/\?query=(.*)/, (_, query) => `?${decodeURIComponent(query)}`) ?? null,
  });
}
