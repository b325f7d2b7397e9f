import { booleanAttribute, ChangeDetectionStrategy, Component, inject, input } from '@angular/core';
import { MatButton } from '@angular/material/button';
import { MatIcon } from '@angular/material/icon';
import { MatMenu, MatMenuItem, MatMenuTrigger } from '@angular/material/menu';
import { Locale } from '@core/locale/locale.api';
import { LocaleNameService } from '@core/locale/locale-name.service';
import { LocaleSwitchService } from '@core/locale/locale-switch.service';
import { LocaleService } from '@core/locale/locale.service';
import { ReloadService } from '@core/session/reload.service';

/** The frame of every logged-out screen: the colonnade, the brand, the language menu, and the screen itself. */
@Component({
  selector: 'kiv-start-frame',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [MatButton, MatIcon, MatMenu, MatMenuItem, MatMenuTrigger],
  templateUrl: './start-frame.component.html',
  styleUrl: './start-frame.component.scss',
  host: { '[class.form]': 'form()' },
})
export class StartFrameComponent {
  /** A screen to type in: on phones the colonnade gives way to it. */
  readonly form = input(false, { transform: booleanAttribute });

  private readonly names = inject(LocaleNameService);
  private readonly localeSwitch = inject(LocaleSwitchService);
  private readonly reload = inject(ReloadService);
  protected readonly locale = inject(LocaleService).locale;
  protected readonly locales = this.names.availableFrontend();

  protected name(locale: Locale): string {
    return this.names.native(locale);
  }

  protected choose(locale: Locale): void {
    this.localeSwitch.saveForNextLoad(locale);
    this.reload.loadRoot();
  }
}
