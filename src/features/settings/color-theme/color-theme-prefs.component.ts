import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { DarkThemeModeStorageService, MivoraColorThemeMode } from '@ui-kit/theme/dark-theme-mode-storage.service';
import { type Choice, ChoicesComponent } from '../choices.component';

/** Whether this device shows the app light or dark. */
@Component({
  selector: 'kiv-settings-lib-color-theme-prefs',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [ChoicesComponent],
  template: `
    <section>
      <p id="color-theme" class="hint" i18n="@@settings_lib.settings.color_theme_prefs.text">This choice is for this device only.</p>
      <kiv-settings-lib-choices labelledBy="color-theme" [choices]="modes" [value]="mode()" (choose)="storage.save($event)" />
    </section>
  `,
  styleUrl: '../settings-page.scss',
})
export class ColorThemePrefsComponent {
  protected readonly storage = inject(DarkThemeModeStorageService);
  protected readonly mode = toSignal(this.storage.userPreference, { requireSync: true });

  protected readonly modes: readonly Choice<MivoraColorThemeMode>[] = [
    {
      value: MivoraColorThemeMode.DEVICE,
      label: $localize`:@@settings_lib.settings.color_theme_prefs.options.device:Use device color theme`,
    },
    { value: MivoraColorThemeMode.LIGHT, label: $localize`:@@settings_lib.settings.color_theme_prefs.options.light:Light Schema` },
    { value: MivoraColorThemeMode.DARK, label: $localize`:@@settings_lib.settings.color_theme_prefs.options.dark:Dark Schema` },
  ];
}
