/*
 * Shows the editing and the reading side of formatted text. The editor sample wraps a textarea,
 * bound to a form control, in the toolbar that works on it. The two reading samples give the same
 * line limits to a long and a short text, so that the cut version and the whole one can be
 * compared.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { FormControl, ReactiveFormsModule } from '@angular/forms';
import { FormattedText } from '@core/values/formatted-text';
import { ClampedMarkdownComponent } from '@ui-kit/markdown/clamped-markdown.component';
import { MarkdownToolbarComponent } from '@ui-kit/markdown/markdown-toolbar.component';
import { FormFieldModule } from '@ui-kit/material/form-field';
import { SampleComponent } from './sample.component';

@Component({
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [ClampedMarkdownComponent, FormFieldModule, MarkdownToolbarComponent, ReactiveFormsModule, SampleComponent],
  template: `
    <mv-sample caption="A text with its toolbar; Enter continues a list, Ctrl+B, I and U work too">
      <kiv-markdown-lib-markdown-toolbar [options]="variables">
        <mat-form-field>
          <textarea matInput rows="7" aria-label="Invitation" [formControl]="text"></textarea>
        </mat-form-field>
      </kiv-markdown-lib-markdown-toolbar>
    </mv-sample>
    <mv-sample caption="A long text: 3 lines on phones, 4 elsewhere">
      <kiv-markdown-lib-clamped-markdown [markdown]="long" [mobileLines]="3" [desktopLines]="4" />
    </mv-sample>
    <mv-sample caption="A text that fits">
      <kiv-markdown-lib-clamped-markdown [markdown]="short" [mobileLines]="3" [desktopLines]="4" />
    </mv-sample>
  `,
  styles: `
    mv-sample {
      max-width: 62ch;
    }

    mat-form-field {
      width: 100%;
    }
  `,
})
export class FormattedTextSection {
  /**
   * The text holds a bit of each thing to try: a placeholder in braces, a word in asterisks, and a
   * list after a blank line. It ends with an open list item, a dash and a space, so that a cursor
   * at the end is already inside the list.
   */
  protected readonly text = new FormControl(
    'Dear {first_name},\n\nthe harbour opens its gates at *eight*. Please bring:\n\n- your badge\n- shoes for wet ground\n- ',
  );
  /**
   * The key of the first entry is the word that stands in braces in the sample text, so the two
   * should change together; the label is the wording for people.
   */
  protected readonly variables = [
    { key: 'first_name', label: 'First name' },
    { key: 'event', label: 'Name of the event' },
  ];
  /**
   * One sentence with one bold part, meant to stay below both limits of 3 and 4 lines. A much
   * longer sentence would turn it into a second sample of the cut.
   */
  protected readonly short = FormattedText.fromHtml('<p>Three people who keep food cold compare <b>what they learnt</b>.</p>');
  /**
   * Mixes paragraphs, a list, a heading, a link and a quotation, so that the cut is tried on
   * blocks of different kinds. It has to stay longer than 4 lines at full width, or the sample
   * would show nothing cut.
   */
  protected readonly long = FormattedText.fromHtml(`
    <p>Food travels at night, and most of it travels cold. Ingrid Solheim ran the night routes of <b>Norrvik</b> for nine years, and
      tells what broke, what held, and what nobody had planned for: ferries that wait, depots that wake their neighbours, and a
      winter in which the cold chain kept the food warm.</p>
    <p>You will learn</p>
    <ul><li>how to plan a route around sleep</li><li>what a depot sounds like at four</li><li>when a cargo bike wins</li></ul>
    <h3>Before you come</h3>
    <p>Read the <a href="https://www.example.com/night-routes">report of the pilot phase</a>. Questions are welcome from the start.</p>
    <blockquote><p>The last hundred metres belong to whoever is awake.</p></blockquote>
  `);
}
