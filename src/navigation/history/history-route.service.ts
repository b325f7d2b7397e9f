import { Injectable } from '@angular/core';

/** The back and up buttons. */
@Injectable({ providedIn: 'root' })
export class HistoryRouteService {
  async back(): Promise<void> {
    // follows
  }

  async up(): Promise<void> {
    // follows
  }
}
