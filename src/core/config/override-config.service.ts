import { Injectable } from '@angular/core';
import { BACKEND_CHOICE_KEY, storedBackendChoice } from './read-app-config';

/** The settings that developers can override while they test. */
@Injectable({ providedIn: 'root' })
export class OverrideConfigService {
  /** "prod", "qa" or a URL; undefined for the page's own backend. */
  get backend(): string | undefined {
    return storedBackendChoice() ?? undefined;
  }

  /** Points this tab at another backend, from the next page load. Without a choice, it is the page's own again. */
  setBackend(choice?: string): void {
    if (choice) sessionStorage.setItem(BACKEND_CHOICE_KEY, choice);
    else sessionStorage.removeItem(BACKEND_CHOICE_KEY);
  }
}
