import add from '@material-symbols/svg-400/rounded/add.svg';
import add_circle_fill from '@material-symbols/svg-400/rounded/add_circle-fill.svg';
import arrow_back from '@material-symbols/svg-400/rounded/arrow_back.svg' with { loader: 'text' };
import arrow_forward from '@material-symbols/svg-400/rounded/arrow_forward.svg';
import arrow_upward from '@material-symbols/svg-400/rounded/arrow_upward.svg';
import article_fill from '@material-symbols/svg-400/rounded/article-fill.svg';
import article from '@material-symbols/svg-400/rounded/article.svg';
import attach_file from '@material-symbols/svg-400/rounded/attach_file.svg';
import badge from '@material-symbols/svg-400/rounded/badge.svg';
import ballot from '@material-symbols/svg-400/rounded/ballot.svg';
import block from '@material-symbols/svg-400/rounded/block.svg';
import brush from '@material-symbols/svg-400/rounded/brush.svg';
import bug_report from '@material-symbols/svg-400/rounded/bug_report.svg';
import calendar_month_fill from '@material-symbols/svg-400/rounded/calendar_month-fill.svg';
import calendar_month from '@material-symbols/svg-400/rounded/calendar_month.svg';
import call from '@material-symbols/svg-400/rounded/call.svg';
import cameraswitch from '@material-symbols/svg-400/rounded/cameraswitch.svg';
import chat_bubble_fill from '@material-symbols/svg-400/rounded/chat_bubble-fill.svg';
import chat_bubble from '@material-symbols/svg-400/rounded/chat_bubble.svg';
import check from '@material-symbols/svg-400/rounded/check.svg' with { loader: 'text' };
import check_circle from '@material-symbols/svg-400/rounded/check_circle.svg';
import close from '@material-symbols/svg-400/rounded/close.svg';
import collapse_content from '@material-symbols/svg-400/rounded/collapse_content.svg';
import computer from '@material-symbols/svg-400/rounded/computer.svg';
import confirmation_number from '@material-symbols/svg-400/rounded/confirmation_number.svg';
import contacts_fill from '@material-symbols/svg-400/rounded/contacts-fill.svg';
import contacts from '@material-symbols/svg-400/rounded/contacts.svg';
import content_copy from '@material-symbols/svg-400/rounded/content_copy.svg';
import corporate_fare from '@material-symbols/svg-400/rounded/corporate_fare.svg';
import data_object from '@material-symbols/svg-400/rounded/data_object.svg';
import delete_icon from '@material-symbols/svg-400/rounded/delete.svg';
import directions_fill from '@material-symbols/svg-400/rounded/directions-fill.svg';
import directions from '@material-symbols/svg-400/rounded/directions.svg';
import display_settings from '@material-symbols/svg-400/rounded/display_settings.svg';
import diversity_3 from '@material-symbols/svg-400/rounded/diversity_3.svg';
import do_not_disturb_on_fill from '@material-symbols/svg-400/rounded/do_not_disturb_on-fill.svg';
import done_all from '@material-symbols/svg-400/rounded/done_all.svg';
import download from '@material-symbols/svg-400/rounded/download.svg';
import drag_indicator from '@material-symbols/svg-400/rounded/drag_indicator.svg';
import edit from '@material-symbols/svg-400/rounded/edit.svg';
import edit_note from '@material-symbols/svg-400/rounded/edit_note.svg';
import edit_square from '@material-symbols/svg-400/rounded/edit_square.svg';
import error_fill from '@material-symbols/svg-400/rounded/error-fill.svg' with { loader: 'text' };
import event from '@material-symbols/svg-400/rounded/event.svg';
import event_available from '@material-symbols/svg-400/rounded/event_available.svg';
import event_busy from '@material-symbols/svg-400/rounded/event_busy.svg';
import event_upcoming from '@material-symbols/svg-400/rounded/event_upcoming.svg';
import expand_content from '@material-symbols/svg-400/rounded/expand_content.svg';
import explore_fill from '@material-symbols/svg-400/rounded/explore-fill.svg';
import filter_list from '@material-symbols/svg-400/rounded/filter_list.svg';
import flag from '@material-symbols/svg-400/rounded/flag.svg';
import format_bold from '@material-symbols/svg-400/rounded/format_bold.svg';
import format_indent_decrease from '@material-symbols/svg-400/rounded/format_indent_decrease.svg';
import format_indent_increase from '@material-symbols/svg-400/rounded/format_indent_increase.svg';
import format_italic from '@material-symbols/svg-400/rounded/format_italic.svg';
import format_list_bulleted from '@material-symbols/svg-400/rounded/format_list_bulleted.svg';
import format_list_numbered from '@material-symbols/svg-400/rounded/format_list_numbered.svg';
import format_quote from '@material-symbols/svg-400/rounded/format_quote.svg';
import format_underlined from '@material-symbols/svg-400/rounded/format_underlined.svg';
import forum from '@material-symbols/svg-400/rounded/forum.svg';
import fullscreen from '@material-symbols/svg-400/rounded/fullscreen.svg';
import fullscreen_exit from '@material-symbols/svg-400/rounded/fullscreen_exit.svg';
import graphic_eq from '@material-symbols/svg-400/rounded/graphic_eq.svg';
import groups_fill from '@material-symbols/svg-400/rounded/groups-fill.svg';
import groups from '@material-symbols/svg-400/rounded/groups.svg';
import handshake from '@material-symbols/svg-400/rounded/handshake.svg';
import help from '@material-symbols/svg-400/rounded/help.svg';
import home_fill from '@material-symbols/svg-400/rounded/home-fill.svg';
import home from '@material-symbols/svg-400/rounded/home.svg';
import hourglass_top from '@material-symbols/svg-400/rounded/hourglass_top.svg';
import how_to_reg from '@material-symbols/svg-400/rounded/how_to_reg.svg';
import image from '@material-symbols/svg-400/rounded/image.svg';
import info_fill from '@material-symbols/svg-400/rounded/info-fill.svg';
import info from '@material-symbols/svg-400/rounded/info.svg';
import inventory_2 from '@material-symbols/svg-400/rounded/inventory_2.svg';
import keep_fill from '@material-symbols/svg-400/rounded/keep-fill.svg';
import keep from '@material-symbols/svg-400/rounded/keep.svg';
import keyboard_arrow_down from '@material-symbols/svg-400/rounded/keyboard_arrow_down.svg' with { loader: 'text' };
import keyboard_arrow_left from '@material-symbols/svg-400/rounded/keyboard_arrow_left.svg';
import keyboard_arrow_right from '@material-symbols/svg-400/rounded/keyboard_arrow_right.svg';
import keyboard_arrow_up from '@material-symbols/svg-400/rounded/keyboard_arrow_up.svg';
import language from '@material-symbols/svg-400/rounded/language.svg' with { loader: 'text' };
import lightbulb from '@material-symbols/svg-400/rounded/lightbulb.svg';
import link from '@material-symbols/svg-400/rounded/link.svg';
import location_on from '@material-symbols/svg-400/rounded/location_on.svg';
import lock_person from '@material-symbols/svg-400/rounded/lock_person.svg';
import login from '@material-symbols/svg-400/rounded/login.svg';
import logout from '@material-symbols/svg-400/rounded/logout.svg';
import mail from '@material-symbols/svg-400/rounded/mail.svg';
import manage_accounts from '@material-symbols/svg-400/rounded/manage_accounts.svg';
import map from '@material-symbols/svg-400/rounded/map.svg';
import mic from '@material-symbols/svg-400/rounded/mic.svg';
import more_horiz from '@material-symbols/svg-400/rounded/more_horiz.svg';
import more_vert from '@material-symbols/svg-400/rounded/more_vert.svg';
import my_location from '@material-symbols/svg-400/rounded/my_location.svg';
import near_me_fill from '@material-symbols/svg-400/rounded/near_me-fill.svg';
import near_me from '@material-symbols/svg-400/rounded/near_me.svg';
import notes from '@material-symbols/svg-400/rounded/notes.svg';
import notifications from '@material-symbols/svg-400/rounded/notifications.svg';
import notifications_off from '@material-symbols/svg-400/rounded/notifications_off.svg';
import open_in_new from '@material-symbols/svg-400/rounded/open_in_new.svg';
import pause_fill from '@material-symbols/svg-400/rounded/pause-fill.svg';
import person_fill from '@material-symbols/svg-400/rounded/person-fill.svg';
import person from '@material-symbols/svg-400/rounded/person.svg';
import person_add from '@material-symbols/svg-400/rounded/person_add.svg';
import person_edit from '@material-symbols/svg-400/rounded/person_edit.svg';
import person_pin_circle from '@material-symbols/svg-400/rounded/person_pin_circle.svg';
import person_remove from '@material-symbols/svg-400/rounded/person_remove.svg';
import photo_camera from '@material-symbols/svg-400/rounded/photo_camera.svg';
import photo_library from '@material-symbols/svg-400/rounded/photo_library.svg';
import play_arrow_fill from '@material-symbols/svg-400/rounded/play_arrow-fill.svg';
import play_circle from '@material-symbols/svg-400/rounded/play_circle.svg';
import post_add from '@material-symbols/svg-400/rounded/post_add.svg';
import priority_high from '@material-symbols/svg-400/rounded/priority_high.svg';
import public_icon from '@material-symbols/svg-400/rounded/public.svg';
import qr_code_2 from '@material-symbols/svg-400/rounded/qr_code_2.svg';
import qr_code_scanner from '@material-symbols/svg-400/rounded/qr_code_scanner.svg';
import refresh from '@material-symbols/svg-400/rounded/refresh.svg';
import remove from '@material-symbols/svg-400/rounded/remove.svg';
import schedule_fill from '@material-symbols/svg-400/rounded/schedule-fill.svg';
import schedule from '@material-symbols/svg-400/rounded/schedule.svg';
import science from '@material-symbols/svg-400/rounded/science.svg';
import search from '@material-symbols/svg-400/rounded/search.svg';
import security from '@material-symbols/svg-400/rounded/security.svg';
import send_fill from '@material-symbols/svg-400/rounded/send-fill.svg';
import sensors from '@material-symbols/svg-400/rounded/sensors.svg';
import sentiment_satisfied from '@material-symbols/svg-400/rounded/sentiment_satisfied.svg';
import settings from '@material-symbols/svg-400/rounded/settings.svg';
import share from '@material-symbols/svg-400/rounded/share.svg';
import skip_next_fill from '@material-symbols/svg-400/rounded/skip_next-fill.svg';
import skip_previous_fill from '@material-symbols/svg-400/rounded/skip_previous-fill.svg';
import smart_toy from '@material-symbols/svg-400/rounded/smart_toy.svg';
import sort from '@material-symbols/svg-400/rounded/sort.svg';
import star_fill from '@material-symbols/svg-400/rounded/star-fill.svg';
import star from '@material-symbols/svg-400/rounded/star.svg';
import stars from '@material-symbols/svg-400/rounded/stars.svg';
import stop_fill from '@material-symbols/svg-400/rounded/stop-fill.svg';
import storefront from '@material-symbols/svg-400/rounded/storefront.svg';
import strikethrough_s from '@material-symbols/svg-400/rounded/strikethrough_s.svg';
import swap_vert from '@material-symbols/svg-400/rounded/swap_vert.svg';
import swipe from '@material-symbols/svg-400/rounded/swipe.svg';
import system_update_alt from '@material-symbols/svg-400/rounded/system_update_alt.svg';
import table_bar from '@material-symbols/svg-400/rounded/table_bar.svg';
import text_format from '@material-symbols/svg-400/rounded/text_format.svg';
import tune from '@material-symbols/svg-400/rounded/tune.svg';
import upload from '@material-symbols/svg-400/rounded/upload.svg';
import upload_file from '@material-symbols/svg-400/rounded/upload_file.svg';
import video_camera_front from '@material-symbols/svg-400/rounded/video_camera_front.svg';
import videocam from '@material-symbols/svg-400/rounded/videocam.svg';
import view_list from '@material-symbols/svg-400/rounded/view_list.svg';
import view_column from '@material-symbols/svg-400/rounded/view_column.svg';
import view_timeline from '@material-symbols/svg-400/rounded/view_timeline.svg';
import view_week from '@material-symbols/svg-400/rounded/view_week.svg';
import visibility from '@material-symbols/svg-400/rounded/visibility.svg';
import visibility_off from '@material-symbols/svg-400/rounded/visibility_off.svg';
import wallpaper from '@material-symbols/svg-400/rounded/wallpaper.svg';
import warning from '@material-symbols/svg-400/rounded/warning.svg';
import brand_apple from 'remixicon/icons/Logos/apple-fill.svg';
import brand_facebook from 'remixicon/icons/Logos/facebook-fill.svg';
import brand_google from 'remixicon/icons/Logos/google-fill.svg';
import brand_instagram from 'remixicon/icons/Logos/instagram-fill.svg';
import brand_linkedin from 'remixicon/icons/Logos/linkedin-fill.svg';
import brand_microsoft from 'remixicon/icons/Logos/microsoft-fill.svg';
import brand_twitter from 'remixicon/icons/Logos/twitter-fill.svg';
import brand_twitter_x from 'remixicon/icons/Logos/twitter-x-fill.svg';
import brand_xing from 'remixicon/icons/Logos/xing-fill.svg';
import brand_youtube from 'remixicon/icons/Logos/youtube-fill.svg';

/**
 * Every icon, by the name with which templates show it: `<mat-icon svgIcon="kiv-check" />`. A new one is an import and an entry.
 * Those of the first screens are imported as text, into the script: their requests would queue ahead of the first calls.
 */
export const icons = {
  'kiv-add-circle-filled': add_circle_fill,
  'kiv-arrow-right': arrow_forward,
  'kiv-arrow-up': arrow_upward,
  'kiv-arrow-west': arrow_back,
  'kiv-attach': attach_file,
  'kiv-block': block,
  'kiv-calendar': calendar_month,
  'kiv-calendar-filled': calendar_month_fill,
  'kiv-call': call,
  'kiv-camera': photo_camera,
  'kiv-chat-cloud': chat_bubble,
  'kiv-chat-cloud-filled': chat_bubble_fill,
  'kiv-chat-new': edit_square,
  'kiv-check': check,
  'kiv-check-all': done_all,
  'kiv-check-circle': check_circle,
  'kiv-checkin-circle': how_to_reg,
  'kiv-clock': schedule,
  'kiv-clock-filled': schedule_fill,
  'kiv-close': close,
  'kiv-collapse-full': collapse_content,
  'kiv-columns': view_column,
  'kiv-community': groups,
  'kiv-community-filled': groups_fill,
  'kiv-community-primary': groups_fill,
  'kiv-contact': person,
  'kiv-contact-add': person_add,
  'kiv-contact-filled': person_fill,
  'kiv-contact-remove': person_remove,
  'kiv-contacts': contacts,
  'kiv-contacts-filled': contacts_fill,
  'kiv-copy': content_copy,
  'kiv-date': event,
  'kiv-delete': delete_icon,
  'kiv-download': download,
  'kiv-drag': drag_indicator,
  'kiv-edit': edit,
  'kiv-edit-profile': person_edit,
  'kiv-email': mail,
  'kiv-error': error_fill,
  'kiv-event-highlight': stars,
  'kiv-event_meeting': handshake,
  'kiv-event_videocall': videocam,
  'kiv-exhibitor': storefront,
  'kiv-expand-full': expand_content,
  'kiv-facebook': brand_facebook,
  'kiv-file-upload': upload_file,
  'kiv-filter': tune,
  'kiv-filter-list': filter_list,
  'kiv-full-profile': badge,
  'kiv-full-screen': fullscreen,
  'kiv-globe': public_icon,
  'kiv-help-download': download,
  'kiv-help-exclamation': priority_high,
  'kiv-help-hint': lightbulb,
  'kiv-help-info': info,
  'kiv-help-link': link,
  'kiv-help-upload': upload,
  'kiv-home': home,
  'kiv-home-filled': home_fill,
  'kiv-hybrid': diversity_3,
  'kiv-info': info,
  'kiv-info-filled': info_fill,
  'kiv-instagram': brand_instagram,
  'kiv-invitation': mail,
  'kiv-invitation-accepted': event_available,
  'kiv-invitation-have-time': event_available,
  'kiv-invitation-maybe-have-time': event_upcoming,
  'kiv-invitation-no-time': event_busy,
  'kiv-invitation-rejected': event_busy,
  'kiv-jitsi-fullscreen': fullscreen,
  'kiv-jitsi-smallscreen': fullscreen_exit,
  'kiv-keyboard-arrow-down': keyboard_arrow_down,
  'kiv-keyboard-arrow-left': keyboard_arrow_left,
  'kiv-keyboard-arrow-right': keyboard_arrow_right,
  'kiv-keyboard-arrow-up': keyboard_arrow_up,
  'kiv-language': language,
  'kiv-line-up': view_timeline,
  'kiv-link': link,
  'kiv-linkedin': brand_linkedin,
  'kiv-listing': view_list,
  'kiv-live-chat': forum,
  'kiv-location': location_on,
  'kiv-location-access': my_location,
  'kiv-login': login,
  'kiv-logout': logout,
  'kiv-map': map,
  'kiv-map-orientation': explore_fill,
  'kiv-map-paper-plane-infilled': near_me_fill,
  'kiv-map-paper-plane-unfilled': near_me,
  'kiv-map-route': directions_fill,
  'kiv-map-route-unfilled': directions,
  'kiv-markdown-bold': format_bold,
  'kiv-markdown-bullet-list': format_list_bulleted,
  'kiv-markdown-decrease-indent': format_indent_decrease,
  'kiv-markdown-dynamic-variables': data_object,
  'kiv-markdown-format': text_format,
  'kiv-markdown-increase-indent': format_indent_increase,
  'kiv-markdown-italic': format_italic,
  'kiv-markdown-link': link,
  'kiv-markdown-ordered-list': format_list_numbered,
  'kiv-markdown-quote': format_quote,
  'kiv-markdown-strikethrough': strikethrough_s,
  'kiv-markdown-underline': format_underlined,
  'kiv-meeting': handshake,
  'kiv-meeting-poll': ballot,
  'kiv-minus': remove,
  'kiv-mivora-question': help,
  'kiv-mivora_logo_gradient': 'favicon.svg',
  'kiv-mivora_logo_onboard': 'favicon.svg',
  'kiv-more-horiz': more_horiz,
  'kiv-more-vert': more_vert,
  'kiv-networking-table': table_bar,
  'kiv-new-tab': open_in_new,
  'kiv-notes': notes,
  'kiv-notifications': notifications,
  'kiv-notifications-off': notifications_off,
  'kiv-on-premise': location_on,
  'kiv-onsite-participant': person_pin_circle,
  'kiv-outdated-app-version': system_update_alt,
  'kiv-paper-plane-infilled': send_fill,
  'kiv-participant': person,
  'kiv-pause': pause_fill,
  'kiv-personal-notes': edit_note,
  'kiv-photos': photo_library,
  'kiv-picture': image,
  'kiv-pin': keep,
  'kiv-pin-filled': keep_fill,
  'kiv-play': play_arrow_fill,
  'kiv-play-video': play_circle,
  'kiv-playing': graphic_eq,
  'kiv-plus': add,
  'kiv-post': article,
  'kiv-post-filled': article_fill,
  'kiv-post-form': post_add,
  'kiv-preferences-account': manage_accounts,
  'kiv-preferences-beta': science,
  'kiv-preferences-bot': smart_toy,
  'kiv-preferences-branding': brush,
  'kiv-preferences-bug': bug_report,
  'kiv-preferences-display': display_settings,
  'kiv-preferences-language': language,
  'kiv-preferences-notifications': notifications,
  'kiv-preferences-organization': corporate_fare,
  'kiv-preferences-permissions': lock_person,
  'kiv-preferences-security': security,
  'kiv-preferences-wallpaper': wallpaper,
  'kiv-product': inventory_2,
  'kiv-provider-apple': brand_apple,
  'kiv-provider-facebook': brand_facebook,
  'kiv-provider-generic': login,
  'kiv-provider-google': brand_google,
  'kiv-provider-linkedin': brand_linkedin,
  'kiv-provider-microsoft': brand_microsoft,
  'kiv-qr-code': qr_code_2,
  'kiv-qr-scan': qr_code_scanner,
  'kiv-reload': refresh,
  'kiv-remove-circle': do_not_disturb_on_fill,
  'kiv-report': flag,
  'kiv-route': directions_fill,
  'kiv-search': search,
  'kiv-settings': settings,
  'kiv-settings-account': manage_accounts,
  'kiv-settings-beta': science,
  'kiv-settings-bot': smart_toy,
  'kiv-settings-branding': brush,
  'kiv-settings-bug': bug_report,
  'kiv-settings-calendar': calendar_month,
  'kiv-settings-display': display_settings,
  'kiv-settings-org': corporate_fare,
  'kiv-settings-security': security,
  'kiv-share': share,
  'kiv-smiley': sentiment_satisfied,
  'kiv-sort': sort,
  'kiv-sort-mobile': swap_vert,
  'kiv-speaker': mic,
  'kiv-sponsor': handshake,
  'kiv-star-favorite': star,
  'kiv-star-favorite-filled': star_fill,
  'kiv-stop': stop_fill,
  'kiv-swipe': swipe,
  'kiv-switch-camera': cameraswitch,
  'kiv-symbol-check': check,
  'kiv-symbol-close': close,
  'kiv-symbol-exclamation': priority_high,
  'kiv-symbol-plus': add,
  'kiv-table': view_week,
  'kiv-talk-live': sensors,
  'kiv-ticket': confirmation_number,
  'kiv-track-next': skip_next_fill,
  'kiv-track-previous': skip_previous_fill,
  'kiv-twitter': brand_twitter,
  'kiv-upload': upload,
  'kiv-vertical-three-dots': more_vert,
  'kiv-videocall_play': play_circle,
  'kiv-videocam': videocam,
  'kiv-videocam-circle': video_camera_front,
  'kiv-virtual': computer,
  'kiv-visibility': visibility,
  'kiv-visibility-off': visibility_off,
  'kiv-waiting-list': hourglass_top,
  'kiv-warning': warning,
  'kiv-x': brand_twitter_x,
  'kiv-xing': brand_xing,
  'kiv-youtube': brand_youtube,
};
