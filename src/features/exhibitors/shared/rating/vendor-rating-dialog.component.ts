import { ChangeDetectionStrategy, Component, computed, inject, signal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { FormsModule } from '@angular/forms';
import { MAT_DIALOG_DATA } from '@angular/material/dialog';
import { MatProgressBar } from '@angular/material/progress-bar';
import { MatSlider, MatSliderThumb } from '@angular/material/slider';
import type { OrgVendorId } from '@core/ids/org-ids';
import { DialogComponent } from '@ui-kit/dialogs/dialog.component';
import { EmptyStateComponent } from '@ui-kit/list-states/empty-state.component';
import { LoadErrorComponent } from '@ui-kit/list-states/load-error.component';
import { FormFieldModule } from '@ui-kit/material/form-field';
import { absenceTexts } from '../profile/absence-texts';
import { VendorRatingDialogViewModel } from './vendor-rating-dialog.view-model';
import { RatingSteps } from './vendor-rating-view';

/** Lets the user give an exhibitor some of their credit. Its data are the exhibitor's id. */
@Component({
  selector: 'kiv-rating-lib-vendor-rating-dialog',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [
    DialogComponent,
    EmptyStateComponent,
    FormFieldModule,
    FormsModule,
    LoadErrorComponent,
    MatProgressBar,
    MatSlider,
    MatSliderThumb,
  ],
  providers: [VendorRatingDialogViewModel],
  templateUrl: './vendor-rating-dialog.component.html',
  styleUrl: './vendor-rating-dialog.component.scss',
})
export class VendorRatingDialogComponent {
  protected readonly viewModel = inject(VendorRatingDialogViewModel);
  protected readonly view = toSignal(this.viewModel.view, { requireSync: true });

  protected readonly absenceTexts = absenceTexts;

  /** Kept while the amount is saved, and when that is refused. */
  private readonly chosen = signal<number | undefined>(undefined);
  /** May lie between two amounts that can be given, while the user types. */
  protected readonly wanted = computed(() => this.chosen() ?? this.view().rating?.rating ?? 0);
  protected readonly steps = computed(() => new RatingSteps(this.view().rating?.credits.limit ?? 0));
  protected readonly step = computed(() => this.steps().nearest(this.wanted(), this.view().rating?.maxRating ?? 0));
  protected readonly units = computed(() => this.steps().unitsOf(this.step()));
  protected readonly unitsOf = (step: number) => String(this.steps().unitsOf(step));
  protected readonly isChanged = computed(() => this.units() !== (this.view().rating?.rating ?? 0));
  protected readonly submitLabel = computed(() => {
    const { rating } = this.view();
    return rating
      ? $localize`:@@rating_lib.vendor_rating_dialog.submit:Give ${this.units()}:INTERPOLATION: ${rating.unit}:INTERPOLATION_1:`
      : '';
  });

  constructor() {
    this.viewModel.params.set({ orgVendorId: inject<OrgVendorId>(MAT_DIALOG_DATA) });
  }

  /** Keeps typed numbers whole and within the credit. */
  protected choose(units: number, most: number): void {
    this.chosen.set(Math.min(most, Math.max(0, Math.round(units || 0))));
  }

  protected submit(): void {
    const { rating } = this.view();
    if (rating) this.viewModel.handle({ type: 'SUBMIT', score: this.units() / rating.credits.limit });
  }
}
