import { ChangeDetectionStrategy, Component, effect, inject, input } from '@angular/core';
import { IosStatusBarService, type StatusBarStyle } from '@core/phone-shell/ios-status-bar.service';

/**
 * Sets the status bar style for a screen in the phone shell, and renders nothing: `<kiv-status-bar-lib-ios-layout bar="DARK_CONTENT"
 * />`.
 */
@Component({
  selector: 'kiv-status-bar-lib-ios-layout',
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: '',
  styles: ':host { display: none; }',
})
export class StatusBarComponent {
  readonly bar = input.required<StatusBarStyle>();

  constructor() {
    const statusBar = inject(IosStatusBarService);
    effect(() => statusBar.setStatusBar(this.bar()));
  }
}
