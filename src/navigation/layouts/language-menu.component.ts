import { Location } from '@angular/common';
import { ChangeDetectionStrategy, Component, inject, Injector } from '@angular/core';
import { MatIcon } from '@angular/material/icon';
import { LocaleNameService } from '@core/locale/locale-name.service';
import { Locale } from '@core/locale/locale.api';
import { LocaleService } from '@core/locale/locale.service';
import { LoginService } from '@core/session/login.service';
import { LoginLocaleService } from '../signin/login-locale.service';

/** Shows the language, and reloads the screen in another one. Uses a native select to keep the first screen's bundle small. */
@Component({
  selector: 'kiv-language-menu',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [MatIcon],
  template: `
    <mat-icon svgIcon="kiv-language" />
    <select i18n-aria-label="@@language" aria-label="Language" #select (change)="choose(select)">
      @for (it of names.availableFrontend(); track it) {
        <option [value]="it" [selected]="it === locale">{{ names.native(it) }}</option>
      }
    </select>
    <mat-icon svgIcon="kiv-keyboard-arrow-down" />
  `,
  styles: `
    :host {
      position: relative;
      display: flex;
      align-items: center;
      color: var(--mv-ink);
    }

    mat-icon {
      width: 20px;
      height: 20px;
      pointer-events: none;
    }

    select {
      appearance: none;
      field-sizing: content;
      height: 44px;
      margin: 0 -28px 0 -28px;
      padding: 0 32px;
      border: 0;
      border-radius: var(--mv-r-m);
      background: none;
      color: inherit;
      font: var(--mv-label);
      cursor: pointer;

      &:hover {
        background: var(--mv-hover);
      }
    }

    option {
      background: var(--mv-raised);
      color: var(--mv-ink);
    }
  `,
})
export class LanguageMenuComponent {
  private readonly injector = inject(Injector);
  private readonly location = inject(Location);
  private readonly login = inject(LoginService);
  private readonly loginLocale = inject(LoginLocaleService);
  protected readonly names = inject(LocaleNameService);
  protected readonly locale = inject(LocaleService).locale;

  protected async choose(select: HTMLSelectElement): Promise<void> {
    const locale = select.value as Locale;
    if (this.login.isLoggedIn() && !(await this.saveToAccount(locale))) {
      select.value = this.locale;
      return;
    }
    this.loginLocale.setLocale(locale, this.location.path());
  }

  /** Without this, the next page load would restore the account's previous language. */
  private async saveToAccount(locale: Locale): Promise<boolean> {
    const { AccountLocaleService } = await import('../startup/session-services');
    return this.injector.get(AccountLocaleService).save(locale);
  }
}
