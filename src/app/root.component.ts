import { ChangeDetectionStrategy, Component } from '@angular/core';

@Component({
  selector: 'kiv-mivora-app',
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `<p i18n="@@start.welcome">Welcome</p>`,
})
export class RootComponent {}
