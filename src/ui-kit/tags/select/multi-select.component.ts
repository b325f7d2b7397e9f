import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';
import { MatCheckbox } from '@angular/material/checkbox';
import type { MultiSelectView } from './tag-select-view';

/** A tick box for each tag of a list. */
@Component({
  selector: 'form-generic-multi-select', // eslint-disable-line @angular-eslint/component-selector
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [MatCheckbox],
  template: `
    @for (option of view().options; track option.tag) {
      <mat-checkbox [checked]="view().selected.includes(option.tag)" (change)="tick(option.tag, $event.checked)">
        {{ option.label }}
      </mat-checkbox>
    }
  `,
  styles: `
    :host {
      --row: 40px;
      --mat-checkbox-state-layer-size: 32px;
      --mat-checkbox-touch-target-display: none; // the whole row is the target
      --mat-checkbox-label-text-color: var(--mv-text);
      display: block;
      overflow-y: auto;

      @media (pointer: coarse) {
        --row: 44px;
      }
    }

    mat-checkbox {
      display: grid;

      ::ng-deep label {
        display: flex;
        flex: 1;
        align-items: center;
        min-height: var(--row);
        overflow-wrap: anywhere;
      }
    }
  `,
  host: { role: 'group', '[attr.aria-label]': 'view().title' },
})
export class MultiSelectComponent {
  readonly view = input.required<MultiSelectView>();
  readonly tagsSelect = output<readonly string[]>();

  protected tick(tag: string, isChecked: boolean): void {
    const { selected } = this.view();
    this.tagsSelect.emit(isChecked ? [...selected, tag] : selected.filter((it) => it !== tag));
  }
}
