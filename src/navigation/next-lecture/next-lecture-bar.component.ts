import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { MatButton, MatIconButton } from '@angular/material/button';
import { MatIcon } from '@angular/material/icon';
import { NextLectureBarViewModel } from './next-lecture-bar.view-model';

/** Reminds participants of their next lecture, shortly before it begins. Takes no space when there is none. */
@Component({
  selector: 'kiv-warning-header-lib-next-lecture-header',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [MatButton, MatIcon, MatIconButton],
  providers: [NextLectureBarViewModel],
  templateUrl: './next-lecture-bar.component.html',
  styleUrl: './next-lecture-bar.component.scss',
  // Screen readers announce a new lecture, but not each change of the countdown.
  host: { role: 'status', 'aria-relevant': 'additions' },
})
export class NextLectureBarComponent {
  protected readonly viewModel = inject(NextLectureBarViewModel);
  protected readonly view = toSignal(this.viewModel.view);
}
