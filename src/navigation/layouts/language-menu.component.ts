import { Location } from '@angular/common';
import { booleanAttribute, ChangeDetectionStrategy, Component, inject, Injector, input } from '@angular/core';
import { MatIcon } from '@angular/material/icon';
import { LocaleNameService } from '@core/locale/locale-name.service';
import type { Locale } from '@core/locale/locale.api';
import { LocaleService } from '@core/locale/locale.service';
import { LoginService } from '@core/session/login.service';
import { LeaveGuardService } from '../history/leave-guard.service';
import { LoginLocaleService } from '../signin/login-locale.service';

/** Shows the language, and reloads the screen in another one. Uses a native select to keep the first screen's bundle small. */
@Component({
  selector: 'kiv-language-menu',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [MatIcon],
  template: `
    <!-- Invisible, over the rest: some browsers make it as wide as its longest entry. -->
    <select i18n-aria-label="@@language" aria-label="Language" #select (keydown)="open(select, $event)" (change)="choose(select)">
      @for (it of names.availableFrontend(); track it) {
        <option [value]="it" [selected]="it === locale">{{ names.native(it) }}</option>
      }
    </select>
    <mat-icon svgIcon="kiv-language" />
    @if (!iconOnly()) {
      <span aria-hidden="true">{{ names.native(locale) }}</span>
      <mat-icon svgIcon="kiv-keyboard-arrow-down" />
    }
  `,
  styles: `
    :host {
      position: relative;
      display: flex;
      gap: var(--mv-1);
      align-items: center;
      height: 44px;
      color: var(--mv-ink);
      font: var(--mv-label);
    }

    mat-icon {
      width: 20px;
      height: 20px;
    }

    select {
      position: absolute;
      left: -8px;
      width: calc(100% + 16px);
      height: 100%;
      opacity: 0;
      cursor: pointer;

      &:focus-visible ~ span,
      &:focus-visible + mat-icon:last-child {
        outline: 2px solid;
        outline-offset: 2px;
      }
    }
  `,
})
export class LanguageMenuComponent {
  readonly iconOnly = input(false, { transform: booleanAttribute });

  private readonly injector = inject(Injector);
  private readonly location = inject(Location);
  private readonly leaving = inject(LeaveGuardService);
  private readonly login = inject(LoginService);
  private readonly loginLocale = inject(LoginLocaleService);
  protected readonly names = inject(LocaleNameService);
  protected readonly locale = inject(LocaleService).locale;

  /** Arrows and letters choose from the open list. In a closed one, each of them would reload the page. */
  protected open(select: HTMLSelectElement, event: KeyboardEvent): void {
    const { key, altKey, ctrlKey, metaKey } = event;
    const isOpening = key.startsWith('Arrow') && (altKey || navigator.platform.startsWith('Mac'));
    if (isOpening || ctrlKey || metaKey || !/^(Arrow.*|Page.*|Home|End|\S)$/.test(key)) return;
    event.preventDefault();
    select.showPicker?.(); // Safari and older browsers have only the space bar
  }

  protected async choose(select: HTMLSelectElement): Promise<void> {
    const locale = select.value as Locale;
    if (
      (await isLeftByEscape(select)) ||
      !(await this.leaving.mayLeavePage()) ||
      (this.login.isLoggedIn() && !(await this.saveToAccount(locale)))
    ) {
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

/** Chromium also chooses the entry from which Escape closes the list. Of that key, the page only hears that it goes up. */
function isLeftByEscape(select: HTMLSelectElement): Promise<boolean> {
  if (!select.matches(':focus-visible')) return Promise.resolve(false); // opened by a pointer
  return new Promise((resolve) => {
    select.addEventListener('keyup', ({ key }) => resolve(key === 'Escape'), { once: true });
    setTimeout(resolve, 500, false); // some browsers keep all keys of the list to themselves
  });
}
