/*
 * Connects the dialog's template with a view model that is provided here, so that each dialog has
 * its own. The parameters from the dialog's opener go into the view model; it gives back the form
 * and a view, which is either an absence, such as loading, or has the event. Saving and retrying
 * are passed on to it, while deletion is confirmed first and then closes the dialog.
 */
import { ChangeDetectionStrategy, Component, computed, inject, viewChildren } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { ReactiveFormsModule } from '@angular/forms';
import { MAT_DIALOG_DATA, MatDialogRef } from '@angular/material/dialog';
import { LocaleService } from '@core/locale/locale.service';
import { PageType } from '@repositories/organization/menu-config';
import { DeletionService } from '@ui-kit/dialogs/deletion.service';
import { MediaControlComponent } from '@ui-kit/media-edit/media-control.component';
import { FormSegmentComponent } from '@ui-kit/segmented-form/form-segment.component';
import { SegmentedFormComponent } from '@ui-kit/segmented-form/segmented-form.component';
import { CardFieldDirective } from '../../card/card-field.directive';
import { CardFieldsComponent } from '../../card/card-fields.component';
import { segmentsOf } from '../../card/card-layout';
import { ContactMultiselectComponent } from '../../card/contact-multiselect.component';
import { DeleteButtonComponent } from '../../card/delete-button.component';
import { FormAbsenceComponent } from '../../card/form-absence.component';
import { refusedChange } from '../../card/refused-change';
import { type PageFormParams, PageFormViewModel } from './page-form.view-model';

/** The form in which organisers edit an info page. */
@Component({
  selector: 'kiv-org-admin-page-lib-page-form-dialog',
  imports: [
    CardFieldDirective,
    CardFieldsComponent,
    ContactMultiselectComponent,
    DeleteButtonComponent,
    FormAbsenceComponent,
    FormSegmentComponent,
    MediaControlComponent,
    ReactiveFormsModule,
    SegmentedFormComponent,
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

  protected readonly form = this.viewModel.form;
  /**
   * Until the view model emits, the template and `name` find this absence and not undefined.
   */
  protected readonly view = toSignal(this.viewModel.view, { initialValue: { absence: 'LOADING' } as const });
  protected readonly segments = segmentsOf(this.form);
  protected readonly templates = viewChildren(CardFieldDirective);
  /**
   * `requireSync` throws unless `edits` emits at once on subscription. In return the signal is
   * never undefined, and the computed values below can read it directly. `form` must be
   * initialised before this line.
   */
  private readonly values = toSignal(this.form.edits, { requireSync: true });

  private readonly captions = [
    $localize`:@@org_admin.page_lib.page_form.images.teaser:Image to be displayed on the page as teaser (1920 × 1080 pixels)`,
    $localize`:@@org_admin.page_lib.page_form.images.logo:Image to be displayed on the page as logo (at most 300 × 300 pixels)`,
    $localize`:@@org_admin.page_lib.page_form.images.other:Image to be displayed on the page (1920 × 1080 pixels)`,
  ];
  /**
   * `slice(2)` leaves only the last caption: on an image page, not even the first picture is
   * called a teaser or logo.
   */
  protected readonly pictureCaptions = computed(() => (this.values().pageType === PageType.IMAGE ? this.captions.slice(2) : this.captions));
  protected readonly title = this.params.pageId
    ? $localize`:@@org_admin.page_lib.page_form.edit:Page`
    : $localize`:@@org_admin.page_lib.page_form.new:New page`;
  /**
   * A translation can be chosen only with the event's locales, so the name is empty while the view
   * is absent. After that it follows the title as it is typed.
   */
  protected readonly name = computed(() => {
    const view = this.view();
    const { title } = this.values();
    return view.absence ? '' : title.forReader(this.userLocale, view.event.locales);
  });

  constructor() {
    // The field initialisers above have already taken `form` and `view` at this point, so the view
    // model must be able to supply both before it has its parameters.
    this.viewModel.params.set(this.params);
  }

  /**
   * An arrow function, so that it can be handed on as a value without losing `this`.
   */
  protected readonly save = () => this.viewModel.save();

  protected retry(): void {
    this.viewModel.retry();
  }

  protected async remove(): Promise<void> {
    const loss = $localize`:@@org_admin.page_lib.page_form.delete.loss:Participants will no longer find it, not even by its link.`;
    const isDeleted = await this.deletion.ask({
      title: $localize`:@@org_admin.page_lib.page_form.delete.title:Delete this page?`,
      text: `${loss} ${$localize`:@@org_admin.lecture_form.delete.text:This cannot be undone.`}`,
      // Passed as a function, so the deletion does not start while the question is being put
      // together.
      run: () => this.viewModel.remove(),
      refused: refusedChange,
    });
    // `true` tells the opener that something was changed, as after saving. If the page was not
    // deleted, the dialog stays open with what was typed.
    if (isDeleted) this.dialog.close(true);
  }
}
