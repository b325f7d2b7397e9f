import { type ConnectedPosition, STANDARD_DROPDOWN_BELOW_POSITIONS } from '@angular/cdk/overlay';
import { CdkTextareaAutosize } from '@angular/cdk/text-field';
import { NgTemplateOutlet } from '@angular/common';
import {
  afterNextRender,
  ChangeDetectionStrategy,
  Component,
  computed,
  DestroyRef,
  effect,
  ElementRef,
  inject,
  input,
  linkedSignal,
  output,
  signal,
  viewChild,
} from '@angular/core';
import { takeUntilDestroyed, toObservable, toSignal } from '@angular/core/rxjs-interop';
import { MatIconButton } from '@angular/material/button';
import { MatIcon } from '@angular/material/icon';
import { MatTooltip } from '@angular/material/tooltip';
import { DeviceDetectService } from '@core/config/device-detect.service';
import { type ChatId, ChatType } from '@core/ids/chat-id';
import { LoginService } from '@core/session/login.service';
import { ActionMenuService } from '@ui-kit/action-sheet/action-menu.service';
import type { ActionSheetAction } from '@ui-kit/action-sheet/action-sheet.component';
import { ConnectOverlayDirective } from '@ui-kit/connect-overlay/connect-overlay.directive';
import { FilePickerComponent } from '@ui-kit/file-upload/file-picker.component';
import { contentSize } from '@ui-kit/layout/content-size';
import { continueList, insertText, Markdown } from '@ui-kit/markdown/markdown-commands';
import { MarkdownToolbarComponent } from '@ui-kit/markdown/markdown-toolbar.component';
import { selectionOf, writeSelection } from '@ui-kit/markdown/textarea-edit';
import { passiveTooltips } from '@ui-kit/material/passive-tooltips';
import { distinctUntilChanged, map, type Observable, of, switchMap } from 'rxjs';
import { chatCallLabel } from '../actions/chat-call-status';
import { ChatCallService } from '../actions/chat-call.service';
import { SessionChatService } from '../conversation/session-chat.service';
import { ChatNameService } from '../names/chat-name.service';
import { ChatDraftsService } from './chat-drafts.service';
import type { ChatInputEvent, ChatInputVariant } from './chat-input-event';
import { EmojiPickerComponent } from './emoji-picker.component';

/** The height of the input without its text, in pixels. */
const EDGES = 52;
/** The appointments of these chats have few enough participants to be planned from the chat. */
const chatTypesWithAppointments: readonly ChatType[] = [ChatType.PAIR, ChatType.PROFILE, ChatType.GROUP];

const fewFormats = [Markdown.BOLD, Markdown.ITALIC, Markdown.UNDERLINE];
const allFormats = [...fewFormats, Markdown.STRIKETHROUGH, Markdown.LIST_UNORDERED, Markdown.LIST_ORDERED, Markdown.BLOCKQUOTE_SINGLE];

const above: ConnectedPosition[] = [
  { originX: 'end', originY: 'top', overlayX: 'end', overlayY: 'bottom' },
  ...STANDARD_DROPDOWN_BELOW_POSITIONS,
];

/** Where the user writes into a chat. */
@Component({
  selector: 'kiv-chat-lib-input',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [
    CdkTextareaAutosize,
    ConnectOverlayDirective,
    EmojiPickerComponent,
    FilePickerComponent,
    MarkdownToolbarComponent,
    MatIcon,
    MatIconButton,
    MatTooltip,
    NgTemplateOutlet,
  ],
  providers: [passiveTooltips],
  templateUrl: './chat-input.component.html',
  styleUrl: './chat-input.component.scss',
  host: { '[class]': 'variant()' },
})
export class ChatInputComponent {
  readonly chatId = input.required<ChatId>();
  readonly variant = input.required<ChatInputVariant>();
  readonly isUploadEnabled = input(false);
  readonly action = output<ChatInputEvent>();

  private readonly menus = inject(ActionMenuService);
  private readonly names = inject(ChatNameService);
  private readonly sessionChats = inject(SessionChatService);
  private readonly login = inject(LoginService);
  private readonly drafts = inject(ChatDraftsService);
  private readonly calls = inject(ChatCallService);
  private readonly textarea = viewChild.required<ElementRef<HTMLTextAreaElement>>('textarea');
  private readonly autosize = viewChild.required(CdkTextareaAutosize);
  private readonly files = viewChild.required<FilePickerComponent>('files');
  private readonly media = viewChild<FilePickerComponent>('media');
  private readonly camera = viewChild<FilePickerComponent>('camera');
  /** How many rows of text the parent has space for. */
  private readonly space = signal(5);

  private readonly device = inject(DeviceDetectService);
  protected readonly isPhone = this.device.isPhone;
  protected readonly labels = {
    plus: $localize`:@@chat_lib.input.add:Add to the chat`,
    files: $localize`:@@chat_lib.input.files:Files`,
    expand: $localize`:@@chat_lib.input.expand:Larger text field`,
    format: $localize`:@@markdown_lib.toolbar.label:Formatting`,
    emoji: $localize`:@@emoji.emoji:Emoji`,
    send: $localize`:@@chat_lib.input.send:Send`,
  };
  protected readonly above = above;
  /** Stays when another chat replaces this one. */
  protected readonly text = linkedSignal<ChatId, string>({
    source: this.chatId,
    computation: (chatId, previous) => previous?.value || this.drafts.get(chatId),
  });
  protected readonly isFormatting = signal(false);
  protected readonly isExpanded = signal(false);

  protected readonly formats = computed(() => (this.variant() === 'WIDE' ? allFormats : fewFormats));
  private readonly call = toSignal(toObservable(this.chatId).pipe(switchMap((chatId) => this.calls.status(chatId))));
  protected readonly menu = computed(() => this.menuActions());
  /** Needs no menu. */
  protected readonly onlyAction = computed(() => (this.menu().length === 1 ? this.menu()[0] : undefined));
  protected readonly rows = computed(() => {
    const half = Math.floor(this.space() / 2);
    if (this.variant() === 'MOBILE') return { min: 1, max: this.space() };
    return this.isExpanded() ? { min: half, max: half } : { min: 1, max: this.variant() === 'WIDE' ? 5 : 6 };
  });
  protected readonly placeholder = toSignal(toObservable(this.chatId).pipe(switchMap((chatId) => this.placeholderOf(chatId))));

  constructor() {
    effect(() => this.drafts.set(this.chatId(), this.text()));
    const host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    const destroyRef = inject(DestroyRef);
    afterNextRender(() => {
      const { parentElement } = host;
      if (!parentElement) return;
      contentSize(parentElement)
        .pipe(takeUntilDestroyed(destroyRef))
        .subscribe(() => this.space.set(this.rowsIn(parentElement)));
      // The first letter brings the button to send, which takes room from the text.
      const textarea = this.textarea().nativeElement;
      contentSize(textarea)
        .pipe(
          map(() => textarea.clientWidth),
          distinctUntilChanged(),
          takeUntilDestroyed(destroyRef),
        )
        .subscribe(() => this.autosize().resizeToFitContent(true));
    });
  }

  focus(): void {
    this.textarea().nativeElement.focus();
  }

  protected press(event: KeyboardEvent): void {
    // Safari ends a composition before its Enter, which then has this code.
    if (event.key !== 'Enter' || event.isComposing || event.keyCode === 229) return;
    event.stopPropagation(); // for the toolbar, Enter is always a new line
    if (this.variant() !== 'MOBILE' && !event.shiftKey) {
      event.preventDefault();
      return this.send();
    }
    const inList = continueList(selectionOf(this.textarea().nativeElement));
    if (!inList) return;
    event.preventDefault();
    writeSelection(this.textarea().nativeElement, inList);
  }

  protected send(): void {
    const text = this.text();
    if (text.trim()) {
      this.action.emit({ type: 'TEXT', chatId: this.chatId(), text });
      this.text.set('');
      this.textarea().nativeElement.value = ''; // the binding does not notice a text that is sent before the page was drawn with it
      this.isExpanded.set(false);
    }
    this.focus();
  }

  protected insert(emoji: string): void {
    const textarea = this.textarea().nativeElement;
    writeSelection(textarea, insertText(selectionOf(textarea), emoji));
  }

  /** Checks the files, and lets the user look through them. */
  addFiles(files: readonly File[]): void {
    void this.files().handle(files);
  }

  protected paste(event: ClipboardEvent): void {
    const { files, types = [] } = event.clipboardData ?? {};
    // Office programs add a picture of the text.
    if (!files?.length || !this.isUploadEnabled() || (types.includes('text/html') && types.includes('text/plain'))) return;
    event.preventDefault();
    this.addFiles([...files]);
  }

  protected choose(files: readonly File[]): void {
    const sent = () => {
      this.text.set('');
      if (!this.device.hasScreenKeyboard) this.focus(); // its keyboard would hide them
    };
    this.action.emit({ type: 'FILE', chatId: this.chatId(), files, message: this.text(), sent });
  }

  protected openMenu({ currentTarget }: Event): void {
    const only = this.onlyAction();
    if (only) return only.event();
    this.menus.open(currentTarget as HTMLElement, this.labels.plus, this.menu()).subscribe((act) => act());
  }

  private menuActions(): readonly ActionSheetAction<() => void>[] {
    const plan = (type: 'MEET_SCHEDULE' | 'CALL_SCHEDULE' | 'CALL_NOW') => () => this.action.emit({ type, chatId: this.chatId() });
    const call = this.call();
    const uploads = [{ label: this.labels.files, icon: 'kiv-attach', event: () => this.files().open() }];
    const phoneUploads = [
      { label: $localize`:@@chat_lib.input.camera:Camera`, icon: 'kiv-camera', event: () => this.camera()?.open() },
      { label: $localize`:@@chat_lib.input.media:Photos and videos`, icon: 'kiv-picture', event: () => this.media()?.open() },
    ];
    const appointments = [
      { label: $localize`:@@chat_lib.input.plan_meeting:Plan a meeting`, icon: 'kiv-event_meeting', event: plan('MEET_SCHEDULE') },
      { label: $localize`:@@chat_lib.input.plan_call:Plan a video call`, icon: 'kiv-event_videocall', event: plan('CALL_SCHEDULE') },
    ];
    return [
      ...(this.isUploadEnabled() ? [...(this.isPhone ? phoneUploads : []), ...uploads] : []),
      ...(chatTypesWithAppointments.includes(this.chatId().chatType) ? appointments : []),
      ...(call && call !== 'BUSY' ? [{ label: chatCallLabel(call), icon: 'kiv-call', event: plan('CALL_NOW') }] : []),
    ];
  }

  private rowsIn(parent: Element): number {
    const lineHeight = parseFloat(getComputedStyle(this.textarea().nativeElement).lineHeight) || 18;
    return Math.max(Math.floor((parent.clientHeight - EDGES) / lineHeight), 1);
  }

  private placeholderOf(chatId: ChatId): Observable<string> {
    const write = $localize`:@@chat_lib.input.write:Write a message`;
    if (chatId.chatType === ChatType.LECTURE) return this.sessionChats.texts(chatId).pipe(map((texts) => texts?.placeholder ?? write));
    if (chatId.chatType === ChatType.POST) return of($localize`:@@chat_lib.input.comment:Write a comment`);
    const isToPerson = chatId.chatType === ChatType.PROFILE || (chatId.chatType === ChatType.PAIR && !this.isOwn(chatId));
    return (isToPerson ? this.names.name(chatId) : of('')).pipe(
      map((name) => (name ? $localize`:@@chat_lib.input.write_to:Write to ${name}:name:` : write)),
    );
  }

  /** The user's notes. */
  private isOwn(chatId: ChatId): boolean {
    const accountId = this.login.accountId() ?? '';
    return chatId.remoteId(accountId) === accountId;
  }
}
