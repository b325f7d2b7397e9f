/*
 * Shows one item as a button and turns a click into a single action for the parent. In pick mode
 * the click itself is the action; otherwise the item's state decides what the menu offers, and the
 * user's choice is passed on. The item changes nothing itself.
 */
import { ChangeDetectionStrategy, Component, computed, DestroyRef, inject, input, output } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { MatIcon } from '@angular/material/icon';
import { isShown, type MediaItem } from '@repositories/media/media-list';
import { mediaLabel } from '../media/media-label';
import { MediaTileComponent } from '../media/media-tile.component';
import { type ItemAction, ItemMenuService } from './item-menu.service';

/** An item of an edited gallery. A click opens its menu, or picks it. */
@Component({
  selector: 'kiv-media-gallery-display-lib-gallery-controls',
  imports: [MatIcon, MediaTileComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <button type="button" [attr.aria-label]="label()" [attr.aria-haspopup]="isPick() ? null : 'menu'" (click)="press($event)">
      <mv-media-tile [item]="item()" />
      @if (!isPick()) {
        <span class="more"><mat-icon svgIcon="kiv-more-vert" /></span>
      }
    </button>
  `,
  styleUrl: './gallery-item.component.scss',
  host: { '[class.is-pick]': 'isPick()' },
})
export class GalleryItemComponent {
  private readonly menus = inject(ItemMenuService);
  private readonly destroyRef = inject(DestroyRef);

  readonly item = input.required<MediaItem>();
  /** The place in the gallery, from 0. */
  readonly index = input.required<number>();
  readonly isLast = input.required<boolean>();
  readonly isPick = input(false);
  readonly action = output<ItemAction | 'PICK'>();

  protected readonly label = computed(() => mediaLabel(this.item(), this.index()));

  protected press({ currentTarget }: Event): void {
    if (this.isPick()) return this.action.emit('PICK');
    const item = this.item();
    // An item that is not shown can still be viewed if it has a url, unless it is a video: an
    // image with a url passes, a video with one does not.
    const canView = isShown(item) || (item.kind !== 'VIDEO' && !!item.url);
    const canDownload = item.state === 'KEEP' && item.kind !== 'EMBED' && !!(item.fileId || item.url);
    // The item can be destroyed while its menu is open, and an output must not emit after that.
    // `destroyRef` is passed along because a click handler runs outside the injection context.
    this.menus
      .open(currentTarget, this.label(), { canView, canDownload, isFirst: !this.index(), isLast: this.isLast() }, 'GALLERY')
      .pipe(takeUntilDestroyed(this.destroyRef))
      .subscribe((action) => this.action.emit(action));
  }
}
