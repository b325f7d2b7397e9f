import type { ValidatorFn } from '@angular/forms';
import { type Fields, RecordForm } from '@core/forms/record-form';
import { isPlayerAddress, playerAddress } from '@core/links/web-address';
import { Locale } from '@core/locale/locale.api';
import { TranslatedText } from '@core/locale/translated-text.api';
import type { MediaGallery } from '@repositories/media/media-gallery';
import { mediaChanges } from '@repositories/media/media-list';
import type { NewPost } from '@repositories/post/post.api';
import { newPostGallery, type PostSource } from '@repositories/post/post.service';

/** What the form reads; `isNew` is set only for a new post. */
export type PostContent = Pick<PostSource, 'nameSource' | 'descriptionSource' | 'video' | 'gallery' | 'pushMessage' | 'isChatEnabled'> & {
  readonly isNew?: true;
};
export type PostChanges = Partial<NewPost>;

export function newPost(orgId: string): PostContent {
  const none = TranslatedText.makeEmpty();
  return {
    ...{ nameSource: none, descriptionSource: none, video: undefined, gallery: newPostGallery(orgId) },
    ...{ pushMessage: false, isChatEnabled: true, isNew: true },
  };
}

export function creationOf(fields: PostChanges): NewPost {
  return { name: {}, description: {}, video: {}, gallery: [], isChatEnabled: true, pushMessage: false, ...fields };
}

const check =
  (isValid: (value: never) => boolean): ValidatorFn =>
  ({ value }) =>
    value === null || isValid(value as never) ? null : { invalid: true };

/** What the author of a post edits. `locale` is the language of the user, under which the address of a first video is sent. */
export function postFields(locale: Locale) {
  return {
    title: {
      validators: [check((title: TranslatedText) => !title.trim().isEmpty())],
      read: ({ nameSource }) => nameSource,
      send: (title: TranslatedText) => ({ name: title.trim().toJson() }),
    },
    /** Markdown. */
    description: {
      read: ({ descriptionSource }) => descriptionSource,
      send: (description: TranslatedText) => ({ description: description.trim().toJson() }),
    },
    /** As typed. */
    video: {
      validators: [isPlayerAddress],
      read: ({ video }) => video?.url ?? '',
      send: (to: string, _, from: string, { video }) => ({
        video: withAddress(video?.urlSource ?? TranslatedText.makeEmpty(), from, to, locale).toJson(),
      }),
    },
    gallery: {
      read: ({ gallery }) => gallery,
      send: (gallery: MediaGallery) => ({ gallery: mediaChanges(gallery) }),
    },
    pushMessage: {
      isShown: (_, { isNew }) => !!isNew,
      read: ({ pushMessage }) => pushMessage,
      send: (pushMessage: boolean) => ({ pushMessage }),
    },
    disableComments: {
      read: ({ isChatEnabled }) => !isChatEnabled,
      send: (disableComments: boolean) => ({ isChatEnabled: !disableComments }),
    },
  } satisfies Fields<PostContent, PostChanges>;
}

export class PostForm extends RecordForm<PostContent, PostChanges, ReturnType<typeof postFields>> {}

/** The new address takes the place of the old one in all languages that have it. */
function withAddress(videos: TranslatedText, from: string, to: string, locale: Locale): TranslatedText {
  const address = playerAddress(to) ?? '';
  const replaced = Locale.values.filter((it) => from && videos.getText(it) === from);
  return (replaced.length ? replaced : [locale]).reduce((text, it) => text.withText(it, address), videos);
}
