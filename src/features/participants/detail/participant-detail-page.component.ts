import { NgTemplateOutlet } from '@angular/common';
import { ChangeDetectionStrategy, Component, computed, effect, ElementRef, inject, untracked, viewChild } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { MatButton, MatIconButton } from '@angular/material/button';
import { MatIcon } from '@angular/material/icon';
import { showMobileHeader } from '@navigation/mobile/show-mobile-header';
import { CenterContainerComponent } from '@ui-kit/layout/center-container.component';
import { ContentContainerComponent } from '@ui-kit/layout/content-container.component';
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
    SwipeDirective,
  ],
  providers: [ParticipantDetailPageViewModel],
  templateUrl: './participant-detail-page.component.html',
  styleUrl: './participant-detail-page.component.scss',
})
export class ParticipantDetailPageComponent {
  protected readonly viewModel = inject(ParticipantDetailPageViewModel);
  protected readonly view = toSignal(this.viewModel.view, { requireSync: true });
  protected readonly isPhone = this.viewModel.isPhone;

  private readonly scroller = viewChild('scroller', { read: ElementRef<HTMLElement> });

  constructor() {
    showMobileHeader(
      () => this.view().header,
      (event) => this.viewModel.handle(event),
    );
    const orgProfileId = computed(() => this.view().orgProfileId);
    effect(() => orgProfileId() && untracked(() => this.scroller()?.nativeElement.scrollTo(0, 0)));
  }
}
