import type { EditPostDialogMode } from '@navigation/screens/news-lib-route.service';
import type { RouteParams } from '@navigation/states/route-state';

export interface PostFormParams {
  readonly orgId: string;
  /** Missing for a new post. */
  readonly postId?: string;
  /** What a new post begins with. */
  readonly mode?: EditPostDialogMode;
}

export function postFormParams({ orgId, postId, mode }: Partial<RouteParams>): PostFormParams {
  if (!orgId) throw new Error('a post needs an event');
  return { orgId, postId, mode: mode as EditPostDialogMode | undefined };
}

/** The heading of the form, and the button that saves. */
export function postFormTexts({ postId }: PostFormParams): { readonly title: string; readonly button: string } {
  return postId
    ? { title: $localize`:@@news_lib.create_post_header.update_post:Update Post`, button: $localize`:@@update:Update` }
    : { title: $localize`:@@news_lib.create_post_header.create_post:Create Post`, button: $localize`:@@post:Post` };
}
