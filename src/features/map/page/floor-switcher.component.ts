/*
 * Draws a column of buttons, one per floor, and reports the id of the one that is clicked. It
 * keeps no selection of its own: a click only emits, and another button looks pressed once the
 * parent passes floors whose `isShown` says so. In a low container the column becomes a row.
 */
import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';
import type { OrgMapLayerId } from '@core/ids/org-ids';

export interface FloorView {
  /**
   * Tracks the button when the list changes and is what a click emits, so it has to be unique
   * among the floors.
   */
  readonly orgMapLayerId: OrgMapLayerId;
  /** Short, such as "1". */
  readonly name: string;
  readonly title: string;
  /**
   * Becomes `aria-pressed`, which the styles also use for the highlight, so that both tell the
   * same.
   */
  readonly isShown: boolean;
}

/** Leads to the other floors of a building. */
@Component({
  selector: 'kiv-map-lib-floor-switcher',
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { role: 'group', '[attr.aria-label]': 'label' },
  template: `
    @for (floor of floors(); track floor.orgMapLayerId) {
      <button
        type="button"
        [attr.aria-label]="floor.name + ' ' + floor.title"
        [title]="floor.title"
        [attr.aria-pressed]="floor.isShown"
        (click)="switchFloor.emit(floor.orgMapLayerId)"
      >
        {{ floor.name }}
      </button>
    }
  `,
  styles: `
    :host {
      display: flex;
      flex-direction: column;
      overflow: hidden;
      border-radius: var(--mv-r-m);
      background: var(--mv-raised);
      box-shadow: var(--mv-shadow-2);
    }

    button {
      min-width: 40px;
      height: 40px;
      border: 0;
      background: none;
      color: var(--mv-text);
      font: var(--mv-label);

      &:hover {
        background: var(--mv-hover);
      }

      &:focus-visible {
        outline: 2px solid var(--mv-focus);
        outline-offset: -2px;
      }

      + button {
        border-top: 1px solid var(--mv-line);
      }

      &[aria-pressed='true'] {
        background: var(--mv-tint);
        color: var(--mv-on-tint);
      }
    }

    :host-context(.is-phone) button {
      min-width: 44px;
      height: 44px;
    }

    @container (height < 15rem) {
      :host {
        flex-direction: row;
      }

      button + button {
        border-top: 0;
        border-left: 1px solid var(--mv-line);
      }
    }
  `,
})
export class FloorSwitcherComponent {
  protected readonly label = $localize`:@@map_lib.floors:Floors of this building`;
  readonly floors = input.required<readonly FloorView[]>();
  /**
   * Emits for the floor that is already shown too, as its button stays enabled.
   */
  readonly switchFloor = output<OrgMapLayerId>();
}
