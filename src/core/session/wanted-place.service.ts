import { inject, Injectable } from '@angular/core';
import { StorageService } from '../storage/storage.service';
import { HOUR } from '../time/time-units';

const KEY = 'Mivora-wanted-place';

/** The place in the app that somebody asked for who was logged out. It opens after the login, also if that ends in another tab. */
@Injectable({ providedIn: 'root' })
export class WantedPlaceService {
  private readonly storage = inject(StorageService);

  /** `place` is the part of the URL after "#". */
  remember(place: string): void {
    this.storage.set(KEY, JSON.stringify([Date.now() + HOUR, place]));
  }

  get place(): string | undefined {
    const [until, place] = JSON.parse(this.storage.get(KEY) ?? '[0]') as [number, string?];
    return until > Date.now() ? place : undefined;
  }

  take(): string | undefined {
    const { place } = this;
    this.storage.del(KEY);
    return place;
  }
}
