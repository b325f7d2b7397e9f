import {
  afterNextRender,
  ChangeDetectionStrategy,
  Component,
  computed,
  ElementRef,
  inject,
  Injector,
  input,
  linkedSignal,
} from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { DeviceDetectService } from '@core/config/device-detect.service';
import { FormattedText } from '@core/values/formatted-text';
import { RenderedMarkdownComponent } from './rendered-markdown.component';
import { type MoreButtonState, ShowMoreButtonComponent } from './show-more-button.component';

/**
 * A long text that shows its first lines, and the rest on "Read more":
 * `<kiv-markdown-lib-clamped-markdown [markdown]="view.description" [mobileLines]="5" [desktopLines]="20" [stateKey]="view.id" />`.
 */
@Component({
  selector: 'kiv-markdown-lib-clamped-markdown',
  imports: [RenderedMarkdownComponent, ShowMoreButtonComponent],
  template: `
    <kiv-rendered-markdown [markdown]="markdown()" [lines]="state() === 'SHOW_LESS' ? undefined : lines()" (isTruncated)="update($event)" />
    <kiv-markdown-lib-show-more-button [state]="state()" (toggled)="toggle($event)" />
  `,
  styles: ':host { display: block; }',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ClampedMarkdownComponent {
  readonly markdown = input(FormattedText.makeEmpty());
  /** Without a number of lines, the whole text shows. */
  readonly mobileLines = input<number>();
  readonly desktopLines = input<number>();
  /** Identifies the text's owner. A new key collapses the text again; with the same key, a changed text stays expanded. */
  readonly stateKey = input<unknown>();

  private readonly element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly injector = inject(Injector);
  private readonly size = toSignal(inject(DeviceDetectService).sizeCategory, { requireSync: true });

  protected readonly lines = computed(() => (this.size().isPhone ? this.mobileLines() : this.desktopLines()));
  protected readonly state = linkedSignal<unknown, MoreButtonState>({ source: this.stateKey, computation: () => 'HIDDEN' });

  protected update(isTruncated: boolean): void {
    if (isTruncated) this.state.set('SHOW_MORE');
    else if (!this.lines() || this.state() === 'SHOW_MORE') this.state.set('HIDDEN');
  }

  protected toggle(isExpanded: boolean): void {
    this.state.set(isExpanded ? 'SHOW_LESS' : 'SHOW_MORE');
    // Collapsing can move the text out of view, so scroll back to it.
    if (!isExpanded) afterNextRender(() => this.element.scrollIntoView({ block: 'nearest' }), { injector: this.injector });
  }
}
