import { ChangeDetectionStrategy, Component } from '@angular/core';
import { FormControl, ReactiveFormsModule } from '@angular/forms';
import { PersonComponent } from '@ui-kit/people/person.component';
import { FiveStarRatingComponent } from '@ui-kit/rating/five-star-rating.component';
import { SampleComponent } from './sample.component';

@Component({
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [FiveStarRatingComponent, PersonComponent, ReactiveFormsModule, SampleComponent],
  template: `
    <mv-sample caption="A person in a list: plain, found by a search and with a badge, still loading">
      <div class="row">
        <mv-person [person]="person" />
        <mv-person [person]="person" [words]="['pilot']" [badge]="{ icon: 'kiv-location', label: 'On site' }" />
        <mv-person />
      </div>
    </mv-sample>
    <mv-sample caption="Stars: to choose, disabled, and an average that is only shown">
      <div class="row">
        <kiv-rating-lib-five-star-rating ariaLabel="The coffee" [formControl]="coffee" />
        <kiv-rating-lib-five-star-rating ariaLabel="The lunch" [formControl]="lunch" />
        <kiv-rating-lib-five-star-rating [value]="3.4" [readonly]="true" />
      </div>
    </mv-sample>
  `,
})
export class PeopleSection {
  protected readonly person = { photo: 'people/anybody.svg', fullName: 'Ingrid Solheim', secondLine: 'Harbour Pilot, Quayline' };
  protected readonly coffee = new FormControl(2);
  protected readonly lunch = new FormControl({ value: 4, disabled: true });
}
