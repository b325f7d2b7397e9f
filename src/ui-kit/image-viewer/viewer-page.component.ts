import { ChangeDetectionStrategy, Component, computed, ElementRef, input, resource, signal, viewChild } from '@angular/core';
import { MatProgressSpinner } from '@angular/material/progress-spinner';
import { log } from '@core/log/logger';
import { PinchTransform, Size } from './pinch-zoom-model';
import { ViewerItem } from './viewer-item';

/** One picture of the image viewer, as large as the screen allows; or an audio file. */
@Component({
  selector: 'mv-viewer-page',
  imports: [MatProgressSpinner],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './viewer-page.component.html',
  styleUrl: './viewer-page.component.scss',
})
export class ViewerPageComponent {
  readonly item = input.required<ViewerItem>();
  /** Its neighbours are loaded in advance. */
  readonly isCurrent = input.required<boolean>();
  readonly transform = input<PinchTransform>();

  private readonly picture = viewChild<ElementRef<HTMLElement>>('picture');

  private readonly address = resource({
    params: () => this.item().url,
    loader: async ({ params: url }) => {
      return typeof url === 'string' ? url : url();
    },
  });
  protected readonly url = computed(() => (this.address.hasValue() ? this.address.value() : undefined));
  protected readonly isLoaded = signal(false);
  protected readonly isBroken = signal(false);
  protected readonly hasFailed = computed(() => this.isBroken() || !!this.address.error());
  protected readonly css = computed(() => {
    const transform = this.transform();
    return transform && `translate(${transform.dx}px, ${transform.dy}px) scale(${transform.scale})`;
  });

  /** Of the picture before it is zoomed. Undefined if there is none to see. */
  size(): Size | undefined {
    const picture = this.picture()?.nativeElement;
    return picture && this.isLoaded() ? { width: picture.offsetWidth, height: picture.offsetHeight } : undefined;
  }

  protected fail(): void {
    log.warn('cannot load a picture or audio file');
    this.isBroken.set(true);
  }
}
