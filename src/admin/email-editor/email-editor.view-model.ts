import { inject, Injectable } from '@angular/core';
import { isSame } from '@core/forms/merge';
import { NewRecord } from '@core/forms/new-record';
import type { Locale } from '@core/locale/locale.api';
import { LocaleService } from '@core/locale/locale.service';
import { refusalWords } from '@core/requests/refusal';
import { LoginService } from '@core/session/login.service';
import { type Absence, absenceOf } from '@core/store/absence';
import { type ActionState, inWords, type Outcome, UserAction } from '@core/view-model/user-action';
import { ViewState } from '@core/view-model/view-state';
import { WidgetParams } from '@core/view-model/widget-params';
import { AgencyService } from '@repositories/agency/agency.service';
import { type EmailPreviewJson, EmailTargetGroup } from '@repositories/email-template/email-template.api';
import {
  contentOf,
  type EmailDomain,
  type EmailDraft,
  type EmailTemplateContent,
  type EmailTemplateId,
  EmailTemplateService,
} from '@repositories/email-template/email-template.service';
import { OrganizationService } from '@repositories/organization/organization.service';
import {
  combineLatest,
  combineLatestWith,
  distinctUntilChanged,
  filter,
  first,
  map,
  type Observable,
  of,
  scan,
  shareReplay,
  startWith,
  Subject,
  switchMap,
  throttleTime,
} from 'rxjs';
import { refusedChange } from '../card/refused-change';
import { EmailForm, newContent } from './email-form';

export interface EmailEditorParams {
  /** Who has the template. */
  readonly domain: EmailDomain;
  /** Absent for a new template. */
  readonly id?: EmailTemplateId;
  /** The event from which the user comes. The e-mail has its branding. */
  readonly orgId?: string;
}

/** What the editor needs to start. */
interface Context {
  /** Those of the event or the agency, the main one first. */
  readonly locales: readonly Locale[];
  /** The event whose branding the e-mail has. */
  readonly brandingOrgId: string | null;
  /** The main colour of the event's e-mails; empty for none. */
  readonly color: string;
  /** The name of that event, where the e-mail belongs to an agency. */
  readonly look?: string;
}
type Loaded<T> = { readonly absence: Absence } | (T & { readonly absence?: undefined });

export interface EmailPreviewState {
  /** The newest that the backend has rendered. It stays when a later one fails. */
  readonly rendered?: EmailPreviewJson;
  readonly inProgress: boolean;
  /** Why the last one failed, in words. */
  readonly error?: string;
}

export type EmailEditorView = Loaded<
  Context & {
    /** The language of the preview. */
    readonly locale: Locale;
    readonly preview: EmailPreviewState;
    /** `sentTo` is the address that has got a sample. */
    readonly sample: ActionState & { readonly sentTo?: string };
  }
>;

export type EmailEditorEvent =
  | { readonly type: 'SELECT_LOCALE'; readonly locale: Locale }
  | { readonly type: 'SEND_SAMPLE' }
  | { readonly type: 'RETRY_PREVIEW' }
  | { readonly type: 'RETRY' };

/** The user types faster than e-mails can be rendered. */
const PREVIEW_INTERVAL = 500;

@Injectable()
export class EmailEditorViewModel {
  private readonly templates = inject(EmailTemplateService);
  private readonly organizations = inject(OrganizationService);
  private readonly agencies = inject(AgencyService);
  private readonly login = inject(LoginService);
  private readonly userLocale = inject(LocaleService).locale;
  private readonly sending = new UserAction();

  private readonly template = new NewRecord({
    create: (content: EmailTemplateContent, progressId) => this.templates.create(this.params.value.domain, content, progressId),
    change: (made, changes) => this.templates.update(made.getId(), changes),
  });

  readonly params = new WidgetParams<EmailEditorParams>();
  readonly form = new EmailForm();
  private readonly state = new ViewState<{
    readonly locale?: Locale;
    readonly sentTo?: string;
  }>({});
  private readonly retries = new Subject<void>();
  /** So that the sample values of variables stay the same while the user types. */
  private readonly seed = Math.floor(Math.random() * 1e6);

  private readonly context = this.params.changes.pipe(
    switchMap(({ domain, id, orgId }) =>
      combineLatest([this.ownerOf(domain), id ? this.templates.source(id) : of(undefined), this.brandingOf(orgId)]).pipe(
        map(([owner, template, branding]): Loaded<Context> => {
          if (!owner?.isNormal()) return { absence: absenceOf(owner) };
          if (id && !template?.isNormal()) return { absence: absenceOf(template) };
          const targetGroup = 'orgId' in domain ? EmailTargetGroup.ORG : EmailTargetGroup.AGENCY;
          this.form.show(template ? { ...contentOf(template), template } : newContent(targetGroup), branding.color);
          const look = 'agencyId' in domain ? branding.look : undefined;
          return { locales: owner.locales.length ? owner.locales : [this.userLocale], ...branding, look };
        }),
        // When the template is deleted meanwhile, what was typed stays on the screen.
        scan((shown, next) => (next.absence && !shown.absence ? shown : next)),
      ),
    ),
    shareReplay({ bufferSize: 1, refCount: true }),
  );

  private readonly drafts = combineLatest([this.context, this.state.select('locale'), this.form.edits]).pipe(
    map(([context, locale]): EmailDraft | undefined => {
      if (context.absence) return undefined;
      const { targetGroup, subjectLine, fromDisplayName, sections } = this.form.content;
      return {
        ...{ targetGroup, subjectLine, fromDisplayName, sections },
        orgId: context.brandingOrgId,
        locale: locale ?? this.initialLocale(context),
        fallbackLocale: context.locales[0]!,
        seed: this.seed,
      };
    }),
    filter((draft) => !!draft),
    distinctUntilChanged<EmailDraft>(isSame),
  );

  private readonly preview = this.drafts.pipe(
    throttleTime(PREVIEW_INTERVAL, undefined, { leading: true, trailing: true }),
    combineLatestWith(this.retries.pipe(startWith(undefined))),
    switchMap(([draft]) => this.render(draft)),
    scan((shown, change): EmailPreviewState => ({ ...shown, ...change }), { inProgress: true }),
    startWith<EmailPreviewState>({ inProgress: true }),
  );

  // What is typed is not part of the view, so that the screen is not drawn anew for every letter.
  readonly view: Observable<EmailEditorView> = combineLatest([
    this.context,
    this.state.select('locale'),
    this.state.select('sentTo'),
    this.preview,
    this.sending.state,
  ]).pipe(
    map(([context, locale, sentTo, preview, sample]) =>
      context.absence ? context : { ...context, locale: locale ?? this.initialLocale(context), preview, sample: { ...sample, sentTo } },
    ),
  );

  handle(event: EmailEditorEvent): void {
    switch (event.type) {
      case 'SELECT_LOCALE':
        return this.state.update({ locale: event.locale });
      case 'SEND_SAMPLE':
        return this.sendSample();
      case 'RETRY_PREVIEW':
        return this.retries.next();
      case 'RETRY':
        return this.reload();
    }
  }

  save(): Observable<Outcome> {
    const { id } = this.params.value;
    const save = (changes: Partial<EmailTemplateContent>): Observable<Outcome> => {
      if (!id) return this.template.save(this.form.content);
      return Object.keys(changes).length ? this.templates.update(id, changes) : of(undefined);
    };
    return this.form.save(save).pipe(map((it) => inWords(it, refusedChange)));
  }

  private render(draft: EmailDraft): Observable<Partial<EmailPreviewState>> {
    return this.templates.preview(draft).pipe(
      map((reply) =>
        reply.success ? { rendered: reply, inProgress: false, error: undefined } : { inProgress: false, error: refusalWords(reply) },
      ),
      startWith({ inProgress: true }),
    );
  }

  private sendSample(): void {
    const send = () =>
      this.drafts.pipe(
        first(),
        switchMap((draft) => this.templates.sendSample(draft)),
      );
    this.state.update({ sentTo: undefined });
    this.sending.run(send, { done: () => this.state.update({ sentTo: this.login.email() }) });
  }

  private reload(): void {
    const { domain, id } = this.params.value;
    if ('orgId' in domain) this.organizations.reload([domain.orgId]);
    else this.agencies.reload([domain.agencyId]);
    if (id) this.templates.reload(id);
  }

  private ownerOf(domain: EmailDomain) {
    return 'orgId' in domain ? this.organizations.organizationModel(domain.orgId, true) : this.agencies.agencyModel(domain.agencyId, true);
  }

  /** None for those who come to their agency from an event that they do not organise. */
  private brandingOf(orgId?: string): Observable<Omit<Context, 'locales'>> {
    const none = { brandingOrgId: null, color: '' };
    if (!orgId) return of(none);
    return this.organizations.organizationSource(orgId, true).pipe(
      filter((event) => !!event),
      map((event) =>
        event.isNormal() || event.isSpecialNetwork()
          ? { brandingOrgId: orgId, color: event.branding.primaryColor, look: event.name }
          : none,
      ),
    );
  }

  private initialLocale({ locales }: Context): Locale {
    return locales.includes(this.userLocale) ? this.userLocale : locales[0]!;
  }
}
