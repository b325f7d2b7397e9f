import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';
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
  imports: [EmptyStateComponent, FinderOptionComponent, FinderTimesComponent, FormFieldModule, LoadErrorComponent, PersonComponent],
  templateUrl: './finder-step.component.html',
  styleUrl: './finder-step.component.scss',
})
export class FinderStepComponent {
  readonly view = input.required<FinderContent>();
  readonly action = output<FinderEvent>();
}
