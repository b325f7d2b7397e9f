import { NgTemplateOutlet } from '@angular/common';
import { ChangeDetectionStrategy, Component, contentChildren, inject, Injector, input, OnInit, runInInjectionContext } from '@angular/core';
import { ReactiveFormsModule } from '@angular/forms';
import { MatSelectModule } from '@angular/material/select';
import type { OrganizationFields } from '@repositories/organization/organization.api';
import { HelpCardComponent } from '@ui-kit/help/help-card.component';
import { OrgAdminHelpAnchorComponent } from '@ui-kit/help/org-admin-help-anchor.component';
import { OrgAdminHelpBoxComponent } from '@ui-kit/help/org-admin-help-box.component';
import { FormFieldModule } from '@ui-kit/material/form-field';
import { SlideToggleModule } from '@ui-kit/material/slide-toggle';
import { TagComponent } from '@ui-kit/tags/tag.component';
import { TranslatedTextareaComponent, TranslatedTextInputComponent } from '@ui-kit/translated-text/translated-text-inputs';
import type { EventSource } from '../frame/console-page';
import { CardFieldDirective } from './card-field.directive';
import { CardFrameComponent } from './card-frame.component';
import { SaveCancelButtonsComponent } from './save-cancel-buttons.component';
import type { SettingsCard } from './settings-card';
import { SettingsCardViewModel } from './settings-card.view-model';

/** Shows a `settingsCard`, and saves what has changed: `<mv-settings-card [card]="postsCard" />`. */
@Component({
  selector: 'mv-settings-card',
  imports: [
    CardFrameComponent,
    FormFieldModule,
    HelpCardComponent,
    MatSelectModule,
    NgTemplateOutlet,
    OrgAdminHelpAnchorComponent,
    OrgAdminHelpBoxComponent,
    ReactiveFormsModule,
    SaveCancelButtonsComponent,
    SlideToggleModule,
    TagComponent,
    TranslatedTextareaComponent,
    TranslatedTextInputComponent,
  ],
  templateUrl: './settings-card.component.html',
  styleUrl: './settings-card.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class SettingsCardComponent<S = EventSource, C = OrganizationFields> implements OnInit {
  /** Must not change. */
  readonly card = input.required<SettingsCard<S, C>>();

  private readonly injector = inject(Injector);
  private readonly templates = contentChildren(CardFieldDirective);
  protected model!: SettingsCardViewModel<S, C>;

  ngOnInit(): void {
    this.model = runInInjectionContext(this.injector, () => new SettingsCardViewModel(this.card()));
  }

  protected hintOf(name: string): string {
    const { hint = '' } = this.card().fields[name]!;
    return typeof hint === 'string' ? hint : hint(this.model.form.values);
  }

  protected templateOf(name: string) {
    return this.templates().find((it) => it.name() === name)?.template ?? null;
  }
}
