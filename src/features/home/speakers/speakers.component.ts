import { ChangeDetectionStrategy, Component, inject, input } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { DeviceDetectService } from '@core/config/device-detect.service';
import { CardHoverDirective } from '@features/participants/shared/card/card-hover.directive';
import { PortraitComponent } from '@ui-kit/images/portrait.component';
import { StripComponent } from '../strip/strip.component';
import { SpeakersViewModel } from './speakers.view-model';

/** The speakers that the organisers highlight. Takes no space when there are none. */
@Component({
  selector: 'kiv-speaker-list-lib-speaker-list-view',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [CardHoverDirective, PortraitComponent, StripComponent],
  providers: [SpeakersViewModel],
  templateUrl: './speakers.component.html',
  styleUrl: './speakers.component.scss',
})
export class SpeakersComponent {
  readonly orgId = input.required<string>();

  protected readonly viewModel = inject(SpeakersViewModel);
  protected readonly view = toSignal(this.viewModel.view);
  protected readonly photoSize = inject(DeviceDetectService).isPhone ? 84 : 120;

  constructor() {
    this.viewModel.params.bind(() => ({ orgId: this.orgId() }));
  }
}
