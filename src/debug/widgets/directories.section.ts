/*
 * Puts the parts of a directory page side by side and feeds them from fixed records and a few
 * signals instead of a backend. The search text and the picked hints decide what the search field
 * offers, and the picked hints also drive the marks and the count of the filters. The list is
 * independent of both: its own state signal switches it between found, loading, failed and empty.
 * Data flows down through computed signals, and events from the template write back to the
 * signals.
 */
import { ChangeDetectionStrategy, Component, computed, signal } from '@angular/core';
import { searchText, searchWords } from '@core/values/search-text';
import { DirectoryCardsDirective } from '@ui-kit/directory/directory-cards.directive';
import { DirectoryListComponent } from '@ui-kit/directory/directory-list.component';
import { DirectorySearchFieldComponent } from '@ui-kit/directory/directory-search-field.component';
import type { DirectoryHint } from '@ui-kit/directory/picked-hints.component';
import { FavoritesToggleComponent } from '@ui-kit/directory/favorites-toggle.component';
import { FilterButtonComponent } from '@ui-kit/directory/filter-button.component';
import { FilterPanelComponent } from '@ui-kit/directory/filter-panel.component';
import { FilterSectionComponent } from '@ui-kit/directory/filter-section.component';
import { ButtonToggleModule } from '@ui-kit/material/button-toggle';
import { NEVER } from 'rxjs';
import { SampleComponent } from './sample.component';

const names = ['Aurora Cold Chain', 'Harbour Lights', 'Kerb & Co', 'Norrvik Night Routes', 'Northern Depots', 'Pinegrid'];
/**
 * Picked hints are compared with these objects by identity, not by id. A copy with the same id
 * would count as another hint, so it would still be offered after a pick and could not be removed
 * through the original.
 */
const hints: readonly DirectoryHint[] = [
  { id: 'vehicles', kind: 'CATEGORY', label: 'Vehicles' },
  { id: 'energy', kind: 'CATEGORY', label: 'Energy' },
  { id: 'NO', kind: 'COUNTRY', label: 'Norway' },
];

@Component({
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [
    ButtonToggleModule,
    DirectoryCardsDirective,
    DirectoryListComponent,
    DirectorySearchFieldComponent,
    FavoritesToggleComponent,
    FilterButtonComponent,
    FilterPanelComponent,
    FilterSectionComponent,
    SampleComponent,
  ],
  template: `
    <mv-sample caption="Search: hints by kind, records that fit the text, and what is picked">
      <mv-directory-search-field
        placeHolder="Search this directory"
        [text]="text()"
        [kinds]="{ CATEGORY: 'Category', COUNTRY: 'Country' }"
        [hints]="hints()"
        [picked]="picked()"
        [records]="records()"
        (textChange)="text.set($event)"
        (pick)="picked.set([...picked(), $event])"
        (remove)="remove($event)"
        (open)="text.set($event.name)"
      />
    </mv-sample>
    <mv-sample caption="Beside the search on desktops: the button of the filters, with a dot if some are set, and only favourites">
      <div class="tools">
        <mv-filter-button [(isOpen)]="isOpen" [isFiltered]="picked().length > 0" />
        <mv-favorites-toggle [isOn]="onlyFavorites()" (isOnChange)="onlyFavorites.set($event)" />
      </div>
    </mv-sample>
    <mv-sample caption="The list, in each of its states">
      <mat-button-toggle-group aria-label="State" [value]="state()" (change)="state.set($event.value)">
        <mat-button-toggle value="FOUND">Found</mat-button-toggle>
        <mat-button-toggle value="LOADING">Still loading</mat-button-toggle>
        <mat-button-toggle value="FAILED">Failed</mat-button-toggle>
        <mat-button-toggle value="EMPTY">Empty</mat-button-toggle>
      </mat-button-toggle-group>
      <div #page class="page">
        <mv-directory-list
          label="Directory"
          [itemSize]="76"
          [state]="{ isLoading: state() === 'LOADING', hasFailed: state() === 'FAILED' }"
          [empty]="
            state() === 'EMPTY' ? { heading: 'Nothing found', text: 'Try other words, or fewer of them.', button: 'Show all' } : undefined
          "
          [scroller]="page"
          [scrollPosition]="never"
          (emptyAction)="state.set('FOUND')"
          (retry)="state.set('FOUND')"
        >
          <p *mvDirectoryCards="let name of shown(); trackBy: id" class="card" [class.mv-bone]="!name">{{ name }}</p>
          <span count>{{ shown().length }} records</span>
        </mv-directory-list>
      </div>
    </mv-sample>
    <mv-sample caption="The frame of filters">
      <mv-filter-panel class="panel" showCloseButton [isFiltered]="picked().length > 0" (clear)="picked.set([])">
        <mv-filter-section isOpen heading="Categories">
          <p>{{ picked().length }} picked</p>
        </mv-filter-section>
        <mv-filter-section heading="Countries"><p>Closed at first</p></mv-filter-section>
      </mv-filter-panel>
    </mv-sample>
  `,
  styles: `
    .tools {
      display: flex;
      gap: 10px;
    }

    .page {
      height: 280px;
      margin-top: var(--mv-3);
      overflow: auto;
    }

    .card {
      min-height: 60px;
      padding: var(--mv-4);
      border-radius: var(--mv-r-l);
      background: var(--mv-sheet);
    }

    .panel {
      max-width: 300px;
    }
  `,
})
export class DirectoriesSection {
  /**
   * An observable that neither emits nor completes, so the list is never given a position to
   * scroll to. It is a field because a template can read only members of its class, not imports.
   */
  protected readonly never = NEVER;
  protected readonly text = signal('');
  protected readonly isOpen = signal(true);
  protected readonly onlyFavorites = signal(false);
  /**
   * Replaced by a new array on each change, never altered in place: a signal compares by identity,
   * so a push into the same array would leave the hints, the dot and the count as they were.
   */
  protected readonly picked = signal<readonly DirectoryHint[]>([]);
  /**
   * The values of the toggle buttons in the template must match these words, since the change
   * event carries an untyped value. Both the action of the empty list and the retry lead back to
   * FOUND.
   */
  protected readonly state = signal<'FOUND' | 'LOADING' | 'FAILED' | 'EMPTY'>('FOUND');

  /**
   * Inside the callback, the bare name is the constant at the top of the file, not this signal. A
   * hint disappears from the offer once it is picked and comes back when it is removed or the
   * filters are cleared.
   */
  protected readonly hints = computed(() => hints.filter((it) => this.fits(it.label) && !this.picked().includes(it)));
  /**
   * Without a text there are no records at all, whereas hints can be offered before anything is
   * typed. The name serves as the id too, so the names must be unique.
   */
  protected readonly records = computed(() =>
    this.text()
      ? names.filter((it) => this.fits(it)).map((name) => ({ id: name, name, tag: { title: 'Charging', lineage: ['Energy'] } }))
      : [],
  );
  /**
   * The list has cards in the FOUND state only. In the three others it gets an empty array, and
   * the count below reads 0 records.
   */
  protected readonly shown = computed(() => (this.state() === 'FOUND' ? names : []));
  /**
   * Tracks cards by the name itself, which works as long as no name occurs twice.
   */
  protected readonly id = (name: string) => name;

  protected remove(hint: DirectoryHint): void {
    this.picked.update((picked) => picked.filter((it) => it !== hint));
  }

  /**
   * Each word has to occur somewhere in the label, in any order and also within a longer word. If
   * searchWords yields no words, every is true for the empty list, so each label fits. Label and
   * text go through the helpers of the same module, so that both are compared in one form.
   */
  private fits(label: string): boolean {
    return searchWords(this.text()).every((word) => searchText(label).includes(word));
  }
}
