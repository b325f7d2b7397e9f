/*
 * Connects the wall of discussions to its view model and opens the dialog for a new one. The view
 * model is provided here, so each instance of the page has its own, and its view reaches the
 * template as a signal. Events from the bar pass through handle, which either forwards them or
 * starts a discussion. A visitor who has to register is sent to do that before any dialog opens.
 */
import { ChangeDetectionStrategy, Component, inject, type TemplateRef } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { FormControl, FormGroup, ReactiveFormsModule, Validators } from '@angular/forms';
import { MatIconButton } from '@angular/material/button';
import { MatIcon } from '@angular/material/icon';
import { DeviceDetectService } from '@core/config/device-detect.service';
import { showMobileHeader } from '@navigation/mobile/show-mobile-header';
import { ConnectOverlayDirective } from '@ui-kit/connect-overlay/connect-overlay.directive';
import { GenericDialogService } from '@ui-kit/dialogs/generic-dialog.service';
import { DirectoryCardsDirective } from '@ui-kit/directory/directory-cards.directive';
import { DirectoryListComponent } from '@ui-kit/directory/directory-list.component';
import { switchedOffText } from '@ui-kit/list-states/switched-off.component';
import { FormFieldModule } from '@ui-kit/material/form-field';
import { TextLengthComponent } from '@ui-kit/material/text-length.component';
import type { WallBarEvent } from '../shared/session-filter';
import { WallBarComponent } from '../shared/wall-bar.component';
import { WallPageComponent } from '../shared/wall-page.component';
import { DiscussionTileComponent } from './discussion-tile.component';
import { type DiscussionTile, DiscussionsViewModel } from './discussions.view-model';

/** The discussions of an event, which participants open and join with one press. */
@Component({
  selector: 'kiv-unconference-lib-unconference-immediate-view',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [
    ConnectOverlayDirective,
    DirectoryCardsDirective,
    DirectoryListComponent,
    DiscussionTileComponent,
    FormFieldModule,
    MatIcon,
    MatIconButton,
    ReactiveFormsModule,
    TextLengthComponent,
    WallBarComponent,
    WallPageComponent,
  ],
  providers: [DiscussionsViewModel],
  templateUrl: './discussions.component.html',
  styleUrl: './discussions.component.scss',
})
export class DiscussionsComponent {
  private readonly dialogs = inject(GenericDialogService);
  protected readonly viewModel = inject(DiscussionsViewModel);
  /**
   * Undefined until the view model has emitted for the first time, hence the optional access
   * below.
   */
  protected readonly view = toSignal(this.viewModel.view);
  protected readonly isPhone = inject(DeviceDetectService).isPhone;

  protected readonly id = ({ orgEventId }: DiscussionTile) => orgEventId;
  protected readonly longestTopic = 75;
  protected readonly switchedOffText = switchedOffText;
  protected readonly noDiscussions = {
    heading: $localize`:@@unconference_lib.immediate.empty:No discussions yet`,
    text: $localize`:@@unconference_lib.immediate.empty_text:Start one, and you are called when somebody joins.`,
  };

  constructor() {
    // Passed as a function, as there is no view yet during construction; reading the signal inside
    // it gives the header of the current view.
    showMobileHeader(() => this.view()?.header);
  }

  /**
   * Any event other than FILTER is taken as the wish to start a discussion. The field for the
   * topic comes from the caller, as a template to be placed in the dialog.
   */
  protected handle(event: WallBarEvent, topicField: TemplateRef<unknown>): void {
    if (event.type === 'FILTER') return this.viewModel.handle(event);
    const registration = this.view()?.registration;
    // The same event that the join buttons carry for such a visitor, so starting and joining lead
    // to the same registration.
    if (registration) return this.viewModel.handle(registration);
    // Made anew for each opening of the dialog, so that one attempt to save is not mixed up with
    // an earlier one.
    const discussion = this.viewModel.newDiscussion();
    // The pattern refuses a topic of mere spaces, which Validators.required would let through.
    const topic = new FormControl('', { nonNullable: true, validators: [Validators.required, Validators.pattern(/\S/)] });
    this.dialogs.openTemplate({
      title: $localize`:@@lecture.phone_unconference.create_dialog.headline:Start a discussion`,
      text: $localize`:@@lecture.phone_unconference.create_dialog.text:What is the topic of the discussion you want to start off? You will be called when somebody enters your discussion room.`,
      template: topicField,
      form: new FormGroup({ topic }),
      cancelButton: { label: $localize`:@@cancel:Cancel` },
      submitButton: { label: $localize`:@@confirmation_dialog.ok:OK`, run: () => discussion.save({ title: topic.value }) },
    });
  }
}
