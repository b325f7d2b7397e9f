/*
 * Shows one toggle for each view of the programme and reports the set that results from a click.
 * It holds no state of its own: the set comes in through `value`, goes out through `valueChange`,
 * and the parent has to pass the new one back.
 */
import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';
import { ProgramDisplay } from '@repositories/organization/program-display';
import type { FlagSet } from '@core/values/flag-set';
import { SlideToggleModule } from '@ui-kit/material/slide-toggle';

/**
 * Their order here is the order of the toggles.
 */
const displays = [
  { value: ProgramDisplay.LIST_VIEW, label: $localize`:@@program_filter_lib.display_toggle.list_view:List View` },
  { value: ProgramDisplay.LINEUP_VIEW, label: $localize`:@@program_filter_lib.display_toggle.line_up_view:Line Up View` },
  { value: ProgramDisplay.TABLE_VIEW, label: $localize`:@@program_filter_lib.display_toggle.grid_view:Grid View` },
];

/** The views of the programme among which participants can choose. */
@Component({
  selector: 'mv-program-displays',
  imports: [SlideToggleModule],
  template: `
    @for (display of displays; track display.value) {
      <mat-slide-toggle
        [checked]="value().contains(display.value)"
        (change)="valueChange.emit(value().withToggled(display.value, $event.checked))"
      >
        {{ display.label }}
      </mat-slide-toggle>
    }
    @if (value().isEmpty()) {
      <p role="alert" i18n="@@org_admin.lectures.no_display">Choose at least one view.</p>
    }
  `,
  styles: `
    :host {
      display: grid;
      gap: var(--mv-3);
    }

    mat-slide-toggle ::ng-deep label {
      padding-inline-start: var(--mv-3);
    }

    p {
      color: var(--mv-error);
      font: var(--mv-caption);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ProgramDisplaysComponent {
  readonly value = input.required<FlagSet<ProgramDisplay>>();
  /**
   * Emits the empty set too, when the last view is switched off. The alert tells the organiser
   * about it but holds nothing back.
   */
  readonly valueChange = output<FlagSet<ProgramDisplay>>();

  /**
   * Makes the constant reachable from the template.
   */
  protected readonly displays = displays;
}
