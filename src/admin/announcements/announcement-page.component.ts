/*
 * The page keeps the text being written and derives from the view model whether it may be sent.
 * The text lives only here, while what was sent and how it stands comes from the view.
 */
import { CdkTextareaAutosize } from '@angular/cdk/text-field';
import { ChangeDetectionStrategy, Component, computed, inject, signal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { MatButton } from '@angular/material/button';
import { FormFieldModule } from '@ui-kit/material/form-field';
import { CardFrameComponent } from '../card/card-frame.component';
import { AnnouncementViewModel } from './announcement.view-model';

/** A message to all participants. */
@Component({
  selector: 'kiv-org-announcement',
  imports: [CardFrameComponent, CdkTextareaAutosize, FormFieldModule, MatButton],
  providers: [AnnouncementViewModel],
  templateUrl: './announcement-page.component.html',
  styleUrl: './announcement-page.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class AnnouncementPageComponent {
  protected readonly viewModel = inject(AnnouncementViewModel);
  /**
   * With requireSync the view has to emit during subscription, otherwise creating the page throws.
   */
  protected readonly view = toSignal(this.viewModel.view, { requireSync: true });
  protected readonly text = signal('');
  /**
   * Compared exactly, not trimmed: 'Hello ' after a sent 'Hello' counts as unsent, and the view
   * model then recognises the repetition.
   */
  protected readonly isUnsent = computed(() => !!this.text().trim() && this.text() !== this.view().sentText);
  /**
   * Locked until the sender is known, and again while an announcement is on its way.
   */
  protected readonly isLocked = computed(() => !this.view().sender || this.view().status === 'SENDING');
}
