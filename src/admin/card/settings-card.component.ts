/*
 * Connects a card's definition to the screen: it builds a view model from the card, passes saves
 * on to it, and leads the user to the errors when a changed form cannot be saved. The dialog
 * service gets callbacks to the same model, so an offer to save and the card's own button act on
 * one state.
 */
import {
  ChangeDetectionStrategy,
  Component,
  contentChildren,
  DestroyRef,
  ElementRef,
  inject,
  Injector,
  input,
  type OnInit,
  runInInjectionContext,
} from '@angular/core';
import type { OrganizationFields } from '@repositories/organization/organization.api';
import { DialogService } from '@ui-kit/dialogs/dialog.service';
import { leadToErrors } from '@ui-kit/segmented-form/form-errors';
import { TagComponent } from '@ui-kit/tags/tag.component';
import type { EventSource } from '../frame/console-page';
import { AbsenceComponent } from './absence.component';
import { CardFieldDirective } from './card-field.directive';
import { CardFieldsComponent } from './card-fields.component';
import { CardFrameComponent } from './card-frame.component';
import { SaveCancelButtonsComponent } from './save-cancel-buttons.component';
import type { SettingsCard } from './settings-card';
import { SettingsCardViewModel } from './settings-card.view-model';

/** Shows a `settingsCard`, and saves what has changed: `<mv-settings-card [card]="postsCard" />`. */
@Component({
  selector: 'mv-settings-card',
  imports: [AbsenceComponent, CardFieldsComponent, CardFrameComponent, SaveCancelButtonsComponent, TagComponent],
  templateUrl: './settings-card.component.html',
  styleUrl: './settings-card.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class SettingsCardComponent<S = EventSource, C = OrganizationFields> implements OnInit {
  /** Must not change. */
  readonly card = input.required<SettingsCard<S, C>>();

  /**
   * Kept because `ngOnInit` runs outside an injection context, which the view model is given
   * there.
   */
  private readonly injector = inject(Injector);
  private readonly dialogs = inject(DialogService);
  private readonly element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  protected readonly templates = contentChildren(CardFieldDirective);
  /**
   * Set in `ngOnInit`, as a required input has no value yet in the constructor. It is built once,
   * so a later card would have no effect.
   */
  protected model!: SettingsCardViewModel<S, C>;

  ngOnInit(): void {
    this.model = runInInjectionContext(this.injector, () => new SettingsCardViewModel(this.card()));
    const offered = this.dialogs.offerToSave({
      element: this.element,
      canSave: () => this.model.view().canSave,
      save: () => this.model.saveAll(),
      stay: () => (this.model.view().canSave ? this.element.scrollIntoView({ block: 'nearest' }) : this.showErrors()),
    });
    // Withdraws the offer when the component is destroyed.
    this.injector.get(DestroyRef).onDestroy(offered);
  }

  /**
   * An unchanged form does nothing, and a changed one that cannot be saved shows its errors.
   */
  protected submit(): void {
    const { canSave, isChanged } = this.model.view();
    if (canSave) this.model.handle({ type: 'SAVE' });
    else if (isChanged) this.showErrors();
  }

  private showErrors(): void {
    leadToErrors(this.model.form.group, this.element, this.injector);
  }
}
