/*
 * Connects the preview of an e-mail with the page around it: what to show comes in through inputs,
 * and what the user wants goes out through one output as a tagged action. The class changes
 * neither the sections nor the locale itself, so a choice takes effect only when the parent
 * answers it with new inputs.
 */
import { ChangeDetectionStrategy, Component, inject, input, output, signal } from '@angular/core';
import { MatButton } from '@angular/material/button';
import { MatIcon } from '@angular/material/icon';
import { MatProgressBar } from '@angular/material/progress-bar';
import { MatOption, MatSelect } from '@angular/material/select';
import { DeviceDetectService } from '@core/config/device-detect.service';
import { LocaleFlagService } from '@core/locale/locale-flag.service';
import { LocaleNameService } from '@core/locale/locale-name.service';
import type { Locale } from '@core/locale/locale.api';
import { LoadErrorComponent } from '@ui-kit/list-states/load-error.component';
import { ButtonToggleModule } from '@ui-kit/material/button-toggle';
import { FormFieldModule } from '@ui-kit/material/form-field';
import type { EmailPreviewState } from '../email-editor.view-model';
import { PreviewFrameComponent } from './preview-frame.component';

/**
 * `type` tells the variants apart, and a switch on it narrows to the fields of that variant. A
 * section is selected by its id, but moved and removed by its position, which holds only until the
 * order changes.
 */
export type EmailPreviewAction =
  | { readonly type: 'SELECT_LOCALE'; readonly locale: Locale }
  | { readonly type: 'RETRY_PREVIEW' }
  | { readonly type: 'ADD_SECTION' }
  | { readonly type: 'SELECT_SECTION'; readonly sectionId: string }
  | { readonly type: 'MOVE_SECTION'; readonly index: number; readonly to: number }
  | { readonly type: 'REMOVE_SECTION'; readonly index: number };

/** The e-mail as recipients get it, in a language and a width of the user's choice. */
@Component({
  selector: 'mv-email-preview',
  imports: [
    ButtonToggleModule,
    FormFieldModule,
    LoadErrorComponent,
    MatButton,
    MatIcon,
    MatOption,
    MatProgressBar,
    MatSelect,
    PreviewFrameComponent,
  ],
  templateUrl: './email-preview.component.html',
  styleUrl: './email-preview.component.scss',
  host: { '[class.is-below-form]': 'isBelowForm()' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class EmailPreviewComponent {
  /**
   * Angular throws if a required input is read before the parent has set it, so don't read these
   * in a field initialiser or the constructor.
   */
  readonly preview = input.required<EmailPreviewState>();
  /** The name of an event whose branding the e-mail has for the time being. */
  readonly look = input<string>();
  readonly locale = input.required<Locale>();
  readonly locales = input.required<readonly Locale[]>();
  readonly sectionIds = input.required<readonly string[]>();
  readonly selected = input<string>();
  /** It stands below the form, in the same page. */
  readonly isBelowForm = input(false);
  readonly action = output<EmailPreviewAction>();

  protected readonly names = inject(LocaleNameService);
  protected readonly flags = inject(LocaleFlagService);
  /**
   * Takes `isPhone` once, when the component is created; nothing in this class sets the signal
   * again.
   */
  protected readonly isMobile = signal(inject(DeviceDetectService).isPhone);
}
