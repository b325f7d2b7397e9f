import { ChangeDetectionStrategy, Component, inject, input } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { MatIcon } from '@angular/material/icon';
import { ImageUrlService } from '@core/config/image-url.service';
import { PortraitComponent } from '@ui-kit/images/portrait.component';
import { StripComponent } from '../strip/strip.component';
import { FavoritesViewModel } from './favorites.view-model';

/** What the user has kept in the event. Takes no space while that is nothing. */
@Component({
  selector: 'kiv-favorite-display-lib-favorite-display-view',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [MatIcon, PortraitComponent, StripComponent],
  providers: [FavoritesViewModel],
  template: `
    @if (view(); as favorites) {
      @if (favorites.length) {
        <kiv-home-lib-strip
          name="favorites"
          heading="Your personal favorites"
          i18n-heading="@@favorite_display_lib.your_personal_favorites"
        >
          @for (item of favorites; track item.key) {
            <button type="button" (click)="viewModel.handle(item.event)">
              @switch (item.picture.type) {
                @case ('DAY') {
                  <span class="day"
                    >{{ item.picture.weekday }} <b>{{ item.picture.dayOfMonth }}</b></span
                  >
                }
                @case ('PERSON') {
                  <mv-portrait [photo]="item.picture.photo" />
                }
                @case ('PRODUCT') {
                  <span class="product">
                    @if (item.picture.photo; as photo) {
                      <img alt="" [src]="images.resized(photo, 300)" />
                    } @else {
                      <mat-icon svgIcon="kiv-product" />
                    }
                  </span>
                }
                @case ('LOGO') {
                  <span class="product" [class.logo]="item.picture.photo">
                    @if (item.picture.photo; as photo) {
                      <img alt="" [src]="photo" />
                    } @else {
                      <mat-icon svgIcon="kiv-exhibitor" />
                    }
                  </span>
                }
              }
              <span class="words">
                <span class="name" [title]="item.name">{{ item.name }}</span>
                <span class="text">{{ item.text }}</span>
              </span>
            </button>
          }
        </kiv-home-lib-strip>
      }
    }
  `,
  styleUrl: './favorites.component.scss',
})
export class FavoritesComponent {
  readonly orgId = input.required<string>();

  protected readonly viewModel = inject(FavoritesViewModel);
  protected readonly view = toSignal(this.viewModel.view);
  protected readonly images = inject(ImageUrlService);

  constructor() {
    this.viewModel.params.bind(() => ({ orgId: this.orgId() }));
  }
}
