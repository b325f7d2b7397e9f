/*
 * Shows the whole profile of a person and adapts it to phones, where notes and files become tabs.
 * The host sets cardId; the constructor binds it to a view model of this component's own, whose
 * view stream comes back either as a status string or as a person. Most signals of the class
 * derive from that: the buttons, the files, whether there are tabs and which one is open. Loading
 * is left to the view model.
 */
import { NgTemplateOutlet } from '@angular/common';
import { ChangeDetectionStrategy, Component, computed, ElementRef, inject, input, linkedSignal, viewChild } from '@angular/core';
import { outputFromObservable, toObservable, toSignal } from '@angular/core/rxjs-interop';
import { MatButton, MatIconButton } from '@angular/material/button';
import { MatIcon } from '@angular/material/icon';
import { DeviceDetectService } from '@core/config/device-detect.service';
import { OrgProfileId } from '@core/ids/org-ids';
import { percentText } from '@core/locale/number-text';
import { ExternalLinkDirective } from '@core/links/external-link.directive';
import { BlockedNoteComponent } from '@features/chat/shared/blocked/blocked-note.component';
import { VendorSmallCardComponent } from '@features/exhibitors/shared/small-card/vendor-small-card.component';
import { SpeakerRatingComponent } from '@features/programme/shared/rating/speaker-rating.component';
import { SessionsOfComponent } from '@features/programme/shared/sessions-of/sessions-of.component';
import { NetworkLogoComponent } from '@navigation/header/network-logo.component';
import { isOnScreen } from '@ui-kit/av-overlay/is-on-screen';
import { GaugeCircleComponent } from '@ui-kit/charts/gauge-circle.component';
import { FavoriteButtonComponent } from '@ui-kit/controls/favorite-button.component';
import { FavoriteNotesComponent } from '@ui-kit/favorites/favorite-notes.component';
import { KeptNoteComponent } from '@ui-kit/favorites/kept-note.component';
import { PortraitComponent } from '@ui-kit/images/portrait.component';
import { CardTitleComponent } from '@ui-kit/layout/card-title.component';
import { EmptyStateComponent } from '@ui-kit/list-states/empty-state.component';
import { LoadErrorComponent } from '@ui-kit/list-states/load-error.component';
import { ClampedMarkdownComponent } from '@ui-kit/markdown/clamped-markdown.component';
import { TabsModule } from '@ui-kit/material/tabs';
import { MediaGalleryComponent } from '@ui-kit/media/media-gallery.component';
import { PortfolioComponent } from '@ui-kit/media/portfolio.component';
import { TagComponent } from '@ui-kit/tags/tag.component';
import { of, switchMap } from 'rxjs';
import { AudioPlayerComponent } from '../audio/audio-player.component';
import { ContactButtonsComponent } from '../contact/contact-buttons.component';
import { KeywordTagsComponent } from '../matching/keyword-tags.component';
import { RegisterToMeetComponent } from '../register-to-meet.component';
import { ParticipantDetailViewModel } from './participant-detail.view-model';

/**
 * The texts are read when the module loads, so translations given at runtime must be in place
 * before that.
 */
const absenceTexts = {
  MISSING: {
    heading: $localize`:@@participant_lib.detail.missing:This person does not exist`,
    text: $localize`:@@participant_lib.detail.missing_text:They may have left in the meantime.`,
  },
  FORBIDDEN: {
    heading: $localize`:@@participant_lib.detail.forbidden:You do not have access to this profile`,
    text: $localize`:@@participant_lib.detail.forbidden_text:Some profiles are not visible to everybody.`,
  },
};

/**
 * The notes have no value of their own here, although they also bring up the tabs.
 */
type Tab = 'PROFILE' | 'FILES';

/** The profile of a person, with everything that can be done with them. It loads by itself. */
@Component({
  selector: 'kiv-participant-lib-participant-detail',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [
    AudioPlayerComponent,
    BlockedNoteComponent,
    CardTitleComponent,
    ClampedMarkdownComponent,
    ContactButtonsComponent,
    EmptyStateComponent,
    ExternalLinkDirective,
    FavoriteButtonComponent,
    FavoriteNotesComponent,
    GaugeCircleComponent,
    KeptNoteComponent,
    KeywordTagsComponent,
    LoadErrorComponent,
    MatButton,
    MatIcon,
    MatIconButton,
    MediaGalleryComponent,
    NetworkLogoComponent,
    NgTemplateOutlet,
    PortfolioComponent,
    PortraitComponent,
    RegisterToMeetComponent,
    SessionsOfComponent,
    SpeakerRatingComponent,
    TabsModule,
    TagComponent,
    VendorSmallCardComponent,
  ],
  providers: [ParticipantDetailViewModel],
  templateUrl: './participant-detail.component.html',
  styleUrl: './participant-detail.component.scss',
})
export class ParticipantDetailComponent {
  /** A person in an event, or the profile id of a person outside of events. Undefined until it is known. */
  readonly cardId = input.required<OrgProfileId | string | undefined>();
  /** Off where the host's header has the menu to report and block the person. On phones the header also has the star. */
  readonly hasMenu = input(true);

  /**
   * Provided by this component, so two open profiles do not share their parameters.
   */
  protected readonly viewModel = inject(ParticipantDetailViewModel);
  /**
   * Strings are states such as LOADING, objects are people. person and status split this one
   * signal, so exactly one of them is defined at a time.
   */
  private readonly view = toSignal(this.viewModel.view, { initialValue: 'LOADING' });
  protected readonly person = computed(() => {
    const view = this.view();
    return typeof view === 'string' ? undefined : view;
  });
  protected readonly status = computed(() => {
    const view = this.view();
    return typeof view === 'string' ? view : undefined;
  });
  protected readonly canRegister = toSignal(this.viewModel.canRegister);

  /** The user has blocked the person, and expects to see them no more. */
  readonly blocked = outputFromObservable(this.viewModel.blocked);

  protected readonly isPhone = inject(DeviceDetectService).isPhone;
  protected readonly absenceTexts = absenceTexts;
  protected readonly percent = percentText;
  /**
   * Undefined also for a plain profile id, which stands for a person outside of events.
   */
  protected readonly orgProfileId = computed(() => {
    const cardId = this.cardId();
    return cardId instanceof OrgProfileId ? cardId : undefined;
  });
  /**
   * mediaView gives undefined for an empty kind, so a present field means something to show.
   */
  protected readonly hasFiles = computed(() => Object.values(this.person()?.media ?? {}).some(Boolean));
  /** On phones the user's notes are a tab. */
  protected readonly notes = computed(() =>
    this.isPhone ? this.person()?.buttons.find(({ action }) => action.type === 'NOTES') : undefined,
  );
  /**
   * notes picks its button from the same person, so comparing by identity removes just that one.
   * Off phones notes is undefined and every button stays.
   */
  protected readonly buttons = computed(() => this.person()?.buttons.filter((it) => it !== this.notes()) ?? []);
  protected readonly hasTabs = computed(() => this.isPhone && (this.hasFiles() || !!this.notes()));
  /**
   * The user's choice lasts until cardId changes; then the next person starts with PROFILE again.
   */
  protected readonly selectedTab = linkedSignal<unknown, Tab>({ source: this.cardId, computation: () => 'PROFILE' });
  /**
   * Falls back to PROFILE while there are no files, for example when only the notes make the tabs
   * appear. selectedTab itself is left as it is, so a chosen FILES counts again once files are
   * there.
   */
  protected readonly tab = computed(() => (this.hasTabs() && this.hasFiles() ? this.selectedTab() : 'PROFILE'));

  /**
   * Undefined while the template has no such row. areButtonsSeen then counts the buttons as seen,
   * as it does off phones; when the row is replaced, switchMap stops watching the old element.
   */
  private readonly contactButtons = viewChild('contactButtons', { read: ElementRef<HTMLElement> });
  /** On phones they are repeated at the top while the user reads on. */
  protected readonly areButtonsSeen = toSignal(
    toObservable(this.contactButtons).pipe(switchMap((row) => (this.isPhone && row ? isOnScreen(row.nativeElement) : of(true)))),
    { initialValue: true },
  );

  constructor() {
    // Hands over a function, not a value: the required input is not set during construction, and
    // reading it here at once would throw.
    this.viewModel.params.bind(() => ({ cardId: this.cardId() }));
  }
}
