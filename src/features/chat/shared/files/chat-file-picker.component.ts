import { CdkTextareaAutosize } from '@angular/cdk/text-field';
import { ChangeDetectionStrategy, Component, computed, inject, signal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { MatIconButton } from '@angular/material/button';
import { MAT_DIALOG_DATA, MatDialogRef } from '@angular/material/dialog';
import { MatIcon } from '@angular/material/icon';
import { fileColor, fileExtension, fileSize } from '@core/files/file-stats';
import { LocaleService } from '@core/locale/locale.service';
import { DialogComponent } from '@ui-kit/dialogs/dialog.component';
import { FileDropZoneComponent } from '@ui-kit/file-upload/file-drop-zone.component';
import { FilePickerComponent } from '@ui-kit/file-upload/file-picker.component';
import { ScrollContainerComponent } from '@ui-kit/layout/scroll-container.component';
import { FormFieldModule } from '@ui-kit/material/form-field';
import { SlideToggleModule } from '@ui-kit/material/slide-toggle';
import { TextLengthComponent } from '@ui-kit/material/text-length.component';
import type { ChatFileEvent } from '../input/chat-input-event';
import type { ChatFileChoice } from './chat-file-picker.service';
import { ChatFilePickerViewModel, type PickedFile } from './chat-file-picker.view-model';

/** The files that the user is about to send into a chat, with captions and a message. */
@Component({
  selector: 'kiv-chat-lib-file-picker',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [
    CdkTextareaAutosize,
    DialogComponent,
    FileDropZoneComponent,
    FilePickerComponent,
    FormFieldModule,
    MatIcon,
    MatIconButton,
    ScrollContainerComponent,
    SlideToggleModule,
    TextLengthComponent,
  ],
  providers: [ChatFilePickerViewModel],
  templateUrl: './chat-file-picker.component.html',
  styleUrl: './chat-file-picker.component.scss',
  host: { '[class.mv-unsaved]': 'isChanged()' },
})
export class ChatFilePickerComponent {
  protected readonly viewModel = inject(ChatFilePickerViewModel);
  private readonly dialog = inject<MatDialogRef<unknown, ChatFileChoice>>(MatDialogRef);
  private readonly chosen = inject<ChatFileEvent>(MAT_DIALOG_DATA);
  private readonly language = inject(LocaleService).acceptLanguage();

  protected readonly view = toSignal(this.viewModel.view, { requireSync: true });
  protected readonly message = signal(this.chosen.message);
  protected readonly isChanged = computed(
    () => this.message() !== this.chosen.message || this.view().items.some(({ caption }) => !!caption),
  );
  protected readonly longestCaption = 30;
  protected readonly extension = fileExtension;
  protected readonly color = fileColor;

  constructor() {
    this.viewModel.handle({ type: 'ADD', files: this.chosen.files });
  }

  protected size({ file }: PickedFile): string {
    return fileSize(file.size, this.language);
  }

  protected send(): void {
    this.dialog.close({ message: this.message(), picks: this.viewModel.picks() });
  }
}
