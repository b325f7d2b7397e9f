import { DestroyRef, inject, Injectable } from '@angular/core';
import { MatDialogRef } from '@angular/material/dialog';
import { withoutLoss } from '@core/leaving/typed-text';
import { type ActionState, UserAction } from '@core/view-model/user-action';
import { ViewState } from '@core/view-model/view-state';
import { WidgetParams } from '@core/view-model/widget-params';
import { HistoryRouteService } from '@navigation/history/history-route.service';
import { createChatScreens } from '@navigation/screens/create-chat-lib-route.service';
import { CreateGroupLibRouteService, createGroupScreens } from '@navigation/screens/create-group-lib-route.service';
import { InboxLibRouteService } from '@navigation/screens/inbox-lib-route.service';
import type { GroupModel } from '@repositories/group/group.service';
import { formRefusal } from '@ui-kit/error-notification/form-refusal';
import { combineLatest, ignoreElements, map, merge, type Observable, startWith, switchMap, tap } from 'rxjs';
import { groupRefusal } from '../shared/group-refusal';
import { GroupDraftService } from './group-draft.service';

export interface GroupEditorView extends ActionState {
  readonly title: string;
  /** Of a new group, the members come first, and then its name, description and photo. */
  readonly step: 'MEMBERS' | 'NAME';
  /** The members of an existing group are not known yet. */
  readonly isLoading: boolean;
  readonly isUnavailable: boolean;
  /** The user is no administrator of the group. */
  readonly isLocked: boolean;
  /** The button that leads on, or saves. */
  readonly next: { readonly label: string; readonly isEnabled: boolean; readonly event: GroupEditorEvent };
  readonly isChanged: boolean;
}

export interface GroupEditorParams {
  /** The group whose members are changed; undefined for a new one. */
  readonly groupId?: string;
  readonly step: GroupEditorView['step'];
  /** The user has come back from another page, and finds everything as it was. */
  readonly isResumed: boolean;
}

export interface GroupEditorEvent {
  readonly type: 'OPEN_NAME' | 'OPEN_MEMBERS' | 'SAVE';
}

/** The pages of a phone that led to a new group. */
const donePages = [createChatScreens.create, ...Object.values(createGroupScreens)];

/** Makes a group, or changes the members of one: in a dialog, or on the pages of a phone. */
@Injectable()
export class GroupEditorViewModel {
  private readonly draft = inject(GroupDraftService);
  private readonly routes = inject(CreateGroupLibRouteService);
  private readonly inbox = inject(InboxLibRouteService);
  private readonly history = inject(HistoryRouteService);
  /** Missing on a phone, where each step is a page. */
  private readonly dialog = inject(MatDialogRef, { optional: true });
  private readonly destroyRef = inject(DestroyRef);
  private readonly saving = new UserAction();
  private readonly refused = formRefusal(groupRefusal);
  private readonly state = new ViewState<Pick<GroupEditorView, 'step'>>({ step: 'MEMBERS' });

  readonly params = new WidgetParams<GroupEditorParams>();
  readonly view: Observable<GroupEditorView> = this.params.changes.pipe(
    tap(({ groupId, step, isResumed }) => {
      this.state.update({ step });
      if (!isResumed || groupId !== this.draft.state.value.groupId) this.draft.start(groupId);
    }),
    switchMap(() => merge(this.draft.loadMembers().pipe(ignoreElements()), this.show())),
  );

  handle({ type }: GroupEditorEvent): void {
    switch (type) {
      case 'OPEN_NAME':
        this.saving.clearError();
        if (this.dialog) return this.state.update({ step: 'NAME' });
        return void withoutLoss(() => this.routes.gotoCreateName());
      case 'OPEN_MEMBERS':
        this.saving.clearError();
        return this.state.update({ step: 'MEMBERS' });
      case 'SAVE':
        return this.saving.run(() => this.draft.selection.unlessBlocked(() => this.draft.save()), {
          done: ({ model }) => this.finish(model),
          refused: this.refused,
        });
    }
  }

  private show(): Observable<GroupEditorView> {
    const typed = this.draft.form.events.pipe(startWith(undefined));
    return combineLatest([this.draft.state, this.draft.hasChange, typed, this.state, this.saving.state]).pipe(
      map(([{ groupId, members, isUnavailable = false, isLocked = false }, hasChange, _, state, saving]) => ({
        ...state,
        ...saving,
        title: groupId
          ? $localize`:@@create_group_lib.modal.edit_group_members:Edit group members`
          : $localize`:@@create_group_lib.modal.new_group:New group`,
        isLoading: !!groupId && !members,
        isUnavailable,
        isLocked,
        next:
          state.step === 'NAME'
            ? { label: $localize`:@@create:Create`, isEnabled: this.draft.form.valid, event: { type: 'SAVE' } }
            : {
                label: groupId ? $localize`:@@update:Update` : $localize`:@@next:Next`,
                isEnabled: hasChange,
                event: { type: groupId ? 'SAVE' : 'OPEN_NAME' },
              },
        isChanged: hasChange || this.draft.form.dirty,
      })),
    );
  }

  private async finish({ chatId }: GroupModel): Promise<void> {
    if (this.destroyRef.destroyed) return; // the user has gone elsewhere meanwhile
    this.dialog?.close();
    const open = () => this.inbox.gotoChat(chatId);
    await (this.dialog ? open() : this.history.finish(open, ...donePages));
    this.draft.start();
  }
}
