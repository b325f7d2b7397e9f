import type { TranslatedTextJson } from '@core/locale/translated-text.api';
import { call } from '@core/requests/call';
import { entityApi } from '@core/store/entity.api';
import type { MediaGalleryJson } from '../media/media-gallery';
import type { MediaChangeJson } from '../media/media-list';
import type { EmbeddedVideoJson } from '../media/video';

/** What a gallery of a post may hold. */
export const postGalleryConfig: MediaGalleryJson['config'] = { maxCount: 10, imageLimit: 10, teaser: false };

/** A post of an event's news. Lists bring the fields up to `newsCount`. */
export interface PostJson {
  readonly postId: string;
  readonly mtime: number;
  readonly ctime: number;
  /** The profile of the author. */
  readonly creator: string;
  readonly name?: string;
  /** The number of comments. */
  readonly newsCount: number;
  /** HTML. */
  readonly description?: string;
  /** The text's beginning, without markup. */
  readonly preview?: string;
  readonly gallery?: MediaGalleryJson | null;
  readonly video?: EmbeddedVideoJson | null;
  /** Comments are open; true when absent. */
  readonly isChatEnabled?: boolean;
  /** The participants were sent a push message. */
  readonly pushMessage?: boolean;
  /** For those who may edit the post. */
  readonly nameSource?: TranslatedTextJson;
  /** Markdown. */
  readonly descriptionSource?: TranslatedTextJson;
}

export interface PostFields {
  readonly name: TranslatedTextJson;
  /** Markdown. */
  readonly description: TranslatedTextJson;
  /** The address of a video to embed, by language; empty texts for none. */
  readonly video: TranslatedTextJson;
  readonly gallery: readonly MediaChangeJson[];
  readonly isChatEnabled: boolean;
}

export interface NewPost extends PostFields {
  /** Tells the event's participants of the post. */
  readonly pushMessage: boolean;
}

interface ListRequest {
  readonly orgId: string;
  readonly limit: number;
  /** Empty for the first page. */
  readonly cursor: string;
}

const posts = entityApi<PostJson, PostFields, NewPost>()({
  path: '/api/v1/post',
  reason: 'Post',
  id: 'postId',
  byId: 'postById',
  one: 'post',
  many: 'posts',
});

export const postApi = {
  ...posts,
  list: call<ListRequest, { readonly posts: readonly PostJson[]; readonly cursor?: string; readonly more: boolean }>()({
    url: '/api/v1/post/list',
    log: 'List posts',
    reasonEnum: posts.list.reasonEnum,
    payload: ['posts'],
  }),
};
