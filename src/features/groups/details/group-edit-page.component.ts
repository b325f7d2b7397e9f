/*
 * Shows the group form as a page of its own, with the save and close buttons in the mobile header
 * instead of a dialog frame. The header gets two functions: one describes its title and buttons
 * from the state of the form, the other submits the form. Once saved, the page is finished through
 * the history.
 */
import { ChangeDetectionStrategy, Component, inject, viewChild } from '@angular/core';
import { HistoryRouteService } from '@navigation/history/history-route.service';
import { closeMobileHeaderButton, submitMobileHeaderButton } from '@navigation/mobile/mobile-header-button';
import { showMobileHeader } from '@navigation/mobile/show-mobile-header';
import { inboxScreens } from '@navigation/screens/inbox-lib-route.service';
import { injectScreen } from '@navigation/screens/inject-screen';
import { GroupEditComponent } from './group-edit.component';

/** On a phone: the name and the description of a group. */
@Component({
  selector: 'kiv-inbox-lib-mobile-group-edit',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [GroupEditComponent],
  template: `
    <kiv-inbox-lib-group-edit #form [groupId]="groupId" (saved)="history.finish()" />
    @if (form.view()?.error; as error) {
      <p class="mv-error-note" role="alert">{{ error }}</p>
    }
  `,
  styleUrl: '../../../navigation/mobile/form-page.scss',
})
export class GroupEditPageComponent {
  protected readonly history = inject(HistoryRouteService);
  protected readonly groupId = injectScreen(inboxScreens.editGroup).params.groupId;
  /**
   * For the functions given to the header, which cannot reach the template's own #form variable.
   * Undefined until the view has been created.
   */
  private readonly form = viewChild(GroupEditComponent);

  constructor() {
    const title = $localize`:@@chat_lib.group_details.edit_form.header:Group name & description`;
    showMobileHeader(
      () => {
        // While there is no form yet, canSubmit counts as false. The event comes after the spread
        // so that it replaces one set by the helper.
        const save = { ...submitMobileHeaderButton($localize`:@@save:Save`, !this.form()?.canSubmit()), event: 'SAVE' };
        return { title, leftButtons: [closeMobileHeaderButton()], rightButtons: [save], hidesTabBar: true };
      },
      () => this.form()?.submit(),
    );
  }
}
