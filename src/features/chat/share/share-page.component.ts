import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { ContactPickerComponent } from '@features/contacts/shared/picker/contact-picker.component';
import { showMobileHeader } from '@navigation/mobile/show-mobile-header';
import { createChatScreens } from '@navigation/screens/create-chat-lib-route.service';
import { injectScreen } from '@navigation/screens/inject-screen';
import { ShareViewModel } from './share.view-model';

/** Sharing a message, on a phone. */
@Component({
  selector: 'kiv-chat-share-lib-members-mobile-view',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [ContactPickerComponent],
  providers: [ShareViewModel],
  template: `
    @if (view().error; as error) {
      <p class="mv-error-note" role="alert">{{ error }}</p>
    }
    <kiv-contact-picker [class.mv-unsaved]="view().canShare" [selection]="viewModel.selection" />
  `,
  styleUrl: '../../contacts/shared/picker/picker-page.scss',
})
export class SharePageComponent {
  protected readonly viewModel = inject(ShareViewModel);
  protected readonly view = toSignal(this.viewModel.view, { requireSync: true });

  constructor() {
    this.viewModel.params.set(injectScreen(createChatScreens.share).params);
    showMobileHeader(
      () => this.view().header,
      (event) => this.viewModel.handle(event),
    );
  }
}
