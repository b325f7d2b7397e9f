/*
 * Shows the settings of an e-mail that belong to no single section, in a grid that takes as many
 * columns as its width allows. It has inputs but no outputs, so what is typed can reach the caller
 * only through the form group that the caller passed in.
 */
import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { ReactiveFormsModule } from '@angular/forms';
import { MatOption, MatSelect } from '@angular/material/select';
import type { Locale } from '@core/locale/locale.api';
import { HelpCardComponent } from '@ui-kit/help/help-card.component';
import type { MarkdownVariable } from '@ui-kit/markdown/markdown-toolbar.component';
import { FormFieldModule } from '@ui-kit/material/form-field';
import { TranslatedTextInputComponent } from '@ui-kit/translated-text/translated-text-inputs';
import type { EmailForm } from './email-form';
import { PreviewErrorsComponent } from './sections/preview-errors.component';
import type { TargetGroupOption } from './target-groups';

/** What an e-mail has besides its sections. */
@Component({
  selector: 'kiv-email-editor-lib-basic-settings-editor',
  imports: [
    FormFieldModule,
    HelpCardComponent,
    MatOption,
    MatSelect,
    PreviewErrorsComponent,
    ReactiveFormsModule,
    TranslatedTextInputComponent,
  ],
  templateUrl: './basic-settings.component.html',
  styles: `
    :host {
      display: grid;
      grid-template-columns: repeat(auto-fit, minmax(min(240px, 100%), 1fr));
      align-items: start;
      gap: var(--mv-4);
    }

    kiv-help-lib-help-card {
      grid-column: 1 / -1;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class BasicSettingsComponent {
  /**
   * This is the caller's own group and not a copy, so a change to one of its controls is at once a
   * change to the EmailForm that is previewed and saved.
   */
  readonly form = input.required<EmailForm['group']>();
  readonly locales = input.required<readonly Locale[]>();
  /**
   * EmailEditorDialogComponent computes such a list with the e-mail's present group in it, even if
   * the preview does not offer that group.
   */
  readonly targetGroups = input.required<readonly TargetGroupOption[]>();
  /** What the texts can name. */
  readonly variables = input.required<readonly MarkdownVariable[]>();
  /** The faults that the preview has found, in words. */
  readonly errors = input.required<{ readonly subjectLine: readonly string[]; readonly fromDisplayName: readonly string[] }>();
}
