import { inject, type Signal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { map } from 'rxjs';
import { CurrentNetworkService } from '../menu/current-network.service';

/** The name of the current event. Must be called in an injection context. */
export function eventName(): Signal<string | undefined> {
  return toSignal(inject(CurrentNetworkService).network.pipe(map((it) => it?.name)));
}
