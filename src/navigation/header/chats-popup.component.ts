/*
 * Shows a placeholder in a panel of fixed size until the list of chats has been loaded, then
 * renders that list in its place. The constructor starts the loading through an injected function,
 * and the signal it fills makes the template switch over. The list receives the overlay, so that
 * it can close the panel itself.
 */
import { NgComponentOutlet } from '@angular/common';
import { ChangeDetectionStrategy, Component, inject, input, signal, type Type } from '@angular/core';
import type { ConnectOverlayDirective } from '@ui-kit/connect-overlay/connect-overlay.directive';
import { CHATS_POPUP } from './chats-popup';

/** The panel of the header's button for chats. */
@Component({
  selector: 'kiv-menu-lib-chats-popup',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [NgComponentOutlet],
  template: `
    @if (list(); as list) {
      <ng-container *ngComponentOutlet="list; inputs: { overlay: overlay() }" />
    } @else {
      <div class="mv-bone" aria-busy="true"></div>
    }
  `,
  styles: `
    :host {
      display: flex;
      flex-direction: column;
      width: 376px;
      max-width: 100%;
      height: min(600px, 100vh - 120px);
    }

    .mv-bone {
      height: 48px;
      margin: var(--mv-2);
    }
  `,
})
export class ChatsPopupComponent {
  /** Closes the panel. */
  readonly overlay = input.required<ConnectOverlayDirective>();
  /**
   * Undefined while the code is loading.
   */
  protected readonly list = signal<Type<unknown> | undefined>(undefined);

  constructor() {
    // The token has to be injected here, in the constructor, but the promise may settle at any
    // later time.
    void inject(CHATS_POPUP)().then((list) => this.list.set(list));
  }
}
