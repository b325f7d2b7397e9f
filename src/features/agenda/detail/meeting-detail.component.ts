import { NgTemplateOutlet } from '@angular/common';
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { MatButton } from '@angular/material/button';
import { MatIcon } from '@angular/material/icon';
import { ScreenVisits } from '@navigation/history/screen-visits.service';
import { showMobileHeader } from '@navigation/mobile/show-mobile-header';
import { CenterContainerComponent } from '@ui-kit/layout/center-container.component';
import { ContentContainerComponent } from '@ui-kit/layout/content-container.component';
import { ScrollRestoreDirective } from '@ui-kit/layout/scroll-restore.directive';
import { EmptyStateComponent } from '@ui-kit/list-states/empty-state.component';
import { LoadErrorComponent } from '@ui-kit/list-states/load-error.component';
import { MeetingDetailViewModel } from './meeting-detail.view-model';
import { MeetingComponent } from './meeting.component';

const absenceTexts = {
  MISSING: {
    heading: $localize`:@@agenda_lib.detail.missing.title:This meeting does not exist`,
    text: $localize`:@@agenda_lib.detail.missing.text:Its organiser may have deleted it.`,
  },
  FORBIDDEN: {
    heading: $localize`:@@agenda_lib.detail.forbidden.title:You do not have access to this meeting`,
    text: $localize`:@@agenda_lib.detail.forbidden.text:Only those who are invited can see it.`,
  },
};

/** The page of a meeting. */
@Component({
  selector: 'kiv-agenda-lib-event-detail-view',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [
    CenterContainerComponent,
    ContentContainerComponent,
    EmptyStateComponent,
    LoadErrorComponent,
    MatButton,
    MatIcon,
    MeetingComponent,
    NgTemplateOutlet,
    ScrollRestoreDirective,
  ],
  providers: [MeetingDetailViewModel],
  template: `
    @if (isPhone) {
      <div class="phone" [kivScrollRestore]="place"><ng-container [ngTemplateOutlet]="content" /></div>
    } @else {
      <layout-lib-content-container [kivScrollRestore]="place">
        <layout-lib-center-container>
          <button matButton type="button" class="back" (click)="viewModel.handle({ type: 'GO_BACK' })">
            <mat-icon svgIcon="kiv-arrow-west" /><ng-container i18n="@@signin_lib.back">Back</ng-container>
          </button>
          <ng-container [ngTemplateOutlet]="content" />
        </layout-lib-center-container>
      </layout-lib-content-container>
    }

    <ng-template #content>
      @let meeting = view().meeting;
      @let shown = typeof meeting === 'string' ? undefined : meeting;
      @if (!shown && !isPhone) {
        <h1 class="cdk-visually-hidden" i18n="@@agenda_lib.detail.mobile.header.title.text">Meeting invitation</h1>
      }
      @switch (meeting) {
        @case ('FAILED') {
          <div class="sheet">
            <mv-load-error (retry)="viewModel.handle({ type: 'RETRY' })">
              <ng-container i18n="@@chat_lib.event.failed">This meeting could not be loaded.</ng-container>
            </mv-load-error>
          </div>
        }
        @case ('MISSING') {
          <div class="sheet"><mv-empty-state [heading]="absenceTexts.MISSING.heading" [text]="absenceTexts.MISSING.text" /></div>
        }
        @case ('FORBIDDEN') {
          <div class="sheet"><mv-empty-state [heading]="absenceTexts.FORBIDDEN.heading" [text]="absenceTexts.FORBIDDEN.text" /></div>
        }
        @default {
          <kiv-agenda-lib-event-detail [view]="shown" [page]="view()" [isPhone]="isPhone" (action)="viewModel.handle($event)" />
        }
      }
    </ng-template>
  `,
  styles: `
    :host {
      display: block;
      height: 100%;
    }

    .phone {
      height: 100%;
      overflow: hidden auto;
      background: var(--mv-sheet);
    }

    layout-lib-center-container {
      display: flex;
      flex: 1;
      flex-direction: column;
      padding-block: 20px;
    }

    .back {
      align-self: start;
      margin-bottom: var(--mv-2);
    }

    kiv-agenda-lib-event-detail,
    .sheet {
      flex: 1;
    }

    .sheet {
      border-radius: var(--mv-r-l);
      background: var(--mv-sheet);
    }

    mv-load-error {
      margin: var(--mv-4);
    }

    mv-empty-state {
      padding-block: var(--mv-8);
    }
  `,
})
export class MeetingDetailComponent {
  protected readonly viewModel = inject(MeetingDetailViewModel);
  protected readonly view = toSignal(this.viewModel.view, { requireSync: true });
  protected readonly isPhone = this.viewModel.isPhone;
  protected readonly absenceTexts = absenceTexts;
  protected readonly place = inject(ScreenVisits).start();

  constructor() {
    showMobileHeader(() => this.view().header);
  }
}
