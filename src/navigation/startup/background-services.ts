// Loaded together, when the first screen is complete.
export { ChannelMessageSubscriptionService } from '@core/push/channel-message-subscription.service';
export { OrgNewsService } from '@repositories/org-news/org-news.service';
export { InboxUnreadCountService } from '@repositories/unread/inbox-unread-count.service';
