import { booleanAttribute, ChangeDetectionStrategy, Component, computed, input, output } from '@angular/core';
import { MatIconButton } from '@angular/material/button';
import { MatIcon } from '@angular/material/icon';

/** Deletes a record from the foot of its form, or an entry of a list: `<mv-delete-button [name]="room.name" (buttonClick)="remove(room)" />`. */
@Component({
  selector: 'mv-delete-button',
  imports: [MatIcon, MatIconButton],
  template: `
    <button
      matIconButton
      type="button"
      disabledInteractive
      [disabled]="isDisabled()"
      [attr.aria-label]="label()"
      [title]="label()"
      (click)="isDisabled() || buttonClick.emit()"
    >
      <mat-icon svgIcon="kiv-delete" />
    </button>
  `,
  styles: `
    :host {
      display: inline-flex;
      vertical-align: middle;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class DeleteButtonComponent {
  /** Of the entry of a list, or its number. */
  readonly name = input<string | number>('');
  readonly isDisabled = input(false, { transform: booleanAttribute });
  readonly buttonClick = output();

  protected readonly label = computed(() => {
    const name = this.name();
    return name ? $localize`:@@paged_select_lib.remove:Remove ${name}:name:` : $localize`:@@delete:Delete`;
  });
}
