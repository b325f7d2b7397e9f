import { ChangeDetectionStrategy, Component, inject, input, output } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { DeviceDetectService } from '@core/config/device-detect.service';
import { CardHoverDirective } from '@features/participants/shared/card/card-hover.directive';
import { EmptyStateComponent } from '@ui-kit/list-states/empty-state.component';
import { LoadErrorComponent } from '@ui-kit/list-states/load-error.component';
import { ChosenPeopleComponent } from '@ui-kit/people/chosen-people.component';
import { LoadingPeopleComponent } from '@ui-kit/people/loading-people.component';
import { PersonCheckboxComponent } from '@ui-kit/people/person-checkbox.component';
import { SearchInputComponent } from '@ui-kit/search-input/search-input.component';
import { VirtualScrollForDirective } from '@ui-kit/virtual-scroll/virtual-scroll-for.directive';
import { LetterListComponent } from '../letters/letter-list.component';
import { ContactPickerActionComponent } from './contact-picker-action.component';
import { type ContactPickerRow, ContactPickerViewModel } from './contact-picker.view-model';
import type { ContactSelection } from './contact-selection';
import { DeviceContactsComponent } from './device-contacts.component';
import { OpenContactComponent } from './open-contact.component';

/**
 * The user's contacts, to tick some of them, or without `selection` to open one. Fills its flex parent, which needs a limited height.
 * Projected content stands between the search field and the list.
 */
@Component({
  selector: 'kiv-contact-picker',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [
    CardHoverDirective,
    ChosenPeopleComponent,
    ContactPickerActionComponent,
    DeviceContactsComponent,
    EmptyStateComponent,
    LetterListComponent,
    LoadErrorComponent,
    LoadingPeopleComponent,
    OpenContactComponent,
    PersonCheckboxComponent,
    SearchInputComponent,
    VirtualScrollForDirective,
  ],
  providers: [ContactPickerViewModel],
  templateUrl: './contact-picker.component.html',
  styleUrl: './contact-picker.component.scss',
})
export class ContactPickerComponent {
  readonly selection = input<ContactSelection>();
  /** Account ids of people who are ticked and stay so, as they take part already. */
  readonly taken = input<readonly string[]>([]);
  /** Emits the account id of somebody who has a profile. The others cannot be opened. */
  readonly opened = output<string>();

  protected readonly viewModel = inject(ContactPickerViewModel);
  protected readonly view = toSignal(this.viewModel.view);
  /** On a phone the keyboard would cover the list. */
  protected readonly focusesSearch = !inject(DeviceDetectService).hasScreenKeyboard;
  protected readonly idOf = ({ uniqueId }: ContactPickerRow) => uniqueId;

  constructor() {
    this.viewModel.params.bind(() => ({ selection: this.selection() }));
  }
}
