/*
 * Draws attendee counts as a row of labelled tags, some with a button for adding people. It
 * computes nothing itself: the parent passes finished rows in, and a click goes back out as the
 * row's isLocal flag, so the parent decides what adding means.
 */
import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';
import { MatIconButton } from '@angular/material/button';
import { MatIcon } from '@angular/material/icon';
import { TagComponent } from '@ui-kit/tags/tag.component';
import type { AttendeeCountRow } from './attendee-count-view';

/**
 * Rows are tracked by label, so the labels within one view must differ.
 */
@Component({
  selector: 'kiv-lecture-participant-lib-attendee-count',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [MatIcon, MatIconButton, TagComponent],
  template: `
    @for (row of view(); track row.label) {
      <div role="group" [attr.aria-label]="row.label">
        {{ row.label }}
        <mv-tag>{{ row.count }}</mv-tag>
        @if (row.showButton) {
          <button matIconButton type="button" [title]="addLabel" [attr.aria-label]="addLabel" (click)="addClick.emit(row.isLocal)">
            <mat-icon svgIcon="kiv-add-circle-filled" />
          </button>
        }
      </div>
    }
  `,
  styles: `
    :host {
      --mat-icon-button-icon-color: var(--mv-accent);
      display: flex;
      flex-wrap: wrap;
      gap: 0 var(--mv-4);
      color: var(--mv-ink);
      font: var(--mv-label);
    }

    div {
      display: flex;
      align-items: center;
      gap: var(--mv-2);
      min-height: 32px;
      white-space: nowrap;
    }

    button {
      margin: 0 calc(-1 * var(--mv-2));
    }
  `,
})
export class AttendeeCountComponent {
  /**
   * With the default empty list, nothing is drawn until the parent has counts to pass.
   */
  readonly view = input<readonly AttendeeCountRow[]>([]);
  /** Emits true to add attendees on site, false to add remote ones. */
  readonly addClick = output<boolean>();

  /**
   * The button of each row has this same text; the label on the surrounding group tells a screen
   * reader which row it belongs to.
   */
  protected readonly addLabel = $localize`:@@program_lib.button_label.add_attendee:Add attendee`;
}
