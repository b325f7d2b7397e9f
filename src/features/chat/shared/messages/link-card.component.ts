/*
 * Shows a linked page as a card and reports a click on it, without opening the page itself. The
 * address passes through ExternalLinkService; if that gives none, the link has no href and a click
 * reports nothing. The picture disappears when it fails to load and gets another try when the link
 * or connectedAt changes.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input, linkedSignal, output } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { ExternalLinkService } from '@core/links/external-link.service';
import { OnlineFacade } from '@core/requests/online.facade';
import type { LinkBlurb } from '@repositories/chat/blurb-model';

/** What a page says of itself, with its picture. */
@Component({
  selector: 'kiv-chat-lib-link-card',
  template: `
    @let link = this.link();
    <a [attr.href]="address()" (click)="open($event)">
      @if (imageUrl(); as url) {
        <img alt="" loading="lazy" [src]="url" (error)="imageUrl.set(undefined)" />
      }
      <span class="texts">
        <b dir="auto">{{ link.title || link.domain }}</b>
        @if (link.description) {
          <span class="description" dir="auto">{{ link.description }}</span>
        }
        <span class="domain">{{ link.domain }}</span>
      </span>
    </a>
  `,
  styles: `
    :host {
      display: block;
      width: 450px;
      max-width: 100%;
    }

    a {
      display: block;
      overflow: hidden;
      border: 1px solid var(--mv-line);
      border-radius: var(--mv-r-m);
      background: var(--mv-sheet);
      color: var(--mv-text);
      text-decoration: none;
      overflow-wrap: anywhere;
    }

    a:hover {
      background-image: linear-gradient(var(--mv-hover), var(--mv-hover));
    }

    img {
      display: block;
      width: 100%;
      aspect-ratio: 16 / 9;
      object-fit: cover;
      background: var(--mv-bone);
    }

    .texts {
      display: grid;
      gap: 2px;
      padding: var(--mv-3);
      font: var(--mv-body-s);
    }

    b {
      color: var(--mv-ink);
      font: var(--mv-label);
    }

    b,
    .description {
      display: -webkit-box;
      overflow: hidden;
      -webkit-box-orient: vertical;
      -webkit-line-clamp: 2;
    }

    .domain {
      color: var(--mv-muted);
      font: var(--mv-caption);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class LinkCardComponent {
  readonly link = input.required<NonNullable<LinkBlurb['link']>>();
  /**
   * Carries no address: the parent has to know it from the link that it passed in.
   */
  readonly opened = output();

  private readonly links = inject(ExternalLinkService);
  /** Undefined for a page that must not be opened. */
  protected readonly address = computed(() => this.links.addressOf(this.link().url));
  private readonly connectedAt = toSignal(inject(OnlineFacade).connectedAt);
  /** Without its picture, the card is lower. */
  protected readonly imageUrl = linkedSignal({
    // The computation ignores connectedAt, but reading it here makes each new value run the
    // computation again. That puts the address back after an error has set the signal to
    // undefined, and the template creates a new img that loads it once more.
    source: () => ({ url: this.link().imageUrl, connectedAt: this.connectedAt() }),
    computation: ({ url }) => url,
  });

  protected open(event: Event): void {
    // Comes before the check, so the browser does not follow the link in either case; whoever
    // listens to opened decides what happens.
    event.preventDefault();
    if (this.address()) this.opened.emit();
  }
}
