import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { MatButton } from '@angular/material/button';
import { StartFrameComponent } from '@navigation/frames/start-frame.component';
import { StartViewModel } from './start.view-model';

/** Where the app opens: the way in, or who is logged in. */
@Component({
  selector: 'kiv-start',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [MatButton, StartFrameComponent],
  providers: [StartViewModel],
  templateUrl: './start.component.html',
  styleUrl: './start.component.scss',
})
export class StartComponent {
  protected readonly viewModel = inject(StartViewModel);
  protected readonly view = toSignal(this.viewModel.view);
}
