/*
 * Shows a dialog with an e-mail in a chosen language and for a chosen device, and can send the
 * same texts as a test. The settings arrive as dialog data and stay fixed, while the signals
 * locale and device hold the choices made in the dialog. From all of them params derives what to
 * ask the preview for. Sending runs through one UserAction, whose state is open to the template
 * and which ends in a toast or in the handler for refusals.
 */
import { ChangeDetectionStrategy, Component, computed, inject, signal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { MatButton } from '@angular/material/button';
import { MAT_DIALOG_DATA, MatDialogClose } from '@angular/material/dialog';
import { LocaleFlagService } from '@core/locale/locale-flag.service';
import { LocaleNameService } from '@core/locale/locale-name.service';
import { Locale } from '@core/locale/locale.api';
import { LoginService } from '@core/session/login.service';
import { UserAction } from '@core/view-model/user-action';
import type { EmailPreviewParams } from '@repositories/custom-email/custom-email.api';
import {
  addressOf,
  CustomEmailService,
  type EmailTexts,
  type OrgCustomEmailId,
  textsJson,
} from '@repositories/custom-email/custom-email.service';
import { DialogComponent } from '@ui-kit/dialogs/dialog.component';
import { formRefusal } from '@ui-kit/error-notification/form-refusal';
import { ButtonToggleModule } from '@ui-kit/material/button-toggle';
import { ToastService } from '@ui-kit/toasts/toast.service';
import { refusedChange } from '../../../card/refused-change';
import { EmailFrameComponent } from './email-frame.component';

/**
 * Carries the texts along with the id, because the stored ones may differ from what was typed.
 */
export interface CustomEmailPreviewSettings {
  readonly id: OrgCustomEmailId;
  readonly header: string;
  readonly texts: EmailTexts;
  /** The language that shows first. */
  readonly primaryLocale: Locale;
  readonly locales: readonly Locale[];
}

/** Shows how an e-mail will look, with texts that need not be saved. */
@Component({
  selector: 'mv-custom-email-preview',
  imports: [ButtonToggleModule, DialogComponent, EmailFrameComponent, MatButton, MatDialogClose],
  templateUrl: './custom-email-preview.component.html',
  styleUrl: './custom-email-preview.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class CustomEmailPreviewComponent {
  /**
   * Must stay above locale, whose first value is read from it: fields are set in the order in
   * which they stand.
   */
  protected readonly settings = inject<CustomEmailPreviewSettings>(MAT_DIALOG_DATA);
  protected readonly names = inject(LocaleNameService);
  protected readonly flags = inject(LocaleFlagService);
  private readonly emails = inject(CustomEmailService);
  private readonly login = inject(LoginService);
  private readonly toasts = inject(ToastService);
  private readonly refused = formRefusal(refusedChange);
  private readonly sending = new UserAction();

  /**
   * With requireSync, toSignal throws unless the state emits at once on subscribing. In return,
   * the signal has a value from the start.
   */
  protected readonly state = toSignal(this.sending.state, { requireSync: true });
  protected readonly locale = signal(this.settings.primaryLocale);
  protected readonly device = signal<EmailPreviewParams['device']>('desktop');
  /**
   * Computed anew when the account, the language or the device changes. The texts do not change
   * while the dialog is open.
   */
  protected readonly params = computed((): EmailPreviewParams => {
    const accountId = this.login.accountId();
    // The params name the account that asks, so they cannot be made without a login.
    if (!accountId) throw new Error('not logged in');
    const { id, texts } = this.settings;
    // The keys after the spreads win over any of the same name in them, so language and device are
    // those of the dialog.
    return { ...addressOf(id), ...textsJson(texts), accountId, locale: Locale.toJson(this.locale()), device: this.device() };
  });

  /** "EN" of EN_US. */
  protected language(locale: Locale): string {
    // A name without an underscore comes back whole, since split then gives a single part.
    return Locale.getName(locale).split('_')[0]!;
  }

  protected sendTest(): void {
    // Serves the toast alone. sendSample gets no address from here, so an empty string does not
    // keep the test from being sent.
    const email = this.login.email() ?? '';
    // Sends in the language that is showing, with the texts from the settings. The device plays no
    // part.
    this.sending.run(() => this.emails.sendSample(this.settings.id, this.locale(), this.settings.texts), {
      done: () => void this.toasts.simple($localize`:@@org_admin.emails.test_sent:Test email sent to ${email}:email:`),
      refused: this.refused,
    });
  }
}
