/*
 * Makes a people picker usable as an Angular form control. A value from the form goes through
 * `writeValue` into the view model, and the user's choices come back through `changes` to
 * `onChange`. The component also listens to the surrounding form, so that a submit with an open
 * search leads to adding a contact. It therefore has to stand inside a form element.
 */
import { afterNextRender, ChangeDetectionStrategy, Component, DestroyRef, ElementRef, forwardRef, inject, input } from '@angular/core';
import { takeUntilDestroyed, toSignal } from '@angular/core/rxjs-interop';
import { NG_VALUE_ACCESSOR } from '@angular/forms';
import { DeviceDetectService } from '@core/config/device-detect.service';
import { LetterListComponent } from '@features/contacts/shared/letters/letter-list.component';
import { ContactPickerActionComponent } from '@features/contacts/shared/picker/contact-picker-action.component';
import { ValueAccessor } from '@ui-kit/controls/value-accessor';
import { EmptyStateComponent } from '@ui-kit/list-states/empty-state.component';
import { LoadErrorComponent } from '@ui-kit/list-states/load-error.component';
import { ChosenPeopleComponent } from '@ui-kit/people/chosen-people.component';
import { LoadingPeopleComponent } from '@ui-kit/people/loading-people.component';
import { PersonCheckboxComponent } from '@ui-kit/people/person-checkbox.component';
import { SearchInputComponent } from '@ui-kit/search-input/search-input.component';
import { TagComponent } from '@ui-kit/tags/tag.component';
import { VirtualScrollForDirective } from '@ui-kit/virtual-scroll/virtual-scroll-for.directive';
import { fromEvent } from 'rxjs';
import { type ChosenPeople, nobody, PeoplePickerViewModel, type PersonRow } from './people-picker.view-model';

/** A form control to choose people who work for an exhibitor. Its content stands below those who are chosen. */
@Component({
  selector: 'kiv-form-person-list-lib-people-picker',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [
    ChosenPeopleComponent,
    ContactPickerActionComponent,
    EmptyStateComponent,
    LetterListComponent,
    LoadErrorComponent,
    LoadingPeopleComponent,
    PersonCheckboxComponent,
    SearchInputComponent,
    TagComponent,
    VirtualScrollForDirective,
  ],
  providers: [PeoplePickerViewModel, { provide: NG_VALUE_ACCESSOR, useExisting: forwardRef(() => PeoplePickerComponent), multi: true }],
  templateUrl: './people-picker.component.html',
  styleUrl: './people-picker.component.scss',
})
export class PeoplePickerComponent extends ValueAccessor<ChosenPeople> {
  readonly orgId = input.required<string>();
  readonly searchLabel = input.required<string>();
  /** Offers only the user's contacts, and no participants. */
  readonly onlyContacts = input(false);

  protected readonly viewModel = inject(PeoplePickerViewModel);
  protected readonly view = toSignal(this.viewModel.view);
  /** On a phone the keyboard would cover the list. */
  protected readonly focusesSearch = !inject(DeviceDetectService).hasScreenKeyboard;
  /**
   * The kind is part of the key because an account and a profile may have the same id, and the two
   * must not be taken for one row.
   */
  protected readonly idOf = ({ kind, id }: PersonRow) => `${kind}-${id}`;

  constructor() {
    super();
    // Passed as a function, since the required `orgId` has no value yet while the constructor
    // runs.
    this.viewModel.params.bind(() => ({ orgId: this.orgId(), onlyContacts: this.onlyContacts() }));
    // `onChange` is missing until Angular Forms has registered its callback, hence the optional
    // call.
    this.viewModel.changes.pipe(takeUntilDestroyed()).subscribe((chosen) => this.onChange?.(chosen));
    const element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    // Fetched here because the callback below runs outside the injection context, where
    // `takeUntilDestroyed` could not find it by itself.
    const destroyRef = inject(DestroyRef);
    // Waits for the first render, because `closest` finds the form only once the element stands in
    // the page. Capturing lets this listener run before those that wait for the submit to bubble.
    afterNextRender(() =>
      fromEvent(element.closest('form')!, 'submit', { capture: true })
        .pipe(takeUntilDestroyed(destroyRef))
        .subscribe((event) => this.addInstead(event)),
    );
  }

  writeValue(chosen: ChosenPeople | null): void {
    // Angular Forms writes null when a control is reset without a value, which here means that
    // nobody is chosen.
    this.viewModel.reset(chosen ?? nobody);
  }

  /** If a name was typed and nobody chosen since, the form is not saved yet: the user can first add that person as a contact. */
  private addInstead(submit: Event): void {
    if (!this.viewModel.hasOpenSearch) return;
    submit.preventDefault();
    // Preventing the default only stops the browser's own submit. Listeners such as Angular's
    // would still run and save the form, so the event must not reach them.
    submit.stopImmediatePropagation();
    this.viewModel.handle({ type: 'ADD_CONTACT' });
  }
}
