import { Injectable, type Type } from '@angular/core';
import { BehaviorSubject } from 'rxjs';

/** Under which a tab stores what is set in the debug menu. */
export const DEBUG_SETTINGS_KEY = 'mivora-debug-overlay-lib';

/** What developers switch on in the debug menu. */
@Injectable({ providedIn: 'root' })
export class DebugSwitches {
  /** Help anchors show their link, and help boxes show their key. */
  readonly linkAnchor = new BehaviorSubject(false);
  /** A desktop browser simulates a phone, with its keyboard and its safe areas. */
  readonly mobileSimulation = new BehaviorSubject(false);
  /** Geographic maps show where labels collide, and routes between random places. */
  readonly mapDebug = new BehaviorSubject(false);
  /** What the filters of a directory begin with. */
  readonly searchForms = new BehaviorSubject<{ readonly products?: Type<unknown>; readonly vendors?: Type<unknown> }>({});
}
