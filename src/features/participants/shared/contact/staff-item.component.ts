/*
 * Shows one person of a list in a row, with the contact buttons at its end. The person part is a
 * button only while the view has an orgProfileId; for someone without a page in the event it is
 * plain content. Nothing is carried out here: a click on the person becomes an OPEN action, and
 * the actions of the contact buttons go out through the same output.
 */
import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';
import { PersonComponent } from '@ui-kit/people/person.component';
import { ContactButtonsComponent } from './contact-buttons.component';
import type { StaffAction, StaffItemView } from './staff-item';

/** A person in a list, with ways to contact them. */
@Component({
  selector: 'kiv-profile-lib-staff-item',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [ContactButtonsComponent, PersonComponent],
  template: `
    @let view = staff();
    @if (view.orgProfileId; as orgProfileId) {
      <button type="button" class="open" (click)="staffClick.emit({ type: 'OPEN', orgProfileId })">
        <mv-person [person]="view.person" />
      </button>
    } @else {
      <mv-person [person]="view.person" />
    }
    <kiv-participant-lib-contact-buttons
      [name]="view.person.fullName"
      [buttons]="view.buttons"
      [isCompact]="true"
      (action)="staffClick.emit($event)"
    />
  `,
  styles: `
    @use '../../../../ui-kit/people/person-row';

    :host {
      @include person-row.row;
      flex-wrap: wrap;
    }

    .open {
      @include person-row.button;
    }

    .open,
    :host > mv-person {
      flex: 1 0 max-content;
      max-width: 100%;
    }

    :host > mv-person {
      padding-inline: var(--mv-2);
    }

    // At the end of the row, also when they need one of their own.
    kiv-participant-lib-contact-buttons {
      margin-inline-start: auto;
    }
  `,
})
export class StaffItemComponent {
  readonly staff = input.required<StaffItemView>();
  /**
   * The host must handle each StaffAction itself, by its type.
   */
  readonly staffClick = output<StaffAction>();
}
