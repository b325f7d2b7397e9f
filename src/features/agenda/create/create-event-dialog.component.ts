import { ChangeDetectionStrategy, Component, ElementRef, inject, viewChild } from '@angular/core';
import { takeUntilDestroyed, toSignal } from '@angular/core/rxjs-interop';
import { MatButton } from '@angular/material/button';
import { MAT_DIALOG_DATA, MatDialogRef } from '@angular/material/dialog';
import { ChatId } from '@core/ids/chat-id';
import type { RouteParams } from '@navigation/states/route-state';
import { EventType } from '@repositories/organization/event-type';
import { DialogComponent } from '@ui-kit/dialogs/dialog.component';
import { DialogService } from '@ui-kit/dialogs/dialog.service';
import { CreateEventComponent } from './create-event.component';
import { CreateEventViewModel } from './create-event.view-model';
import { PollOptionsComponent } from './poll-options.component';

@Component({
  selector: 'kiv-create-event-lib-desktop-view',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [CreateEventComponent, DialogComponent, MatButton, PollOptionsComponent],
  providers: [CreateEventViewModel],
  template: `
    @let showsOptions = view()?.showsOptions;
    <mv-dialog
      [heading]="view()?.title ?? ''"
      [submitLabel]="showsOptions ? '' : sendLabel"
      [canSubmit]="!!view()?.canSend"
      [action]="view()"
      (submitted)="viewModel.handle({ type: 'SEND' })"
    >
      @if (showsOptions) {
        <kiv-create-event-lib-make-suggestions (saved)="viewModel.handle({ type: 'CLOSE_OPTIONS' })" />
      }
      @if (view(); as view) {
        <kiv-create-event-lib-tab [hidden]="showsOptions" [view]="view" (action)="viewModel.handle($event)" />
      }
      @if (showsOptions) {
        <button dialogAction matButton type="button" (click)="closeOptions()" i18n="@@signin_lib.back">Back</button>
      }
      @if (showsOptions) {
        <button dialogAction matButton="filled" type="button" [disabled]="!options()?.canSave()" (click)="options()?.save()">
          <ng-container i18n="@@save">Save</ng-container>
        </button>
      }
    </mv-dialog>
  `,
  styles: `
    [hidden] {
      display: none;
    }
  `,
})
export class CreateEventDialogComponent {
  private readonly dialogs = inject(DialogService);
  protected readonly viewModel = inject(CreateEventViewModel);
  protected readonly view = toSignal(this.viewModel.view);
  protected readonly options = viewChild(PollOptionsComponent);
  private readonly optionsElement = viewChild(PollOptionsComponent, { read: ElementRef<HTMLElement> });
  protected readonly sendLabel = $localize`:@@button.send:Send`;

  constructor() {
    const dialog = inject(MatDialogRef);
    const { chatId = '', eventType } = inject<RouteParams>(MAT_DIALOG_DATA);
    this.viewModel.params.set({ chatId: ChatId.parse(chatId), eventType: EventType.fromJsonOr(eventType, undefined) });
    this.viewModel.ended.pipe(takeUntilDestroyed()).subscribe(() => dialog.close());
  }

  protected async closeOptions(): Promise<void> {
    if (await this.dialogs.mayClose(this.optionsElement()!.nativeElement)) this.viewModel.handle({ type: 'CLOSE_OPTIONS' });
  }
}
