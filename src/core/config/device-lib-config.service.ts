import { Injectable } from '@angular/core';
import { BehaviorSubject } from 'rxjs';

/** Switches for developers, off at every start: `ngx-debug/widgets` sets them. */
@Injectable({ providedIn: 'root' })
export class DeviceLibConfigService {
  /** Places to which help can link show their link, and help boxes their key. */
  readonly linkAnchor = new BehaviorSubject(false);
  /** A desktop browser plays a phone, with its keyboard and its safe areas. */
  readonly mobileSimulation = new BehaviorSubject(false);
}
