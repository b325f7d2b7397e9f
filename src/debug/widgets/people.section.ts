/*
 * Shows widgets for people and star ratings, each in several states, on sample data that lives in
 * this component. The first person only feeds plain display. The colleagues feed the tick boxes,
 * and one signal holds those who are chosen; the tick boxes and the row above them both send their
 * events to the same toggle, so the two views stay in step. The stars are driven by form controls,
 * apart from one that gets a fixed value.
 */
import { ChangeDetectionStrategy, Component, signal } from '@angular/core';
import { FormControl, ReactiveFormsModule } from '@angular/forms';
import { type ChosenPerson, ChosenPeopleComponent } from '@ui-kit/people/chosen-people.component';
import { LoadingPeopleComponent } from '@ui-kit/people/loading-people.component';
import { PersonCheckboxComponent } from '@ui-kit/people/person-checkbox.component';
import { PersonComponent } from '@ui-kit/people/person.component';
import { FiveStarRatingComponent } from '@ui-kit/rating/five-star-rating.component';
import { SampleComponent } from './sample.component';

@Component({
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [
    ChosenPeopleComponent,
    FiveStarRatingComponent,
    LoadingPeopleComponent,
    PersonCheckboxComponent,
    PersonComponent,
    ReactiveFormsModule,
    SampleComponent,
  ],
  template: `
    <mv-sample caption="A person in a list: plain, found by a search and with a badge, still loading">
      <div class="abreast">
        <mv-person [person]="person" />
        <mv-person [person]="person" [words]="['pilot']" [badge]="{ icon: 'kiv-location', label: 'On site' }" />
        <mv-person />
      </div>
    </mv-sample>
    <mv-sample caption="People to tick in a list, and those who are chosen in a row above it">
      <mv-chosen-people [people]="chosen()" (removed)="toggle($event)" />
      @for (it of colleagues; track it.uniqueId) {
        <mv-person-checkbox [person]="it" [isChecked]="chosen().includes(it)" (toggled)="toggle(it)" />
      }
    </mv-sample>
    <mv-sample caption="A list of people that is loading">
      <mv-loading-people [count]="2" />
    </mv-sample>
    <mv-sample caption="Stars: to choose, disabled, and an average that is only shown">
      <div class="abreast">
        <kiv-rating-lib-five-star-rating ariaLabel="The coffee" [formControl]="coffee" />
        <kiv-rating-lib-five-star-rating ariaLabel="The lunch" [formControl]="lunch" />
        <kiv-rating-lib-five-star-rating [value]="3.4" [readonly]="true" />
      </div>
    </mv-sample>
  `,
})
export class PeopleSection {
  protected readonly person = { photo: 'people/anybody.svg', fullName: 'Ingrid Solheim', secondLine: 'Harbour Pilot, Quayline' };
  /**
   * The full name serves as the unique id that the list is tracked by, so two colleagues must not
   * share a name.
   */
  protected readonly colleagues = ['Ingrid Solheim', 'Ruben Aalto'].map((fullName) => {
    // The part before the first space becomes the first name: "Ruben Aalto" gives "Ruben". The
    // default satisfies the type, as an array element may be undefined.
    const [firstName = ''] = fullName.split(' ');
    return { uniqueId: fullName, photo: 'people/anybody.svg', firstName, fullName, nameOrEmail: fullName };
  });
  /**
   * Must come after the colleagues, since fields are initialised in order. It takes the very
   * object from that list, so the first box starts ticked.
   */
  protected readonly chosen = signal<readonly ChosenPerson[]>(this.colleagues.slice(0, 1));
  protected readonly coffee = new FormControl(2);
  protected readonly lunch = new FormControl({ value: 4, disabled: true });

  protected toggle(person: ChosenPerson): void {
    // People are compared by identity, so callers must pass an object from the colleagues, not a
    // copy, which would be added as a second entry. A new array is returned each time, because a
    // signal ignores an update that yields the same reference. From [Ingrid], toggling Ruben gives
    // [Ingrid, Ruben], and toggling Ingrid then leaves [Ruben].
    this.chosen.update((chosen) => (chosen.includes(person) ? chosen.filter((it) => it !== person) : [...chosen, person]));
  }
}
