import { ChangeDetectionStrategy, Component, signal } from '@angular/core';
import { FormControl, ReactiveFormsModule } from '@angular/forms';
import { MatIcon } from '@angular/material/icon';
import { allLetters, AlphabetLetterSelectComponent } from '@ui-kit/controls/alphabet-letter-select.component';
import { SlideToggleButtonComponent } from '@ui-kit/controls/slide-toggle-button.component';
import { SampleComponent } from './sample.component';

@Component({
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [AlphabetLetterSelectComponent, MatIcon, ReactiveFormsModule, SampleComponent, SlideToggleButtonComponent],
  template: `
    <mv-sample caption="A switch that names both of its states: off, on, disabled">
      <div class="abreast">
        <kiv-slide-toggle-button ariaLabel="Whole month" [formControl]="isMonth">
          <span kiv-toggle-off-state>Week</span>
          <span kiv-toggle-on-state>Month</span>
        </kiv-slide-toggle-button>
        <kiv-slide-toggle-button ariaLabel="On the map" [formControl]="isMap">
          <mat-icon kiv-toggle-off-state svgIcon="kiv-listing" />
          <mat-icon kiv-toggle-on-state svgIcon="kiv-map" />
        </kiv-slide-toggle-button>
        <kiv-slide-toggle-button ariaLabel="Online" [formControl]="isOnline">
          <span kiv-toggle-off-state>On site</span>
          <span kiv-toggle-on-state>Online</span>
        </kiv-slide-toggle-button>
      </div>
    </mv-sample>
    <mv-sample caption="Initial letters of a long list">
      <kiv-alphabet-letter-select [view]="{ available: letters, selected: letter() }" (letterSelect)="letter.set($event)" />
    </mv-sample>
  `,
})
export class ControlsSection {
  protected readonly isMonth = new FormControl(false);
  protected readonly isMap = new FormControl(true);
  protected readonly isOnline = new FormControl({ value: true, disabled: true });
  protected readonly letters = [allLetters, ...'ABCDEFGHIJKLMNOPQRSTUVWXYZ'];
  protected readonly letter = signal('K');
}
