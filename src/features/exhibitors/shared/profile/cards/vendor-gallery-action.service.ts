import { inject, Injectable, Injector, runInInjectionContext, signal } from '@angular/core';
import { takeUntilDestroyed, toSignal } from '@angular/core/rxjs-interop';
import { RecordForm } from '@core/forms/record-form';
import type { OrgVendorId } from '@core/ids/org-ids';
import { SavedAtOnce } from '@core/view-model/saved-at-once';
import { type MediaGallery, type Portfolio, withEdited } from '@repositories/media/media-gallery';
import { mediaChanges } from '@repositories/media/media-list';
import type { VendorUpdate } from '@repositories/vendor/vendor.api';
import { type VendorModel, VendorService } from '@repositories/vendor/vendor.service';
import { formRefusal } from '@ui-kit/error-notification/form-refusal';
import { combineLatest, map, of } from 'rxjs';
import type { VendorGalleryEvent } from '../vendor-display-view';

const fields = {
  gallery: {
    read: ({ gallery }: VendorModel) => gallery,
    send: (gallery: MediaGallery): VendorUpdate => ({ gallery: mediaChanges(videosFirst(gallery)) }),
  },
  portfolio: {
    read: ({ portfolio }: VendorModel) => portfolio,
    send: (portfolio: Portfolio): VendorUpdate => ({ portfolio: mediaChanges(portfolio) }),
  },
};

/** Saves the photos, videos and documents that an exhibitor's admins change on its page. Each page provides it, together with its view model. */
@Injectable()
export class VendorGalleryActionService {
  private readonly injector = inject(Injector);
  private readonly edited = signal<ReadonlyMap<OrgVendorId, VendorMedia>>(new Map());

  /** Undefined while nobody has changed anything here. */
  of(orgVendorId: OrgVendorId): VendorMedia | undefined {
    return this.edited().get(orgVendorId);
  }

  handle(event: VendorGalleryEvent): void {
    const { orgVendorId } = event;
    const media = this.of(orgVendorId) ?? runInInjectionContext(this.injector, () => new VendorMedia(orgVendorId));
    this.edited.update((edited) => new Map(edited).set(orgVendorId, media));
    media.change(event);
  }
}

/** What an exhibitor has, with what its admin has changed. That stays until it is saved. */
export class VendorMedia {
  private readonly vendors = inject(VendorService);
  private readonly form = new RecordForm<VendorModel, VendorUpdate, typeof fields>(fields);

  readonly lists = toSignal(this.form.edits, { requireSync: true });
  /** Each change holds the whole gallery, so it must know what the ones before it have saved. */
  readonly saving = new SavedAtOnce<object>(
    () => this.form.save((changes) => (Object.keys(changes).length ? this.vendors.update(this.orgVendorId, changes) : of(undefined))),
    { refused: formRefusal() },
  );

  constructor(private readonly orgVendorId: OrgVendorId) {
    // As the page shows it, which reads them.
    combineLatest([this.vendors.vendorModel(orgVendorId, false), this.vendors.vendorSource(orgVendorId, false)])
      .pipe(
        map(([vendor, source]) => (source?.isNormal() ? source : vendor)),
        takeUntilDestroyed(),
      )
      .subscribe((vendor) => vendor?.isNormal() && this.form.follow(vendor));
  }

  change(event: VendorGalleryEvent): void {
    const change =
      event.type === 'PORTFOLIO_EDIT'
        ? { portfolio: event.portfolio }
        : { gallery: withEdited(this.form.values.gallery, event.gallery, event.type === 'PHOTO' ? 'IMAGE' : 'VIDEO') };
    this.form.group.patchValue(change);
    this.saving.save(change);
  }
}

/** A gallery's first item can be featured if it is a video. */
function videosFirst(gallery: MediaGallery): MediaGallery {
  const isVideo = ({ kind }: MediaGallery['items'][number]) => kind === 'VIDEO';
  return { ...gallery, items: [...gallery.items.filter(isVideo), ...gallery.items.filter((it) => !isVideo(it))] };
}
