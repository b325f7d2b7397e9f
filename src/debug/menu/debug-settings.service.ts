import { ApplicationRef, createComponent, inject, Injectable } from '@angular/core';
import { DEBUG_SETTINGS_KEY, DebugSwitches } from '@core/config/debug-switches';
import { DeviceDetectService } from '@core/config/device-detect.service';
import { log } from '@core/log/logger';
import { FontSizeService } from '@core/phone-shell/font-size.service';
import { ApiErrorState, DebugApiErrorService } from '@core/requests/debug-api-error.service';
import { NetworkConnectionStatusChangeService } from '@core/requests/online.facade';
import { StorageService } from '@core/storage/storage.service';
import { ViewState } from '@core/view-model/view-state';
import { VirtualKeyboardSimulatorComponent } from '@ui-kit/phone/virtual-keyboard-simulator.component';
import { ThemeLibService } from '@ui-kit/theme/theme-lib.service';
import { skip } from 'rxjs';
import { ProductSearchConfigComponent, VendorSearchConfigComponent } from './search-config.component';
import { defaultTextSize, textSizesOf } from './text-sizes';

const defaults = {
  isOnline: true,
  slowBackend: false,
  failures: ApiErrorState.DISABLED as ApiErrorState,
  randomTheme: false,
  textSize: defaultTextSize,
  mobileSimulation: false,
  linkAnchor: false,
  mapDebug: false,
  productSearch: false,
  vendorSearch: false,
  /** Undefined until the panel has been opened or closed. */
  isPanelOpen: undefined as boolean | undefined,
};
type Settings = typeof defaults;

/** What is set in the debug menu. It applies at once, and again after a reload, until the tab is closed. */
@Injectable({ providedIn: 'root' })
export class DebugSettingsService {
  private readonly app = inject(ApplicationRef);
  private readonly storage = inject(StorageService);
  private readonly network = inject(NetworkConnectionStatusChangeService);
  private readonly calls = inject(DebugApiErrorService);
  private readonly theme = inject(ThemeLibService);
  private readonly fontSize = inject(FontSizeService);
  private readonly switches = inject(DebugSwitches);

  readonly textSizes = textSizesOf(inject(DeviceDetectService));
  readonly state = new ViewState<Settings>(defaults);

  constructor() {
    this.on('isOnline', (isOnline) => this.connect(isOnline));
    this.on('failures', () => this.failCalls());
    this.on('slowBackend', (isSlow) => this.calls.setDelay(isSlow ? 5000 : undefined));
    this.on('randomTheme', (isRandom) => void this.theme.randomize(isRandom));
    this.on('textSize', (id) => this.fontSize.setScale(this.textSizes.find((it) => it.id === id)?.scale ?? 1));
    this.on('mobileSimulation', (isOn) => this.simulatePhone(isOn));
    this.on('linkAnchor', (isOn) => this.switches.linkAnchor.next(isOn));
    this.on('mapDebug', (isOn) => this.switches.mapDebug.next(isOn));
    this.on('productSearch', () => this.showSearchForms());
    this.on('vendorSearch', () => this.showSearchForms());
    this.restore();
  }

  update(changes: Partial<Settings>): void {
    this.state.update(changes);
    this.storage.set(DEBUG_SETTINGS_KEY, JSON.stringify(this.state.value), 'TAB');
  }

  private restore(): void {
    const text = this.storage.get(DEBUG_SETTINGS_KEY, 'TAB');
    if (!text) return;
    try {
      this.state.update(JSON.parse(text) as Partial<Settings>);
    } catch (error) {
      log.error('cannot read the settings of the debug menu:', error);
      this.storage.del(DEBUG_SETTINGS_KEY, 'TAB');
    }
  }

  /** Runs at each change, but not for what is set at first. */
  private on<K extends keyof Settings>(key: K, apply: (value: Settings[K]) => void): void {
    this.state.select(key).pipe(skip(1)).subscribe(apply);
  }

  private connect(isOnline: boolean): void {
    if (isOnline) Reflect.deleteProperty(navigator, 'onLine');
    else Object.defineProperty(navigator, 'onLine', { configurable: true, value: false });
    this.failCalls();
    this.network.force(navigator.onLine);
  }

  private failCalls(): void {
    const { isOnline, failures } = this.state.value;
    this.calls.setState(isOnline ? failures : ApiErrorState.NETWORK);
  }

  private simulatePhone(isOn: boolean): void {
    this.switches.mobileSimulation.next(isOn);
    if (!isOn || document.querySelector('kiv-device-lib-virtual-keyboard-simulator')) return;
    const keyboard = createComponent(VirtualKeyboardSimulatorComponent, { environmentInjector: this.app.injector });
    this.app.attachView(keyboard.hostView);
    document.body.append(keyboard.location.nativeElement);
  }

  private showSearchForms(): void {
    const { productSearch, vendorSearch } = this.state.value;
    this.switches.searchForms.next({
      products: productSearch ? ProductSearchConfigComponent : undefined,
      vendors: vendorSearch ? VendorSearchConfigComponent : undefined,
    });
  }
}
