/*
 * Prepares what the template needs to draw a form: the groups of fields, their choices, the
 * languages of their texts and the wording of errors. The form itself comes from the parent and
 * stays the owner of values and validity; nothing here saves. Since a form is changed in place,
 * its `edits` are turned into a signal, and that signal drives the redrawing. Choices follow the
 * form's source, so they are empty or fixed until a source is there.
 */
import { CdkTextareaAutosize } from '@angular/cdk/text-field';
import { NgComponentOutlet, NgTemplateOutlet } from '@angular/common';
import { booleanAttribute, ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { toObservable, toSignal } from '@angular/core/rxjs-interop';
import { type FormControl, ReactiveFormsModule } from '@angular/forms';
import { MatSelectModule } from '@angular/material/select';
import type { Locale } from '@core/locale/locale.api';
import { LocaleService } from '@core/locale/locale.service';
import { OptionsMultiSelectComponent } from '@ui-kit/controls/paged-select/options-multi-select.component';
import { HelpBlockComponent } from '@ui-kit/help/help-block.component';
import { HelpCardComponent } from '@ui-kit/help/help-card.component';
import { OrgAdminHelpAnchorComponent } from '@ui-kit/help/org-admin-help-anchor.component';
import { OrgAdminHelpBoxComponent } from '@ui-kit/help/org-admin-help-box.component';
import { FormFieldModule } from '@ui-kit/material/form-field';
import { SlideToggleModule } from '@ui-kit/material/slide-toggle';
import { TextLengthComponent } from '@ui-kit/material/text-length.component';
import { PeriodSelectComponent } from '@ui-kit/period-select/period-select.component';
import { TranslatedTextareaComponent, TranslatedTextInputComponent } from '@ui-kit/translated-text/translated-text-inputs';
import { switchMap } from 'rxjs';
import { adminOrgId } from '../frame/admin-org-id';
import { adminOwner } from '../frame/admin-owner';
import type { CardFieldDirective } from './card-field.directive';
import { type FieldGroup, layoutOf } from './card-layout';
import type { DrawnForm, CardField, Choice } from './settings-card';

/** Draws the fields of a settings card or a dialog, as they are declared. */
@Component({
  selector: 'mv-card-fields',
  imports: [
    CdkTextareaAutosize,
    FormFieldModule,
    HelpBlockComponent,
    HelpCardComponent,
    MatSelectModule,
    NgComponentOutlet,
    NgTemplateOutlet,
    OptionsMultiSelectComponent,
    OrgAdminHelpAnchorComponent,
    OrgAdminHelpBoxComponent,
    PeriodSelectComponent,
    ReactiveFormsModule,
    SlideToggleModule,
    TextLengthComponent,
    TranslatedTextareaComponent,
    TranslatedTextInputComponent,
  ],
  templateUrl: './card-fields.component.html',
  styleUrl: './card-fields.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { '[class.is-narrow]': 'isNarrow()' },
})
export class CardFieldsComponent {
  readonly form = input.required<DrawnForm>();
  /** Draws only these, without their heading: a segment of a long form. */
  readonly group = input<FieldGroup>();
  /** One below the other, as in a dialog. */
  readonly isNarrow = input(false, { transform: booleanAttribute });
  readonly templates = input<readonly CardFieldDirective[]>([]);
  /** Of the record, if it has languages of its own. */
  readonly locales = input<readonly Locale[]>();

  protected readonly orgId = adminOrgId();
  protected readonly owner = adminOwner();
  private readonly userLocale = inject(LocaleService).locale;
  /**
   * Takes the first list that is not empty: the record's, then the owner's, then just the user's
   * own language. An empty list on the record thus counts as none, and the result has at least one
   * entry.
   */
  protected readonly languages = computed(() => [this.locales(), this.owner()?.locales].find((it) => it?.length) ?? [this.userLocale]);
  protected readonly groups = computed(() => {
    const group = this.group();
    // A given segment is drawn as the only group, with its heading taken off; without one, the
    // layout is worked out from all fields.
    return group ? [{ ...group, heading: undefined }] : layoutOf(this.form().fields, this.isNarrow());
  });
  /** A new object after each change, so that the fields are drawn again. */
  protected readonly values = toSignal(toObservable(this.form).pipe(switchMap((form) => form.edits)));

  private readonly source = computed(() => {
    // Read only for the dependency: an edit makes this run again, so that `source` is taken afresh
    // from the same form object. If it is still the same source, `choices` is not worked out
    // again.
    this.values();
    return this.form().source;
  });
  /** What the fields offer to choose from. */
  protected readonly choices = computed((): Readonly<Record<string, readonly (Choice<unknown> & { readonly id: string })[]>> => {
    const source = this.source();
    const choicesOf = ({ look }: CardField) => {
      if (!('choices' in look)) return [];
      // Choices that depend on the event need a source and stay empty until it is there; a fixed
      // list is used at once.
      const choices = typeof look.choices === 'function' ? (source ? look.choices(source as never) : []) : look.choices;
      return choices.map((it) => ({ ...it, id: it.value as string }));
    };
    return Object.fromEntries(Object.entries(this.form().fields).map(([name, field]) => [name, choicesOf(field)]));
  });

  /**
   * A function is called even while there is no source, so it must cope with undefined.
   */
  protected isSingle(isSingle: boolean | ((from: unknown) => boolean)): boolean {
    return typeof isSingle === 'function' ? isSingle(this.source()) : isSingle;
  }

  /** There is only “None”, and nothing else is chosen. */
  protected hasNothingToChoose(name: string): boolean {
    const { fields, group } = this.form();
    const [first, second] = this.choices()[name] ?? [];
    const value: unknown = group.controls[name]!.value;
    // With only “None” on offer and nothing chosen this is true. One real choice makes it false,
    // and so does a stored value that is no longer on offer, which would otherwise vanish from
    // view. A set is judged by its size, because an empty set is itself truthy.
    return 'choices' in fields[name]!.look && !second && !first?.value && !(value instanceof Set ? value.size : value);
  }

  /**
   * The first template with the field's name wins. Null is a valid answer: the template outlet
   * then draws nothing.
   */
  protected templateOf(name: string) {
    return this.templates().find((it) => it.name() === name)?.template ?? null;
  }

  /** In words, where the hint does not say what is allowed. A validator can bring its own: an error that is a text. */
  protected errorOf({ errors }: FormControl): string {
    // A valid control has null for its errors, hence the fallback. A text brought by a validator
    // goes before all the wordings below.
    const own = Object.values(errors ?? {}).find((it) => typeof it === 'string');
    if (own) return own;
    // The order matters when several errors apply, as only the first match is shown.
    if (errors?.['required']) return $localize`:@@custom_field_lib.error.required:Please fill in this field`;
    if (errors?.['email']) return $localize`:@@edit_vendor_lib.info_form.contact_form.invalid_email_error:Not a valid email`;
    if (errors?.['website']) return $localize`:@@edit_vendor_lib.info_form.contact_form.invalid_website_url:Not a valid website url`;
    if (errors?.['webAddress']) return $localize`:@@org_admin.page_lib.page_form.no_address:Not a valid web address`;
    if (errors?.['color']) return $localize`:@@org_admin.formats.no_color:Enter a colour code such as #2f6fb5.`;
    // Angular reports the limit inside the error: with a minimum of 5 and an entry of 3 it is `{
    // min: 5, actual: 3 }`, which gives “At least 5”. `:length:` names the placeholder for
    // translators.
    if (errors?.['min']) return $localize`:@@time_lib.period_select.too_short:At least ${errors['min'].min}:length:`;
    if (errors?.['max']) return $localize`:@@org_admin.card.too_much:At most ${errors['max'].max}:length:`;
    // Errors without a wording here, such as `pattern`, are left to the hint.
    return '';
  }
}
