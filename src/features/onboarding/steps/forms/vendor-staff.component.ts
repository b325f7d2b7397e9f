/*
 * Offers the exhibitors of the step as a list of which several can be chosen, with a search when
 * there are many. Data runs from the view through choices, which sorts, to found, which filters.
 * The selection is kept apart from both and is sent with SUBMIT, where an empty one is also a
 * valid answer.
 */
import { ChangeDetectionStrategy, Component, computed, input, linkedSignal, output, signal } from '@angular/core';
import { searchText } from '@core/values/search-text';
import { SearchInputComponent } from '@ui-kit/search-input/search-input.component';
import type { StepEvent, StepView } from '../../flow/onboard-step';
import { StepFrameComponent } from '../../frame/step-frame.component';
import { type Choice, ChoicesComponent } from './choices.component';

/** How many exhibitors can be looked through without a search. */
const FEW = 6;

/** Asks for which exhibitors the user works. */
@Component({
  selector: 'kiv-onboard-lib-step-vendor-staff',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [ChoicesComponent, SearchInputComponent, StepFrameComponent],
  template: `
    <kiv-onboard-lib-step-frame
      [view]="view()"
      (action)="action.emit($event)"
      (next)="action.emit({ type: 'SUBMIT', answers: { vendors: chosen() } })"
    >
      <h1 i18n="@@onboard_lib.step_vendor_staff.title">Do you work for an exhibitor?</h1>
      <p i18n="@@onboard_lib.step_vendor_staff.desc">Choose it to appear on its page once it has confirmed this, or just continue.</p>
      @if (choices().length > few) {
        <kiv-search-input
          placeHolder="Search exhibitor"
          i18n-placeHolder="@@onboard_lib.step_vendor_staff.search"
          [found]="found().length || undefined"
          [value]="filter()"
          (searchInput)="filter.set($event)"
          (keydown.enter)="$event.preventDefault()"
        />
      }
      <kiv-onboard-lib-choices
        [isMultiple]="true"
        label="Exhibitors"
        i18n-label="@@onboard_lib.step_vendor_staff.label"
        [choices]="found()"
        [chosen]="chosen()"
        (choose)="toggle($event)"
      />
      @if (!found().length) {
        <p role="status" i18n="@@onboard_lib.step_vendor_staff.none">No exhibitor of this name lets people join its staff.</p>
      }
    </kiv-onboard-lib-step-frame>
  `,
})
export class OnboardStepVendorStaffComponent {
  readonly view = input.required<StepView<'VENDOR_STAFF'>>();
  readonly action = output<StepEvent>();

  /**
   * Passes on a change only when the array is another one, so a new view with the same array does
   * not undo the current selection.
   */
  private readonly known = computed(() => this.view().answers.vendors);
  protected readonly chosen = linkedSignal(this.known);
  /**
   * Makes the constant reachable for the template. The search field appears from the seventh
   * exhibitor on.
   */
  protected readonly few = FEW;
  protected readonly filter = signal('');
  /** Those that have been chosen before come first, or they would be hard to find again among hundreds. */
  protected readonly choices = computed(() => {
    // The map makes a new array, so the sort below does not reorder the vendors of the view.
    const choices = this.view().step.vendors.map((it): Choice => ({ key: it.orgVendorId.vendorId, label: it.name, logo: it.photo }));
    // Rank 0 for known ones, 1 for the others. As the sort is stable, vendors A, B, C with C known
    // become C, A, B. It reads the known answer and not the current selection, so entries do not
    // jump when they are toggled.
    const rankOf = ({ key }: Choice) => Number(!this.known().includes(key));
    return choices.sort((a, b) => rankOf(a) - rankOf(b));
  });
  protected readonly found = computed(() => {
    const text = searchText(this.filter());
    // Only hides entries: exhibitors that were chosen and no longer match stay in the selection
    // and are submitted. When nothing matches, the template shows a sentence instead.
    return this.choices().filter(({ label }) => searchText(label).includes(text));
  });

  protected toggle(vendorId: string): void {
    const others = this.chosen().filter((it) => it !== vendorId);
    // A shorter list means that the vendor was chosen and is now removed. With [a, b], toggling b
    // gives [a]; toggling c removes nothing, so c is appended.
    this.chosen.set(others.length < this.chosen().length ? others : [...others, vendorId]);
  }
}
