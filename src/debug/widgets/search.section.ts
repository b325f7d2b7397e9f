/*
 * Shows the search field in its plain states and then with results that appear while typing. The
 * typed text goes into a signal, from which the matching exhibitors are computed; they fill a
 * template that the field gets only while there is a match. Pressing a result writes its name
 * below the field and leaves the typed text as it is.
 */
import { ChangeDetectionStrategy, Component, computed, signal } from '@angular/core';
import { FormControl, ReactiveFormsModule } from '@angular/forms';
import { MatListModule } from '@angular/material/list';
import { SearchInputComponent } from '@ui-kit/search-input/search-input.component';
import { SampleComponent } from './sample.component';

/**
 * Each name is also the key of its row in the results, so it must be unique.
 */
const exhibitors = ['Aurora Cold Chain', 'Harbour Lights', 'Kerb & Co', 'Norrvik Night Routes', 'Northern Depots', 'Pinegrid'];

@Component({
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [MatListModule, ReactiveFormsModule, SampleComponent, SearchInputComponent],
  template: `
    <mv-sample caption="Search: empty, with a text, without icons, disabled">
      <div class="fields">
        <kiv-search-input />
        <kiv-search-input placeHolder="Search participants" value="Ingrid" />
        <kiv-search-input placeHolder="Search tickets" [showSearchIcon]="false" [showClearIcon]="false" />
        <kiv-search-input [formControl]="disabled" />
      </div>
    </mv-sample>
    <mv-sample caption="With results while it is in use: type “nor”, then use the arrow keys">
      <div class="fields">
        <kiv-search-input
          placeHolder="Search exhibitors"
          [value]="text()"
          [resultsTemplate]="hints().length ? results : null"
          (searchInput)="text.set($event)"
        />
        <p>{{ chosen() }}</p>
      </div>
      <ng-template #results>
        <mat-action-list>
          @for (hint of hints(); track hint) {
            <button mat-list-item (click)="chosen.set(hint)">{{ hint }}</button>
          }
        </mat-action-list>
      </ng-template>
    </mv-sample>
  `,
  styles: `
    .fields {
      display: grid;
      grid-template-columns: repeat(auto-fill, minmax(240px, 1fr));
      gap: var(--mv-4);
      align-items: center;
    }
  `,
})
export class SearchSection {
  /**
   * The disabled state belongs to the control, which passes it on to the field through the forms
   * API.
   */
  protected readonly disabled = new FormControl({ value: 'Closed until Monday', disabled: true });
  protected readonly text = signal('');
  protected readonly chosen = signal('');
  /**
   * Both sides are put in lower case, and a match may be anywhere in the name: "nor" finds
   * "Norrvik Night Routes" and "Northern Depots". An empty text needs its own case, since every
   * string includes the empty one and the full list would appear. The text is not trimmed, so a
   * single space finds the names of several words, but not "Pinegrid".
   */
  protected readonly hints = computed(() => {
    const text = this.text().toLowerCase();
    return text ? exhibitors.filter((name) => name.toLowerCase().includes(text)) : [];
  });
}
