/*
 * Draws one step of the group editor and decides nothing itself. What to show comes in through
 * view, and requests go out through action to the parent, which passes them to its view model.
 * What the user enters takes another way: it lives in the draft service, which outlasts this
 * component.
 */
import { ChangeDetectionStrategy, Component, inject, input, output } from '@angular/core';
import { ReactiveFormsModule } from '@angular/forms';
import { DeviceDetectService } from '@core/config/device-detect.service';
import { ContactPickerComponent } from '@features/contacts/shared/picker/contact-picker.component';
import { EmptyStateComponent } from '@ui-kit/list-states/empty-state.component';
import { PersonComponent } from '@ui-kit/people/person.component';
import { GroupFieldsComponent } from '../details/group-fields.component';
import { GroupPhotoComponent } from '../shared/group-photo.component';
import { notAdminText } from '../shared/group-refusal';
import { GroupDraftService } from './group-draft.service';
import type { GroupEditorEvent, GroupEditorView } from './group-editor.view-model';

/** One step of making or changing a group: its members, or its name, description and photo. The frame around it has the buttons. */
@Component({
  selector: 'kiv-create-group-lib-editor',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [ContactPickerComponent, EmptyStateComponent, GroupFieldsComponent, GroupPhotoComponent, PersonComponent, ReactiveFormsModule],
  templateUrl: './group-editor.component.html',
  styleUrl: './group-editor.component.scss',
  host: { '[class.mv-unsaved]': 'view().isChanged' },
})
export class GroupEditorComponent {
  /**
   * The same root instance that the view model saves from, so the entered data needs no event to
   * reach it.
   */
  protected readonly draft = inject(GroupDraftService);
  /**
   * Templates can only read members of the class, so the imported text is exposed here.
   */
  protected readonly notAdmin = notAdminText;
  protected readonly hasScreenKeyboard = inject(DeviceDetectService).hasScreenKeyboard;

  /**
   * Its isChanged also sets the class mv-unsaved on the host, for example as soon as one person is
   * ticked for a new group.
   */
  readonly view = input.required<GroupEditorView>();
  readonly action = output<GroupEditorEvent>();
}
