/*
 * Shows an organisation's own questions as one form control whose value is the collection of
 * answers. Inside it keeps a record of one control per field, rebuilt whenever the outer form sets
 * a value or the rule for choosing fields changes. User input goes the other way: a field's change
 * is merged into the collection and reported to the outer form. Errors and the touched state of
 * the inner controls are not known to the outer form by themselves, so they are passed across
 * explicitly.
 */
import {
  type AfterViewInit,
  booleanAttribute,
  ChangeDetectionStrategy,
  ChangeDetectorRef,
  Component,
  effect,
  ElementRef,
  forwardRef,
  inject,
  Injector,
  input,
  signal,
  untracked,
} from '@angular/core';
import {
  FormControl,
  FormRecord,
  NG_VALIDATORS,
  NG_VALUE_ACCESSOR,
  ReactiveFormsModule,
  type ValidationErrors,
  type Validator,
  type ValidatorFn,
  Validators,
} from '@angular/forms';
import { MatCheckbox } from '@angular/material/checkbox';
import { MatOption, MatSelect } from '@angular/material/select';
import { CustomDataCollection } from '@repositories/organization/custom-field/custom-data';
import type { CustomField, CustomFieldView } from '@repositories/organization/custom-field/custom-field';
import type { CustomData } from '@repositories/organization/custom-field/custom-field.api';
import { ValueAccessor, whenTouched } from '../controls/value-accessor';
import { RenderedMarkdownComponent } from '../markdown/rendered-markdown.component';
import { FormFieldModule } from '../material/form-field';

/**
 * Questions for a file are not shown here, and writeValue filters them out.
 */
type InputField = Exclude<CustomField, { readonly kind: 'file' }>;
type Value = NonNullable<CustomData['value']> | null;

/**
 * Shared by all instances on the page, so that each gets ids of its own.
 */
let count = 0;

/** The organiser's own fields in a form: a control whose value is the collection of their answers. */
@Component({
  selector: 'kiv-custom-field-lib-custom-data-collection',
  imports: [FormFieldModule, MatCheckbox, MatOption, MatSelect, ReactiveFormsModule, RenderedMarkdownComponent],
  providers: [
    { provide: NG_VALUE_ACCESSOR, useExisting: forwardRef(() => CustomDataCollectionComponent), multi: true },
    { provide: NG_VALIDATORS, useExisting: forwardRef(() => CustomDataCollectionComponent), multi: true },
  ],
  templateUrl: './custom-data-collection.component.html',
  styleUrl: './custom-data-collection.component.scss',
  host: { '(focusout)': 'leave($event)' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class CustomDataCollectionComponent extends ValueAccessor<CustomDataCollection> implements Validator, AfterViewInit {
  /** Says which fields to show for the answers that the form sets: `(data) => org.customFields.view('tech', data)`. */
  readonly fieldInit = input.required<(data: CustomDataCollection) => CustomFieldView>();
  /** For those who only complete what others are asked. Must not change. */
  readonly ignoreRequired = input(false, { transform: booleanAttribute });

  private readonly element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly changeDetector = inject(ChangeDetectorRef);
  private readonly injector = inject(Injector);

  /** A page can show the same fields several times. */
  protected readonly id = `custom-data-${count++}`;
  protected readonly fields = signal<readonly InputField[]>([]);
  /**
   * Keyed by the customId of the field. writeValue replaces the whole record, so look controls up
   * afresh instead of holding on to it.
   */
  protected form = new FormRecord<FormControl<Value>>({});
  /**
   * The answers as last set or reported. A default that is merely shown is not in here until its
   * field changes.
   */
  private data = CustomDataCollection.fromJson();

  constructor() {
    super();
    // Another choice in the same form can add questions, or make some pointless.
    effect(() => {
      // Read outside untracked, so that this input is what makes the effect run again.
      this.fieldInit();
      // Whatever writeValue reads must not become a dependency, or the effect would also run when
      // one of those signals changes.
      untracked(() => this.writeValue(this.data));
      // The values were filled in silently, so the outer form has to be told that a different set
      // of fields may have different errors.
      this.onValidatorChange?.();
    });
  }

  ngAfterViewInit(): void {
    whenTouched(this.injector).subscribe(() => {
      // Touching the outer control does not reach this separate record, and without it the
      // messages would stay hidden.
      this.form.markAllAsTouched();
      // The touched state is not a signal, so an OnPush view would not notice it.
      this.changeDetector.markForCheck();
    });
  }

  writeValue(data: CustomDataCollection | null): void {
    // A null leaves the fields and answers as they are.
    if (!data) return;
    this.data = data;
    const view = this.fieldInit()(data);
    const fields = view.fields.filter((field) => field.kind !== 'file');
    // Taken from the old record before it is replaced: its controls are used again, and its
    // disabled state is carried over to new ones.
    const { controls, disabled } = this.form;
    // A field that stays keeps its control, and with it its touched state and its one
    // subscription. Fresh controls are made just for fields that were not there before.
    this.form = new FormRecord(
      Object.fromEntries(fields.map((field) => [field.customId, controls[field.customId] ?? this.makeControl(field)])),
    );
    this.setDisabledState(disabled);
    // Without emitEvent false, the subscription in makeControl would take these values, defaults
    // included, for answers by the user.
    for (const field of fields) this.control(field).setValue(view.data.forField(field)?.value ?? null, { emitEvent: false });
    this.fields.set(fields);
  }

  /**
   * Replaces the inherited signal with the state of the record itself. The events are silenced
   * because enabling or disabling a control also emits its value, which would be reported as an
   * answer.
   */
  override setDisabledState(isDisabled: boolean): void {
    if (isDisabled) this.form.disable({ emitEvent: false });
    else this.form.enable({ emitEvent: false });
  }

  /** The errors by the id of their field. */
  validate(): ValidationErrors | null {
    // Asks the controls one by one, because a control emits its new value before the record around
    // it has updated its own validity.
    const errors = Object.entries(this.form.controls).flatMap(([customId, control]) =>
      control.errors ? [[customId, control.errors]] : [],
    );
    return errors.length ? Object.fromEntries(errors) : null;
  }

  protected leave({ relatedTarget }: FocusEvent): void {
    // Moving between two fields in here does not count as leaving. If the focus goes nowhere,
    // relatedTarget is null, which is not contained, so the control is touched.
    if (!this.element.contains(relatedTarget as Node | null)) this.onTouched?.();
  }

  protected control({ customId }: InputField): FormControl<Value> {
    return this.form.controls[customId] as FormControl<Value>;
  }

  protected isRequired(field: InputField): boolean {
    // Not every kind of field has a required property, hence the check with in.
    return !this.ignoreRequired() && 'required' in field && field.required;
  }

  protected errorOf(field: InputField, control: FormControl): string {
    // One message covers each way a number can be wrong, an empty required one included.
    if (field.kind === 'integer') {
      const [min, max] = field.range;
      return $localize`:@@custom_field_lib.error.integer:Please enter a whole number from ${min}:min: to ${max}:max:`;
    }
    return field.kind === 'string' && control.hasError('maxlength')
      ? $localize`:@@custom_field_lib.error.maxlength:Please enter at most ${field.maxlen}:max: characters`
      : $localize`:@@custom_field_lib.error.required:Please fill in this field`;
  }

  /**
   * Validators are fixed here, when the control is made, which is why ignoreRequired must not
   * change afterwards.
   */
  private makeControl(field: InputField): FormControl<Value> {
    const control = new FormControl<Value>(null, validators(field, this.isRequired(field)));
    control.valueChanges.subscribe((value) => {
      const data = this.data.with({ customId: field.customId, value });
      // If the collection stays equal there is no change to report, but the form is still asked to
      // validate again.
      if (data.equals(this.data)) return this.onValidatorChange?.();
      // Stored before reporting, so that the next change builds on this answer.
      this.data = data;
      this.onChange?.(data);
    });
    return control;
  }
}

function validators(field: InputField, isRequired: boolean): ValidatorFn[] {
  const required = isRequired ? [Validators.required] : [];
  if (field.kind === 'string') return [...required, Validators.maxLength(field.maxlen)];
  if (field.kind !== 'integer') return required;
  const [min, max] = field.range;
  // Min and max alone would let 1.5 pass for a range of 1 to 4; the pattern admits whole numbers
  // only. An empty value passes these three, so leaving it out is an error only if the field is
  // required.
  return [...required, Validators.min(min), Validators.max(max), Validators.pattern(/^-?\d+$/)];
}
