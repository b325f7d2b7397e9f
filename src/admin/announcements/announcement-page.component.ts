import { ChangeDetectionStrategy, Component } from '@angular/core';

/** A message to all participants. */
@Component({
  selector: 'kiv-org-announcement',
  template: '',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class AnnouncementPageComponent {}
