/*
 * Serves both phone pages of the group editor with one component; the screen it is opened on
 * decides which step it shows. Each page has its own view model, and the root draft carries
 * selection and form from one to the other. The header takes its title and button from the view,
 * and sends the button's event back to handle.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { HistoryService } from '@navigation/history/history.service';
import { closeMobileHeaderButton, goBackMobileHeaderButton, submitMobileHeaderButton } from '@navigation/mobile/mobile-header-button';
import { showMobileHeader } from '@navigation/mobile/show-mobile-header';
import { createGroupScreens } from '@navigation/screens/create-group-lib-route.service';
import { injectScreen } from '@navigation/screens/inject-screen';
import { ScreenService } from '@navigation/screens/screen.service';
import { GroupDraftService } from './group-draft.service';
import { GroupEditorComponent } from './group-editor.component';
import { GroupEditorViewModel } from './group-editor.view-model';

/** On a phone: the members of a new group or of the one that the URL names, and on the next page the name, description and photo. */
@Component({
  selector: 'kiv-create-group-lib-mobile-view',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [GroupEditorComponent],
  providers: [GroupEditorViewModel],
  template: `
    @if (view(); as view) {
      @if (view.error) {
        <p class="mv-error-note" role="alert">{{ view.error }}</p>
      }
      <kiv-create-group-lib-editor [inert]="view.inProgress" [view]="view" (action)="viewModel.handle($event)" />
    }
  `,
  styleUrl: '../../contacts/shared/picker/picker-page.scss',
  host: { '[class.mv-next-page]': 'isNamePage' },
})
export class GroupPageComponent {
  /**
   * Has to stay above isNamePage, whose initializer reads it.
   */
  private readonly screen = injectScreen();
  /**
   * Worked out once, so an instance keeps the step it was created for.
   */
  protected readonly isNamePage = this.screen.state === createGroupScreens.name.phone;
  protected readonly viewModel = inject(GroupEditorViewModel);
  protected readonly view = toSignal(this.viewModel.view);

  constructor() {
    // The name page always resumes, since it needs the selection made before it. The members page
    // resumes only when the user has returned to it; opened afresh, it begins with an empty draft.
    const [step, isResumed] = this.isNamePage ? (['NAME', true] as const) : (['MEMBERS', inject(HistoryService).hasReturned] as const);
    // A draft of another group is not resumed: if it was for 'crew' and the URL names no group, it
    // is started over even with isResumed true.
    this.viewModel.params.set({ groupId: this.screen.params.groupId, step, isResumed });
    // The page of the name was opened by its URL, or again after the group was made.
    if (this.isNamePage && !inject(GroupDraftService).selection.value.length)
      void inject(ScreenService).replace(createGroupScreens.members);
    showMobileHeader(
      () => {
        const view = this.view();
        // Until the first view arrives there is no title or button to show.
        if (!view) return undefined;
        const { title, next, inProgress } = view;
        // The submit button stays in the header in every state. Its second argument is true while
        // saving and also while the step is incomplete, for example with an empty name.
        return {
          title,
          leftButtons: [this.isNamePage ? goBackMobileHeaderButton() : closeMobileHeaderButton()],
          rightButtons: [{ ...submitMobileHeaderButton(next.label, inProgress || !next.isEnabled), event: next.event }],
          hidesTabBar: true,
        };
      },
      (event) => this.viewModel.handle(event),
    );
  }
}
