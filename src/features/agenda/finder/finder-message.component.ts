/*
 * Draws what stands below a step: the reason for a refused booking, then the subject and message
 * fields where the view has them. The fields keep nothing themselves. Their text comes from the
 * view, and each input goes up as an event for the parent to pass to the view model. The block
 * sticks to the bottom while the step scrolls beneath it, so the parent has to set
 * `--finder-surface` as its background.
 */
import { CdkTextareaAutosize } from '@angular/cdk/text-field';
import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';
import { FormFieldModule } from '@ui-kit/material/form-field';
import type { FinderEvent, FinderView } from './finder-view';

/** What the user writes with the request, and why it was refused. */
@Component({
  selector: 'kiv-pair-finder-lib-message',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [CdkTextareaAutosize, FormFieldModule],
  template: `
    @let view = this.view();
    @if (view.booking.error; as error) {
      <p class="mv-error-note" role="alert">{{ error }}</p>
    }
    @if (view.name !== undefined) {
      <mat-form-field>
        <input
          #name
          matInput
          placeholder="Add an optional subject..."
          i18n-placeholder="@@agenda_lib.pair_finder.subject_input.placeholder"
          aria-label="Subject"
          i18n-aria-label="@@create_event_lib.subject"
          [value]="view.name"
          (input)="action.emit({ type: 'UPDATE_NAME', name: name.value })"
        />
      </mat-form-field>
    }
    @if (view.message !== undefined) {
      <mat-form-field>
        <textarea
          #message
          matInput
          cdkTextareaAutosize
          cdkAutosizeMinRows="1"
          cdkAutosizeMaxRows="5"
          placeholder="Add an optional message..."
          i18n-placeholder="@@agenda_lib.pair_finder.message_input.placeholder"
          aria-label="Message"
          i18n-aria-label="@@agenda_lib.pair_finder.message"
          [value]="view.message"
          (input)="action.emit({ type: 'UPDATE_MESSAGE', message: message.value })"
        ></textarea>
      </mat-form-field>
    }
  `,
  host: { '[class.mv-unsaved]': 'view().hasText' },
  styles: `
    :host {
      position: sticky;
      z-index: 2;
      bottom: 0;
      display: grid;
      gap: var(--mv-3);
      background: var(--finder-surface);

      &:not(:empty) {
        padding: var(--mv-3) 0;
      }
    }
  `,
})
export class FinderMessageComponent {
  /**
   * An undefined `name` or `message` removes the field, while an empty text shows it with its
   * placeholder. `hasText` also covers text typed in another step.
   */
  readonly view = input.required<Pick<FinderView, 'booking' | 'hasText' | 'message' | 'name'>>();
  /**
   * Carries the field's whole text each time: typing "Hi" emits "H" and then "Hi".
   */
  readonly action = output<FinderEvent>();
}
