/*
 * Lets people choose a time zone by typing or from a list, with two controls at work: the inner
 * `text` holds what the input contains, the outer one belongs to the form and gets a complete zone
 * or ''. Each change of the text is matched against the known zones; the result goes to the form,
 * and unmatched text becomes the query that narrows the list. Values from the form take the
 * opposite way through `writeValue`, without being reported back.
 */
import { ChangeDetectionStrategy, Component, computed, forwardRef, inject, signal } from '@angular/core';
import { type AbstractControl, FormControl, NG_VALIDATORS, NG_VALUE_ACCESSOR, ReactiveFormsModule, type Validator } from '@angular/forms';
import { MatAutocompleteModule } from '@angular/material/autocomplete';
import { LocaleService } from '@core/locale/locale.service';
import { findTimeZones, timeZones, zoneName } from '@core/time/time-zones';
import { searchText } from '@core/values/search-text';
import { ValueAccessor } from '@ui-kit/controls/value-accessor';
import { FormFieldModule } from '@ui-kit/material/form-field';

/** A time zone, as in "Europe/Berlin", found by typing. Without one the control has the error `noTimezoneSelected`. */
@Component({
  selector: 'kiv-org-admin-config-lib-timezone-select',
  imports: [FormFieldModule, MatAutocompleteModule, ReactiveFormsModule],
  providers: [
    { provide: NG_VALUE_ACCESSOR, useExisting: forwardRef(() => TimezoneSelectComponent), multi: true },
    { provide: NG_VALIDATORS, useExisting: forwardRef(() => TimezoneSelectComponent), multi: true },
  ],
  template: `
    <mat-form-field hideRequiredMarker>
      <mat-label i18n="@@org_admin.config_lib.timezone_star">Timezone *</mat-label>
      <input
        #field
        matInput
        required
        placeholder="Select timezone (required)"
        i18n-placeholder="@@org_admin.config_lib.timezone_select.select_timezone"
        [formControl]="text"
        [matAutocomplete]="list"
        (focus)="field.select()"
        (blur)="onTouched?.()"
      />
      <mat-autocomplete #list="matAutocomplete" [autoActiveFirstOption]="!!query()" [displayWith]="nameOf">
        @for (zone of found(); track zone) {
          <mat-option [value]="zone">{{ nameOf(zone) }}</mat-option>
        }
      </mat-autocomplete>
      <mat-error i18n="@@org_admin.config_lib.timezone_select.missing">Please choose a time zone from the list.</mat-error>
    </mat-form-field>
  `,
  styles: `
    mat-form-field {
      width: 100%;
      max-width: 560px;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class TimezoneSelectComponent extends ValueAccessor<string> implements Validator {
  /**
   * Accepts a missing value, since the autocomplete also asks for the name when nothing is chosen.
   */
  protected readonly nameOf = (zone?: string | null) => zoneName(zone ?? '');
  protected readonly text = new FormControl('', {
    nonNullable: true,
    // This makes the input itself show the error, while `validate` reports the same to the form's
    // control.
    validators: ({ value }: AbstractControl<string>) => (this.zoneOf(value) ? null : { noTimezoneSelected: true }),
  });
  /** What the user looks for. Nothing as long as the field shows a zone: then all others can be chosen. */
  protected readonly query = signal('');
  /**
   * Computed on first use, so it may refer to `language`, which is assigned further down.
   */
  protected readonly found = computed(() => findTimeZones(this.query(), this.language));
  /** Stored events may have a name that this browser does not list. */
  private stored = '';
  private readonly language = inject(LocaleService).acceptLanguage();

  constructor() {
    super();
    // Runs for typing and for a chosen option alike. "new yo" matches no zone, so it becomes the
    // query and the form gets ''. "america/new york" matches: the query is cleared and the form
    // gets "America/New_York".
    this.text.valueChanges.subscribe((text) => {
      const zone = this.zoneOf(text);
      this.query.set(zone ? '' : text.trim());
      this.onChange?.(zone);
    });
  }

  writeValue(zone: string | null): void {
    // An empty value from the form changes nothing here: the field goes on showing the last zone.
    if (!zone) return;
    // Has to precede the reset below, which validates the text at once; a zone that the browser
    // does not list would otherwise count as missing.
    this.stored = zone;
    this.query.set('');
    // Without an event, or the subscription would report the form's own value back to it as an
    // edit.
    this.text.reset(zone, { emitEvent: false });
  }

  override setDisabledState(isDisabled: boolean): void {
    // Switching a control on or off also emits its value, which would reach the form as if
    // somebody had typed.
    this.text[isDisabled ? 'disable' : 'enable']({ emitEvent: false });
  }

  validate({ value }: AbstractControl<string | null>) {
    // Presence is enough here, because what this field reports has already been matched by
    // `zoneOf`.
    return value ? null : { noTimezoneSelected: true };
  }

  /** The zone that was chosen, or whose name was typed; else ''. */
  private zoneOf(text: string): string {
    // Both sides are brought to the same form, so an option's value and a typed name match alike,
    // and the zone's own spelling is returned. The stored zone comes first and wins over an equal
    // name in the list. The check for an empty zone also covers the first validation, which runs
    // while `text` is being created and `stored` is not yet set.
    return [this.stored, ...timeZones].find((zone) => zone && searchText(zoneName(zone)) === searchText(zoneName(text))) ?? '';
  }
}
