import { ChangeDetectionStrategy, Component, inject, input } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { CurrentTimeFacade } from '@core/time/current-time.facade';
import { CardHoverDirective } from '@features/participants/shared/card/card-hover.directive';
import { PortraitComponent } from '@ui-kit/images/portrait.component';
import { TimeAgoPipe } from '@ui-kit/time-ago/time-ago.pipe';
import type { PostAuthor } from './post-author';

/** Who has written a post, and when. */
@Component({
  selector: 'kiv-news-lib-post-hero',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [CardHoverDirective, PortraitComponent, TimeAgoPipe],
  template: `
    @let person = author();
    @if (person?.orgProfileId; as orgProfileId) {
      <button
        type="button"
        kivProfileOverlayLibCardHover
        cardOnPress
        [cardOrgProfileId]="orgProfileId"
        [attr.aria-label]="person!.fullName"
      >
        <mv-portrait [photo]="person!.photo" />
      </button>
    } @else {
      <mv-portrait [photo]="person?.photo" />
    }
    <p>
      <b>{{ person?.fullName }}</b>
      @if (person?.secondLine; as line) {
        <span>{{ line }}</span>
      }
      <time [attr.datetime]="time().toISOString()">{{ time() | timeAgo: now() }}</time>
    </p>
  `,
  styles: `
    :host {
      display: flex;
      gap: var(--mv-3);
      align-items: center;
      min-width: 0;
    }

    button {
      flex: none;
      padding: 0;
      border: 0;
      border-radius: 24px 24px 8px 8px;
      background: none;
      cursor: pointer;
    }

    p {
      display: grid;
      min-width: 0;
      color: var(--mv-muted);
      font: var(--mv-caption);
    }

    b {
      color: var(--mv-ink);
      font: var(--mv-title-s);
    }

    b,
    span {
      overflow: hidden;
      text-overflow: ellipsis;
      white-space: nowrap;
    }
  `,
})
export class PostHeroComponent {
  /** Missing until the person is known. */
  readonly author = input<PostAuthor>();
  readonly time = input.required<Date>();

  protected readonly now = toSignal(inject(CurrentTimeFacade).referenceDate, { requireSync: true });
}
