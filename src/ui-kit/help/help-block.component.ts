/*
 * Draws a help panel from its inputs and the content placed inside it, and emits the action of a
 * button that is clicked. The panel shows only while the shared toggle says so and help boxes are
 * disabled. The same condition on help boxes decides in the constructor whether the toggle is
 * offered.
 */
import { ChangeDetectionStrategy, Component, inject, input, output } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { MatButton } from '@angular/material/button';
import { MatIcon } from '@angular/material/icon';
import { FeatureService } from '@core/features/feature.service';
import { HelpPanelComponent, type HelpVideo } from './help-panel.component';
import { HelpToggleService } from './help-toggle.service';

/**
 * `Action` ties the buttons to the output, so a host receives the same type that it put into the
 * list.
 */
export interface HelpBlockButton<Action> {
  readonly label: string;
  readonly iconName?: string;
  /** The event that a click emits. */
  readonly action: Action;
}

/** Help text supplied by the screen itself. Hidden when help boxes, a beta feature, are enabled. */
@Component({
  selector: 'kiv-help-lib-help-block',
  imports: [HelpPanelComponent, MatButton, MatIcon],
  template: `
    @if (isShown() && !hasHelpBoxes) {
      <mv-help-panel [heading]="title()" [video]="video()">
        @if (hint(); as hint) {
          <p>{{ hint }}</p>
        }
        <ng-content />
        @for (button of buttons(); track button) {
          <button matButton="outlined" type="button" (click)="action.emit(button.action)">
            @if (button.iconName; as iconName) {
              <mat-icon [svgIcon]="iconName" />
            }
            {{ button.label }}
          </button>
        }
      </mv-help-panel>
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
  host: { '[attr.title]': 'null' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class HelpBlockComponent<Action> {
  /**
   * The host binding clears the HTML attribute of the same name, which would otherwise make the
   * browser show a tooltip.
   */
  readonly title = input.required<string>();
  readonly hint = input<string>();
  /**
   * Buttons are tracked by identity, so new objects with the same content are drawn anew.
   */
  readonly buttons = input<readonly HelpBlockButton<Action>[]>([]);
  readonly video = input<HelpVideo>();
  readonly action = output<Action>();

  private readonly toggle = inject(HelpToggleService);
  /**
   * Undefined until the toggle has emitted, and the panel is hidden until then.
   */
  protected readonly isShown = toSignal(this.toggle.isShown);
  /**
   * Read once, at creation; a block that already exists does not follow a later change.
   */
  protected readonly hasHelpBoxes = inject(FeatureService).helpBox.isEnabled;

  constructor() {
    if (!this.hasHelpBoxes) this.toggle.offer();
  }
}
