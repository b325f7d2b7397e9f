import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { MatIcon } from '@angular/material/icon';
import { TagComponent } from '@ui-kit/tags/tag.component';
import type { EventStatusBadgeView } from './status-badge';

@Component({
  selector: 'kiv-event-lib-event-status-badge',
  imports: [MatIcon, TagComponent],
  template: `
    @let view = this.view();
    @if (view.message) {
      <mv-tag [tone]="view.tone">
        @if (view.icon) {
          <mat-icon [svgIcon]="view.icon" />
        }
        {{ view.message }}
      </mv-tag>
    }
    @if (view.request) {
      <span class="request">{{ view.request }}</span>
    }
  `,
  styles: `
    :host {
      display: inline-flex;
      flex-wrap: wrap;
      gap: var(--mv-1) var(--mv-3);
      align-items: center;
    }

    mat-icon {
      width: 16px;
      height: 16px;
      vertical-align: text-bottom;
    }

    .request {
      color: var(--mv-accent);
      font: var(--mv-label);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class EventStatusBadgeComponent {
  readonly view = input.required<EventStatusBadgeView>();
}
