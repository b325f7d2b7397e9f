/*
 * Edits the links for visitors without an account in a table that acts as one form control. The
 * form hands its list in through writeValue, and every edit in the table builds a new list that
 * goes both to the rows and back to the form. Stored links that the user removes stay in the list
 * with a mark, so that the next save can delete them, but are hidden from the rows. When a save
 * ends, its results are merged into the list as it is at that moment, and the form is told as
 * well.
 */
import {
  afterNextRender,
  ChangeDetectionStrategy,
  Component,
  computed,
  ElementRef,
  forwardRef,
  inject,
  Injector,
  input,
} from '@angular/core';
import { takeUntilDestroyed, toSignal } from '@angular/core/rxjs-interop';
import { NG_VALUE_ACCESSOR } from '@angular/forms';
import { MatButton, MatIconButton } from '@angular/material/button';
import { MatCheckbox } from '@angular/material/checkbox';
import { MatIcon } from '@angular/material/icon';
import { MatSelectModule } from '@angular/material/select';
import { ExternalLinkService } from '@core/links/external-link.service';
import { RegistrationOption } from '@core/session/claims.api';
import { ClipboardService } from '@ui-kit/clipboard/clipboard.service';
import { ValueAccessor } from '@ui-kit/controls/value-accessor';
import { ConfirmationDialogService } from '@ui-kit/dialogs/confirmation-dialog.service';
import { SelectKeysDirective } from '@ui-kit/material/select-keys.directive';
import { BehaviorSubject, map } from 'rxjs';
import { DeleteButtonComponent } from '../card/delete-button.component';
import { ticketChoices } from '../card/event-choices';
import { NoTicketsComponent } from '../card/no-tickets.component';
import type { EventSource } from '../frame/console-page';
import { PageLinkDirective } from '../frame/page-link.directive';
import { loginOptions } from '../general/login-options';
import { AdminTableComponent, TableCellDirective } from '../table/admin-table.component';
import { inMemory } from '../table/table-rows';
import { afterSave, newVisitorLink, type VisitorLink } from './visitor-links';
import { VisitorLinksService } from './visitor-links.service';
import { visitorLinksTable } from './visitor-links.table';

/**
 * The labels are translated when the module is loaded, so the translations have to be in place
 * before that.
 */
const registrationOptions = [
  {
    value: RegistrationOption.NONE,
    label: $localize`:@@org_admin.config_lib.non_registered_access.registration.none:Not possible to register`,
  },
  {
    value: RegistrationOption.MIVORA,
    label: $localize`:@@org_admin.config_lib.non_registered_access.registration.mivora:Mivora registration`,
  },
  {
    value: RegistrationOption.EXTERNAL,
    label: $localize`:@@org_admin.config_lib.non_registered_access.registration.external:Ticketing URL`,
  },
];

/** In the app, or at an address of its own. */
const hasShop = ({ ticketingConfig, ticketSource }: EventSource) => ticketingConfig.isEnabled || !ticketSource.isEmpty();

/** A form control for the links for visitors without an account: a table whose cells can be edited. */
@Component({
  selector: 'kiv-org-admin-anon-access-lib-non-registered-access-list',
  imports: [
    AdminTableComponent,
    DeleteButtonComponent,
    MatButton,
    MatCheckbox,
    MatIcon,
    MatIconButton,
    MatSelectModule,
    NoTicketsComponent,
    PageLinkDirective,
    SelectKeysDirective,
    TableCellDirective,
  ],
  providers: [{ provide: NG_VALUE_ACCESSOR, useExisting: forwardRef(() => NonRegisteredAccessListComponent), multi: true }],
  templateUrl: './non-registered-access-list.component.html',
  styleUrl: './non-registered-access-list.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class NonRegisteredAccessListComponent extends ValueAccessor<readonly VisitorLink[]> {
  readonly event = input.required<EventSource>();

  private readonly confirmation = inject(ConfirmationDialogService);
  private readonly clipboard = inject(ClipboardService);
  private readonly addresses = inject(ExternalLinkService);
  private readonly injector = inject(Injector);
  private readonly element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  /**
   * The full value of the control, including links marked as removed. Whatever is handed to the
   * form must come from here and not from the visible rows, or the deletions would be lost.
   */
  private readonly links = new BehaviorSubject<readonly VisitorLink[]>([]);
  private readonly left = this.links.pipe(map((links) => links.filter(({ isRemoved }) => !isRemoved)));
  /**
   * A BehaviorSubject emits on subscription, so the signal has a list from the start. With
   * requireSync, a source that emits later would throw.
   */
  protected readonly shown = toSignal(this.left, { requireSync: true });

  protected readonly table = visitorLinksTable;
  protected readonly rows = inMemory(this.left, visitorLinksTable);
  protected readonly tickets = computed(() => ticketChoices(this.event()));
  protected readonly registrationOptions = registrationOptions;
  protected readonly loginOptions = loginOptions;

  /**
   * Looks at the visible rows only, so a nameless link that is marked as removed raises no
   * warning. This agrees with the validator of the card.
   */
  protected readonly isNameMissing = computed(() => this.shown().some(({ name }) => !name.trim()));
  /**
   * True if a visible link sends visitors to a ticketing address while the event has neither
   * ticketing of its own nor a ticket source.
   */
  protected readonly isShopMissing = computed(
    () => !hasShop(this.event()) && this.shown().some((it) => it.registrationOption === RegistrationOption.EXTERNAL),
  );

  constructor() {
    super();
    // Reads the list when the results arrive, not when the save began, so edits made in between
    // are part of the merge. takeUntilDestroyed() without an argument needs the injection context
    // of the constructor.
    inject(VisitorLinksService)
      .saved.pipe(takeUntilDestroyed())
      .subscribe((saved) => this.update(afterSave(this.links.value, saved)));
  }

  /**
   * Does not call onChange, because the value comes from the form itself and must not be reported
   * back as an edit by the user.
   */
  writeValue(links: readonly VisitorLink[] | null): void {
    this.links.next(links ?? []);
  }

  /**
   * Undefined for a link that is not stored yet, as its address comes from the stored record.
   */
  protected addressOf({ stored }: VisitorLink): string | undefined {
    return stored && this.addresses.addressOf(stored.url);
  }

  protected copy(address: string): void {
    this.clipboard.copyLink(address);
  }

  /**
   * Always makes a new object for the edited link and leaves the others as they are. The merge
   * after a save relies on this: it recognises a link edited meanwhile by its no longer being the
   * object that was sent. The old error goes with any edit.
   */
  protected change(changed: VisitorLink, fields: Partial<VisitorLink>): void {
    this.update(this.links.value.map((link) => (link.key === changed.key ? { ...link, ...fields, error: undefined } : link)));
  }

  protected add(): void {
    this.update([...this.links.value, newVisitorLink()]);
    // The input of the new row exists only after the next rendering. The injector is passed
    // because a click handler runs outside an injection context.
    const focusName = () => this.element.querySelector<HTMLElement>('tbody tr:last-child input')?.focus();
    afterNextRender(focusName, { injector: this.injector });
  }

  /**
   * A link that was never stored disappears at once, without a question. A stored one is only
   * marked after the user agrees, and is deleted with the next save. The second callback takes the
   * rejection of a cancelled dialog, which changes nothing.
   */
  protected remove(removed: VisitorLink): void {
    if (!removed.stored) return this.update(this.links.value.filter(({ key }) => key !== removed.key));
    this.confirmation
      .open({
        title: $localize`:@@org_admin.visitor_links.remove:Remove ${removed.name}:link:?`,
        text: $localize`:@@org_admin.visitor_links.remove.text:Once you save this, the link no longer works, and all visitors who have come by it are locked out.`,
      })
      .then(
        () => this.change(removed, { isRemoved: true }),
        () => undefined,
      );
  }

  private update(links: readonly VisitorLink[]): void {
    this.links.next(links);
    this.onChange?.(links);
  }
}
