import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';

export interface MarkCrumb {
  readonly mark: string;
  readonly label: string;
  readonly isCurrent: boolean;
}

/** The way to a mark, from the top of its tree down. */
@Component({
  selector: 'kiv-tag-lib-mark-breadcrumbs',
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @for (crumb of view(); track crumb.mark) {
      @if (!$first) {
        <span aria-hidden="true">›</span>
      }
      <button type="button" [title]="crumb.label" [attr.aria-current]="crumb.isCurrent" (click)="markSelect.emit(crumb)">
        {{ crumb.label }}
      </button>
    }
  `,
  styles: `
    :host {
      display: flex;
      align-items: center;
      gap: var(--mv-1);
      color: var(--mv-muted);
    }

    button {
      min-width: 3ch;
      min-height: 32px;
      padding: 0 var(--mv-1);
      border: 0;
      border-radius: var(--mv-r-s);
      background: none;
      color: inherit;
      font: inherit;
      overflow: hidden;
      text-overflow: ellipsis;
      white-space: nowrap;
      cursor: pointer;

      @media (hover: hover) {
        &:hover {
          background: var(--mv-hover);
        }
      }

      &[aria-current='true'] {
        color: var(--mv-accent);
        font-weight: 600;
      }
    }

    :host-context(.is-phone) button {
      min-height: 44px;
    }
  `,
})
export class MarkBreadcrumbsComponent {
  readonly view = input<readonly MarkCrumb[]>([]);
  readonly markSelect = output<MarkCrumb>();
}
