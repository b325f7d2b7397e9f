import { NgTemplateOutlet } from '@angular/common';
import { booleanAttribute, ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import { toObservable, toSignal } from '@angular/core/rxjs-interop';
import { type FormControl, ReactiveFormsModule } from '@angular/forms';
import { MatSelectModule } from '@angular/material/select';
import type { Period } from '@core/time/period.api';
import { HelpCardComponent } from '@ui-kit/help/help-card.component';
import { OrgAdminHelpAnchorComponent } from '@ui-kit/help/org-admin-help-anchor.component';
import { OrgAdminHelpBoxComponent } from '@ui-kit/help/org-admin-help-box.component';
import { FormFieldModule } from '@ui-kit/material/form-field';
import { SlideToggleModule } from '@ui-kit/material/slide-toggle';
import { PeriodSelectComponent } from '@ui-kit/period-select/period-select.component';
import { TranslatedTextareaComponent, TranslatedTextInputComponent } from '@ui-kit/translated-text/translated-text-inputs';
import { min, startOfToday } from 'date-fns';
import { map, switchMap } from 'rxjs';
import { adminOrgId } from '../frame/admin-org-id';
import { adminOwner } from '../frame/admin-owner';
import type { CardFieldDirective } from './card-field.directive';
import { layoutOf } from './card-layout';
import type { CardForm } from './settings-card';

/** Draws the fields of a settings card or a dialog, as they are declared. */
@Component({
  selector: 'mv-card-fields',
  imports: [
    FormFieldModule,
    HelpCardComponent,
    MatSelectModule,
    NgTemplateOutlet,
    OrgAdminHelpAnchorComponent,
    OrgAdminHelpBoxComponent,
    PeriodSelectComponent,
    ReactiveFormsModule,
    SlideToggleModule,
    TranslatedTextareaComponent,
    TranslatedTextInputComponent,
  ],
  templateUrl: './card-fields.component.html',
  styleUrl: './card-fields.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class CardFieldsComponent<S, C> {
  readonly form = input.required<CardForm<S, C>>();
  /** One below the other, as in a dialog. */
  readonly isNarrow = input(false, { transform: booleanAttribute });
  readonly templates = input<readonly CardFieldDirective[]>([]);

  protected readonly orgId = adminOrgId();
  protected readonly owner = adminOwner();
  protected readonly groups = computed(() => layoutOf(this.form().fields, this.isNarrow()));
  /** A new object after each change, so that the fields are drawn again. */
  protected readonly values = toSignal(toObservable(this.form).pipe(switchMap((form) => form.edits.pipe(map(() => form.values)))));

  protected templateOf(name: string) {
    return this.templates().find((it) => it.name() === name)?.template ?? null;
  }

  /** A period that is stored stays valid. */
  protected firstDay(name: string): Date {
    const stored = this.form().stored[name] as Period | undefined;
    return min([startOfToday(), ...(stored ? [stored.start] : [])]);
  }

  /** In words, where the hint does not say what is allowed. */
  protected errorOf({ errors }: FormControl): string {
    if (errors?.['required']) return $localize`:@@custom_field_lib.error.required:Please fill in this field`;
    if (errors?.['email']) return $localize`:@@edit_vendor_lib.info_form.contact_form.invalid_email_error:Not a valid email`;
    if (errors?.['website']) return $localize`:@@edit_vendor_lib.info_form.contact_form.invalid_website_url:Not a valid website url`;
    if (errors?.['color']) return $localize`:@@org_admin.formats.no_color:This is no colour. Write it as in “#2f6fb5”.`;
    const least = errors?.['min']?.min;
    return least === undefined ? '' : $localize`:@@time_lib.period_select.too_short:At least ${least}:length:`;
  }
}
