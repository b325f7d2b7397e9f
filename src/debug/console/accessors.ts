import type { Injector } from '@angular/core';
import { log } from '@core/log/logger';
import { LoginService } from '@core/session/login.service';
import { SECOND } from '@core/time/time-units';
import { OpenedRecords } from './opened-records';

/**
 * Offers `mv`, the application's services, and `data`, commands and samples, in the browser's console. Both load when one of them is first
 * read, and for the platform's administrators by themselves.
 */
export function defineAccessors(injector: Injector): void {
  injector.get(OpenedRecords); // which follows the forms from now on
  let isLoading = false;
  const load = async () => {
    if (isLoading) return;
    isLoading = true;
    try {
      const { createServices, createCommands } = await import('./commands');
      const loaded = { mv: createServices(injector), data: createCommands(injector) };
      for (const [name, value] of Object.entries(loaded)) {
        Object.defineProperty(window, name, { value, configurable: false });
        log.debug('finished loading', name);
      }
    } catch (error) {
      isLoading = false; // the next command tries again
      log.error('cannot load the commands of the console:', error);
    }
  };
  for (const name of ['mv', 'data'])
    Object.defineProperty(window, name, {
      configurable: true,
      get: () => {
        void load();
        throw new Error(`loading ${name}, retry your command`);
      },
    });
  if (injector.get(LoginService).isAdmin()) setTimeout(load, 3 * SECOND); // after the first screen
}
