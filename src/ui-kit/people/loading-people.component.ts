/*
 * Renders person rows without a person, which makes each of them a skeleton, and marks the host as
 * busy for assistive technology.
 */
import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import { PersonComponent } from './person.component';

/** The first rows of a list of people that is loading. */
@Component({
  selector: 'mv-loading-people',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [PersonComponent],
  template: `
    @for (row of rows(); track $index) {
      <div><mv-person /></div>
    }
  `,
  styles: `
    @use 'person-row';

    :host {
      display: block;
    }

    div {
      @include person-row.row;
      padding: 0 var(--mv-2);
    }
  `,
  host: { 'aria-busy': 'true' },
})
export class LoadingPeopleComponent {
  readonly count = input(3);

  /**
   * Only the length matters: a count of 3 gives three undefined entries, and 0 gives no rows.
   */
  protected readonly rows = computed(() => Array.from({ length: this.count() }));
}
