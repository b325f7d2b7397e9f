import { ChangeDetectionStrategy, Component } from '@angular/core';
import { showMobileHeader } from '@navigation/mobile/show-mobile-header';
import { createChatScreens } from '@navigation/screens/create-chat-lib-route.service';
import { CreateChatComponent } from './create-chat.component';

/** A new chat, on a phone. */
@Component({
  selector: 'kiv-create-chat-lib-members-mobile-view',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [CreateChatComponent],
  template: '<kiv-create-chat-lib-members />',
  styles: `
    :host {
      display: flex;
      box-sizing: border-box;
      height: 100%;
      padding-top: var(--mv-2);
      background: var(--mv-sheet);
    }
  `,
})
export class CreateChatPageComponent {
  constructor() {
    showMobileHeader(() => ({ title: createChatScreens.create.title, svgIcon: { name: 'kiv-chat-cloud' }, showGoBackButton: true }));
  }
}
