import { ChangeDetectionStrategy, Component } from '@angular/core';

/** The e-mails that the system sends by itself, with the texts of the event. */
@Component({
  selector: 'kiv-email-configurations',
  template: '',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class BuiltInEmailsPageComponent {}
