import { ChangeDetectionStrategy, Component, computed, inject, input, output } from '@angular/core';
import { MatButton } from '@angular/material/button';
import { LocaleService } from '@core/locale/locale.service';
import { formatTimespan, TimespanFormat } from '@core/time/timespan';
import { HexBackgroundComponent } from './hex-background.component';
import type { WaitingRoomView } from './waiting-room-view';

/** What a speed date is, when it begins, and the way in. */
@Component({
  selector: 'kiv-lecture-detail-lib-waiting-room',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [HexBackgroundComponent, MatButton],
  template: `
    <kiv-lecture-detail-lib-hex-background>
      <p class="title" i18n="@@speed_date">Speed date</p>
      <p>
        <ng-container i18n="@@speed_date_lib.waiting_room.rounds">{view().duration, plural,
          =1 {You meet a new person every minute}
          other {You meet a new person every {{ view().duration }} minutes}
        }</ng-container>
      </p>
      @if (startsIn(); as time) {
        <p class="start" i18n="@@speed_date_lib.waiting_room.starts_in">Starts in {{ time }}</p>
      }
      @if (view().canEnter) {
        <button matButton="filled" type="button" (click)="enter.emit()" i18n="@@speed_date_lib.waiting_room.enter">Join speed date</button>
      }
    </kiv-lecture-detail-lib-hex-background>
  `,
  styles: `
    :host {
      display: block;
      height: 100%;
    }

    p {
      color: var(--mv-on-field-muted);
      font: var(--mv-body);
    }

    .title {
      margin-bottom: var(--mv-1);
      color: var(--mv-on-field);
      font: var(--mv-title-l);
      letter-spacing: -0.02em;
    }

    .start {
      color: var(--mv-on-field);
      font: var(--mv-title-s);
    }

    button {
      --mv-fill: var(--mv-on-field);
      --mv-on-fill: var(--mv-field);
      --mat-button-filled-container-color: var(--mv-on-field);
      --mat-button-filled-label-text-color: var(--mv-field);
      margin-top: var(--mv-4);
    }
  `,
})
export class WaitingRoomComponent {
  private readonly language = inject(LocaleService).acceptLanguage();

  readonly view = input.required<WaitingRoomView>();
  readonly enter = output();

  protected readonly startsIn = computed(() => {
    const { startsIn } = this.view();
    return startsIn && formatTimespan(startsIn, TimespanFormat.DAYS_HOURS_MINUTES, this.language);
  });
}
