import { NgComponentOutlet } from '@angular/common';
import { ChangeDetectionStrategy, Component, inject, input, type OnInit, signal, type Type } from '@angular/core';
import type { ConnectOverlayDirective } from '@ui-kit/connect-overlay/connect-overlay.directive';
import { HEADER_POPUPS } from './header-popups';

/** The panel of a button of the header. */
@Component({
  selector: 'kiv-menu-lib-header-popup',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [NgComponentOutlet],
  template: `
    @if (content(); as content) {
      <ng-container *ngComponentOutlet="content; inputs: { overlay: overlay() }" />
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
export class HeaderPopupComponent implements OnInit {
  readonly name = input.required<'chats' | 'contacts' | 'calendar'>();
  /** Closes the panel. */
  readonly overlay = input.required<ConnectOverlayDirective>();
  private readonly popups = inject(HEADER_POPUPS);
  protected readonly content = signal<Type<unknown> | undefined>(undefined);

  ngOnInit(): void {
    void this.popups[this.name()]().then((content) => this.content.set(content));
  }
}
