import { inject, Injectable } from '@angular/core';
import { ChatBlurbId } from '@core/ids/chat-id';
import type { BlurbModel, ImageBlurb } from '@repositories/chat/blurb-model';
import { BlurbType } from '@repositories/chat/blurb-type';
import { BlurbService } from '@repositories/chat/blurb.service';
import { SignedUrlService } from '@repositories/file/signed-url.service';
import { ImageViewerService } from '@ui-kit/image-viewer/image-viewer.service';
import type { ViewerItem } from '@ui-kit/image-viewer/viewer-item';
import { BehaviorSubject, combineLatest, firstValueFrom, map } from 'rxjs';

/** Older pictures are loaded when only so many are left. */
const AHEAD = 5;

/** Shows the pictures of a chat full screen, in the order of the chat. */
@Injectable({ providedIn: 'root' })
export class ChatGalleryService {
  private readonly blurbs = inject(BlurbService);
  private readonly signedUrls = inject(SignedUrlService);
  private readonly viewer = inject(ImageViewerService);

  async open({ chatId, blurbId }: ChatBlurbId): Promise<void> {
    const items = new Map<string, ViewerItem>();
    const itemOf = (id: string, image?: ImageBlurb) => {
      const item = items.get(id) ?? this.viewerItem(ChatBlurbId.make(chatId, id), image);
      items.set(id, item);
      return item;
    };
    // It was clicked among all messages or among the pictures, or it was found by a search and is in neither list yet.
    const lists = await Promise.all([undefined, BlurbType.IMAGE].map((it) => firstValueFrom(this.blurbs.blurbs(chatId, it))));
    const clicked = lists.flatMap(({ array }) => imagesOf(array)).find((it) => it.blurbId === blurbId);
    const start = itemOf(blurbId, clicked);

    const viewed = new BehaviorSubject(start);
    let isReached = false;
    const images = combineLatest([this.blurbs.blurbs(chatId, BlurbType.IMAGE), viewed]).pipe(
      map(([{ array, status }, current]) => {
        const loaded = imagesOf(array).map((it) => itemOf(it.blurbId, it));
        if (status === 'PARTIAL' && !loaded.slice(0, -AHEAD).includes(current)) this.blurbs.listMore(chatId, BlurbType.IMAGE);
        // Until the pages reach down to the picture that was clicked, it stands alone.
        isReached ||= loaded.includes(start) || status === 'COMPLETE';
        return isReached ? loaded.reverse() : [start];
      }),
    );
    this.viewer.showImages(start, images, (image) => image && viewed.next(image));
  }

  private viewerItem(chatBlurbId: ChatBlurbId, image?: ImageBlurb): ViewerItem {
    return {
      url: async () => (await this.signedUrls.fresh(chatBlurbId)).url,
      title: image?.caption,
      photo: { chatBlurbId, isOriginal: image?.isOriginal, isDownloadable: true },
    };
  }
}

function imagesOf(blurbs: readonly BlurbModel[]): readonly ImageBlurb[] {
  return blurbs.filter((it) => it.blurbType === BlurbType.IMAGE);
}
