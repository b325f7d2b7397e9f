import type { PostProjection } from '@repositories/post/post.service';

export type PostSortBy = 'NEWEST_FIRST' | 'ACTIVITY' | 'POPULARITY';

/** In the order of the menu. */
export const postOrders: readonly { readonly sortBy: PostSortBy; readonly label: string }[] = [
  { sortBy: 'NEWEST_FIRST', label: $localize`:@@newest_first:Newest first` },
  { sortBy: 'ACTIVITY', label: $localize`:@@activity:Activity` },
  { sortBy: 'POPULARITY', label: $localize`:@@popularity:Popularity` },
];

const ranks: Readonly<Record<PostSortBy, (post: PostProjection) => number>> = {
  NEWEST_FIRST: ({ ctime }) => ctime.getTime(),
  /** A comment changes its post. */
  ACTIVITY: ({ mtime }) => mtime.getTime(),
  POPULARITY: ({ newsCount }) => newsCount,
};

/** Takes the newest first, and keeps that order for equal posts. */
export function sortPosts<T extends PostProjection>(posts: readonly T[], sortBy: PostSortBy): readonly T[] {
  const rank = ranks[sortBy];
  return [...posts].sort((a, b) => rank(b) - rank(a));
}
