import { DIALOG_DATA, DialogRef } from '@angular/cdk/dialog';
import { afterNextRender, ChangeDetectionStrategy, Component, type ElementRef, inject, viewChild } from '@angular/core';
import { MatIcon } from '@angular/material/icon';
import type { ActionSheetAction } from '@ui-kit/action-sheet/action-sheet.component';
import type { BlurbAction } from '../chat-view';

export interface FullscreenStreakMenu {
  readonly actions: readonly ActionSheetAction<BlurbAction>[];
  /** The element that shows the message. */
  readonly message: HTMLElement;
}

/** The menu of a message on a phone: the message, and below it what the user can do with it. */
@Component({
  selector: 'kiv-chat-lib-fullscreen-streak-menu',
  imports: [MatIcon],
  template: `
    <div #message class="message" inert></div>
    <div class="actions" tabindex="-1">
      @for (action of menu.actions; track action) {
        <button type="button" [class.destructive]="action.isDestructive" (click)="dialog.close(action.event)">
          <mat-icon [svgIcon]="action.icon!" />
          {{ action.label }}
        </button>
      }
    </div>
  `,
  styleUrl: './fullscreen-streak-menu.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class FullscreenStreakMenuComponent {
  protected readonly dialog = inject<DialogRef<BlurbAction>>(DialogRef);
  protected readonly menu = inject<FullscreenStreakMenu>(DIALOG_DATA);
  private readonly message = viewChild.required<ElementRef<HTMLElement>>('message');

  constructor() {
    // A copy of the elements looks the same, whatever kind of message it is.
    afterNextRender(() => this.message().nativeElement.append(this.menu.message.cloneNode(true)));
  }
}
