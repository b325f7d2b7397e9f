import { DestroyRef, inject, Injectable } from '@angular/core';
import { MatDialogRef } from '@angular/material/dialog';
import { completeOrLatest } from '@core/requests/complete-or-latest';
import { type ActionState, UserAction } from '@core/view-model/user-action';
import { closedChatText } from '@features/chat/shared/list/closed-chat.service';
import { OrgProfileContactActionService } from '@features/participants/shared/org-profile-contact-action.service';
import { HistoryRouteService } from '@navigation/history/history-route.service';
import { CreateGroupLibRouteService } from '@navigation/screens/create-group-lib-route.service';
import { ProfileIdResolverService } from '@repositories/contact/profile-id-resolver.service';
import { FullProfileService, isOpenToChat } from '@repositories/full-profile/full-profile.service';
import { firstValueFrom, type Observable } from 'rxjs';

export type CreateChatEvent = { readonly type: 'OPEN_CHAT'; readonly accountId: string } | { readonly type: 'ADD_GROUP' };

@Injectable()
export class CreateChatViewModel {
  private readonly groups = inject(CreateGroupLibRouteService);
  private readonly profiles = inject(ProfileIdResolverService);
  private readonly fullProfiles = inject(FullProfileService);
  private readonly people = inject(OrgProfileContactActionService);
  private readonly history = inject(HistoryRouteService);
  /** Missing on a phone, where it is a page. */
  private readonly dialog = inject(MatDialogRef, { optional: true });
  private readonly destroyRef = inject(DestroyRef);
  private readonly opening = new UserAction();

  readonly view: Observable<ActionState> = this.opening.state;

  handle(event: CreateChatEvent): void {
    switch (event.type) {
      case 'OPEN_CHAT':
        return this.opening.run(() => this.openChat(event.accountId));
      case 'ADD_GROUP':
        this.dialog?.close();
        return void this.groups.gotoCreateList();
    }
  }

  private async openChat(accountId: string): Promise<string | void> {
    const profileId = await firstValueFrom(this.profiles.readProfileId(accountId));
    if (this.destroyRef.destroyed) return; // the user has gone elsewhere meanwhile
    if (!profileId) return $localize`:@@create_chat_lib.failed:The chat could not be opened. Please try again.`;
    const person = await completeOrLatest(this.fullProfiles.readAnew(profileId), () => true);
    if (this.destroyRef.destroyed) return;
    if (person && !isOpenToChat(person)) return Object.values(closedChatText(person.fullName)).join('. ');
    this.dialog?.close();
    const open = () => this.people.chat(profileId);
    await (this.dialog ? open() : this.history.finish(open));
  }
}
