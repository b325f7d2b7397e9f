/*
 * Shows one participant and passes what the user does on to the view model, which decides where to
 * go. The view arrives as a signal, from which the header and the current person are derived.
 * Moving on to a neighbour can change the person while the component stays, so whatever belongs to
 * one person hangs on orgProfileId.
 */
import { NgTemplateOutlet } from '@angular/common';
import { ChangeDetectionStrategy, Component, computed, ElementRef, inject, viewChild } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { MatButton, MatIconButton } from '@angular/material/button';
import { MatIcon } from '@angular/material/icon';
import { ScreenVisits } from '@navigation/history/screen-visits.service';
import { showMobileHeader } from '@navigation/mobile/show-mobile-header';
import { CenterContainerComponent } from '@ui-kit/layout/center-container.component';
import { ContentContainerComponent } from '@ui-kit/layout/content-container.component';
import { ScrollRestoreDirective } from '@ui-kit/layout/scroll-restore.directive';
import { showFromTop } from '@ui-kit/layout/show-from-top';
import { SwipeDirective } from '@ui-kit/layout/swipe.directive';
import { ProfileAdminComponent } from '../shared/admin/profile-admin.component';
import { ParticipantDetailComponent } from '../shared/detail/participant-detail.component';
import { ParticipantDetailPageViewModel } from './participant-detail-page.view-model';

/** The page of a participant. Arrows, or a swipe on phones, lead on through the search. */
@Component({
  selector: 'kiv-participant-lib-participant-detail-view',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [
    CenterContainerComponent,
    ContentContainerComponent,
    MatButton,
    MatIcon,
    MatIconButton,
    NgTemplateOutlet,
    ParticipantDetailComponent,
    ProfileAdminComponent,
    ScrollRestoreDirective,
    SwipeDirective,
  ],
  providers: [ParticipantDetailPageViewModel],
  templateUrl: './participant-detail-page.component.html',
  styleUrl: './participant-detail-page.component.scss',
})
export class ParticipantDetailPageComponent {
  private readonly visits = inject(ScreenVisits);
  /**
   * Provided by this component, so it lives and ends with the page, and so do its subscriptions.
   */
  protected readonly viewModel = inject(ParticipantDetailPageViewModel);
  /**
   * With requireSync, toSignal throws unless the view emits during subscription, so nothing in the
   * view model may hold back its first value.
   */
  protected readonly view = toSignal(this.viewModel.view, { requireSync: true });
  protected readonly isPhone = this.viewModel.isPhone;
  protected readonly place = computed(() => this.visits.start() + this.orgProfileId());

  /**
   * Readers are told only when the person changes, not when a new view merely brings another star
   * or other neighbours.
   */
  private readonly orgProfileId = computed(() => this.view().orgProfileId);
  private readonly scroller = viewChild('scroller', { read: ElementRef<HTMLElement> });

  constructor() {
    showMobileHeader(
      () => this.view().header,
      (event) => this.viewModel.handle(event),
    );
    // The element is looked up at the time of the call, as it does not exist yet while the
    // constructor runs.
    showFromTop(this.orgProfileId, () => this.scroller()?.nativeElement);
  }
}
