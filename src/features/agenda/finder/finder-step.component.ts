/*
 * Draws the content of the current step through its template and moves the focus when the step
 * changes. The view's `type` tells which kind of content there is, and the user's actions leave as
 * finder events. The heading names the group for screen readers.
 */
import { afterRenderEffect, ChangeDetectionStrategy, Component, ElementRef, inject, input, output } from '@angular/core';
import { TextToCopyComponent } from '@ui-kit/clipboard/text-to-copy.component';
import { focusPlace } from '@ui-kit/layout/focus-place';
import { EmptyStateComponent } from '@ui-kit/list-states/empty-state.component';
import { LoadErrorComponent } from '@ui-kit/list-states/load-error.component';
import { FormFieldModule } from '@ui-kit/material/form-field';
import { PersonComponent } from '@ui-kit/people/person.component';
import { FinderOptionComponent } from './finder-option.component';
import { FinderTimesComponent } from './finder-times.component';
import type { FinderContent, FinderEvent } from './finder-view';

/** What the current step of the finder asks for, in the dialog and on phones. */
@Component({
  selector: 'kiv-pair-finder-lib-pair-finder',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [
    EmptyStateComponent,
    FinderOptionComponent,
    FinderTimesComponent,
    FormFieldModule,
    LoadErrorComponent,
    PersonComponent,
    TextToCopyComponent,
  ],
  templateUrl: './finder-step.component.html',
  styleUrl: './finder-step.component.scss',
  host: { role: 'group', '[attr.aria-label]': 'heading()' },
})
export class FinderStepComponent {
  readonly heading = input.required<string>();
  readonly view = input.required<FinderContent>();
  readonly action = output<FinderEvent>();

  /**
   * A member because templates cannot reach plain functions of the module.
   */
  protected readonly gone = (name: string) =>
    $localize`:@@agenda_lib.pair_finder.perhaps_gone:Perhaps ${name}:NAME: no longer takes part in this event.`;

  constructor() {
    const element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    // A plain variable, not a signal, so that writing it does not run the effect again. Starting
    // with 'ABSENT' keeps the first content from taking the focus.
    let before: FinderContent['type'] = 'ABSENT';
    // Whoever goes on or back reads the other step from its start.
    afterRenderEffect(() => {
      const { type } = this.view();
      // TIME to SPOT moves the focus, after rendering, when the new step is in place. TIME with
      // other days does not, nor does TIME to ABSENT and back, where the user has not changed
      // steps.
      if (type !== before && type !== 'ABSENT' && before !== 'ABSENT') focusPlace(element);
      before = type;
    });
  }
}
