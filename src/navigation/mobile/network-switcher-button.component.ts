/*
 * Renders a button with three faces, chosen from `name` and `disabled`. With a name it shows the
 * logo and the name; without one it invites an enabled user to select a network, and shows a
 * disabled one the name of the app. The arrow appears only while the button is enabled. The
 * component opens nothing itself: it emits the click, and its parent decides what follows.
 */
import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';
import { MatIcon } from '@angular/material/icon';
import { NetworkLogoComponent } from '../header/network-logo.component';

/** Shows the name of the current event, and opens the network switcher. */
@Component({
  selector: 'mobile-lib-network-switcher-button',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [MatIcon, NetworkLogoComponent],
  template: `
    <button type="button" aria-haspopup="dialog" [disabled]="disabled()" (click)="buttonClick.emit($event)">
      @if (name(); as name) {
        <kiv-network-logo [name]="name" [image]="logoUrl()" />
        <span>{{ name }}</span>
      } @else if (!disabled()) {
        <span i18n="@@mobile_org_select.title">Select network</span>
      } @else {
        <span i18n="@@app.name">Mivora</span>
      }
      @if (!disabled()) {
        <mat-icon svgIcon="kiv-keyboard-arrow-down" />
      }
    </button>
  `,
  styles: `
    @use 'bar';

    button {
      display: flex;
      align-items: center;
      gap: var(--mv-3);
      max-width: 100%;
      min-height: 44px;
      padding: 0 var(--mv-2);
      border: 0;
      border-radius: var(--mv-r-m);
      background: none;
      color: inherit;
      font: var(--mv-title-m);
      letter-spacing: -0.012em;

      &:enabled {
        cursor: pointer;
      }

      &:focus-visible {
        outline: 2px solid var(--mv-focus);
      }
    }

    span {
      @include bar.one-line;
    }

    mat-icon {
      flex: none;
      width: 20px;
      height: 20px;
      margin-inline-start: calc(-1 * var(--mv-1));
    }
  `,
})
export class NetworkSwitcherButtonComponent {
  /** Missing while the event is loaded, and if it cannot be read. */
  readonly name = input<string>();
  /**
   * Used only together with a name; without one no logo is drawn, even if this is set.
   */
  readonly logoUrl = input<string>();
  /** For visitors without an account, who have no other events. */
  readonly disabled = input(false);
  /**
   * Hands on the DOM event. A disabled button gets no clicks from the browser, so nothing is
   * emitted then.
   */
  readonly buttonClick = output<MouseEvent>();
}
