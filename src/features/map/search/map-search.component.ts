/*
 * Search field that looks up exhibitors as the user types and emits the one that is chosen. Each
 * edit goes to the view model as an event, and what it finds comes back through the view signal.
 * Two local signals decide what the user sees: the typed text, and whether that text came from the
 * user or from the page. Both start again whenever the page passes a different text.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input, linkedSignal, output } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { DeviceDetectService } from '@core/config/device-detect.service';
import type { OrgMapLayerId } from '@core/ids/org-ids';
import { searchWords } from '@core/values/search-text';
import { VendorLogoComponent } from '@features/exhibitors/shared/profile/vendor-logo.component';
import type { VendorProjection } from '@repositories/vendor/vendor.service';
import { LoadErrorComponent } from '@ui-kit/list-states/load-error.component';
import { MarkedTextComponent } from '@ui-kit/marked-text/marked-text.component';
import { SearchInputComponent } from '@ui-kit/search-input/search-input.component';
import { MapSearchViewModel } from './map-search.view-model';

/** Finds exhibitors while the user types, to show them on the map. Enter chooses the first one. */
@Component({
  selector: 'kiv-map-lib-map-search',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [LoadErrorComponent, MarkedTextComponent, SearchInputComponent, VendorLogoComponent],
  providers: [MapSearchViewModel],
  templateUrl: './map-search.component.html',
  styleUrl: './map-search.component.scss',
})
export class MapSearchComponent {
  readonly orgMapLayerId = input.required<OrgMapLayerId>();
  /** The name of what the panel shows. */
  readonly text = input('');
  readonly chosen = output<VendorProjection>();
  /** The user has emptied the field, which also closes the panel. */
  readonly cleared = output();

  protected readonly viewModel = inject(MapSearchViewModel);
  protected readonly view = toSignal(this.viewModel.view);
  protected readonly hasScreenKeyboard = inject(DeviceDetectService).hasScreenKeyboard;
  /**
   * Follows the text input but can be overwritten by edits and choices, which last until the input
   * changes again.
   */
  protected readonly typed = linkedSignal(this.text);
  /** What the page has put into the field is not searched for. */
  protected readonly isSearching = linkedSignal({ source: this.text, computation: () => false });
  /**
   * True once there is something to show for the user's own text. While the first results load,
   * the list is empty and the state is LOADING, so this stays false; a finished or failed search
   * counts even with no results.
   */
  protected readonly hasResults = computed(() => {
    const found = this.view();
    return this.isSearching() && !!found?.text && (found.results.length > 0 || found.state !== 'LOADING');
  });
  protected readonly words = computed(() => searchWords(this.typed()));

  constructor() {
    // A required input cannot be read in the constructor, so it is handed over inside a function
    // that is read later.
    this.viewModel.params.bind(() => ({ orgId: this.orgMapLayerId().orgId }));
  }

  protected edit(text: string): void {
    this.typed.set(text);
    // Blank text such as two spaces does not count as searching, although it is still sent on to
    // replace the previous text.
    this.isSearching.set(!!text.trim());
    this.viewModel.handle({ type: 'SEARCH', text });
  }

  protected async submit({ target }: Event): Promise<void> {
    if (!(target instanceof HTMLInputElement) || !this.isSearching()) return;
    const best = await this.viewModel.best();
    // While the results were awaited, the user may have chosen an exhibitor or emptied the field,
    // and then nothing must be chosen any more.
    if (best && this.isSearching()) this.choose(best);
  }

  protected choose(vendor: VendorProjection): void {
    // Sets the signal directly instead of going through edit(), so the chosen name does not start
    // another search.
    this.typed.set(vendor.name);
    this.isSearching.set(false);
    if (this.hasScreenKeyboard) (document.activeElement as HTMLElement | null)?.blur(); // hides it
    this.chosen.emit(vendor);
  }
}
