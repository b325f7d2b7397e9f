import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { MatButton } from '@angular/material/button';
import { MatIcon } from '@angular/material/icon';
import { MatMenu, MatMenuItem, MatMenuTrigger } from '@angular/material/menu';
import { Router } from '@angular/router';
import { LocaleNameService } from '@core/locale/locale-name.service';
import { LocaleSwitchService } from '@core/locale/locale-switch.service';
import { Locale } from '@core/locale/locale.api';
import { LocaleService } from '@core/locale/locale.service';
import { ReloadService } from '@core/session/reload.service';

/** Shows the language, and loads the same screen again in another one. */
@Component({
  selector: 'kiv-language-menu',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [MatButton, MatIcon, MatMenu, MatMenuItem, MatMenuTrigger],
  template: `
    <button matButton [matMenuTriggerFor]="menu">
      <mat-icon svgIcon="kiv-language" />
      {{ names.native(locale) }}
      <mat-icon svgIcon="kiv-keyboard-arrow-down" iconPositionEnd />
    </button>
    <mat-menu #menu>
      @for (it of names.availableFrontend(); track it) {
        <button mat-menu-item role="menuitemradio" [attr.aria-checked]="it === locale" (click)="choose(it)">{{ names.native(it) }}</button>
      }
    </mat-menu>
  `,
})
export class LanguageMenuComponent {
  private readonly localeSwitch = inject(LocaleSwitchService);
  private readonly reload = inject(ReloadService);
  private readonly router = inject(Router);
  protected readonly names = inject(LocaleNameService);
  protected readonly locale = inject(LocaleService).locale;

  protected choose(locale: Locale): void {
    this.localeSwitch.saveForNextLoad(locale);
    const address = this.router.parseUrl(this.router.url);
    delete address.queryParams['locale']; // it would win
    this.reload.load(`${this.reload.baseUrl}#${address}`);
  }
}
