import { inject, Injectable } from '@angular/core';
import { StorageService } from '@core/storage/storage.service';
import { type EnumValue, stringEnum } from '@core/values/string-enum';
import { BehaviorSubject, type Observable } from 'rxjs';
import { decideDark } from './dark-mode';

export const MivoraColorThemeMode = stringEnum('MivoraColorThemeMode', ['DEVICE', 'LIGHT', 'DARK'], 'DEVICE');
export type MivoraColorThemeMode = EnumValue<typeof MivoraColorThemeMode>;

const storageKey = 'Mivora-color-theme';

/** Whether the user wants the application light or dark, kept on the device. */
@Injectable({ providedIn: 'root' })
export class DarkThemeModeStorageService {
  private readonly storage = inject(StorageService);
  private readonly preference = new BehaviorSubject(MivoraColorThemeMode.fromJson(this.storage.get(storageKey)));

  readonly userPreference: Observable<MivoraColorThemeMode> = this.preference;

  constructor() {
    this.preference.subscribe((mode) =>
      decideDark('user', mode === MivoraColorThemeMode.DEVICE ? undefined : mode === MivoraColorThemeMode.DARK),
    );
  }

  save(mode: MivoraColorThemeMode): void {
    this.storage.set(storageKey, MivoraColorThemeMode.toJson(mode));
    this.preference.next(mode);
  }
}
