/*
 * Connects the view model to the template of the exhibitor list, and styles it. The component
 * holds no logic: it turns the view model's stream into a signal for the template.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { MatButton } from '@angular/material/button';
import { StartFrameComponent } from '@navigation/layouts/start-frame.component';
import { registerSessionIcons } from '@ui-kit/icons/session-icons';
import { LoadErrorComponent } from '@ui-kit/list-states/load-error.component';
import { VendorSmallCardComponent } from '../../shared/small-card/vendor-small-card.component';
import { FormHomeViewModel } from './form-home.view-model';

/** The exhibitors that the user may edit, for those who see nothing else of the event. */
@Component({
  selector: 'kiv-form-home-lib-form-home-view',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [LoadErrorComponent, MatButton, StartFrameComponent, VendorSmallCardComponent],
  providers: [FormHomeViewModel],
  templateUrl: './form-home.component.html',
  styles: `
    .vendors {
      display: grid;
      gap: var(--mv-1);
      margin: var(--mv-5) 0 0;
      padding: 0;
      list-style: none;
    }

    .mv-bone {
      height: 64px;
      border-radius: var(--mv-r-m);
    }

    button,
    mv-load-error {
      justify-self: start;
      align-self: start;
      margin-top: var(--mv-5);
    }
  `,
})
export class FormHomeComponent {
  /**
   * Provided by this component, so each instance gets its own view model, which goes when the
   * component does. It has to stand before `view`, whose initialiser reads it.
   */
  protected readonly viewModel = inject(FormHomeViewModel);
  /**
   * Undefined until the stream first emits. Angular ends the subscription with the component.
   */
  protected readonly view = toSignal(this.viewModel.view);

  constructor() {
    registerSessionIcons();
  }
}
