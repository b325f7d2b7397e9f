import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { takeUntilDestroyed, toSignal } from '@angular/core/rxjs-interop';
import { ReactiveFormsModule } from '@angular/forms';
import { MatButton } from '@angular/material/button';
import { MatCheckbox } from '@angular/material/checkbox';
import { MAT_DIALOG_DATA, MatDialogRef } from '@angular/material/dialog';
import { LocaleService } from '@core/locale/locale.service';
import { numberText } from '@core/locale/number-text';
import { MimeType } from '@core/values/mime-type';
import { VendorMultiSelectComponent } from '@features/exhibitors/shared/select/vendor-multi-select.component';
import { ProfileMultiSelectComponent } from '@features/participants/shared/select/profile-multi-select.component';
import { ProductMarkSelectComponent } from '@features/tags/shared/product-mark-select.component';
import { TempFileType } from '@repositories/file/temp-file.api';
import { DeletionService } from '@ui-kit/dialogs/deletion.service';
import { DialogComponent } from '@ui-kit/dialogs/dialog.component';
import { FileFormControlComponent } from '@ui-kit/file-upload/form-control.component';
import { HelpTooltipWrapperComponent } from '@ui-kit/help/help-tooltip-wrapper.component';
import { HelpTriggerButtonComponent } from '@ui-kit/help/help-trigger-button.component';
import { OrgAdminHelpBoxComponent } from '@ui-kit/help/org-admin-help-box.component';
import { EmptyStateComponent } from '@ui-kit/list-states/empty-state.component';
import { MediaControlComponent } from '@ui-kit/media-edit/media-control.component';
import { ProductGalleryTexts } from '@ui-kit/media/product-gallery-texts';
import { FormSegmentComponent } from '@ui-kit/segmented-form/form-segment.component';
import { SegmentedFormComponent } from '@ui-kit/segmented-form/segmented-form.component';
import { TranslatedTextareaComponent, TranslatedTextInputComponent } from '@ui-kit/translated-text/translated-text-inputs';
import type { ProductFormMode } from './form-edit-product-lib-route.service';
import { ProductFormViewModel } from './product-form.view-model';

/** Whether the changes were saved, unless the product was deleted. */
export type ProductFormResult = boolean | 'DELETED';

/** The dialog in which organisers and exhibitors edit a product. */
@Component({
  selector: 'kiv-form-edit-product-lib-dialog-view',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [
    DialogComponent,
    EmptyStateComponent,
    FileFormControlComponent,
    FormSegmentComponent,
    HelpTooltipWrapperComponent,
    HelpTriggerButtonComponent,
    MatButton,
    MatCheckbox,
    MediaControlComponent,
    OrgAdminHelpBoxComponent,
    ProductMarkSelectComponent,
    ProfileMultiSelectComponent,
    ReactiveFormsModule,
    SegmentedFormComponent,
    TranslatedTextareaComponent,
    TranslatedTextInputComponent,
    VendorMultiSelectComponent,
  ],
  providers: [ProductFormViewModel],
  templateUrl: './product-form.component.html',
  styleUrl: './product-form.component.scss',
})
export class ProductFormComponent {
  private readonly viewModel = inject(ProductFormViewModel);
  private readonly dialog = inject<MatDialogRef<ProductFormComponent, ProductFormResult>>(MatDialogRef);
  private readonly deletions = inject(DeletionService);
  private readonly mode = inject<ProductFormMode>(MAT_DIALOG_DATA);
  private readonly userLocale = inject(LocaleService).locale;

  protected readonly isNew = this.mode.type !== 'EDIT';
  protected readonly label = this.isNew
    ? $localize`:@@edit_product_lib.title.new:New product`
    : $localize`:@@edit_product_lib.title.edit:Edit product`;
  protected readonly galleryTexts = ProductGalleryTexts;
  protected readonly photoOptions = {
    tempFileType: TempFileType.GENERIC,
    constraints: { mimeType: [MimeType.JPG, MimeType.PNG, MimeType.GIF] },
  };

  protected readonly view = toSignal(this.viewModel.view);
  protected readonly form = this.viewModel.form.group;
  private readonly name = toSignal(this.form.controls.name.valueChanges);
  protected readonly shownName = computed(() => this.name()?.forReader(this.userLocale, this.view()!.locales) ?? '');

  protected readonly save = () => this.viewModel.save();

  constructor() {
    this.viewModel.params.set(this.mode);
    this.viewModel.failed.pipe(takeUntilDestroyed()).subscribe(() => this.dialog.close());
    this.dialog.beforeClosed().subscribe((isDone) => isDone || this.viewModel.handle({ type: 'DISCARD' }));
  }

  protected async remove(): Promise<void> {
    const count = this.viewModel.form.stored.vendors.size;
    const loss = $localize`:@@edit_product_lib.delete.exhibitors:Exhibitors that show it: ${numberText(count)}:count:. It disappears from their pages.`;
    const isRemoved = await this.deletions.ask({
      title: $localize`:@@edit_product_lib.delete.title:This action is irreversible`,
      text: `${$localize`:@@edit_product_lib.delete.text:Do you want to delete this product?`} ${count ? loss : ''}`,
      run: () => this.viewModel.remove(),
    });
    if (isRemoved) this.dialog.close('DELETED');
  }
}
