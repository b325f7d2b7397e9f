/*
 * Edits which service a call uses, together with its address or connected account. The chosen type
 * decides which connection types are needed, and these filter the connections of the event's
 * organization down to the accounts on offer. The list is loaded per organization and not per
 * type, so another type only filters it again. Changes go through the inherited change, as parts
 * of the value.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { toObservable, toSignal } from '@angular/core/rxjs-interop';
import { FormsModule } from '@angular/forms';
import { MatSelectModule } from '@angular/material/select';
import { isWebAddress } from '@core/links/web-address';
import { StatusArray } from '@core/store/status-array';
import { type ConnectionModel, ConnectionService } from '@repositories/connection/connection.service';
import { connectionTypes } from '@repositories/phone/phone-provider';
import { PhoneType } from '@repositories/phone/phone-type';
import { LoadErrorComponent } from '@ui-kit/list-states/load-error.component';
import { FormFieldModule } from '@ui-kit/material/form-field';
import { switchMap } from 'rxjs';
import { typeLabel } from '../../../connections/connections.table';
import { CompositeControl, provideComposite } from '@ui-kit/controls/composite-control';
import { ValidatorDirective } from '@ui-kit/controls/validator.directive';
import type { LectureFormContext, LectureFormValue } from '../lecture-fields';

type Provider = Pick<LectureFormValue['video'], 'phoneType' | 'phoneUrl' | 'connectionId'>;

/** With which service a call takes place, and where or with which of the event's accounts. */
@Component({
  selector: 'kiv-org-admin-lecture-lib-phone-provider-picker',
  imports: [FormFieldModule, FormsModule, LoadErrorComponent, MatSelectModule, ValidatorDirective],
  providers: provideComposite(() => PhoneProviderPickerComponent),
  templateUrl: './phone-provider-picker.component.html',
  styles: `
    :host {
      display: grid;
      gap: var(--mv-3);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class PhoneProviderPickerComponent extends CompositeControl<Provider> {
  readonly context = input.required<LectureFormContext>();

  protected readonly service = inject(ConnectionService);
  protected readonly isWebAddress = isWebAddress;
  protected readonly PhoneType = PhoneType;
  protected readonly typeLabel = typeLabel;
  /**
   * Types that are not offered need a label too, since a session may still have one, such as
   * APPRTC.
   */
  protected readonly typeLabels: Readonly<Record<PhoneType, string>> = {
    [PhoneType.JITSI]: $localize`:@@org_admin.lecture_form.phone_type.app:In the app`,
    [PhoneType.URL]: $localize`:@@org_admin.lecture_form.phone_type.url:On another page`,
    [PhoneType.ZOOM_MEETING]: $localize`:@@org_admin.lecture_form.phone_type.zoom_meeting:Zoom meeting`,
    [PhoneType.ZOOM_WEBINAR]: $localize`:@@org_admin.lecture_form.phone_type.zoom_webinar:Zoom webinar`,
    [PhoneType.LOGMEIN]: 'LogMeIn',
    [PhoneType.WHEREBY]: 'Whereby',
    [PhoneType.APPRTC]: 'AppRTC',
  };

  /**
   * A computed signal notifies only when its result differs, so a new context with the same orgId
   * does not load the connections again.
   */
  protected readonly orgId = computed(() => this.context().event.orgId);
  private readonly type = computed(() => this.value()?.phoneType);
  /** What is offered, and what the session has. */
  protected readonly types = computed(() => {
    // A type that is no longer offered goes last instead of vanishing: a session with WHEREBY in
    // an event without it gets the five standard types and then WHEREBY. Otherwise its current
    // type would be missing from the options.
    const { isWherebyEnabled } = this.context().event.phones;
    const { JITSI, URL, ZOOM_MEETING, ZOOM_WEBINAR, LOGMEIN, WHEREBY } = PhoneType;
    const offered: readonly PhoneType[] = [JITSI, URL, ZOOM_MEETING, ZOOM_WEBINAR, LOGMEIN, ...(isWherebyEnabled ? [WHEREBY] : [])];
    const own = this.type();
    return !own || offered.includes(own) ? offered : [...offered, own];
  });

  /**
   * Without a type yet, the needs are those of JITSI.
   */
  protected readonly needed = computed((): readonly string[] => connectionTypes(this.type() ?? PhoneType.JITSI));
  /**
   * Must stay below orgId, which is read while the fields are initialised. The id itself is first
   * read in an effect, when the required context is set. With another organization, switchMap
   * drops the list of the one before, so a late answer cannot replace the newer list.
   */
  protected readonly connections = toSignal(toObservable(this.orgId).pipe(switchMap((orgId) => this.service.list(orgId))), {
    initialValue: StatusArray.makeInitial<ConnectionModel>(),
  });
  /**
   * If the type needs no connection, this is empty.
   */
  protected readonly accounts = computed(() => this.connections().array.filter((it) => this.needed().includes(it.connectionType)));

  protected chooseType(phoneType: PhoneType): void {
    // Read before the change, because needed follows the value and would then already belong to
    // the new type.
    const [before] = this.needed();
    const [now] = connectionTypes(phoneType);
    // An account is kept only if the first connection type stays the same; two types that need
    // none compare as undefined and also leave it alone. Otherwise connectionId is cleared, as it
    // would point to an account of another service. The phoneUrl is not touched in either case.
    this.change(before === now ? { phoneType } : { phoneType, connectionId: undefined });
  }
}
