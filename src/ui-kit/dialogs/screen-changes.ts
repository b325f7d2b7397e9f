import { Location } from '@angular/common';
import { inject } from '@angular/core';
import { Observable } from 'rxjs';

/**
 * Emits when the user leaves the screen, or one of its parameters changes; possibly twice for one change.
 * It is the signal on which the CDK closes overlays with `closeOnNavigation`. Called in an injection context.
 */
export function screenChanges(): Observable<void> {
  const location = inject(Location);
  return new Observable((subscriber) => location.subscribe(() => subscriber.next()));
}
