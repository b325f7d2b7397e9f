import { ChangeDetectionStrategy, Component, inject, input, linkedSignal } from '@angular/core';
import { toObservable, toSignal } from '@angular/core/rxjs-interop';
import { switchMap } from 'rxjs';
import { MenuNewsService } from './menu-news.service';

/** The red number at an icon. It is part of the name of the icon's button, and moves when it rises. */
@Component({
  selector: 'kiv-menu-lib-news-badge',
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @if (count(); as count) {
      <b [class.rising]="isRising()" (animationend)="isRising.set(false)">
        <span class="cdk-visually-hidden">
          @if (of() === 'chats') {
            <ng-container i18n="@@mobile_lib.tab.notifications">Notifications</ng-container>
          } @else {
            <ng-container i18n="@@mobile_lib.tab.unanswered_meetings">Unanswered meetings</ng-container>
          }
        </span>
        {{ count > 99 ? '99+' : count }}
      </b>
    }
  `,
  styles: `
    :host {
      display: contents;
    }

    b {
      position: absolute;
      z-index: 1;
      inset: 2px auto auto 55%;
      box-sizing: border-box;
      min-width: 18px;
      padding: 0 5px;
      border-radius: 9px;
      background: var(--mv-badge);
      box-shadow: 0 0 0 2px var(--badge-edge, var(--mv-field));
      color: var(--mv-on-badge);
      font: 700 0.6875rem/18px var(--mv-font);
      text-align: center;
    }

    @media (prefers-reduced-motion: no-preference) {
      .rising {
        animation: rise 0.4s;
      }
    }

    @keyframes rise {
      40% {
        scale: 1.4;
      }
    }
  `,
})
export class NewsBadgeComponent {
  private readonly news = inject(MenuNewsService);
  readonly of = input.required<'chats' | 'meetings'>();
  protected readonly count = toSignal(toObservable(this.of).pipe(switchMap((of) => this.news[of])));
  protected readonly isRising = linkedSignal<number | undefined, boolean>({
    source: this.count,
    computation: (count = 0, before) => !!before && count > (before.source ?? 0),
  });
}
