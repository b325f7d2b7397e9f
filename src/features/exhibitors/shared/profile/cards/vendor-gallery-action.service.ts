import { inject, Injectable, linkedSignal, type Signal, signal } from '@angular/core';
import { merged } from '@core/forms/merge';
import { lookInTime } from '@core/requests/once';
import { type MediaGallery, withEdited } from '@repositories/media/media-gallery';
import { mediaChanges } from '@repositories/media/media-list';
import type { VendorUpdate } from '@repositories/vendor/vendor.api';
import { type VendorModel, VendorService } from '@repositories/vendor/vendor.service';
import { ErrorNotificationService } from '@ui-kit/error-notification/error-notification.service';
import { filter, firstValueFrom } from 'rxjs';
import type { VendorGalleryEvent } from '../vendor-display-view';

/** Saves the photos, videos and documents that an exhibitor's admins change on its page. */
@Injectable({ providedIn: 'root' })
export class VendorGalleryActionService {
  private readonly errors = inject(ErrorNotificationService);
  private readonly vendors = inject(VendorService);

  private readonly waiting = signal(0);
  private last: Promise<void> = Promise.resolve();

  /** Saves one change after the other: each holds the whole gallery, so it must know what the ones before it have saved. */
  handle(event: VendorGalleryEvent): Promise<void> {
    const save = () => this.save(event);
    this.waiting.update((count) => count + 1);
    this.last = this.last.then(save, save).finally(() => this.waiting.update((count) => count - 1));
    return this.last;
  }

  /** What an editor is given: what is stored, except while changes are being saved. The editor then drops those that were refused. */
  whileIdle<T extends object>(stored: () => T): Signal<T> {
    return linkedSignal<{ readonly isSaving: boolean; readonly stored: T }, T>({
      source: () => ({ isSaving: this.waiting() > 0, stored: stored() }),
      computation: ({ isSaving, stored }, previous) => (isSaving && previous ? previous.value : { ...stored }),
    });
  }

  private async save(event: VendorGalleryEvent): Promise<void> {
    const { orgVendorId } = event;
    const vendor = this.vendors.vendorModel(orgVendorId, true).pipe(filter((it): it is VendorModel => !!it?.isNormal()));
    // Others may have changed something else since the editor was given its media.
    const before = await firstValueFrom(vendor);
    await firstValueFrom(lookInTime(before.readAgain()));
    const changes = changesOf(event, before, await firstValueFrom(vendor));
    await this.errors.follow(this.vendors.update(orgVendorId, changes));
  }
}

function changesOf(event: VendorGalleryEvent, before: VendorModel, now: VendorModel): VendorUpdate {
  if (event.type === 'PORTFOLIO_EDIT') return { portfolio: mediaChanges(merged(event.portfolio, before.portfolio, now.portfolio)) };
  const edited = withEdited(before.gallery, event.gallery, event.type === 'PHOTO' ? 'IMAGE' : 'VIDEO');
  return { gallery: mediaChanges(videosFirst(merged(edited, before.gallery, now.gallery))) };
}

/** A gallery's first item can be featured if it is a video. */
function videosFirst(gallery: MediaGallery): MediaGallery {
  const isVideo = ({ kind }: MediaGallery['items'][number]) => kind === 'VIDEO';
  return { ...gallery, items: [...gallery.items.filter(isVideo), ...gallery.items.filter((it) => !isVideo(it))] };
}
