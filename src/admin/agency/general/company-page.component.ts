/*
 * The page puts two settings cards below each other and replaces the control of one field in each:
 * the picture gets a file upload, the administrators get a field for choosing organisers. The card
 * definitions supply the labels, and each template receives its form control from the card. The
 * page itself neither loads nor saves anything.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { ReactiveFormsModule } from '@angular/forms';
import { MimeType } from '@core/values/mime-type';
import { TempFileType } from '@repositories/file/temp-file.api';
import { FileFormControlComponent, type UploadOptions } from '@ui-kit/file-upload/form-control.component';
import { CardFieldDirective } from '../../card/card-field.directive';
import { SettingsCardComponent } from '../../card/settings-card.component';
import { OrganisersFieldComponent } from '../../general/organisers-field.component';
import { administratorsCard, companyCard } from './agency.cards';

/** What an agency is called, how it looks, and who administers it. */
@Component({
  selector: 'kiv-agency-lib-agency-company-view',
  imports: [CardFieldDirective, FileFormControlComponent, OrganisersFieldComponent, ReactiveFormsModule, SettingsCardComponent],
  template: `
    <mv-settings-card [card]="cards.companyCard">
      <ng-template mvCardField="photo" let-control>
        <kiv-file-upload-lib-form-control [label]="cards.companyCard.fields['photo']!.label" [options]="pictures" [formControl]="control" />
        <p i18n="@@agency_lib.config.company.picture_use">It represents your agency in the list of networks.</p>
        <p i18n="@@agency_lib.config.company.picture_format">A square picture looks best: JPG, PNG, GIF or SVG.</p>
      </ng-template>
    </mv-settings-card>

    <mv-settings-card [card]="cards.administratorsCard">
      <ng-template mvCardField="admins" let-control>
        <mv-organisers-field [control]="control" [label]="cards.administratorsCard.fields['admins']!.label" />
      </ng-template>
    </mv-settings-card>
  `,
  styleUrl: '../../general/cards-page.scss',
  styles: `
    kiv-file-upload-lib-form-control {
      --mv-upload-tile: var(--mv-paper);
    }

    p {
      color: var(--mv-muted);
      font: var(--mv-caption);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class CompanyPageComponent {
  /**
   * The template looks up fields['photo'] and fields['admins'] with a non-null assertion and names
   * the same keys in mvCardField. A key renamed in a card has to be renamed in both places, or
   * reading its label fails at runtime.
   */
  protected readonly cards = { companyCard, administratorsCard };
  /**
   * The accepted types are also spelled out in the hint below the upload, so a change here needs a
   * change of that text and its translations.
   */
  protected readonly pictures: UploadOptions = {
    tempFileType: TempFileType.GENERIC,
    constraints: { mimeType: [MimeType.JPG, MimeType.PNG, MimeType.GIF, MimeType.SVG] },
  };
}
