import { ChangeDetectionStrategy, Component, inject, signal } from '@angular/core';
import { MatButton } from '@angular/material/button';
import { ChipsModule } from '@ui-kit/material/chips';
import { ThemeLibService } from '@ui-kit/theme/theme-lib.service';
import { defaultColors } from '@ui-kit/theme/theme';
import { SampleComponent } from './sample.component';

@Component({
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [ChipsModule, MatButton, SampleComponent],
  template: `
    <mv-sample caption="Colour roles: read as var(--mv-…)">
      <ul>
        @for (role of roles; track role) {
          <li><span class="swatch" [style.background]="'var(--mv-' + role + ')'"></span>{{ role }}</li>
        }
      </ul>
    </mv-sample>
    <mv-sample caption="A brand's colour, for the whole application">
      <div class="abreast">
        <mat-chip-listbox aria-label="Brand colours" [value]="color()" (change)="choose($event.value)">
          @for (brand of brands; track brand.color) {
            <mat-chip-option [value]="brand.color">
              <span class="dot" [style.background]="brand.color"></span>
              {{ brand.name }}
            </mat-chip-option>
          }
        </mat-chip-listbox>
        <label>Another <input #another type="color" [value]="color() ?? own" (input)="choose(another.value)" /></label>
        <button matButton (click)="choose()">Back to Mivora's colours</button>
      </div>
    </mv-sample>
  `,
  styles: `
    ul {
      display: grid;
      grid-template-columns: repeat(auto-fill, minmax(64px, 1fr));
      gap: var(--mv-3);
      margin: 0;
      padding: 0;
      list-style: none;
      font: var(--mv-caption);
    }

    .swatch {
      display: block;
      height: 48px;
      margin-bottom: var(--mv-1);
      border: 1px solid var(--mv-line);
      border-radius: var(--mv-r-m);
    }

    .dot {
      display: inline-block;
      width: 10px;
      height: 10px;
      margin-right: var(--mv-1);
      border-radius: 50%;
    }

    label {
      display: flex;
      gap: var(--mv-2);
      align-items: center;
      font: var(--mv-label);
    }

    input {
      width: 44px;
      height: 32px;
      padding: 2px 4px;
      border: 1px solid var(--mv-control-line);
      border-radius: 8px;
      background: var(--mv-sheet);
    }
  `,
})
export class ColorsSection {
  private readonly themes = inject(ThemeLibService);
  protected readonly color = signal<string | undefined>(undefined);
  protected readonly own = defaultColors.primary;
  protected readonly roles = [
    ...['page', 'sheet', 'raised', 'well', 'line', 'control-line', 'muted', 'text', 'ink', 'accent', 'tint', 'on-tint'],
    ...['field', 'field-2', 'field-3', 'lamp', 'success', 'warning', 'error', 'success-tint', 'warning-tint', 'error-tint'],
  ];
  protected readonly brands = [
    { name: 'Petrol', color: this.own },
    { name: 'Brick', color: '#c65331' },
    { name: 'Cobalt', color: '#4a6dec' },
    { name: 'Moss', color: '#508436' },
    { name: 'Rose', color: '#cf446f' },
    { name: 'Ochre', color: '#947200' },
  ];

  protected choose(color?: string): void {
    this.color.set(color);
    void this.themes.overridePrimaryColorPaletteWith(color);
  }
}
