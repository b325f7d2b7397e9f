import { inject, Injectable } from '@angular/core';
import type { ChatBlurbId } from '@core/ids/chat-id';
import { ExternalLinkService } from '@core/links/external-link.service';
import { log } from '@core/log/logger';
import { VideoCallAccess } from '@features/agenda/shared/video-call-access';
import { AgendaLibRouteService } from '@navigation/screens/agenda-lib-route.service';
import { ContentReportLibRouteService } from '@navigation/screens/content-report-lib-route.service';
import { CreateChatLibRouteService } from '@navigation/screens/create-chat-lib-route.service';
import { EditEventBoothLibRouteService } from '@navigation/screens/edit-event-booth-lib-route.service';
import { PairFinderLibRouteService } from '@navigation/screens/pair-finder-lib-route.service';
import { BlurbService } from '@repositories/chat/blurb.service';
import { ChatSendService } from '@repositories/chat/chat-send.service';
import { SignedUrlService } from '@repositories/file/signed-url.service';
import { AvOverlayService } from '@ui-kit/av-overlay/av-overlay.service';
import { ClipboardService } from '@ui-kit/clipboard/clipboard.service';
import { GenericDialogService } from '@ui-kit/dialogs/generic-dialog.service';
import { ErrorNotificationService } from '@ui-kit/error-notification/error-notification.service';
import { FileDownloadService } from '@ui-kit/file-transfer/file-download.service';
import { VideoOverlayPlayerService } from '@ui-kit/video/video-overlay-player.service';
import { firstValueFrom } from 'rxjs';
import type { BlurbAction } from '../chat-view';
import { EmailViewerService } from '../email-viewer/email-viewer.service';
import { ChatGalleryService } from '../files/chat-gallery.service';
import { ChatEmailClickService } from './chat-email-click.service';

/** Carries out what the messages of a chat ask for. A failure is shown to the user. */
@Injectable({ providedIn: 'root' })
export class BlurbCollectionActionService {
  private readonly links = inject(ExternalLinkService);
  private readonly agenda = inject(AgendaLibRouteService);
  private readonly finder = inject(PairFinderLibRouteService);
  private readonly booths = inject(EditEventBoothLibRouteService);
  private readonly calls = inject(VideoCallAccess);
  private readonly blurbs = inject(BlurbService);
  private readonly sending = inject(ChatSendService);
  private readonly emails = inject(ChatEmailClickService);
  private readonly emailViewer = inject(EmailViewerService);
  private readonly sharing = inject(CreateChatLibRouteService);
  private readonly reports = inject(ContentReportLibRouteService);
  private readonly clipboard = inject(ClipboardService);
  private readonly dialogs = inject(GenericDialogService);
  private readonly signedUrls = inject(SignedUrlService);
  private readonly gallery = inject(ChatGalleryService);
  private readonly player = inject(VideoOverlayPlayerService);
  private readonly avOverlay = inject(AvOverlayService);
  private readonly downloads = inject(FileDownloadService);
  private readonly errors = inject(ErrorNotificationService);

  async handle(action: BlurbAction): Promise<void> {
    log.debug('message action', action.type);
    switch (action.type) {
      case 'EMAIL_CLICK':
        return this.emails.emailClick(action.email);
      case 'URL_CLICK':
      case 'LINK_OPEN':
        return this.openLink(action.url);
      case 'IMAGE_CLICK':
        return this.gallery.open(action.chatBlurbId);
      case 'VIDEO_CLICK':
        return this.playVideo(action.chatBlurbId);
      case 'FILE_CLICK':
        return this.downloads.download(action.chatBlurbId);
      case 'OPEN_EMAIL':
        return this.emailViewer.open(action);
      case 'OPEN_EVENT':
        return this.agenda.gotoDetail(action.eventId);
      case 'VOTE':
        return this.agenda.gotoEventTimePoll(action.eventId);
      case 'PROPOSE_TIMES':
        return this.agenda.gotoMobileEdit(action.eventId, 'COUNTER');
      case 'RESCHEDULE':
        return this.finder.gotoPairFinderReschedule(action.orgEventId);
      case 'ANSWER_BOOKING':
        return this.booths.gotoEditEvent(action.orgEventId);
      case 'ENTER_CALL':
        return this.calls.enter(action.chatId, action.eventId);
      case 'COPY':
        return this.clipboard.copyText(action.text);
      case 'SHARE':
        return this.sharing.gotoShare(action.chatBlurbId);
      case 'REPORT':
        return this.reports.gotoReportBlurb(action.chatBlurbId);
      case 'DELETE':
        return this.delete(action.chatBlurbId);
      case 'RETRY_SEND':
        return this.sending.retry(action.progressId);
      case 'REMOVE_SEND':
        return this.sending.remove(action.progressId);
    }
  }

  private async delete(chatBlurbId: ChatBlurbId): Promise<void> {
    const dialog = this.dialogs.open({
      title: $localize`:@@chat_lib.delete_message.title:Delete this message?`,
      text: $localize`:@@chat_lib.delete_message.text:Nobody in this chat will see it any more.`,
      clickOutsideToClose: true,
      cancelButton: { label: $localize`:@@common_lib.dialog_actions.cancel:Cancel` },
      submitButton: {
        label: $localize`:@@chat_lib.message_menu.delete:Delete`,
        kind: 'danger',
        run: () => this.blurbs.remove(chatBlurbId),
      },
    });
    await firstValueFrom(dialog);
  }

  private async openLink(link: string): Promise<void> {
    try {
      await this.links.open(link);
    } catch {
      await this.errors.showErrorPopup($localize`:@@chat_lib.link.refused:This link cannot be opened safely.`);
    }
  }

  private async playVideo(chatBlurbId: ChatBlurbId): Promise<void> {
    try {
      const { url } = await this.signedUrls.fresh(chatBlurbId);
      this.avOverlay.stop();
      await this.player.open({ url, isFile: true });
    } catch (error) {
      await this.errors.showErrorPopup(error as Error);
    }
  }
}
