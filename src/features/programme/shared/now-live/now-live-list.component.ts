/*
 * Connects the template of the tabs and their pages of cards to a view model. The event's id goes
 * in, and the whole state of the list comes back as one signal, so the component has no state of
 * its own to keep in step.
 */
import { ChangeDetectionStrategy, Component, inject, input } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { MatIconButton } from '@angular/material/button';
import { MatIcon } from '@angular/material/icon';
import { ChooseByPressDirective } from '@ui-kit/controls/choose-by-press.directive';
import { EmptyStateComponent } from '@ui-kit/list-states/empty-state.component';
import { LoadErrorComponent } from '@ui-kit/list-states/load-error.component';
import { ButtonToggleModule } from '@ui-kit/material/button-toggle';
import { ProgramCardSkeletonComponent } from '../card/program-card-skeleton.component';
import { ProgramCardComponent } from '../card/program-card.component';
import { NowLiveListViewModel } from './now-live-list.view-model';

/** The sessions that run, those that follow, and those that the organisers recommend. */
@Component({
  selector: 'kiv-lecture-list-lib-now-live-list-view',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [
    ButtonToggleModule,
    ChooseByPressDirective,
    EmptyStateComponent,
    LoadErrorComponent,
    MatIcon,
    MatIconButton,
    ProgramCardComponent,
    ProgramCardSkeletonComponent,
  ],
  providers: [NowLiveListViewModel],
  templateUrl: './now-live-list.component.html',
  styleUrl: './now-live-list.component.scss',
})
export class NowLiveListComponent {
  readonly orgId = input.required<string>();

  /**
   * Provided by this component, so a list that is created again starts at its first page.
   */
  protected readonly viewModel = inject(NowLiveListViewModel);
  /**
   * Undefined before the first view.
   */
  protected readonly view = toSignal(this.viewModel.view);

  constructor() {
    // The function delays the reading of `orgId`, a required input that would throw if it were
    // read in the constructor.
    this.viewModel.params.bind(() => ({ orgId: this.orgId() }));
  }
}
