/*
 * Connects the strip's template to its view model. The inputs go in as parameters, and what to
 * draw comes back as the signal `view`.
 */
import { NgTemplateOutlet } from '@angular/common';
import { ChangeDetectionStrategy, Component, inject, input } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import type { OrgRoomId } from '@core/ids/org-ids';
import { ScrollRestoreDirective } from '@ui-kit/layout/scroll-restore.directive';
import { LoadErrorComponent } from '@ui-kit/list-states/load-error.component';
import { ProgramCardSkeletonComponent } from '../card/program-card-skeleton.component';
import { ProgramCardComponent } from '../card/program-card.component';
import { HighlightLecturesViewModel } from './highlight-lectures.view-model';

/** A strip of running, recommended and upcoming sessions, on the event's colour. Takes no space when there are none. */
@Component({
  selector: 'kiv-lecture-list-lib-highlight-lectures',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [LoadErrorComponent, ProgramCardComponent, ProgramCardSkeletonComponent, NgTemplateOutlet, ScrollRestoreDirective],
  providers: [HighlightLecturesViewModel],
  templateUrl: './highlight-lectures.component.html',
  styleUrl: './highlight-lectures.component.scss',
})
export class HighlightLecturesComponent {
  readonly orgId = input.required<string>();
  /** Only the sessions in this room. */
  readonly orgRoomId = input<OrgRoomId>();

  /**
   * Provided by this component, so that two strips on one page, perhaps for different rooms, do
   * not share their parameters.
   */
  protected readonly viewModel = inject(HighlightLecturesViewModel);
  /**
   * Undefined until the view model first emits. The subscription ends with the component.
   */
  protected readonly view = toSignal(this.viewModel.view);

  constructor() {
    // Given as a function because the required `orgId` has no value yet in the constructor, where
    // reading it would throw.
    this.viewModel.params.bind(() => ({ orgId: this.orgId(), orgRoomId: this.orgRoomId() }));
  }
}
