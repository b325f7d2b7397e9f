/*
 * Turns the reason for an absence into either a placeholder or an error that can be retried. The
 * choice hangs on one computed text: if there is one, the template shows the error, otherwise the
 * grey block.
 */
import { ChangeDetectionStrategy, Component, computed, input, output } from '@angular/core';
import type { Absence } from '@core/store/absence';
import { LoadErrorComponent } from '@ui-kit/list-states/load-error.component';

const texts = {
  FAILED: $localize`:@@org_admin.card.failed:This could not be loaded.`,
  FORBIDDEN: $localize`:@@org_admin.refused.forbidden:You do not have permission to change this. Please ask another organiser.`,
  MISSING: $localize`:@@org_admin.refused.not_found:This no longer exists. Somebody else may have deleted it.`,
};

/** Stands in the place of settings that are loading, or says why there are none. */
@Component({
  selector: 'mv-absence',
  imports: [LoadErrorComponent],
  template: `
    @if (text(); as text) {
      <mv-load-error (retry)="retry.emit()">{{ text }}</mv-load-error>
    } @else {
      <div class="mv-bone"></div>
    }
  `,
  styles: `
    .mv-bone {
      height: 96px;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class AbsenceComponent {
  readonly absence = input.required<Absence>();
  /**
   * Only passes on the click; loading again is up to the parent.
   */
  readonly retry = output();

  protected readonly text = computed(() => {
    const absence = this.absence();
    // `LOADING` has no entry in `texts`, so it is handled first. Any other absence must have one,
    // or this does not compile.
    return absence === 'LOADING' ? '' : texts[absence];
  });
}
