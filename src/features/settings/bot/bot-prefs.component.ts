/*
 * Shows one account field, the webhook address of a bot, and supplies the check for it.
 * `AccountFieldsComponent` gets the field as data, together with its validator and error text.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import type { AbstractControl, ValidationErrors } from '@angular/forms';
import { parseUrl } from '@core/links/safe-address';
import { type AccountField, AccountFieldsComponent } from '../account/account-fields.component';

/** Where messages to a bot are sent. */
@Component({
  selector: 'kiv-settings-lib-bot-prefs',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [AccountFieldsComponent],
  template: `
    <section>
      <h2 i18n="@@settings_lib.bot.title">Webhook</h2>
      <p class="hint" i18n="@@settings_lib.bot.text">Each message to this bot is sent to this address.</p>
      <kiv-account-fields [fields]="fields" />
    </section>
  `,
  styleUrl: '../settings-page.scss',
})
export class BotPrefsComponent {
  protected readonly fields: readonly AccountField[] = [
    {
      name: 'botWebhook',
      label: $localize`:@@settings_lib.bot.webhook:Webhook address`,
      validator: webAddress,
      errorText: $localize`:@@settings_lib.bot.invalid:Enter an address that begins with https://`,
    },
  ];
}

/**
 * Null, an empty text and mere spaces are valid, so the address can be left blank. Otherwise the
 * trimmed text needs both the prefix, in upper or lower case, and a result from `parseUrl`:
 * "example" gives `{ webAddress: true }` for want of a prefix.
 */
function webAddress({ value }: AbstractControl<string | null>): ValidationErrors | null {
  const address = value?.trim();
  return !address || (/^https?:\/\//i.test(address) && parseUrl(address)) ? null : { webAddress: true };
}
