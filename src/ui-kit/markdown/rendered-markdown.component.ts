import {
  afterRenderEffect,
  ChangeDetectionStrategy,
  Component,
  computed,
  ElementRef,
  inject,
  input,
  output,
  ViewEncapsulation,
} from '@angular/core';
import { ExternalLinkService } from '@core/links/external-link.service';
import { FormattedText } from '@core/values/formatted-text';
import { contentSize } from '../layout/content-size';
import { ClampedHtml, clampHtml } from './clamped-html';

/** A formatted text, cut to about so many lines: `<kiv-rendered-markdown [markdown]="post.description" [lines]="5" />`. */
@Component({
  selector: 'kiv-rendered-markdown',
  template: '<div [innerHTML]="clamped().innerHTML"></div>',
  styleUrl: './rendered-markdown.component.scss',
  host: { '[class.plain]': '!markdown().html', '[style.--clamp-lines]': 'clamped().clampLines', '(click)': 'open($event)' },
  encapsulation: ViewEncapsulation.None,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class RenderedMarkdownComponent {
  readonly markdown = input.required<FormattedText>();
  /** Without it, the whole text shows. */
  readonly lines = input<number>();
  /** Whether something of the text is cut off: told for each text, and when its size changes. */
  readonly isTruncated = output<boolean>();

  private readonly links = inject(ExternalLinkService);
  private readonly element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  protected readonly clamped = computed((): ClampedHtml => {
    const lines = this.lines();
    const html = this.markdown().html || paragraph(this.markdown().plain);
    return lines ? clampHtml(html, lines) : { innerHTML: html, isHardTruncated: false };
  });

  constructor() {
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
    if (this.links.addressOf(link)) void this.links.open(link);
  }
}

function paragraph(text: string): string {
  const element = document.createElement('p');
  element.textContent = text;
  return element.outerHTML;
}
