/*
 * Shows a line with a button for unblocking while the view model reports a block on the given
 * person, and renders nothing otherwise. The person goes from the input into the view model, which
 * is provided here so that each note has its own; its view comes back as a signal for the
 * template. A click hands the ids from that view back, so the button lifts just the block that is
 * on display.
 */
import { ChangeDetectionStrategy, Component, inject, input } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { MatButton } from '@angular/material/button';
import { BlockedNoteViewModel, type Somebody } from './blocked-note.view-model';

/** Says that the user has blocked somebody, and lifts it. Empty for everybody else. */
@Component({
  selector: 'mv-blocked-note',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [MatButton],
  providers: [BlockedNoteViewModel],
  template: `
    @let state = view();
    @if (state?.blocked; as blocked) {
      <p>
        <span i18n="@@chat_lib.blocked_note">You have blocked this person. Their messages do not reach you.</span>
        <button
          matButton="outlined"
          type="button"
          [attr.aria-busy]="state!.inProgress"
          (click)="viewModel.handle({ type: 'UNBLOCK', blocked })"
        >
          <ng-container i18n="@@settings_lib.settings.security_prefs.unblock">Unblock</ng-container>
        </button>
        @if (state!.error; as error) {
          <span class="mv-error-note" role="alert">{{ error }}</span>
        }
      </p>
    }
  `,
  styles: `
    p {
      display: flex;
      flex-wrap: wrap;
      gap: var(--mv-2) var(--mv-4);
      align-items: center;
      justify-content: space-between;
      margin: var(--mv-2) 0;
      padding: var(--mv-2) var(--mv-3);
      border-radius: 14px;
      background: var(--mv-well);
      color: var(--mv-text);
      font: var(--mv-body-s);
    }
  `,
})
export class BlockedNoteComponent {
  readonly person = input.required<Somebody>();

  protected readonly viewModel = inject(BlockedNoteViewModel);
  /**
   * Undefined until the view model first emits, which is why the template reads `state?.blocked`.
   */
  protected readonly view = toSignal(this.viewModel.view);

  constructor() {
    // Passed as a function, since a required input has no value yet in the constructor and reading
    // it there would throw.
    this.viewModel.params.bind(() => this.person());
  }
}
