/*
 * Hosts the editor on the phone page that comes after choosing the members. It has a view model of
 * its own, so what was chosen before reaches it only through the draft service. If that holds no
 * selection, the page gives way to the one for the members.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { submitMobileHeaderButton } from '@navigation/mobile/mobile-header-button';
import { showMobileHeader } from '@navigation/mobile/show-mobile-header';
import { createGroupScreens } from '@navigation/screens/create-group-lib-route.service';
import { ScreenService } from '@navigation/screens/screen.service';
import { GroupDraftService } from './group-draft.service';
import { GroupEditorComponent } from './group-editor.component';
import { type GroupEditorEvent, GroupEditorViewModel } from './group-editor.view-model';

/** On a phone: the name, description and photo of a new group. */
@Component({
  selector: 'kiv-create-group-lib-name-mobile-view',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [GroupEditorComponent],
  providers: [GroupEditorViewModel],
  template: `
    @if (view(); as view) {
      <kiv-create-group-lib-editor step="NAME" [view]="view" (action)="viewModel.handle($event)" />
    }
  `,
  styleUrl: './group-page.scss',
})
export class GroupNamePageComponent {
  protected readonly viewModel = inject(GroupEditorViewModel);
  protected readonly view = toSignal(this.viewModel.view);

  constructor() {
    // Keeps the selection made on the page before. With isResumed false the view model would start
    // the draft over and lose it.
    this.viewModel.params.set({ isResumed: true });
    // The page was opened by its URL, or again after the group was made.
    if (!inject(GroupDraftService).selection.value.length) void inject(ScreenService).replace(createGroupScreens.members);
    // The type argument ties the header's events to those that handle accepts.
    showMobileHeader<GroupEditorEvent>(
      () => {
        const view = this.view();
        // There is no header content until the view model has emitted.
        if (!view) return undefined;
        const { title, canCreate, inProgress } = view;
        // Without as const the type would widen to string, which is no GroupEditorEvent.
        const button = { ...submitMobileHeaderButton($localize`:@@create:Create`, inProgress), event: { type: 'SAVE' as const } };
        return { title, showGoBackButton: true, rightButtons: canCreate ? [button] : [], hidesTabBar: true };
      },
      (event) => this.viewModel.handle(event),
    );
  }
}
