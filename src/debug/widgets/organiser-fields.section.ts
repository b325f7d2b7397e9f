import { ChangeDetectionStrategy, Component } from '@angular/core';
import { FormControl, ReactiveFormsModule } from '@angular/forms';
import { CustomDataCollection } from '@repositories/organization/custom-field/custom-data';
import { CustomFieldCollection } from '@repositories/organization/custom-field/custom-field';
import { CustomDataCollectionComponent } from '@ui-kit/custom-fields/custom-data-collection.component';
import { LimitedTagContainerComponent } from '@ui-kit/tags/limited-tag-container.component';
import { TagWithLineageComponent } from '@ui-kit/tags/tag-with-lineage.component';
import { SampleComponent } from './sample.component';

@Component({
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [CustomDataCollectionComponent, LimitedTagContainerComponent, ReactiveFormsModule, SampleComponent, TagWithLineageComponent],
  template: `
    <mv-sample caption="Tags: the first ones, and as many as fit in one row">
      <div class="tags">
        <kiv-tag-lib-limited-tag-container [tags]="tags" [limit]="4" />
        <kiv-tag-lib-limited-tag-container [tags]="tags" [wrap]="false" />
      </div>
    </mv-sample>
    <mv-sample caption="A tag of a tree, with those above it">
      <div class="tags">
        <kiv-tag-with-lineage title="Cargo bikes" [lineage]="['Vehicles', 'Electric']" />
        <kiv-tag-with-lineage class="narrow" title="Cargo bikes" [lineage]="['Vehicles', 'Electric']" />
      </div>
    </mv-sample>
    <mv-sample caption="The organiser's own fields">
      <kiv-custom-field-lib-custom-data-collection [fieldInit]="init" [formControl]="control" />
    </mv-sample>
  `,
  styles: `
    .tags {
      display: grid;
      gap: var(--mv-3);
      max-width: 440px;
    }

    .narrow {
      width: 140px;
    }
  `,
})
export class OrganiserFieldsSection {
  protected readonly tags = ['Cold chain', 'Cargo bikes', 'Night logistics', 'Kerb space', 'Depots', 'Harbours', 'Food'];

  private readonly fields = CustomFieldCollection.fromJson([
    {
      type: 'BookingStringField',
      customId: 'badge',
      label: 'Name on your badge',
      descriptionHtml: '<p>As others should <b>call</b> you</p>',
      default: '',
      required: true,
      multiline: false,
      maxlen: 20,
    },
    {
      type: 'BookingSelectField',
      customId: 'lunch',
      label: 'Lunch',
      default: 'soup',
      keys: ['soup', 'salad'],
      options: ['Soup of the day', 'Salad with roasted vegetables'],
    },
    { type: 'BookingIntegerField', customId: 'seats', label: 'Seats', default: 1, required: false, range: [1, 4] },
    { type: 'BookingCheckboxField', customId: 'tour', label: 'I join the tour of the harbour', default: true },
  ]);
  protected readonly init = (data: CustomDataCollection) => this.fields.view('booking', data);
  protected readonly control = new FormControl(CustomDataCollection.fromJson([]));
}
