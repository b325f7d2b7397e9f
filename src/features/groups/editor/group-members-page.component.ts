/*
 * Puts the group editor on a phone page, with its buttons in the mobile header. The constructor
 * sets the params once; from then on the view feeds both the editor and the header, and events
 * from either go to the same handle method.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { HistoryService } from '@navigation/history/history.service';
import { closeMobileHeaderButton, submitMobileHeaderButton } from '@navigation/mobile/mobile-header-button';
import { showMobileHeader } from '@navigation/mobile/show-mobile-header';
import { injectScreen } from '@navigation/screens/inject-screen';
import { GroupEditorComponent } from './group-editor.component';
import { GroupEditorViewModel } from './group-editor.view-model';

/** On a phone: the members of a new group or, if the URL names one, of that group. */
@Component({
  selector: 'kiv-create-group-lib-members-mobile-view',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [GroupEditorComponent],
  providers: [GroupEditorViewModel],
  template: `
    @if (view(); as view) {
      <kiv-create-group-lib-editor step="MEMBERS" [view]="view" (action)="viewModel.handle($event)" />
    }
  `,
  styleUrl: './group-page.scss',
})
export class GroupMembersPageComponent {
  protected readonly viewModel = inject(GroupEditorViewModel);
  /**
   * Undefined before the first emission; the template and the header both allow for that.
   */
  protected readonly view = toSignal(this.viewModel.view);

  constructor() {
    // After a return from another page the draft is kept, but only if it belongs to the same
    // groupId. Otherwise the view model starts it over.
    this.viewModel.params.set({ groupId: injectScreen().params.groupId, isResumed: inject(HistoryService).hasReturned });
    showMobileHeader(
      () => {
        const view = this.view();
        if (!view) return undefined;
        const { title, next, inProgress } = view;
        // The button carries the event of the current view, which the second callback passes to
        // handle.
        const button = { ...submitMobileHeaderButton(next.label, inProgress), event: next.event };
        // A button that is not enabled is left out altogether, for example while nobody is
        // selected for a new group.
        return { title, leftButtons: [closeMobileHeaderButton()], rightButtons: next.isEnabled ? [button] : [], hidesTabBar: true };
      },
      (event) => this.viewModel.handle(event),
    );
  }
}
