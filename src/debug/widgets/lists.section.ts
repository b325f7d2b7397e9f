import { ChangeDetectionStrategy, Component } from '@angular/core';
import { MatButton } from '@angular/material/button';
import { ArcadeComponent } from '@ui-kit/images/arcade.component';
import { PortraitComponent } from '@ui-kit/images/portrait.component';
import { FactsComponent } from '@ui-kit/layout/facts.component';
import { EmptyStateComponent } from '@ui-kit/list-states/empty-state.component';
import { LoadErrorComponent } from '@ui-kit/list-states/load-error.component';
import { MarkedTextComponent } from '@ui-kit/marked-text/marked-text.component';
import { TagComponent } from '@ui-kit/tags/tag.component';
import { SampleComponent } from './sample.component';

@Component({
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [
    ArcadeComponent,
    EmptyStateComponent,
    FactsComponent,
    LoadErrorComponent,
    MarkedTextComponent,
    MatButton,
    PortraitComponent,
    SampleComponent,
    TagComponent,
  ],
  template: `
    <mv-sample caption="People: small, one of several, large, and still loading">
      <div class="abreast">
        <mv-portrait photo="people/anybody.svg" size="24" />
        <mv-portrait photo="people/anybody.svg" [hasMore]="true" />
        <mv-portrait photo="people/anybody.svg" size="92" />
        <mv-portrait class="mv-bone" />
      </div>
    </mv-sample>
    <mv-sample caption="States of a thing">
      <div class="abreast">
        <mv-tag tone="live">Live</mv-tag>
        <mv-tag tone="tint">Speaker</mv-tag>
        <mv-tag dot="#2f6fb3">Panel</mv-tag>
        <mv-tag tone="success">On sale</mv-tag>
        <mv-tag tone="warning">Not saved yet</mv-tag>
        <mv-tag tone="error">Cancelled</mv-tag>
      </div>
    </mv-sample>
    <mv-sample caption="What has been stated, and cannot be changed here"><mv-facts [facts]="facts" /></mv-sample>
    <mv-sample caption="What a search has found">
      <mv-marked-text text="Cargo bikes after the pilot phase" [words]="['bike', 'pilot']" />
    </mv-sample>
    <mv-sample caption="A missing cover"><mv-arcade [style.height.px]="160" /></mv-sample>
    <mv-sample caption="Nothing there, and what to do about it">
      <mv-empty-state heading="No favourites yet" text="Tap the star on a person, a session or an exhibitor to keep it here.">
        <button matButton="outlined">Browse participants</button>
      </mv-empty-state>
    </mv-sample>
    <mv-sample caption="A load that failed"><mv-load-error>The programme could not be loaded.</mv-load-error></mv-sample>
  `,
})
export class ListsSection {
  protected readonly facts = [
    { label: 'Company', text: 'Halvoro' },
    { label: 'Contact', text: 'ingrid@sample.test', url: 'mailto:ingrid@sample.test' },
  ];
}
