import { Injectable } from '@angular/core';
import { BehaviorSubject } from 'rxjs';

/** Switches for developers, off at every start: `ngx-debug/widgets` sets them. */
@Injectable({ providedIn: 'root' })
export class DeviceLibConfigService {
  /** Help anchors show their link, and help boxes show their key. */
  readonly linkAnchor = new BehaviorSubject(false);
  /** A desktop browser simulates a phone, with its keyboard and its safe areas. */
  readonly mobileSimulation = new BehaviorSubject(false);
  /** Geographic maps show where labels collide, and routes between random places. */
  readonly mapDebug = new BehaviorSubject(false);
}
