import { ChangeDetectionStrategy, Component } from '@angular/core';
import { createChatScreens } from '@navigation/screens/create-chat-lib-route.service';
import { DialogComponent } from '@ui-kit/dialogs/dialog.component';
import { CreateChatComponent } from './create-chat.component';

@Component({
  selector: 'kiv-create-chat-lib-desktop-view',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [CreateChatComponent, DialogComponent],
  template: `
    <mv-dialog [heading]="title">
      <kiv-create-chat-lib-members class="picker" />
    </mv-dialog>
  `,
  styleUrl: '../../contacts/shared/picker/picker-dialog.scss',
})
export class CreateChatDialogComponent {
  protected readonly title = createChatScreens.create.title;
}
