/*
 * Draws one proposal with its name, author and topic, and reports a click on the name as an event.
 * Navigation is left to whoever listens, and parts without a value are left out.
 */
import { ChangeDetectionStrategy, Component, inject, input, output } from '@angular/core';
import { DeviceDetectService } from '@core/config/device-detect.service';
import { PortraitComponent } from '@ui-kit/images/portrait.component';
import { TagComponent } from '@ui-kit/tags/tag.component';
import type { ProposalListEvent, ProposalRow } from './proposal-list.view-model';

/** A proposal in the list. Without one, a loading skeleton. */
@Component({
  selector: 'mv-proposal-card',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [PortraitComponent, TagComponent],
  template: `
    @if (proposal(); as proposal) {
      <h2>
        <button type="button" [title]="proposal.name" (click)="action.emit({ type: 'OPEN', orgProposalId: proposal.orgProposalId })">
          <span>{{ proposal.name }}</span>
        </button>
      </h2>
      <p>
        @if (proposal.author; as author) {
          <mv-portrait size="24" [photo]="author.photo" />
          <span class="author">{{ author.fullName }}</span>
        }
        @if (proposal.topic; as topic) {
          <mv-tag>{{ topic }}</mv-tag>
        }
      </p>
    } @else {
      <div><i class="mv-bone"></i></div>
      <p><i class="mv-bone"></i></p>
    }
  `,
  styleUrl: './proposal-card.component.scss',
  host: { '[class.row]': 'isPhone' },
})
export class ProposalCardComponent {
  /**
   * Optional on purpose, since leaving it out is what brings up the skeleton.
   */
  readonly proposal = input<ProposalRow>();
  /**
   * The card itself sends OPEN only; the type is that of the whole list, so the list can pass
   * events straight to its view model.
   */
  readonly action = output<ProposalListEvent>();

  /**
   * Read once at creation, and sets the class `row` on the host element.
   */
  protected readonly isPhone = inject(DeviceDetectService).isPhone;
}
