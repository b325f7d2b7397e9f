import { NgTemplateOutlet } from '@angular/common';
import { ChangeDetectionStrategy, Component, inject, input } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { MatButton, MatIconButton } from '@angular/material/button';
import { MatIcon } from '@angular/material/icon';
import { MatProgressBar } from '@angular/material/progress-bar';
import { DeviceDetectService } from '@core/config/device-detect.service';
import type { ChatId } from '@core/ids/chat-id';
import { ChatIconComponent } from '@features/chat/shared/names/chat-icon.component';
import { CardHoverDirective } from '@features/participants/shared/card/card-hover.directive';
import { ActionMenuService } from '@ui-kit/action-sheet/action-menu.service';
import { NotSavedComponent } from '@ui-kit/error-notification/not-saved.component';
import { savedPicture } from '@ui-kit/file-upload/saved-picture';
import { PersonComponent } from '@ui-kit/people/person.component';
import { SearchInputComponent } from '@ui-kit/search-input/search-input.component';
import { TagComponent } from '@ui-kit/tags/tag.component';
import { GroupPhotoComponent } from '../group-photo.component';
import { type GroupMemberView, GroupProfileViewModel } from './group-profile.view-model';

/** A group's page: its picture, name and members, and what the user may do about them. */
@Component({
  selector: 'kiv-inbox-lib-group-profile',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [
    CardHoverDirective,
    ChatIconComponent,
    GroupPhotoComponent,
    MatButton,
    MatIcon,
    MatIconButton,
    MatProgressBar,
    NgTemplateOutlet,
    NotSavedComponent,
    PersonComponent,
    SearchInputComponent,
    TagComponent,
  ],
  providers: [GroupProfileViewModel],
  templateUrl: './group-profile.component.html',
  styleUrl: './group-profile.component.scss',
})
export class GroupProfileComponent {
  private readonly menus = inject(ActionMenuService);
  protected readonly isPhone = inject(DeviceDetectService).isPhone;
  protected readonly viewModel = inject(GroupProfileViewModel);
  protected readonly view = toSignal(this.viewModel.view);
  protected readonly photo = savedPicture(() => this.view()?.photo, this.viewModel.photo);

  readonly chatId = input.required<ChatId>();

  constructor() {
    this.viewModel.params.bind(() => ({ chatId: this.chatId() }));
  }

  protected openMenu({ currentTarget }: Event, { contact, actions }: GroupMemberView): void {
    this.menus.open(currentTarget as HTMLElement, contact.nameOrEmail, actions).subscribe((event) => this.viewModel.handle(event));
  }
}
