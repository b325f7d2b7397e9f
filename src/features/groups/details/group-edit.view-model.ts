import { inject, Injectable } from '@angular/core';
import { LoginService } from '@core/session/login.service';
import { type ActionState, UserAction } from '@core/view-model/user-action';
import { WidgetParams } from '@core/view-model/widget-params';
import { type GroupModel, GroupService } from '@repositories/group/group.service';
import { formRefusal } from '@ui-kit/error-notification/form-refusal';
import { combineLatest, map, type Observable, Subject, switchMap } from 'rxjs';
import { groupRefusal, notAdminText } from '../shared/group-refusal';

export interface GroupEditView extends ActionState {
  /** Absent while it is loading, and if the user cannot change it. */
  readonly group?: GroupModel;
}

export interface GroupEditEvent {
  readonly type: 'SAVE';
  readonly name: string;
  readonly description: string;
}

const unavailable = $localize`:@@group_lib.unavailable.title:This group is not available`;

@Injectable()
export class GroupEditViewModel {
  private readonly accountId = inject(LoginService).accountId() ?? '';
  private readonly groups = inject(GroupService);
  private readonly saving = new UserAction();
  private readonly refused = formRefusal(groupRefusal);
  private readonly successes = new Subject<void>();

  readonly params = new WidgetParams<{ readonly groupId: string }>();
  readonly view: Observable<GroupEditView> = this.params.select('groupId').pipe(
    switchMap((groupId) => combineLatest([this.groups.groupModel(groupId, true), this.saving.state])),
    map(([group, saving]) => {
      if (!group || group.isSpecialNetwork()) return saving;
      if (!group.isNormal()) return { ...saving, error: unavailable };
      return group.admins.includes(this.accountId) ? { group, ...saving } : { ...saving, error: notAdminText };
    }),
  );
  /** Emits when the backend has saved the group. */
  readonly saved: Observable<void> = this.successes;

  handle({ name, description }: GroupEditEvent): void {
    const changes = { name: name.trim(), description: description.trim() };
    this.saving.run(() => this.groups.update(this.params.value.groupId, changes), {
      done: () => this.successes.next(),
      refused: this.refused,
    });
  }
}
