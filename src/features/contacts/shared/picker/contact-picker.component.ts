import {
  afterRenderEffect,
  ChangeDetectionStrategy,
  Component,
  computed,
  type ElementRef,
  inject,
  input,
  output,
  viewChild,
} from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { MatIcon } from '@angular/material/icon';
import { DeviceDetectService } from '@core/config/device-detect.service';
import type { AddressBookEntry } from '@repositories/contact/address-book-entry';
import type { ContactModel } from '@repositories/contact/contact.service';
import { PortraitComponent } from '@ui-kit/images/portrait.component';
import { EmptyStateComponent } from '@ui-kit/list-states/empty-state.component';
import { LoadErrorComponent } from '@ui-kit/list-states/load-error.component';
import { PersonComponent } from '@ui-kit/people/person.component';
import { SearchInputComponent } from '@ui-kit/search-input/search-input.component';
import { VirtualScrollForDirective } from '@ui-kit/virtual-scroll/virtual-scroll-for.directive';
import { LetterListComponent } from '../letters/letter-list.component';
import { ContactPickerActionComponent } from './contact-picker-action.component';
import { type ContactPickerRow, ContactPickerViewModel } from './contact-picker.view-model';
import type { ContactSelection } from './contact-selection';
import { OpenContactComponent } from './open-contact.component';

/**
 * The user's contacts, to tick some of them, or without `selection` to open one. Fills its flex parent, which needs a limited height.
 * Projected content stands between the search field and the list.
 */
@Component({
  selector: 'kiv-contact-picker',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [
    ContactPickerActionComponent,
    EmptyStateComponent,
    LetterListComponent,
    LoadErrorComponent,
    MatIcon,
    OpenContactComponent,
    PersonComponent,
    PortraitComponent,
    SearchInputComponent,
    VirtualScrollForDirective,
  ],
  providers: [ContactPickerViewModel],
  templateUrl: './contact-picker.component.html',
  styleUrl: './contact-picker.component.scss',
})
export class ContactPickerComponent {
  readonly selection = input<ContactSelection>();
  /** Emits somebody who has a profile. The others cannot be opened. */
  readonly opened = output<ContactModel>();

  protected readonly viewModel = inject(ContactPickerViewModel);
  protected readonly view = toSignal(this.viewModel.view);
  /** On a phone the keyboard would cover the list. */
  protected readonly focusesSearch = !inject(DeviceDetectService).isPhone;
  protected readonly idOf = ({ contact }: ContactPickerRow) => contact.accountId;

  protected readonly removeLabel = ({ nameOrEmail }: AddressBookEntry) =>
    $localize`:@@contact_lib.picker.remove:Remove ${nameOrEmail}:name:`;

  private readonly strip = viewChild<ElementRef<HTMLElement>>('strip');
  private readonly count = computed(() => this.view()?.selected.length ?? 0);

  constructor() {
    this.viewModel.params.bind(() => ({ selection: this.selection() }));
    let before = 0;
    afterRenderEffect(() => {
      const [count, strip] = [this.count(), this.strip()?.nativeElement];
      if (count > before) strip?.scrollTo({ left: strip.scrollWidth });
      before = count;
    });
  }
}
