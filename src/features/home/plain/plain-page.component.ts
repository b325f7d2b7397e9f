import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { MatIcon } from '@angular/material/icon';
import { EmptyStateComponent } from '@ui-kit/list-states/empty-state.component';
import { PlainPageViewModel } from './plain-page.view-model';

/** The placeholder for a screen that no feature provides yet: shows the screen's name and a summary of the event. */
@Component({
  selector: 'kiv-plain-page',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [EmptyStateComponent, MatIcon],
  providers: [PlainPageViewModel],
  templateUrl: './plain-page.component.html',
  styleUrl: './plain-page.component.scss',
})
export class PlainPageComponent {
  private readonly viewModel = inject(PlainPageViewModel);
  protected readonly isInPhoneFrame = this.viewModel.isPhone;
  protected readonly view = toSignal(this.viewModel.view, { requireSync: true });
}
