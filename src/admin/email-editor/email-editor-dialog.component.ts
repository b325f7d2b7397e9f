/*
 * Joins the form of an e-mail template with its rendered preview. Edits go into the form held by
 * the view model and come back as the content signal, while the view brings the last preview, from
 * which errors, variables and target groups are computed. What the user does in the preview
 * arrives in handle, which either passes it to the view model or changes the form's sections.
 * Bringing a section into view takes two steps, since its segment exists only after rendering:
 * show notes the wish, and an effect fulfils it.
 */
import { NgTemplateOutlet } from '@angular/common';
import {
  afterNextRender,
  afterRenderEffect,
  ChangeDetectionStrategy,
  Component,
  computed,
  inject,
  Injector,
  signal,
  untracked,
  viewChild,
  viewChildren,
} from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { ReactiveFormsModule } from '@angular/forms';
import { MatButton } from '@angular/material/button';
import { MAT_DIALOG_DATA } from '@angular/material/dialog';
import { DeviceDetectService } from '@core/config/device-detect.service';
import type { EmailSection, EmailSectionTemplateKind } from '@repositories/email-template/email-section';
import { EmailTargetGroup, EmailVariableContext } from '@repositories/email-template/email-template.api';
import { DeletionService } from '@ui-kit/dialogs/deletion.service';
import { DialogService } from '@ui-kit/dialogs/dialog.service';
import { HelpTriggerButtonComponent } from '@ui-kit/help/help-trigger-button.component';
import { FormSegmentComponent } from '@ui-kit/segmented-form/form-segment.component';
import { SegmentedFormComponent } from '@ui-kit/segmented-form/segmented-form.component';
import { firstValueFrom, map } from 'rxjs';
import { FormAbsenceComponent } from '../card/form-absence.component';
import { BasicSettingsComponent } from './basic-settings.component';
import { type EmailEditorParams, EmailEditorViewModel } from './email-editor.view-model';
import { type EmailPreviewAction, EmailPreviewComponent } from './preview/email-preview.component';
import { sectionName } from './section-name';
import { AddNewSectionDialogComponent } from './sections/add-section-dialog.component';
import { newEmailSection } from './sections/new-email-section';
import { SectionEditorComponent } from './sections/section-editor.component';
import { errorTexts, sectionView, variableOptions } from './sections/section-view';
import { targetGroupOptions } from './target-groups';

/** Where an e-mail template is designed: the form, and beside it what the backend makes of it. */
@Component({
  selector: 'kiv-email-editor-lib-email-editor-dialog',
  imports: [
    BasicSettingsComponent,
    EmailPreviewComponent,
    FormAbsenceComponent,
    FormSegmentComponent,
    HelpTriggerButtonComponent,
    MatButton,
    NgTemplateOutlet,
    ReactiveFormsModule,
    SectionEditorComponent,
    SegmentedFormComponent,
  ],
  providers: [EmailEditorViewModel],
  templateUrl: './email-editor-dialog.component.html',
  styleUrl: './email-editor-dialog.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class EmailEditorDialogComponent {
  /**
   * The component provides this view model itself, so each open editor has its own form and
   * preview, which end with the dialog.
   */
  private readonly viewModel = inject(EmailEditorViewModel);
  private readonly dialogs = inject(DialogService);
  private readonly deletion = inject(DeletionService);
  /**
   * Needed by moveSection, which calls afterNextRender from an event, outside the injection
   * context that a constructor has.
   */
  private readonly injector = inject(Injector);
  protected readonly params = inject<EmailEditorParams>(MAT_DIALOG_DATA);
  /** The preview stands below the form. */
  protected readonly isNarrow = inject(DeviceDetectService).isPhone;
  private readonly segmentedForm = viewChild(SegmentedFormComponent);
  private readonly segments = viewChildren(FormSegmentComponent);

  protected readonly title = this.params.id
    ? $localize`:@@org_admin.email_editor_lib.editor.title_edit:Edit Email:`
    : $localize`:@@agency_admin.email_template_grid_lib.add:New template`;
  /**
   * Until the view model has emitted, the view counts as loading, so readers of this signal need
   * no case for undefined.
   */
  protected readonly view = toSignal(this.viewModel.view, { initialValue: { absence: 'LOADING' } as const });
  protected readonly form = this.viewModel.form;
  /**
   * With requireSync, edits has to emit as soon as it is subscribed to, or toSignal throws. The
   * content is read afresh from the form at each edit.
   */
  private readonly content = toSignal(this.form.edits.pipe(map(() => this.form.content)), { requireSync: true });
  protected readonly name = computed(() => this.content().name);
  /** Phones show the name of a form only as part of its label. */
  protected readonly heading = computed(() => (this.isNarrow ? `${this.title} ${this.name()}` : this.title));
  /** Changes only when a section is added, moved or removed. */
  private readonly sections = computed(() => this.content().sections, { equal: haveSameIds });
  /**
   * Being derived from sections, this keeps its array while the user types, and changes only with
   * the ids or their order.
   */
  protected readonly sectionIds = computed(() => this.sections().map(({ sectionId }) => sectionId));
  protected readonly selected = signal<string | undefined>(undefined);
  /** The section whose fields are to come into view. */
  private readonly wanted = signal<string | undefined>(undefined);

  // For what follows, so that it changes with a new preview only, and not whenever one is asked for.
  private readonly rendered = computed(() => this.loaded()?.preview.rendered);
  private readonly color = computed(() => this.loaded()?.color ?? '');
  private readonly locales = computed(() => this.loaded()?.locales ?? []);

  /**
   * Typing does not recompute this: it follows the ids, the rendered preview, the selection, the
   * languages and the colour. The sections passed on therefore hold the content that they had when
   * one was last added, moved or removed.
   */
  protected readonly sectionViews = computed(() =>
    this.sections().map((section, index) =>
      sectionView(section, this.rendered(), {
        locales: this.locales(),
        color: this.color(),
        isFirst: index === 0,
        isSelected: section.sectionId === this.selected(),
      }),
    ),
  );
  protected readonly errors = computed(() => ({
    subjectLine: errorTexts(this.rendered()?.subjectLine.errors),
    fromDisplayName: errorTexts(this.rendered()?.fromDisplayName.errors),
  }));
  protected readonly variables = computed(() => variableOptions(this.rendered()?.variables, EmailVariableContext.TEXT));
  protected readonly targetGroups = computed(() => {
    // Names that EmailTargetGroup does not know become an empty array, which flatMap drops. Before
    // the first preview the list is empty.
    const available = this.rendered()?.targetGroup.available.flatMap((it) => EmailTargetGroup.getValueOrUndefined(it) ?? []) ?? [];
    // The present group is added so that the form's value has an option even when the preview does
    // not offer it. If it is also available, targetGroupOptions gets it twice.
    return targetGroupOptions([...available, this.content().targetGroup]);
  });

  constructor() {
    // The view has been subscribed to above, but its context is derived from these parameters, so
    // loading depends on this line.
    this.viewModel.params.set(this.params);
    // A new section has no fields yet, and before the first preview none has.
    afterRenderEffect(() => {
      // All three signals are read before the early return, so the effect runs again when the ids
      // or the segments change, and a wish that came too early is still fulfilled.
      const [index, segments] = [this.sectionIds().indexOf(this.wanted() ?? ''), this.segments()];
      // Besides the sections there is the segment of the basic settings, and on a phone one more.
      // With three sections the effect waits for 4 segments, or for 5 on a phone.
      const others = this.isNarrow ? 2 : 1;
      if (index < 0 || segments.length < this.sectionIds().length + others) return;
      untracked(() => {
        // The wish is cleared before going there; otherwise a later change of the segments would
        // make the form jump to this section again.
        this.wanted.set(undefined);
        this.segmentedForm()?.goTo(this.segmentOf(index)!);
      });
    });
  }

  protected readonly sectionName = sectionName;
  protected readonly save = () => this.viewModel.save();

  protected retry(): void {
    this.viewModel.handle({ type: 'RETRY' });
  }

  protected sendSample(): void {
    this.viewModel.handle({ type: 'SEND_SAMPLE' });
  }

  protected handle(action: EmailPreviewAction): void {
    switch (action.type) {
      case 'SELECT_LOCALE':
      case 'RETRY_PREVIEW':
        return this.viewModel.handle(action);
      case 'ADD_SECTION':
        return void this.addSection();
      case 'SELECT_SECTION':
        return this.show(action.sectionId);
      case 'MOVE_SECTION':
        return this.moveSection(action.index, action.to);
      case 'REMOVE_SECTION':
        return void this.removeSection(action.index);
    }
  }

  private moveSection(index: number, to: number): void {
    this.form.move(index, to, this.color());
    // Read after the move, so the id at the new place is that of the moved section: from a, b, c,
    // moving 1 to 2 gives a, c, b, and b is selected.
    this.selected.set(this.sectionIds()[to]);
    // The pressed button keeps the focus, and in a narrow window its place.
    if (!this.isNarrow) afterNextRender(() => this.segmentOf(to)?.element.scrollIntoView(), { injector: this.injector });
  }

  private async removeSection(index: number): Promise<void> {
    const isSure = await this.deletion.ask({
      title: $localize`:@@org_admin.email_editor_lib.remove_section.title:Delete ${sectionName(index)}:section:?`,
      text: $localize`:@@org_admin.email_editor_lib.remove_section.text:Its texts are lost in all languages.`,
    });
    // The colour goes along because removing the first section gives the next one the layout of a
    // first section.
    if (isSure) this.form.remove(index, this.color());
  }

  private async addSection(): Promise<void> {
    // It lies over the preview, and leaves the form in view.
    const dialog = this.dialogs.open<AddNewSectionDialogComponent, EmailSectionTemplateKind>(AddNewSectionDialogComponent, {
      position: { right: '6vw', bottom: '6vw' },
      maxHeight: 'min(80dvh, 768px, 100dvh - 6vw - 32px)',
      backdropClass: 'cdk-overlay-transparent-backdrop',
      panelClass: 'mv-console',
    });
    const kind = await firstValueFrom(dialog.afterClosed());
    // A dialog closed without a choice gives no kind, and the form stays as it was.
    if (!kind) return;
    const [locale] = this.locales();
    // In an empty form the new section is the first and gets that layout at once. Its language is
    // the first of the list, which is the main one.
    const section = newEmailSection(kind, { color: this.color(), isFirst: !this.sections().length, locale: locale! });
    this.form.add(section);
    this.show(section.sectionId);
  }

  /** Selects a section, and brings its fields into view. */
  private show(sectionId: string): void {
    this.selected.set(sectionId);
    this.wanted.set(sectionId);
  }

  private segmentOf(section: number): FormSegmentComponent | undefined {
    return this.segments()[1 + section]; // the first one has the basic settings
  }

  /**
   * Narrows the view to its loaded case. While something is absent it gives undefined, and the
   * signals that read it fall back to an empty colour or list.
   */
  private loaded() {
    const view = this.view();
    return view.absence ? undefined : view;
  }
}

/**
 * Compares ids by position, so [a, b] and [b, a] differ, while a changed text in a section with
 * the same id does not count.
 */
function haveSameIds(a: readonly EmailSection[], b: readonly EmailSection[]): boolean {
  return a.length === b.length && a.every(({ sectionId }, index) => sectionId === b[index]?.sectionId);
}
