import { ChangeDetectionStrategy, Component, inject, input } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { ForeignPageDirective } from '@core/links/foreign-page.directive';
import { NewTabLinkComponent } from '@ui-kit/controls/new-tab-link.component';
import { EmptyStateComponent } from '@ui-kit/list-states/empty-state.component';
import { LoadErrorComponent } from '@ui-kit/list-states/load-error.component';
import { ParticipantsOnlyComponent } from '@ui-kit/list-states/participants-only.component';
import { PageFrameViewModel } from './page-frame.view-model';

/** A page of another service, which knows the user by a token in its address. */
@Component({
  selector: 'kiv-page-lib-iframe-page-type',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [EmptyStateComponent, ForeignPageDirective, LoadErrorComponent, NewTabLinkComponent, ParticipantsOnlyComponent],
  providers: [PageFrameViewModel],
  template: `
    @if (view(); as frame) {
      @switch (frame.status) {
        @case ('SHOWN') {
          <mv-new-tab-link [address]="frame.address" />
          <!-- A new frame for each URL: changing the URL of a frame would add to the browser's history. -->
          @for (src of [frame.src]; track src) {
            <iframe mvForeignPage allow="autoplay;encrypted-media;camera;microphone" allowfullscreen [title]="label()" [src]="src"></iframe>
          }
        }
        @case ('CLOSED') {
          <mv-participants-only
            [registration]="frame.registration"
            (register)="viewModel.handle({ type: 'REGISTER', orgAnonConfigId: $event })"
          />
        }
        @case ('FAILED') {
          <mv-load-error (retry)="viewModel.handle({ type: 'RETRY' })">
            <ng-container i18n="@@page_lib.failed">The page could not be loaded.</ng-container>
          </mv-load-error>
        }
        @case ('REFUSED') {
          <mv-empty-state heading="This page cannot be shown here" i18n-heading="@@page_lib.frame.refused" />
        }
        @case ('LOADING') {
          <div class="mv-bone" role="progressbar" aria-label="Loading the page" i18n-aria-label="@@page_lib.loading"></div>
        }
      }
    }
  `,
  styles: `
    :host {
      display: flex;
      flex-direction: column;
    }

    iframe,
    .mv-bone {
      flex: 1;
      border: 0;
      border-radius: 0;
    }

    mv-new-tab-link {
      align-self: flex-end;
      margin-inline: var(--mv-4);
    }

    mv-load-error {
      margin: var(--mv-4);
    }

    mv-empty-state {
      padding-block: var(--mv-8);
    }
  `,
})
export class PageFrameComponent {
  readonly orgId = input.required<string>();
  /** The address, with a placeholder for the token. */
  readonly urlTemplate = input.required<string>();
  /** Names the frame for screen readers. */
  readonly label = input.required<string>();

  protected readonly viewModel = inject(PageFrameViewModel);
  protected readonly view = toSignal(this.viewModel.view);

  constructor() {
    this.viewModel.params.bind(() => ({ orgId: this.orgId(), urlTemplate: this.urlTemplate() }));
  }
}
