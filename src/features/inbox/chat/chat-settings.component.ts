import { ChangeDetectionStrategy, Component, inject, input } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { MatIconButton } from '@angular/material/button';
import { MatIcon } from '@angular/material/icon';
import type { ChatId } from '@core/ids/chat-id';
import { FormFieldModule } from '@ui-kit/material/form-field';
import { SlideToggleModule } from '@ui-kit/material/slide-toggle';
import { ChatSettingsViewModel } from './chat-settings.view-model';

/** What the user can do about one chat. For those chats that `hasChatSettings`. */
@Component({
  selector: 'kiv-inbox-lib-chat-settings',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [FormFieldModule, MatIcon, MatIconButton, SlideToggleModule],
  providers: [ChatSettingsViewModel],
  templateUrl: './chat-settings.component.html',
  styleUrl: './chat-settings.component.scss',
})
export class ChatSettingsComponent {
  protected readonly viewModel = inject(ChatSettingsViewModel);
  protected readonly view = toSignal(this.viewModel.view);

  readonly chatId = input.required<ChatId>();

  constructor() {
    this.viewModel.params.bind(() => ({ chatId: this.chatId() }));
  }

  /** The switch moves at once, and back when the change fails. */
  protected async silence(toggle: { checked: boolean }): Promise<void> {
    await this.viewModel.handle({ type: 'MARK_SILENT', isSilent: toggle.checked });
    toggle.checked = !!this.view()?.isSilent;
  }
}
