import { booleanAttribute, ChangeDetectionStrategy, Component, computed, inject, input, output } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { MatIconButton } from '@angular/material/button';
import { MatIcon } from '@angular/material/icon';
import { DeviceDetectService } from '@core/config/device-detect.service';
import { LocaleService } from '@core/locale/locale.service';
import { ClockService } from '@core/time/clock.service';
import { CurrentTimeFacade } from '@core/time/current-time.facade';
import { timeAgo } from '@core/time/time-ago';
import { CardHoverDirective } from '@features/participants/shared/card/card-hover.directive';
import { PortraitComponent } from '@ui-kit/images/portrait.component';
import type { PostAuthor } from './post-author';
import { postDate } from './post-date';

/** The first row of a post: who has written it, and when; then the projected content, and the button of the post's menu. */
@Component({
  selector: 'kiv-news-lib-post-hero',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [CardHoverDirective, MatIcon, MatIconButton, PortraitComponent],
  template: `
    @let person = author();
    @if (person?.orgProfileId; as orgProfileId) {
      <button
        type="button"
        class="photo"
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
      <time [attr.datetime]="time().toISOString()">{{ date() }}</time>
    </p>
    <ng-content />
    @if (!hidesMenu()) {
      <button
        matIconButton
        type="button"
        aria-haspopup="menu"
        aria-label="Post menu"
        i18n-aria-label="@@news_lib.post_menu.title"
        (click)="menuClick.emit($event)"
      >
        <mat-icon svgIcon="kiv-more-horiz" />
      </button>
    }
  `,
  styles: `
    :host {
      display: flex;
      gap: var(--mv-3);
      align-items: center;
      min-width: 0;
    }

    /* Above the card that opens the post. */
    button {
      position: relative;
      z-index: 1;
    }

    .photo {
      flex: none;
      padding: 0;
      border: 0;
      border-radius: 24px 24px 8px 8px;
      background: none;
      cursor: pointer;
    }

    p {
      display: grid;
      flex: 1;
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
  readonly hidesMenu = input(false, { transform: booleanAttribute });
  readonly menuClick = output<Event>();

  private readonly isPhone = inject(DeviceDetectService).isPhone;
  private readonly clock = inject(ClockService).here;
  private readonly language = inject(LocaleService).acceptLanguage();
  private readonly now = toSignal(inject(CurrentTimeFacade).referenceDate, { requireSync: true });
  protected readonly date = computed(() =>
    this.isPhone ? postDate(this.time(), this.now(), this.clock, this.language) : timeAgo(this.time(), this.now(), this.language),
  );
}
