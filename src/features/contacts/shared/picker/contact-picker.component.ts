import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';
import type { ContactModel } from '@repositories/contact/contact.service';
import type { ContactSelection } from './contact-selection';

/**
 * The user's contacts, to tick some of them, or without `selection` to open one. Fills its flex parent, which needs a limited height.
 * Projected content stands between the search field and the list.
 */
@Component({
  selector: 'kiv-contact-picker',
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: '<ng-content />',
})
export class ContactPickerComponent {
  readonly selection = input<ContactSelection>();
  /** Account ids of people whose tick cannot be changed, besides the user's own. */
  readonly fixedIds = input<readonly string[]>([]);
  readonly opened = output<ContactModel>();
}
