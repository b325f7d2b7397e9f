/*
 * Renders a slide toggle bound to the shared help state, but only if a help component is
 * registered in the same dialog, or outside of dialogs if the button is there too.
 */
import { ChangeDetectionStrategy, Component, computed, ElementRef, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { SlideToggleModule } from '../material/slide-toggle';
import { HelpToggleService } from './help-toggle.service';

/** Switches the help of all screens on and off. It shows only where there is some. */
@Component({
  selector: 'kiv-help-lib-help-trigger-button',
  imports: [SlideToggleModule],
  template: `
    @if (isOffered()) {
      <mat-slide-toggle labelPosition="before" i18n="@@help_lib.help" [checked]="isShown()" (change)="help.toggle($event.checked)">
        Help
      </mat-slide-toggle>
    }
  `,
  styles: `
    mat-slide-toggle ::ng-deep .mdc-form-field > label {
      padding-inline-end: var(--mv-2);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class HelpTriggerButtonComponent {
  protected readonly help = inject(HelpToggleService);
  /**
   * `requireSync` throws unless a value comes at once; the toggle replays its latest, so the
   * signal is never undefined.
   */
  protected readonly isShown = toSignal(this.help.isShown, { requireSync: true });
  private readonly element = inject<ElementRef<Element>>(ElementRef).nativeElement;
  /**
   * Follows help that comes and goes, because `isOfferedBeside` reads a signal.
   */
  protected readonly isOffered = computed(() => this.help.isOfferedBeside(this.element));
}
