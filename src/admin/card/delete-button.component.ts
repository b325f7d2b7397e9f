import { ChangeDetectionStrategy, Component, output } from '@angular/core';
import { MatIconButton } from '@angular/material/button';
import { MatIcon } from '@angular/material/icon';

/** At the foot of the form of a record: `<mv-delete-button slot="actions" (buttonClick)="remove()" />`. */
@Component({
  selector: 'mv-delete-button',
  imports: [MatIcon, MatIconButton],
  template: `
    <button matIconButton type="button" [attr.aria-label]="label" [title]="label" (click)="buttonClick.emit()">
      <mat-icon svgIcon="kiv-delete" />
    </button>
  `,
  styles: `
    :host {
      display: contents;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class DeleteButtonComponent {
  readonly buttonClick = output();

  protected readonly label = $localize`:@@delete:Delete`;
}
