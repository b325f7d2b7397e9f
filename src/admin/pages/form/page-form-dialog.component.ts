import { ChangeDetectionStrategy, Component, computed, effect, inject, untracked } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { ReactiveFormsModule } from '@angular/forms';
import { MAT_DIALOG_DATA, MatDialogRef } from '@angular/material/dialog';
import { MatSelectModule } from '@angular/material/select';
import { LocaleService } from '@core/locale/locale.service';
import { OptionsMultiSelectComponent } from '@ui-kit/controls/paged-select/options-multi-select.component';
import { FormFieldModule } from '@ui-kit/material/form-field';
import { SlideToggleModule } from '@ui-kit/material/slide-toggle';
import { MediaControlComponent } from '@ui-kit/media-edit/media-control.component';
import { FormSegmentComponent } from '@ui-kit/segmented-form/form-segment.component';
import { SegmentedFormComponent } from '@ui-kit/segmented-form/segmented-form.component';
import { TranslatedTextareaComponent, TranslatedTextInputComponent } from '@ui-kit/translated-text/translated-text-inputs';
import { DeletionService } from '../../card/deletion.service';
import { DeleteButtonComponent } from '../../card/delete-button.component';
import { ContactMultiselectComponent } from '../../card/contact-multiselect.component';
import { FormAbsenceComponent } from '../../card/form-absence.component';
import { pageTypes } from '../pages.table';
import { PageForm } from './page-form';
import { hasDocuments, initialValue, isFrame, newValue } from './page-form-model';
import { type PageFormParams, PageFormViewModel } from './page-form.view-model';

/** The form in which organisers edit an info page. */
@Component({
  selector: 'kiv-org-admin-page-lib-page-form-dialog',
  imports: [
    ContactMultiselectComponent,
    DeleteButtonComponent,
    FormAbsenceComponent,
    FormFieldModule,
    FormSegmentComponent,
    MatSelectModule,
    MediaControlComponent,
    OptionsMultiSelectComponent,
    ReactiveFormsModule,
    SegmentedFormComponent,
    SlideToggleModule,
    TranslatedTextareaComponent,
    TranslatedTextInputComponent,
  ],
  providers: [PageFormViewModel],
  templateUrl: './page-form-dialog.component.html',
  styles: ':host { display: block; }',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class PageFormDialogComponent {
  private readonly viewModel = inject(PageFormViewModel);
  private readonly deletion = inject(DeletionService);
  private readonly dialog = inject<MatDialogRef<unknown, boolean>>(MatDialogRef);
  private readonly userLocale = inject(LocaleService).locale;
  private readonly params = inject<PageFormParams>(MAT_DIALOG_DATA);

  protected readonly view = toSignal(this.viewModel.view, { initialValue: { absence: 'LOADING' } as const });
  protected readonly form = new PageForm(newValue(this.params.orgId, undefined, this.params.tabId));
  private readonly formEvent = toSignal(this.form.group.events);
  private readonly value = computed(() => {
    this.formEvent();
    return this.form.value;
  });
  private readonly event = computed(() => {
    const view = this.view();
    return view.absence ? undefined : view.event;
  });

  protected readonly title = this.params.pageId
    ? $localize`:@@org_admin.page_lib.page_form.edit:Page`
    : $localize`:@@org_admin.page_lib.page_form.new:New page`;
  protected readonly noAddress = $localize`:@@org_admin.page_lib.page_form.no_address:This is not the address of a web page`;
  protected readonly pageTypes = pageTypes;
  protected readonly name = computed(() => this.value().content.title.getTranslation(this.userLocale, this.event()?.primaryLocale));
  protected readonly locales = computed(() => {
    const locales = this.event()?.locales ?? [];
    return locales.length ? locales : [this.userLocale];
  });
  protected readonly tabs = computed(() => (this.event()?.pageMenuSource.menu ?? []).map(({ id, label }) => ({ id, label })));
  protected readonly isFrame = computed(() => isFrame(this.value()));
  /** A missing address has another error. */
  protected readonly frameError = computed(() => {
    this.formEvent();
    return this.form.group.controls.content.controls.iframeUrl.hasError('address') ? this.noAddress : '';
  });
  protected readonly hasDocuments = computed(() => !!this.event() && hasDocuments(this.value(), this.event()!));

  constructor() {
    this.viewModel.params.set(this.params);
    effect(() => {
      const view = this.view();
      if (view.absence) return;
      const { event, page } = view;
      untracked(() => this.form.show(page ? initialValue(page, event) : newValue(event.orgId, event, this.params.tabId)));
    });
  }

  protected readonly save = () => this.viewModel.save(this.form.before, this.form.value);

  protected retry(): void {
    this.viewModel.retry();
  }

  protected async remove(): Promise<void> {
    const isDeleted = await this.deletion.ask({
      title: $localize`:@@org_admin.page_lib.page_form.delete.title:Delete this page?`,
      text: $localize`:@@org_admin.lecture_form.delete.text:This cannot be undone.`,
      run: () => this.viewModel.remove(),
    });
    if (isDeleted) this.dialog.close(true);
  }
}
