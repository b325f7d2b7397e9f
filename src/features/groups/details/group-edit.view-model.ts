/*
 * Feeds the form that edits a group's name and description. The view follows the groupId in params
 * and hands out the group to its administrators alone; while no group is loaded it is just the
 * state of saving. On SAVE the form's changes go to the repository through one UserAction, whose
 * state flows back into the same view, and a success is announced on saved.
 */
import { inject, Injectable } from '@angular/core';
import { RecordForm } from '@core/forms/record-form';
import { LoginService } from '@core/session/login.service';
import { type ActionState, UserAction } from '@core/view-model/user-action';
import { WidgetParams } from '@core/view-model/widget-params';
import { type GroupModel, GroupService } from '@repositories/group/group.service';
import { formRefusal } from '@ui-kit/error-notification/form-refusal';
import { combineLatest, map, type Observable, Subject, switchMap } from 'rxjs';
import { groupRefusal, notAdminText } from '../shared/group-refusal';
import { groupNameValidators } from './group-fields.component';

export interface GroupEditView extends ActionState {
  /** Absent while it is loading, and if the user cannot change it. */
  readonly group?: GroupModel;
}

interface GroupTexts {
  readonly name?: string;
  readonly description?: string;
}

const fields = {
  name: {
    read: (group: GroupModel) => group.name,
    // ' Crew ' is sent as 'Crew'. The validators mark a name that trimming would leave empty as
    // invalid.
    send: (name: string): GroupTexts => ({ name: name.trim() }),
    validators: groupNameValidators,
  },
  description: {
    read: (group: GroupModel) => group.description,
    send: (description: string): GroupTexts => ({ description: description.trim() }),
  },
};

export function newGroupTextForm() {
  return new RecordForm<GroupModel, GroupTexts, typeof fields>(fields);
}

export interface GroupEditEvent {
  readonly type: 'SAVE';
  readonly form: ReturnType<typeof newGroupTextForm>;
}

const unavailable = $localize`:@@group_lib.unavailable.title:This group is not available`;

@Injectable()
export class GroupEditViewModel {
  private readonly accountId = inject(LoginService).accountId() ?? '';
  private readonly groups = inject(GroupService);
  private readonly saving = new UserAction();
  private readonly refused = formRefusal(groupRefusal);
  /**
   * Does not replay: whoever subscribes after a save has missed it.
   */
  private readonly successes = new Subject<void>();

  /**
   * Has to be set before handle is called, which reads the groupId from it.
   */
  readonly params = new WidgetParams<{ readonly groupId: string }>();
  readonly view: Observable<GroupEditView> = this.params.select('groupId').pipe(
    switchMap((groupId) => combineLatest([this.groups.groupModel(groupId, true), this.saving.state])),
    map(([group, saving]) => {
      if (!group || group.isSpecialNetwork()) return saving;
      // The error stands after the spread, so it replaces one that saving has left.
      if (!group.isNormal()) return { ...saving, error: unavailable };
      // With admins ['ada'] and the account 'me', the view has an error and no group. For an
      // administrator the group stays in the view beside an error from saving.
      return group.admins.includes(this.accountId) ? { group, ...saving } : { ...saving, error: notAdminText };
    }),
  );
  /** Emits when the backend has saved the group. */
  readonly saved: Observable<void> = this.successes;

  handle({ form }: GroupEditEvent): void {
    this.saving.run(() => form.save((changes) => this.groups.update(this.params.value.groupId, changes)), {
      done: () => this.successes.next(),
      refused: this.refused,
    });
  }
}
