import { ChangeDetectionStrategy, Component, signal } from '@angular/core';
import { allLetters, AlphabetLetterSelectComponent } from '@ui-kit/controls/alphabet-letter-select.component';
import { SampleComponent } from './sample.component';

@Component({
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [AlphabetLetterSelectComponent, SampleComponent],
  template: `
    <mv-sample caption="Initial letters of a long list">
      <kiv-alphabet-letter-select [view]="{ available: letters, selected: letter() }" (letterSelect)="letter.set($event)" />
    </mv-sample>
  `,
})
export class ControlsSection {
  protected readonly letters = [allLetters, ...'ABCDEFGHIJKLMNOPQRSTUVWXYZ'];
  protected readonly letter = signal('K');
}
