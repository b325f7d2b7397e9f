/*
 * Offers the colour theme, and on some devices the size of the page, as lists of choices. The
 * component stores nothing itself: a choice goes to the `save` of a service, and the selected
 * value comes back as a signal from the stream of that same service.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { DeviceDetectService } from '@core/config/device-detect.service';
import { ChooseByPressDirective } from '@ui-kit/controls/choose-by-press.directive';
import { DarkThemeModeStorageService, MivoraColorThemeMode } from '@ui-kit/theme/dark-theme-mode-storage.service';
import { PageSize, PageSizeService } from '@ui-kit/theme/page-size.service';
import { type Choice, ChoicesComponent } from '../choices.component';

/** Whether this device shows the app light or dark, and on phones how large. */
@Component({
  selector: 'kiv-settings-lib-color-theme-prefs',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [ChoicesComponent, ChooseByPressDirective],
  template: `
    <section>
      <p id="color-theme" class="hint" i18n="@@settings_lib.settings.color_theme_prefs.text">This choice is for this device only.</p>
      <kiv-settings-lib-choices
        mvChooseByPress
        labelledBy="color-theme"
        [choices]="modes"
        [value]="mode()"
        (choose)="storage.save($event)"
      />
    </section>
    @if (isSizable) {
      <section>
        <h2 id="page-size" i18n="@@settings_lib.page_size">Size</h2>
        <kiv-settings-lib-choices
          mvChooseByPress
          labelledBy="page-size"
          [choices]="sizes"
          [value]="size()"
          (choose)="pageSize.save($event)"
        />
      </section>
    }
  `,
  styleUrl: '../settings-page.scss',
})
export class ColorThemePrefsComponent {
  /**
   * Read once, when the page is made: both being a phone and having a screen keyboard are needed
   * for the sizes to be offered.
   */
  private readonly device = inject(DeviceDetectService);
  protected readonly storage = inject(DarkThemeModeStorageService);
  protected readonly pageSize = inject(PageSizeService);
  /**
   * Must stand below `storage`, which it reads while the fields are initialised; `size` depends on
   * `pageSize` in the same way. Both streams need a value on subscription, or `requireSync`
   * throws.
   */
  protected readonly mode = toSignal(this.storage.userPreference, { requireSync: true });
  protected readonly size = toSignal(this.pageSize.size, { requireSync: true });
  /** Not in a small window on a desktop. */
  protected readonly isSizable = this.device.isPhone && this.device.hasScreenKeyboard;

  /**
   * The buttons appear in this order. Each value may occur only once, as the list tracks its rows
   * by it.
   */
  protected readonly modes: readonly Choice<MivoraColorThemeMode>[] = [
    {
      value: MivoraColorThemeMode.DEVICE,
      label: $localize`:@@settings_lib.settings.color_theme_prefs.options.device:Use device colour theme`,
    },
    { value: MivoraColorThemeMode.LIGHT, label: $localize`:@@settings_lib.settings.color_theme_prefs.options.light:Light Schema` },
    { value: MivoraColorThemeMode.DARK, label: $localize`:@@settings_lib.settings.color_theme_prefs.options.dark:Dark Schema` },
  ];
  /**
   * From the smallest to the largest. These reach the page only if `isSizable` is true.
   */
  protected readonly sizes: readonly Choice<PageSize>[] = [
    { value: PageSize.XSMALL, label: $localize`:@@settings_lib.page_size.xsmall:Extra small` },
    { value: PageSize.SMALL, label: $localize`:@@settings_lib.page_size.small:Small` },
    { value: PageSize.STANDARD, label: $localize`:@@settings_lib.page_size.standard:Standard` },
    { value: PageSize.LARGE, label: $localize`:@@settings_lib.page_size.large:Large` },
  ];
}
