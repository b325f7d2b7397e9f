/*
 * Shows one question at a time and passes what somebody does with it to a view model. The route
 * parameters decide which of two view models drives the page: one for editing a profile, the other
 * for joining. Control runs in a circle: a step raises an event, handle lets it through if its
 * step is still the current one, the view model emits a new view, and the signal made from that
 * view draws the page again. A change of the step's id also scrolls back to the top.
 */
import { afterRenderEffect, ChangeDetectionStrategy, Component, computed, type ElementRef, inject, viewChild } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { MatButton, MatIconButton } from '@angular/material/button';
import { MatIcon } from '@angular/material/icon';
import { BackgroundPictureDirective } from '@ui-kit/layout/background-picture.directive';
import { FailedReadsComponent } from '@ui-kit/list-states/failed-reads.component';
import { StatusBarComponent } from '@ui-kit/phone/status-bar.component';
import type { StepEvent } from '../flow/onboard-step';
import { StepHistory } from '../flow/step-history';
import { SponsorsComponent } from '../sponsors/sponsors.component';
import { OnboardStepCategoryComponent } from '../steps/forms/category.component';
import { OnboardStepCheckboxComponent } from '../steps/forms/checkbox.component';
import { OnboardStepFreeBusyComponent } from '../steps/forms/free-busy.component';
import { OnboardStepHierarchicalComponent } from '../steps/forms/hierarchical.component';
import { OnboardStepLocalOrRemoteComponent } from '../steps/forms/local-or-remote.component';
import { OnboardStepMeetComponent } from '../steps/forms/meet.component';
import { OnboardStepMultiselectComponent } from '../steps/forms/multiselect.component';
import { OnboardStepSingleKeywordComponent } from '../steps/forms/single-keyword.component';
import { OnboardStepTextComponent } from '../steps/forms/text.component';
import { OnboardStepVendorStaffComponent } from '../steps/forms/vendor-staff.component';
import { OnboardStepVisitDaysComponent } from '../steps/forms/visit-days.component';
import { OnboardStepGalleryComponent } from '../steps/media/gallery.component';
import { OnboardStepJoiningComponent } from '../steps/media/joining.component';
import { OnboardStepPortfolioComponent } from '../steps/media/portfolio.component';
import { OnboardStepVideoComponent } from '../steps/media/video.component';
import { OnboardStepCalendarsComponent } from '../steps/outside/calendars.component';
import { OnboardStepPhoneAppComponent } from '../steps/outside/phone-app.component';
import { OnboardStepNameComponent } from '../steps/person/name.component';
import { OnboardStepOtherEditionComponent } from '../steps/person/other-edition.component';
import { OnboardStepPhotoComponent } from '../steps/person/photo.component';
import { OnboardStepSocialComponent } from '../steps/person/social.component';
import { OnboardStepSpeakerComponent } from '../steps/person/speaker.component';
import { OnboardStepSpeakerBioComponent } from '../steps/person/speaker-bio.component';
import { OnboardStepWorkComponent } from '../steps/person/work.component';
import { EditProfileViewModel } from './edit-profile.view-model';
import { JoinViewModel } from './join.view-model';
import type { CurrentStep } from './onboarding-view';
import { QuestionsService } from './questions.service';

/** The questions for participants, one by one, before the event's background. */
@Component({
  selector: 'kiv-onboard-lib-onboard-layout',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [
    BackgroundPictureDirective,
    FailedReadsComponent,
    MatButton,
    MatIcon,
    MatIconButton,
    OnboardStepCalendarsComponent,
    OnboardStepCategoryComponent,
    OnboardStepCheckboxComponent,
    OnboardStepFreeBusyComponent,
    OnboardStepGalleryComponent,
    OnboardStepHierarchicalComponent,
    OnboardStepJoiningComponent,
    OnboardStepLocalOrRemoteComponent,
    OnboardStepMeetComponent,
    OnboardStepMultiselectComponent,
    OnboardStepNameComponent,
    OnboardStepOtherEditionComponent,
    OnboardStepPhoneAppComponent,
    OnboardStepPhotoComponent,
    OnboardStepPortfolioComponent,
    OnboardStepSingleKeywordComponent,
    OnboardStepSocialComponent,
    OnboardStepSpeakerBioComponent,
    OnboardStepSpeakerComponent,
    OnboardStepTextComponent,
    OnboardStepVendorStaffComponent,
    OnboardStepVideoComponent,
    OnboardStepVisitDaysComponent,
    OnboardStepWorkComponent,
    SponsorsComponent,
    StatusBarComponent,
  ],
  providers: [EditProfileViewModel, JoinViewModel, QuestionsService, StepHistory],
  templateUrl: './onboarding-page.component.html',
  styleUrl: './onboarding-page.component.scss',
})
export class OnboardingPageComponent {
  /**
   * Both classes are providers of this component, so their state lives and ends with the page.
   * Angular builds a provider when it is first injected, so the page itself asks for just one of
   * the two. The rest of the class uses what both share, view and handle.
   */
  protected readonly viewModel = inject<EditProfileViewModel | JoinViewModel>(
    inject(QuestionsService).params.only === 'PROFILE' ? EditProfileViewModel : JoinViewModel,
  );
  /**
   * The view model must emit in the moment of subscription, otherwise requireSync throws while the
   * page is being built. In return view() is never undefined before the first answer of the
   * backend; just its current may be.
   */
  protected readonly view = toSignal(this.viewModel.view, { requireSync: true });
  /**
   * A required query throws if it is read before the template has been drawn, so it is read in the
   * render effect and not in the constructor itself.
   */
  private readonly rest = viewChild.required<ElementRef<HTMLElement>>('rest');
  /**
   * Narrows the view to the id. When a refused answer adds an error to the same question, the view
   * is new but the id is equal, so the effect below does not run and the scroll position stays.
   */
  private readonly stepId = computed(() => this.view().current?.step.step.stepId);

  constructor() {
    // Each question starts at its heading.
    afterRenderEffect(() => {
      // Read for the dependency alone: without this line the effect would not run again when the
      // question changes.
      this.stepId();
      const rest = this.rest().nativeElement;
      // Setting scrollTop on an element that does not scroll does nothing, so both are reset
      // without asking which of them scrolls.
      for (const scroller of [rest, rest.parentElement!]) scroller.scrollTop = 0;
    });
  }

  /** Ignores a step that has been answered already: the second click of a double click can come before the next step is drawn. */
  protected handle(event: StepEvent, { step: { step } }: CurrentStep): void {
    // The second argument is the step as it was drawn, view() the state now. If the first click
    // leads from NAME to WORK, the second still carries NAME and is dropped, instead of answering
    // WORK unseen. After a refusal the ids are equal, so one can submit again. Without a current
    // step nothing passes.
    if (step.stepId === this.view().current?.step.step.stepId) this.viewModel.handle(event);
  }
}
