import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { NewTabLinkComponent } from '@ui-kit/controls/new-tab-link.component';

/** Covers the frame of a meeting that does not answer. Its parent is positioned. */
@Component({
  selector: 'mv-silent-meeting',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [NewTabLinkComponent],
  template: `
    <p role="alert" i18n="@@jitsi_lib.silent">The video call has not answered yet. Your browser or your network may be blocking it.</p>
    <mv-new-tab-link [address]="address()" />
  `,
  styles: `
    :host {
      position: absolute;
      inset: 0;
      display: flex;
      flex-direction: column;
      align-items: center;
      justify-content: center;
      overflow: auto;
      padding: 0 var(--mv-3);
      background: var(--mv-field);
      color: var(--mv-on-field);
      font: var(--mv-body-s);
      text-align: center;
    }

    p {
      max-width: 40ch;
      margin: 0;
    }

    mv-new-tab-link {
      color: inherit;
      font-weight: 600;
    }
  `,
})
export class SilentMeetingComponent {
  /** That of the meeting. */
  readonly address = input.required<string>();
}
