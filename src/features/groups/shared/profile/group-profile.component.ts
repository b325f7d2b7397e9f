import { NgTemplateOutlet } from '@angular/common';
import { ChangeDetectionStrategy, Component, computed, effect, inject, input, untracked } from '@angular/core';
import { takeUntilDestroyed, toSignal } from '@angular/core/rxjs-interop';
import { FormControl } from '@angular/forms';
import { MatButton, MatIconButton } from '@angular/material/button';
import { MatIcon } from '@angular/material/icon';
import { MatProgressBar } from '@angular/material/progress-bar';
import { DeviceDetectService } from '@core/config/device-detect.service';
import type { ChatId } from '@core/ids/chat-id';
import { ChatIconComponent } from '@features/chat/shared/names/chat-icon.component';
import { CardHoverDirective } from '@features/participants/shared/card/card-hover.directive';
import { ActionMenuService } from '@ui-kit/action-sheet/action-menu.service';
import type { UploadedFile } from '@ui-kit/file-upload/form-control.component';
import { PersonComponent } from '@ui-kit/people/person.component';
import { SearchInputComponent } from '@ui-kit/search-input/search-input.component';
import { TagComponent } from '@ui-kit/tags/tag.component';
import { distinctUntilChanged, filter } from 'rxjs';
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
  protected readonly photo = new FormControl<UploadedFile>({}, { nonNullable: true });

  readonly chatId = input.required<ChatId>();

  /** Undefined while another one is being saved, which shows already. After a refusal this one comes back. */
  private readonly savedPhoto = computed(
    (): UploadedFile | undefined => {
      const view = this.view();
      return view && !view.isSavingPhoto ? { url: view.photo } : undefined;
    },
    { equal: (a, b) => !!a === !!b && a?.url === b?.url },
  );

  constructor() {
    this.viewModel.params.bind(() => ({ chatId: this.chatId() }));
    // Emits also when an upload begins or ends, with the photo that was there before.
    this.photo.valueChanges
      .pipe(
        filter((photo) => photo !== this.savedPhoto()),
        distinctUntilChanged(),
        takeUntilDestroyed(),
      )
      .subscribe(({ id }) => this.viewModel.handle({ type: 'CHANGE_PHOTO', tempFileId: id }));
    effect(() => {
      const photo = this.savedPhoto();
      if (photo) untracked(() => this.photo.setValue(photo, { emitEvent: false }));
    });
  }

  protected openMenu({ currentTarget }: Event, { contact, actions }: GroupMemberView): void {
    this.menus.open(currentTarget as HTMLElement, contact.nameOrEmail, actions).subscribe((event) => this.viewModel.handle(event));
  }
}
