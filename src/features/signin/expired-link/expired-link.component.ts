import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { MatButton } from '@angular/material/button';
import { StartFrameComponent } from '@navigation/layouts/start-frame.component';
import { ExpiredLinkViewModel } from './expired-link.view-model';
import { NewLinkComponent } from './new-link.component';

/** Shown in place of a link from an e-mail that has been used up, or is too old. */
@Component({
  selector: 'kiv-expired-link',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [MatButton, NewLinkComponent, StartFrameComponent],
  providers: [ExpiredLinkViewModel],
  templateUrl: './expired-link.component.html',
  styles: '.mv-large { margin-top: 24px; }',
})
export class ExpiredLinkViewComponent {
  protected readonly viewModel = inject(ExpiredLinkViewModel);
  protected readonly view = toSignal(this.viewModel.view, { requireSync: true });
}
