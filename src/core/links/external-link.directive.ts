import { computed, Directive, inject, input } from '@angular/core';
import { ExternalLinkService } from './external-link.service';

/** A link out of the app: `<a [kivDeviceLibExternalLink]="exhibitor.website">Website</a>`. Without a safe URL it is plain text. */
@Directive({
  selector: 'a[kivDeviceLibExternalLink]',
  host: { '[attr.href]': 'address()', '(click)': 'open($event)' },
})
export class ExternalLinkDirective {
  readonly link = input.required<string>({ alias: 'kivDeviceLibExternalLink' });

  private readonly links = inject(ExternalLinkService);
  protected readonly address = computed(() => this.links.addressOf(this.link()));

  protected open(event: Event): void {
    event.preventDefault();
    event.stopPropagation();
    const address = this.address();
    if (address) void this.links.open(address);
  }
}
