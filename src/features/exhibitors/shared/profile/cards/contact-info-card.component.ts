import { ChangeDetectionStrategy, Component, computed, input, output } from '@angular/core';
import { MatButton, MatIconButton } from '@angular/material/button';
import { MatIcon } from '@angular/material/icon';
import { ExternalLinkDirective } from '@core/links/external-link.directive';
import type { VendorContactInfoView, VendorDisplayEvent } from '../vendor-display-view';
import { CardComponent } from './card.component';

/** The addresses of an exhibitor. */
@Component({
  selector: 'kiv-vendor-display-lib-contact-info-card',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [CardComponent, ExternalLinkDirective, MatButton, MatIcon, MatIconButton],
  templateUrl: './contact-info-card.component.html',
  styleUrl: './contact-info-card.component.scss',
})
export class ContactInfoCardComponent {
  readonly view = input.required<VendorContactInfoView>();
  readonly action = output<VendorDisplayEvent>();

  protected readonly isEmpty = computed(() => {
    const { addressAndZipCode, cityAndCountry, website, email, phone, socialLinks } = this.view();
    return !(addressAndZipCode || cityAndCountry || website || email || phone || socialLinks.length);
  });
}
