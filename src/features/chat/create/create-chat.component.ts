import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { ContactPickerActionComponent } from '@features/contacts/shared/picker/contact-picker-action.component';
import { ContactPickerComponent } from '@features/contacts/shared/picker/contact-picker.component';
import { CreateChatViewModel } from './create-chat.view-model';

/** The user's contacts, to write to one of them. In a dialog, or on a phone's page. */
@Component({
  selector: 'kiv-create-chat-lib-members',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [ContactPickerActionComponent, ContactPickerComponent],
  providers: [CreateChatViewModel],
  template: `
    @if (view().error; as error) {
      <p class="mv-error-note" role="alert">{{ error }}</p>
    }
    <kiv-contact-picker (opened)="viewModel.handle({ type: 'OPEN_CHAT', accountId: $event })">
      <kiv-contact-picker-action icon="kiv-community" (pressed)="viewModel.handle({ type: 'ADD_GROUP' })">
        <ng-container i18n="@@create-chat-lib.new_group">New group chat</ng-container>
      </kiv-contact-picker-action>
      <h2 i18n="@@create-chat-lib.members.chat_members.contacts">Contacts</h2>
    </kiv-contact-picker>
  `,
  styles: `
    :host {
      display: flex;
      flex: 1;
      flex-direction: column;
      min-height: 0;
    }

    .mv-error-note {
      margin: 0 var(--contact-picker-side, var(--mv-4)) var(--mv-2);
    }

    h2 {
      margin: var(--mv-3) var(--contact-picker-side, var(--mv-4)) var(--mv-1);
      color: var(--mv-ink);
      font: var(--mv-title-s);
    }
  `,
})
export class CreateChatComponent {
  protected readonly viewModel = inject(CreateChatViewModel);
  protected readonly view = toSignal(this.viewModel.view, { requireSync: true });
}
