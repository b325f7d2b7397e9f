import { ChangeDetectionStrategy, Component, computed, inject, input, linkedSignal, output } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { FormsModule } from '@angular/forms';
import { MatButton } from '@angular/material/button';
import { MatSelectModule } from '@angular/material/select';
import type { OrgVendorId } from '@core/ids/org-ids';
import { SearchRelevance } from '@repositories/search/search-relevance.api';
import { LoadErrorComponent } from '@ui-kit/list-states/load-error.component';
import { FormFieldModule } from '@ui-kit/material/form-field';
import { RelevanceViewModel } from './relevance.view-model';

/** For developers, who read English. */
const labels = new Map<SearchRelevance, string>([
  [SearchRelevance.RELEVANT, 'Relevant'],
  [SearchRelevance.PROBABLY_RELEVANT, 'Probably relevant'],
  [SearchRelevance.MAYBE_RELEVANT, 'Maybe relevant'],
  [SearchRelevance.IRRELEVANT, 'Irrelevant'],
]);

/** Asks how well an exhibitor fits the words by which it was found. */
@Component({
  selector: 'kiv-search-relevancy-lib-score-overlay',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [FormFieldModule, FormsModule, LoadErrorComponent, MatButton, MatSelectModule],
  providers: [RelevanceViewModel],
  template: `
    @if (view(); as view) {
      @if (view.hasFailed) {
        <mv-load-error (retry)="viewModel.handle({ type: 'RETRY' })">
          <ng-container i18n="@@search_relevancy_lib.search_relevancy_overlay.failed">Your rating could not be loaded.</ng-container>
        </mv-load-error>
      } @else {
        @let canSave = relevance() && reason().trim();
        <form (ngSubmit)="canSave && save()">
          <h2 i18n="@@search_relevancy_lib.search_relevancy_overlay.title">How well does this result fit your search?</h2>
          <mat-form-field>
            <mat-label>{{ title }}</mat-label>
            <mat-select name="relevance" required [(ngModel)]="relevance">
              @for (option of labels; track option[0]) {
                <mat-option [value]="option[0]">{{ option[1] }}</mat-option>
              }
            </mat-select>
          </mat-form-field>
          <mat-form-field>
            <mat-label i18n="@@search_relevancy_lib.search_relevancy_overlay.relevancy_reason">Relevancy reason</mat-label>
            <textarea
              matInput
              name="reason"
              required
              cdkTextareaAutosize
              cdkAutosizeMinRows="3"
              cdkAutosizeMaxRows="50"
              [(ngModel)]="reason"
            ></textarea>
          </mat-form-field>
          @if (view.saving.error; as error) {
            <p class="mv-error-note" role="alert">{{ error }}</p>
          }
          <button matButton="filled" type="submit" [disabled]="!canSave || !view.found" [attr.aria-busy]="view.saving.inProgress">
            @if (view.found?.relevance) {
              <ng-container i18n="@@search_relevancy_lib.search_relevancy_overlay.update">Update rating</ng-container>
            } @else {
              <ng-container i18n="@@search_relevancy_lib.search_relevancy_overlay.create">Save rating</ng-container>
            }
          </button>
        </form>
      }
    }
  `,
  styles: `
    :host {
      display: block;
      width: min(80vw, 320px);
      padding: var(--mv-2);
    }

    form {
      display: grid;
      gap: var(--mv-4);
    }

    h2 {
      color: var(--mv-ink);
      font: var(--mv-title-s);
    }
  `,
})
export class RelevanceComponent {
  readonly orgVendorId = input.required<OrgVendorId>();
  readonly searchText = input.required<string>();
  /** It has been saved. */
  readonly closed = output();

  protected readonly viewModel = inject(RelevanceViewModel);
  protected readonly view = toSignal(this.viewModel.view);

  protected readonly title = 'Relevance';
  protected readonly labels = [...labels];
  private readonly found = computed(() => this.view()?.found);
  protected readonly relevance = linkedSignal(() => this.found()?.relevance);
  protected readonly reason = linkedSignal(() => this.found()?.reason ?? '');

  constructor() {
    this.viewModel.params.bind(() => ({ orgVendorId: this.orgVendorId(), searchText: this.searchText() }));
  }

  protected save(): void {
    const relevance = this.relevance();
    if (relevance) this.viewModel.handle({ type: 'SAVE', relevance, reason: this.reason().trim(), done: () => this.closed.emit() });
  }
}
