import { inject, type Signal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { map } from 'rxjs';
import { CurrentNetworkService } from '../menu/current-network.service';

/** The name of the event that the user is in. Called where a component is constructed. */
export function eventName(): Signal<string | undefined> {
  return toSignal(inject(CurrentNetworkService).network.pipe(map((it) => it?.name)));
}
