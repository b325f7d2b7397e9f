/*
 * Declares the fields of the form for info pages, with the record they read and the request that
 * creates a page. Each `read` takes its value from a `PageRecord`, which joins the page with its
 * event and tabs, and each `send` returns a part of `PageFields`. A new page passes through the
 * same reads, because `newPage` makes up its page; `pageCreation` then completes the parts to a
 * whole request. The page type chosen in the form decides which fields are shown.
 */
import type { FormValues } from '@core/forms/record-form';
import { isPlayerAddress, isWebAddress } from '@core/links/web-address';
import { TranslatedText } from '@core/locale/translated-text.api';
import { mediaGalleryConfig, portfolioConfig } from '@repositories/media/media-config';
import type { MediaGallery, Portfolio } from '@repositories/media/media-gallery';
import { mediaChanges } from '@repositories/media/media-list';
import { videoJson } from '@repositories/media/video-json';
import { PageType } from '@repositories/organization/menu-config';
import type { ValueOf } from '@repositories/json-fields';
import { pageSource, readPage } from '@repositories/page/read-page';
import type { PageFields } from '@repositories/page/page.api';
import { type CardFields, choice, optionsField, ownField, toggle, translatedField } from '../../card/settings-card';
import type { EventSource } from '../../frame/console-page';
import { pageTypes } from '../pages.table';

/** What the form reads. */
export interface PageRecord {
  /**
   * The menu supplies the tabs to choose from, `pageConfig` whether the event has documents and
   * how they are configured.
   */
  readonly event: Pick<EventSource, 'pageConfig' | 'pageMenuSource'>;
  readonly page: ValueOf<typeof readPage> & ValueOf<typeof pageSource>;
  /** Those that list the page. */
  readonly tabIds: readonly string[];
}

/** What a new page starts with. The backend says how many pictures it may have later. */
export function newPage(orgId: string): PageRecord['page'] {
  // It is spread last below, so it replaces any gallery that the two readers make of the empty
  // JSON.
  const gallery: MediaGallery = { config: mediaGalleryConfig({ maxCount: 10, imageLimit: 10 }, orgId), items: [] };
  return { ...readPage({}, orgId), ...pageSource({}, orgId), gallery };
}

/** What creates a page. Of fields that its type does not have, nothing is sent that was typed. */
export function pageCreation(fields: Partial<PageFields>): PageFields {
  // Later spreads win: a field that is passed replaces its default, and one left out keeps it, so
  // `{ title }` alone gives an INFO page without video. A key passed with the value undefined
  // would also replace the default. No field below sends `staff`, so it stays empty.
  return {
    ...{ title: {}, subtitle: {}, source: {}, iframeUrl: {}, isFullWidth: false, pageType: 'INFO', video: null },
    ...{ images: [], portfolio: [], admins: [], staff: [], isAdminShown: true },
    ...fields,
  };
}

/** A frame shows the page of another service, and has nothing else than a title. */
const isFrame = ({ pageType }: FormValues) => pageType === PageType.IFRAME;
/**
 * Any type but IFRAME counts, so a type that is added gets the description, images, video and
 * contacts unless it is excluded here.
 */
const isNoFrame = (values: FormValues) => !isFrame(values);

/** What organisers edit of an info page. The templates `images`, `documents` and `admins` are the form's. */
export const pageFields = {
  tabs: optionsField({
    heading: $localize`:@@org_admin.page_lib.page_form.subforms.classification:Classification`,
    label: $localize`:@@org_admin.page_lib.page_form.classification.page_items.label:List under tab headers`,
    choices: ({ event }) => event.pageMenuSource.menu.map(({ id, label }) => ({ value: id, label })),
    // As a set, the ids have no order or repeats. Since `send` returns nothing, a change of tabs
    // adds no key to the page's request and has to be saved by other means.
    read: ({ tabIds }) => new Set(tabIds),
    send: () => ({}), // they are the event's
  }),
  pageType: choice({
    label: $localize`:@@org_admin.page_lib.page_form.classification.page_type.label:Page type`,
    choices: pageTypes,
    hint: ({ pageType }) =>
      pageType === PageType.IMAGE
        ? $localize`:@@org_admin.page_lib.page_form.classification.page_type.image:The page shows its pictures whole, one below the other.`
        : '',
    read: ({ page }) => page.pageType,
    // The form holds a `PageType`, the request its JSON form, such as the 'INFO' in
    // `pageCreation`.
    send: (pageType) => ({ pageType: PageType.toJson(pageType) }),
  }),

  title: translatedField({
    heading: $localize`:@@org_admin.page_lib.page_form.subforms.content:Content`,
    label: $localize`:@@org_admin.page_lib.page_form.content.title.label:Title`,
    required: true,
    read: ({ page }) => page.titleSource,
    send: (title) => ({ title }),
  }),
  subtitle: translatedField({
    label: $localize`:@@org_admin.page_lib.page_form.content.subtitle.label:Subtitle`,
    read: ({ page }) => page.subtitleSource,
    send: (subtitle) => ({ subtitle }),
  }),
  iframeUrl: translatedField({
    label: $localize`:@@org_admin.page_lib.page_form.content.iframe_url.label:IFrame URL`,
    required: true,
    validators: [isWebAddress],
    isShown: isFrame,
    read: ({ page }) => page.iframeUrlSource,
    send: (iframeUrl) => ({ iframeUrl }),
  }),
  body: translatedField({
    label: $localize`:@@org_admin.page_lib.page_form.content.description.label:Description`,
    isLong: true,
    isMarkdown: true,
    isShown: isNoFrame,
    read: ({ page }) => page.bodySource,
    // The description is edited as `body`, but its JSON key is `source`.
    send: (source) => ({ source }),
  }),
  isFullWidth: toggle({
    label: $localize`:@@org_admin.page_lib.page_form.content.full_width.label:Give this page all available width for rendering itself. Otherwise limit the width to 1060 pixels.`,
    read: ({ page }) => page.isFullWidth,
    send: (isFullWidth) => ({ isFullWidth }),
  }),

  images: ownField({
    heading: $localize`:@@org_admin.page_lib.page_form.subforms.images:Images`,
    label: '',
    isShown: isNoFrame,
    // The value is an object around the gallery, and `send` unpacks the same shape.
    read: ({ page }) => ({ gallery: page.gallery }),
    send: ({ gallery }) => ({ images: mediaChanges(gallery) }),
  }),
  video: translatedField({
    heading: $localize`:@@org_admin.page_lib.page_form.subforms.video:Video`,
    label: $localize`:@@org_admin.page_lib.page_form.content.video.label:Video embed URL`,
    validators: [isPlayerAddress],
    isShown: isNoFrame,
    // A page without a video is read as an empty text, so the field has a text to edit in either
    // case.
    read: ({ page }) => page.video?.urlSource ?? TranslatedText.makeEmpty(),
    send: (urlSource) => ({ video: videoJson(urlSource) }),
  }),
  documents: ownField({
    heading: $localize`:@@org_admin.page_lib.page_form.subforms.documents:Documents`,
    label: '',
    // They can be removed also after the event no longer has them.
    isShown: (values, { event }) =>
      isNoFrame(values) &&
      (event.pageConfig.portfolio.isEnabled || !!(values['documents'] as { portfolio: Portfolio }).portfolio.items.length),
    // The documents come from the page and their configuration from the event, which is why
    // `config` follows the spread. The record has no id of the organization of its own; it is
    // taken from the gallery's configuration, where `newPage` puts it too. `isShown` above relies
    // on this shape when it counts the items.
    read: ({ event, page }) => ({
      portfolio: { ...page.portfolioSource, config: portfolioConfig(event.pageConfig.portfolio, page.gallery.config.orgId) },
    }),
    send: ({ portfolio }) => ({ portfolio: mediaChanges(portfolio) }),
  }),

  admins: ownField({
    heading: $localize`:@@org_admin.page_lib.page_form.subforms.administration:Administration`,
    label: '',
    isShown: isNoFrame,
    read: ({ page }) => page.admins,
    // The form has no switch for showing the contacts, so a change of them also makes them
    // visible.
    send: (admins) => ({ admins, isAdminShown: true }),
  }),
} satisfies CardFields<PageRecord, Partial<PageFields>>;
