import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { MatButton } from '@angular/material/button';
import { MatIcon } from '@angular/material/icon';
import { PlainPageViewModel } from './plain-page.view-model';

/** Stands where a feature has no screen yet: names the screen, and shows the event at a glance. */
@Component({
  selector: 'kiv-plain-page',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [MatButton, MatIcon],
  providers: [PlainPageViewModel],
  templateUrl: './plain-page.component.html',
  styleUrl: './plain-page.component.scss',
})
export class PlainPageComponent {
  protected readonly viewModel = inject(PlainPageViewModel);
  protected readonly view = toSignal(this.viewModel.view, { requireSync: true });
}
