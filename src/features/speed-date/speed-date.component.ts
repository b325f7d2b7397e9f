import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { MatButton } from '@angular/material/button';
import { MatIcon } from '@angular/material/icon';
import { MatProgressSpinner } from '@angular/material/progress-spinner';
import { LocaleService } from '@core/locale/locale.service';
import { formatTimespan, TimespanFormat } from '@core/time/timespan';
import { KeywordTagsComponent } from '@features/participants/shared/matching/keyword-tags.component';
import { showMobileHeader } from '@navigation/mobile/show-mobile-header';
import { PortraitComponent } from '@ui-kit/images/portrait.component';
import { ParticipantsOnlyComponent } from '@ui-kit/list-states/participants-only.component';
import { MeetingFrameComponent } from './meeting-frame.component';
import { HexBackgroundComponent } from './shared/hex-background.component';
import { WaitingRoomComponent } from './shared/waiting-room.component';
import { SpeedDateViewModel } from './speed-date.view-model';

/** A speed date: short video calls with one person after the other. */
@Component({
  selector: 'kiv-speed-date-lib-speed-date-view',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [
    HexBackgroundComponent,
    KeywordTagsComponent,
    MatButton,
    MatIcon,
    MatProgressSpinner,
    MeetingFrameComponent,
    ParticipantsOnlyComponent,
    PortraitComponent,
    WaitingRoomComponent,
  ],
  providers: [SpeedDateViewModel],
  templateUrl: './speed-date.component.html',
  styleUrl: './speed-date.component.scss',
  host: { '[class.phone]': 'viewModel.isPhone' },
})
export class SpeedDateComponent {
  protected readonly viewModel = inject(SpeedDateViewModel);
  protected readonly view = toSignal(this.viewModel.view);
  private readonly language = inject(LocaleService).acceptLanguage();

  /** Of the talk, or until the next round. */
  protected readonly timeLeft = computed(() => {
    const { now, screen } = this.view() ?? {};
    const end = screen?.state === 'IN_CALL' ? screen.until : screen?.state === 'WAIT_TURN' ? screen.scheduled : undefined;
    return now && end ? formatTimespan(end.getTime() - now.getTime(), TimespanFormat.MM_SS, this.language) : '';
  });

  constructor() {
    showMobileHeader(() => this.view()?.header);
  }
}
