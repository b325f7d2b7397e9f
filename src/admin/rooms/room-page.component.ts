import { ChangeDetectionStrategy, Component } from '@angular/core';

@Component({
  selector: 'kiv-org-admin-room-lib-room-view',

  template: ``,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class RoomPageComponent {}
