/*
 * Shows a help box while the shared toggle is on and the help box feature is enabled. The box
 * component is deferred, so its code is loaded when it is first shown; the error note stands for a
 * failure to load that code.
 */
import { ChangeDetectionStrategy, Component, inject, input } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { FeatureService } from '@core/features/feature.service';
import { map } from 'rxjs';
import type { OrgAdminHelpBox } from './help-box.api';
import { HelpBoxComponent } from './help-box.component';
import { HelpToggleService } from './help-toggle.service';

/** The help of the content service for one place in the console: `<kiv-help-lib-org-admin-help-box help="TAG_EDITOR" />`. */
@Component({
  selector: 'kiv-help-lib-org-admin-help-box',
  imports: [HelpBoxComponent],
  template: `
    @if (isShown()) {
      @defer (on immediate) {
        <mv-help-box [help]="help()" />
      } @error {
        <p class="mv-error-note" i18n="@@help_lib.load_error">The help could not be loaded.</p>
      }
    }
  `,
  styles: `
    :host {
      display: block;
    }

    :host:empty {
      display: none;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class OrgAdminHelpBoxComponent {
  readonly help = input.required<OrgAdminHelpBox>();

  private readonly toggle = inject(HelpToggleService);
  private readonly helpBoxes = inject(FeatureService).helpBox;
  /**
   * Hiding removes the box from the page, so showing it again creates a new one.
   */
  protected readonly isShown = toSignal(this.toggle.isShown.pipe(map((isShown) => isShown && this.helpBoxes.isEnabled)));

  constructor() {
    // Without the feature nothing is ever shown here. Registering anyway would offer a help switch
    // on a page that may have no help.
    if (this.helpBoxes.isEnabled) this.toggle.offer();
  }
}
