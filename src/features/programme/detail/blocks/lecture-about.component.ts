import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';
import { MatIcon } from '@angular/material/icon';
import { VendorSmallCardComponent } from '@features/exhibitors/shared/small-card/vendor-small-card.component';
import { KeywordTagsComponent } from '@features/participants/shared/matching/keyword-tags.component';
import { ClampedMarkdownComponent } from '@ui-kit/markdown/clamped-markdown.component';
import { RenderedMarkdownComponent } from '@ui-kit/markdown/rendered-markdown.component';
import { PortfolioComponent } from '@ui-kit/media/portfolio.component';
import { SpeakerItemComponent } from '../../shared/speakers/speaker-item.component';
import { SpeakerRoleListComponent } from '../../shared/speakers/speaker-role-list.component';
import type { LectureDetailEvent, LectureDetailView } from '../lecture-detail-view';

/** A session's description, and the people and companies behind it. */
@Component({
  selector: 'kiv-lecture-detail-lib-about',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [
    ClampedMarkdownComponent,
    KeywordTagsComponent,
    MatIcon,
    PortfolioComponent,
    RenderedMarkdownComponent,
    SpeakerItemComponent,
    SpeakerRoleListComponent,
    VendorSmallCardComponent,
  ],
  templateUrl: './lecture-about.component.html',
  styleUrl: './lecture-about.component.scss',
})
export class LectureAboutComponent {
  readonly view = input.required<LectureDetailView>();
  readonly action = output<LectureDetailEvent>();

  /** Visitors are asked to register in place of the download. */
  protected readonly guardHandout = async (): Promise<void> => {
    const orgAnonConfigId = this.view().handout?.orgAnonConfigId;
    if (!orgAnonConfigId) return;
    this.action.emit({ type: 'CARD', action: { type: 'REGISTER_ANON', orgAnonConfigId } });
    throw new Error('download prevented: unauthorized');
  };
}
