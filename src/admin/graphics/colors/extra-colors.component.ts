/*
 * Lets a form edit a list of named colours as one value. The rows show the colours signal, and
 * each edit builds a new array, which update puts into the signal and reports to the form.
 * writeValue takes the other direction, from the form to the rows, and reports nothing. Neither an
 * array nor an entry is altered in place, so a value that the form got earlier stays as it was.
 */
import { afterNextRender, ChangeDetectionStrategy, Component, ElementRef, forwardRef, inject, Injector, signal } from '@angular/core';
import { FormsModule, NG_VALUE_ACCESSOR } from '@angular/forms';
import { MatButton } from '@angular/material/button';
import { MatIcon } from '@angular/material/icon';
import { hexColor } from '@core/values/colors';
import { ValueAccessor } from '@ui-kit/controls/value-accessor';
import { StaysInPlaceDirective } from '@ui-kit/layout/stays-in-place.directive';
import { FormFieldModule } from '@ui-kit/material/form-field';
import { DeleteButtonComponent } from '../../card/delete-button.component';
import type { ExtraColor } from './colors.cards';

/** A form control for the named colours that an event has besides its roles. */
@Component({
  selector: 'mv-extra-colors',
  imports: [DeleteButtonComponent, FormFieldModule, FormsModule, MatButton, MatIcon, StaysInPlaceDirective],
  providers: [{ provide: NG_VALUE_ACCESSOR, useExisting: forwardRef(() => ExtraColorsComponent), multi: true }],
  template: `
    @for (entry of colors(); track entry.id; let index = $index) {
      <div class="color">
        <input
          type="color"
          aria-label="Choose a colour"
          i18n-aria-label="@@org_admin.formats.choose_color"
          [value]="entry.color"
          (change)="change(index, { color: $any($event.target).value })"
        />
        <mat-form-field>
          <mat-label i18n="@@org_admin.rooms.name">Name</mat-label>
          <input matInput dir="auto" required pattern=".*\\S.*" [ngModel]="entry.name" (ngModelChange)="change(index, { name: $event })" />
          <mat-error i18n="@@custom_field_lib.error.required">Please fill in this field</mat-error>
        </mat-form-field>
        <mat-form-field class="code">
          <mat-label i18n="@@org_admin.formats.color">Colour</mat-label>
          <input matInput [pattern]="hexColor" [ngModel]="entry.color" (ngModelChange)="change(index, { color: $event.trim() })" />
        </mat-form-field>
        <mv-delete-button [name]="entry.name || index + 1" (buttonClick)="remove(index)" />
      </div>
      @if (!hexColor.test(entry.color)) {
        <p class="mv-error-note" role="alert" i18n="@@org_admin.formats.no_color">Enter a colour code such as #2f6fb5.</p>
      }
    }
    <p class="note" i18n="@@org_admin.colors.extra.note">
      For what is made outside the app, for example a website. The app itself does not use these colours.
    </p>
    <button mvStaysInPlace matButton="outlined" type="button" (click)="add()">
      <mat-icon svgIcon="kiv-plus" />
      <ng-container i18n="@@org_admin.colors.extra.add">Add colour</ng-container>
    </button>
  `,
  styleUrl: './extra-colors.component.scss',
  host: { '(focusout)': 'onTouched?.()' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ExtraColorsComponent extends ValueAccessor<readonly ExtraColor[]> {
  private readonly injector = inject(Injector);
  private readonly element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  protected readonly hexColor = hexColor;
  protected readonly colors = signal<readonly ExtraColor[]>([]);

  /**
   * Forms write null into an empty control. The empty list takes its place, as the loop in the
   * template and the spread in add need an array.
   */
  writeValue(colors: readonly ExtraColor[] | null): void {
    this.colors.set(colors ?? []);
  }

  protected add(): void {
    // Rows are tracked by id, so a row keeps its inputs and the focus while its name or colour
    // changes.
    this.update([...this.colors(), { id: crypto.randomUUID().slice(0, 8), name: '', color: '#808080' }]);
    // Only the name inputs are marked as required, so the last match is the name of the row just
    // added.
    const focusName = () => [...this.element.querySelectorAll<HTMLElement>('[required]')].at(-1)?.focus();
    // The new row is in the DOM only after the next rendering; focusing at once would reach the
    // row before it. The injector is passed because a click handler runs outside an injection
    // context.
    afterNextRender(focusName, { injector: this.injector });
  }

  /**
   * With three entries, change(1, { name: 'Sky' }) keeps the first and third objects and copies
   * the second with its id and colour. Text that is no colour code goes to the form as well; the
   * row then shows a note.
   */
  protected change(index: number, fields: Partial<ExtraColor>): void {
    this.update(this.colors().map((color, i) => (i === index ? { ...color, ...fields } : color)));
  }

  protected remove(index: number): void {
    this.update(this.colors().filter((_, i) => i !== index));
  }

  private update(colors: readonly ExtraColor[]): void {
    this.colors.set(colors);
    this.onChange?.(colors);
  }
}
