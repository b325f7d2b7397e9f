import {
  afterRenderEffect,
  ChangeDetectionStrategy,
  Component,
  computed,
  effect,
  ElementRef,
  inject,
  input,
  output,
  viewChild,
  ViewEncapsulation,
} from '@angular/core';
import { ExternalLinkService } from '@core/links/external-link.service';
import type { FormattedText } from '@core/values/formatted-text';
import { contentSize } from '../layout/content-size';
import { type ClampedHtml, clampHtml } from './clamped-html';
import { sanitizeHtml } from './sanitize-html';

/**
 * A formatted text, cut to about `lines` lines: `<kiv-rendered-markdown [markdown]="post.description" [lines]="5" />`.
 * Shows HTML of others: it sanitises it, and keeps it inside its box. Only messages of chats have a component of their own for that.
 */
@Component({
  selector: 'kiv-rendered-markdown',
  template: '<div #box></div>',
  styleUrl: './rendered-markdown.component.scss',
  host: { '[class.plain]': '!markdown().html', '[style.--clamp-lines]': 'clamped().clampLines', '(click)': 'open($event)' },
  encapsulation: ViewEncapsulation.None,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class RenderedMarkdownComponent {
  readonly markdown = input.required<FormattedText>();
  /** Without it, the whole text shows. */
  readonly lines = input<number>();
  /** Whether the text is cut off. Emits for each new text, and when its size changes. */
  readonly isTruncated = output<boolean>();

  private readonly links = inject(ExternalLinkService);
  private readonly element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly box = viewChild.required<ElementRef<HTMLElement>>('box');

  protected readonly clamped = computed((): ClampedHtml => {
    const lines = this.lines();
    const html = this.markdown().html || paragraph(this.markdown().plain);
    return lines ? clampHtml(html, lines) : { innerHTML: html, isHardTruncated: false };
  });

  constructor() {
    const addressOf = (link: string) => this.links.addressOf(link);
    effect(() => this.box().nativeElement.replaceChildren(sanitizeHtml(this.clamped().innerHTML, addressOf, this.markdown().isPersonal)));
    afterRenderEffect({
      read: (onCleanup) => {
        const { isHardTruncated } = this.clamped();
        const sizes = contentSize(this.element).subscribe(() => this.isTruncated.emit(isHardTruncated || this.isParagraphCut()));
        onCleanup(() => sizes.unsubscribe());
      },
    });
  }

  /** The paragraph's lines were only estimated: it may fit. */
  private isParagraphCut(): boolean {
    const paragraph = this.element.querySelector('.clamp-here');
    return !!paragraph && paragraph.scrollHeight > paragraph.clientHeight;
  }

  protected open(event: Event): void {
    const link = (event.target as Element).closest('kiv-rendered-markdown a')?.getAttribute('href');
    if (!link) return;
    event.preventDefault();
    event.stopPropagation();
    void this.links.open(link);
  }
}

function paragraph(text: string): string {
  const element = document.createElement('p');
  element.textContent = text;
  return element.outerHTML;
}
