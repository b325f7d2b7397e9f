import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { MAT_DIALOG_DATA } from '@angular/material/dialog';
import { ContactPickerComponent } from '@features/contacts/shared/picker/contact-picker.component';
import { createChatScreens } from '@navigation/screens/create-chat-lib-route.service';
import { DialogComponent } from '@ui-kit/dialogs/dialog.component';
import { ShareViewModel } from './share.view-model';

@Component({
  selector: 'kiv-chat-share-lib-desktop-view',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [ContactPickerComponent, DialogComponent],
  providers: [ShareViewModel],
  template: `
    <mv-dialog
      submitLabel="Share"
      i18n-submitLabel="@@share"
      [heading]="title"
      [canSubmit]="view().canShare"
      [action]="view()"
      (submitted)="viewModel.handle({ type: 'SHARE' })"
    >
      <kiv-contact-picker class="picker" [class.mv-unsaved]="view().canShare" [selection]="viewModel.selection" />
    </mv-dialog>
  `,
  styleUrl: '../../contacts/shared/picker/picker-dialog.scss',
})
export class ShareDialogComponent {
  protected readonly title = createChatScreens.share.title;
  protected readonly viewModel = inject(ShareViewModel);
  protected readonly view = toSignal(this.viewModel.view, { requireSync: true });

  constructor() {
    this.viewModel.params.set(inject(MAT_DIALOG_DATA));
  }
}
