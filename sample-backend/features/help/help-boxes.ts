/*
 * Answers help requests from a table in memory, and serves one animated page as the video for
 * them. Each help request is first reported to the backend, which may order a delay or an error
 * status; only then is the entry looked up by language and place. The table is built once, when
 * the module loads, by the small helper functions above it, and requests only read it. What
 * depends on the request, the address of the video, is therefore added to a copy in the reply.
 * Both routes exist once serveHelpBoxes has been called with the app.
 */
import type { FastifyInstance } from 'fastify';
import { setTimeout as wait } from 'node:timers/promises';
import type { HelpBoxEntry, HelpBoxReply, InlineNode, OrgAdminHelpBox, TextBlock, TextNode } from '../../../src/ui-kit/help/help-box.api';
import { sendPage } from '../../server/app-files';
import type { Backend } from '../../server/backend';
import { clock } from '../../server/clock';

/**
 * Used twice: as the route that Fastify listens on, and as the path that backend.receive is told
 * for each request. Sharing the constant keeps the two equal. If only the route were changed, the
 * backend would be told of a path that is no longer served. It holds no query string, because
 * language and place travel in the query, which is handed over separately.
 */
const path = '/api/help-boxes';

/** Simulates the content service that holds the help of the organiser console, and the site with its videos. */
export function serveHelpBoxes(app: FastifyInstance, backend: Backend): void {
  // Fastify's default query parser doesn't nest brackets, so a filter arrives as one flat key that
  // contains the brackets, and the record type says just that. With a parser that nests, the
  // lookup below would find no such key, and the replies would come back without an entry. The
  // protocol and host are taken from the request as well, because the link to the video has to
  // lead back to the server under the address by which the caller reached it.
  app.get<{ Querystring: Readonly<Record<string, string>> }>(path, async ({ query, protocol, host }, reply): Promise<HelpBoxReply> => {
    // Comes before the lookup, so that a request is reported even if no entry is found for it. A
    // GET has no body, so the parsed query stands in its place: the backend can then tell requests
    // apart by language and place. The time comes from the server's own clock module, not straight
    // from Date, as in the rest of the server code that compares times. The result may be
    // undefined; its delay and its status are read separately, so either can come without the
    // other.
    const failure = backend.receive({ path, time: clock.now(), body: query });
    // The wait stands before the check of the status, so an ordered error comes late as well, not
    // only a good answer. Without a failure, or with one that has no delay, the argument is
    // undefined, and Node's timer takes its default of one millisecond. The handler thus gives way
    // to other work on each request, if only briefly. Awaiting the timer holds up this request
    // alone: others are served in the meantime.
    await wait(failure?.delay);
    // A failure without a status only slows the answer down. For example, a delay of 2000 with
    // status 503 gives an empty 503 after two seconds, while a delay of 2000 alone gives the
    // normal entry after two seconds. The return matters: without it, the handler would go on to
    // the lookup and give Fastify a second answer for a request that has already been answered.
    // The error has no body, so a client can't expect JSON in it.
    if (failure?.status) return reply.code(failure.status).send();

    // Both keys have to match exactly. The languages in the table are "en" and "de", so "de-AT" or
    // "DE" finds nothing, and there is no fallback from one language to the other. The empty
    // string stands in for an absent locale only because the index has to be a string; the table
    // has no such language. The cast checks nothing at run time: the place is whatever the caller
    // sent, and an unknown one gives undefined, which the lines below have to allow for.
    const entry = entries[query['locale'] ?? '']?.[query['filters[orgAdminHelpBox][$eq]'] as OrgAdminHelpBox];
    // Only an entry with a videoTitle gets an address; in both languages that is TAG_EDITOR.
    // Otherwise the value is undefined, and so it is if no entry was found. The address is
    // absolute and repeats the scheme, host and port of the request, so a server on another port
    // needs no setting for it. The title doesn't choose the video: a second entry with a title
    // would lead to the same page.
    const videoUrl = entry?.videoTitle && `${protocol}://${host}/sample/help-video`;
    // A help box that isn't found is no error: the reply has status 200 and an empty list,
    // otherwise a list of exactly one. The spread copies the entry, since the one in the table is
    // shared by all requests, and writing to it would leave one caller's host in there. videoUrl
    // comes after the spread, so it would win over one written in the table. If it is undefined,
    // it doesn't appear in the JSON at all.
    return { data: entry ? [{ attributes: { ...entry, videoUrl } }] : [] };
  });

  // The path is written out a second time in videoUrl above, so change both together. In the page,
  // an invisible checkbox covers the drawing and takes the click. Once ticked, it starts the
  // paused animation and hides the play sign; unticked, it pauses it again. The input has to stay
  // before the svg, because "~" in CSS reaches later siblings only. After 0.5 s of delay, the tag
  // moves for 60% of 3 s, so it arrives 2.3 s after the click: from x 240, y 37 to x 136, y 79,
  // within the middle bar.
  app.get('/sample/help-video', (_, reply) => sendPage(reply, video));
}

/**
 * Makes one run of text in a single style. Nothing puts spaces between runs, so they belong to the
 * strings: in the first entry, one run ends with a space, and the one after the bold words begins
 * with one. Without a style, the node has no style keys at all, rather than keys set to false. The
 * style is spread last, so a text or type in it would replace the one given here; the entries pass
 * only bold or code. Marks such as ":warn:" stay in the string as they are.
 */
const text = (content: string, style: Partial<TextNode> = {}): TextNode => ({ type: 'text', text: content, ...style });
/**
 * The label becomes a single child without a style, so a link made here can't have bold words in
 * it. The url goes out exactly as it is written in the table: nothing adds a scheme or checks the
 * address, so whoever shows the link has to cope with the form that stands there. The result is an
 * inline node like a run of text, and can stand between runs in a paragraph or a quote. It can't
 * go into a list made by the helper below, which takes strings only.
 */
const link = (content: string, url: string): InlineNode => ({ type: 'link', url, children: [text(content)] });
/**
 * Takes the runs in reading order, and keeps that order in children. A bare string doesn't pass
 * the type check: it has to go through text first, even if it has no style. For instance, a plain
 * run, a bold one and a plain one give one block with three children, which read as one sentence.
 * Text that should stand apart needs a second call, since a block is one paragraph however many
 * runs it has.
 */
const paragraph = (...children: InlineNode[]): TextBlock => ({ type: 'paragraph', children });
/**
 * Differs from a paragraph in the type alone, and takes the same runs and links. In the table,
 * quotes hold remarks beside the main text, some of which begin with ":warn:" or ":error:". Such a
 * mark is simply the start of the first run, so each marked remark has a quote of its own. That is
 * why TAG_EDITOR has two in a row: joined into one, the mark would end up in the middle, behind
 * the sentence about the guide.
 */
const quote = (...children: InlineNode[]): TextBlock => ({ type: 'quote', children });
/**
 * Each string becomes an item that is itself a list of inline nodes, here with a single run: 'a'
 * and 'b' give two items, each an array that holds one text node. Items made this way can't have
 * bold words or links. The arrow function around text is needed, because map also passes the
 * index, which text would take for its style. The format decides between numbers and bullets; in
 * the table, "ordered" is for steps that follow each other, "unordered" for advice in no fixed
 * order.
 */
const list = (format: 'ordered' | 'unordered', ...items: string[]): TextBlock => ({
  type: 'list',
  format,
  items: items.map((item) => [text(item)]),
});

/**
 * Makes an entry of a title and one plain paragraph, with no buttons and no video. Entries that
 * need more are written out as objects: TAG_EDITOR, GENERAL_EVENT_NETWORK_NAME and
 * ORG_ROOM_EDITOR. This helper and those above must stay before the table, which calls them while
 * the module loads; further down, they would not be initialised yet, and loading would fail. The
 * table's type asks for every place in each language, so a new place doesn't compile until both
 * have it. Nothing compares the wording, though: a change in one language has to be carried over
 * by hand.
 */
const brief = (title: string, content: string): HelpBoxEntry => ({ title, text: [paragraph(text(content))] });

/** By language and place. */
const entries: Readonly<Record<string, Readonly<Record<OrgAdminHelpBox, HelpBoxEntry>>>> = {
  en: {
    TAG_EDITOR: {
      title: 'Tags that people find things by',
      text: [
        paragraph(
          text('Participants filter the programme by your tags. '),
          text('Ten clear tags', { bold: true }),
          text(' help more than fifty.'),
        ),
        list(
          'ordered',
          'Add a tag, and translate its label.',
          'Drag the tags into the order of the filter.',
          'Save, then choose tags in each session.',
        ),
        quote(text('Read how three fairs sort their programme in our '), link('guide to tags', 'guide.mivora.test/tags'), text('.')),
        quote(text(':warn: A tag that you delete disappears from all sessions at once.')),
      ],
      button: [
        { icon: 'LINK', label: 'Open the programme', url: '/go/programme' },
        { icon: 'DOWNLOAD', label: 'Example list', url: 'https://guide.mivora.test/tags.csv' },
      ],
      videoTitle: 'Sort a programme in one minute',
    },
    GENERAL_EVENT_NETWORK_NAME: {
      title: 'A name that fits on a phone',
      text: [
        paragraph(text('The name stands on top of every screen, in invitations and in calendars.')),
        list('unordered', 'Leave out the year if the event returns.', 'Leave out the city if the name says it already.'),
        quote(text(':error: After invitations were sent, a new name confuses people. Tell them before you change it.')),
      ],
    },
    ORG_ROOM_EDITOR: {
      title: 'Rooms',
      text: [
        paragraph(text('Use the names on the doors: people look for '), text('Hall 2, B14', { code: true }), text(', not for “Plenary”.')),
      ],
    },
    ORG_FORM_INFORMATION: brief(
      'What people find here',
      'Say in the first sentence for whom the event is. Days and places have fields of their own below.',
    ),
    ORG_FORM_TIME: brief(
      'All days, each with its own times',
      'Opening hours are a text for what the days do not say, such as “Last entry at 5 pm”.',
    ),
    ORG_FORM_LOCATION: brief(
      'Where people have to go',
      'The location is the town or the quarter, the building what is written over the door: “Hall 2”, not “Main venue”.',
    ),
    ORG_FORM_CLASSIFICATION: brief('Choose what fits', 'The formats are those that your agency has under “Event classification”.'),
    ORG_FORM_PERMISSIONS: brief(
      'Who looks after the event',
      'Organisers can change everything in its administration. Choose at least two, so that one of them can be ill.',
    ),
    ORG_FORM_EXTERNAL: brief('Pages elsewhere', 'Open each address once yourself before you save: a wrong one helps nobody.'),
    ORG_FORM_GALLERY: brief('People, not empty halls', 'Three good pictures of last time say more than twenty of the building.'),
    ORG_FORM_INTERNAL: brief('For your agency alone', 'Neither the organisers nor the participants see these notes.'),
    ACTIVE_USER_DASHBOARD: brief(
      'Who uses the event, and when',
      'Count per hour or per minute to see the rush before a talk, and per day to compare whole days. That helps you choose the time of an announcement.',
    ),
    AGENCY_EMAIL_TEMPLATE_GRID_EDITOR: brief(
      'Try it out first',
      'Send yourself a sample from the editor, and read it on your phone, too. Give each template a name that says what it is for.',
    ),
    BADGE_EDITOR: brief(
      'Few tags say more',
      'You give these tags to people in their forms. If you delete a tag, everybody who has it loses it.',
    ),
    BRANDING_FEATURE: brief(
      'Colours of your own',
      'With this switch, the app takes the colours that are chosen for the event. While it is off, they stay stored, but nobody sees them.',
    ),
    COLOR_PALETTE_EDITOR: brief(
      'Begin with the primary colour',
      'People see it most: on buttons, on links and on what is selected. Change the others only if they do not go with it.',
    ),
    COLOR_THEME_EDITOR: brief(
      'Light, dark, or as people like it',
      'Many people have a reason for their choice, such as tired eyes. Fix the theme only if your colours need it.',
    ),
    FORM_PRODUCT_MARKS: brief(
      'As exact as possible',
      'Choose the entry that says exactly what the product is. Those above it are chosen with it.',
    ),
    FORM_VENDOR_CRAFTS: brief(
      'What the company is',
      'Choose what holds for the company as a whole, not for a single product. Two true properties help visitors more than ten that nearly fit.',
    ),
    GENERAL_EVENT_ACCESS_CODE: brief(
      'One code for all, or one for each',
      'Everybody who knows the code of the event can use it, so do not put it where strangers read it. Personal codes are harder to guess the longer they are.',
    ),
    GENERAL_EVENT_DESCRIPTION: brief(
      'What does not change',
      'Begin with the subject of the event and the people it is for. Leave names and times to the programme: they can still change.',
    ),
    GENERAL_EVENT_HIGHLIGHT_TALKS: brief(
      'What nobody should miss',
      'You mark a session as a highlight in its form. If you switch this off, the marks stay stored, but participants do not see them.',
    ),
    GENERAL_EVENT_LECTURE_HANDOUT_VISIBILITY: brief(
      'Ask your speakers first',
      'Some of them want to surprise their audience, others are glad if people come prepared. The choice holds for all sessions.',
    ),
    GENERAL_EVENT_PERMISSIONS: brief(
      'Never alone',
      'Choose at least two people, so that one of them can be ill. Whoever you remove can no longer open the console of this event.',
    ),
    GENERAL_EVENT_TALK_LANGUAGES: brief(
      'What is spoken',
      'This is about the languages that are spoken in a session, not about those of its texts. You choose them in the form of each session.',
    ),
    GENERAL_EVENT_TIME_AND_DATE: brief(
      'If the event moves',
      'Change its days here first. If sessions are left on the old days, the app says so, and offers to move them where it can.',
    ),
    LECTURE_FORMAT_EDITOR: brief(
      'Easy to tell apart',
      'Choose colours that differ clearly: people see them side by side in the programme. Five formats are enough for most events.',
    ),
    LECTURE_FORMAT_FORM_DEFAULTS: brief(
      'For sessions to come',
      'These settings are for new sessions of this format. Those that exist already stay as they are.',
    ),
    LECTURE_FORM_ASSETS: brief(
      'Slides and files',
      'What you upload here belongs to the session as a whole; subsessions have files of their own. Ask the speakers whether everything in them may be shown.',
    ),
    LECTURE_FORM_AUTH: brief(
      'Who sees the session',
      'Take away the tick of a ticket, and those who have only that ticket do not see the session. Do this before you publish it, not after people have planned to come.',
    ),
    LECTURE_FORM_BASIC_INFO: brief(
      'Short titles, right rooms',
      'A title of up to eight words can be read at a glance. A capacity that you enter here takes the place of that of the room.',
    ),
    LECTURE_FORM_CLASSIFICATION: brief(
      'So that people find it',
      'Participants filter the programme by tags. Choose the two or three that fit best, not all that fit a little.',
    ),
    LECTURE_FORM_CONTRIBUTORS: brief(
      'Who is on stage',
      'Name everybody once: as a moderator, or as a speaker. Exhibitors that have a part in the session can be named as well.',
    ),
    LECTURE_FORM_CUSTOM_DATA: brief(
      'Questions of this event',
      'These fields were made for your event. If speakers have submitted answers, read them before you approve their version.',
    ),
    LECTURE_FORM_INFORMATION: brief(
      'Why people should come',
      'Say in the first sentence what they will know afterwards. Short paragraphs and lists are easier to read on a phone.',
    ),
    LECTURE_FORM_INTERACTION: brief(
      'Somebody has to answer',
      'A chat needs a person who reads it during the session. Open an external tool once yourself before the session begins.',
    ),
    LECTURE_FORM_PLUGIN: brief(
      'On your website',
      'The plugin shows the programme outside the app, where anybody can read it. Leave out sessions that are only for some.',
    ),
    LECTURE_FORM_VIDEO_CALL: brief(
      'Watch, or take part',
      'With a stream or a video, people watch; in a video call, they see and hear each other. The address of a stream belongs to the room.',
    ),
    NON_REGISTERED_MIVORA_ACCESS: brief(
      'A link for each purpose',
      'Whoever has a link can pass it on. If your website and your newsletter have different ones, you can delete one and keep the other.',
    ),
    ON_PREMISE_NETWORKING_TIMES: brief(
      'Think of the breaks',
      'People have most time to meet between the sessions. If you change these times later, meetings that are booked stay where they are.',
    ),
    VIDEO_CALL_NETWORKING_TIMES: brief(
      'Also for those at home',
      'Calls need no room, so they can begin before the doors open. If you change these times later, calls that are booked stay where they are.',
    ),
    ON_SITE_PARTNER_MEETINGS: brief(
      'Time to walk',
      'Exhibitors open their own times within those that you set here. A break of five minutes lets people get from one booth to the next.',
    ),
    VIRTUAL_PARTNER_MEETINGS: brief(
      'Short calls',
      'Exhibitors open their own times within those that you set here. A break after each call helps if one takes longer.',
    ),
    ORG_VENDOR_LABEL: brief(
      'Your word for all of them',
      'Write the plural, such as “Partners”, in each language of the event. It stands in the menu, unless the tab there has a label of its own.',
    ),
    ORG_STAFF_LABEL: brief(
      'Who answers at the booth',
      'The word stands above the people on the page of an exhibitor. If the field is empty, the app says “Staff”.',
    ),
    PAGE_MENU_EDITOR: brief(
      'Tabs hold pages',
      'Make a tab first, then put pages into it. If you delete a tab, its pages leave the menu, but whoever has the link can still read them.',
    ),
    PERSON_FORM_BASIC_INFO: brief(
      'As people write their names',
      'Copy the name from the person’s own website or email. Those who have an account have chosen their email address themselves.',
    ),
    PERSON_FORM_BIO: brief(
      'Three sentences are enough',
      'Say first what the person does now, then what makes them an expert. Ask before you copy a text from elsewhere.',
    ),
    PRODUCT_FORM_CLASSIFICATION: brief(
      'Where visitors look for it',
      'Think of the words that a buyer would use, not of those in your price list. A few entries that fit well are best.',
    ),
    QUICK_FILTER_BUTTONS_EDITOR_VIEW: brief(
      'One press in place of many',
      'These buttons filter the programme by tags that you choose for them. Put those first that most people need.',
    ),
    QUICK_FILTER_BUTTONS_EDITOR_DIALOG: brief(
      'A label that says it all',
      'One or two words are best, such as “For beginners”. Then choose the session tags by which the button filters.',
    ),
    SESSION_CHAT_ENABLED_TOGGLE: brief(
      'You choose where',
      'Once this is on, you choose in the form of each session whether it has a chat. A session with an external tool has none.',
    ),
    SESSION_SURVEY_ENABLED_TOGGLE: brief(
      'Polls and questions',
      'You enter the address of the tool in the form of a session. Such a session has no chat.',
    ),
    SESSION_PARTS_ENABLED_TOGGLE: brief(
      'Several talks, one session',
      'You add subsessions in the form of a session. Each can have speakers and files of its own.',
    ),
    SESSION_FILES_ENABLED_TOGGLE: brief(
      'More than slides',
      'Sessions can have slides for participants in any case. With this switch, you can also collect the speakers’ own slides and more files.',
    ),
    SUBJECT_EDITOR: brief(
      'Words that buyers know',
      'Ask two exhibitors whether they find themselves in your list. If you delete a field of work, the exhibitors that have it lose it.',
    ),
    TICKET_CATEGORY_EDITOR: brief(
      'When a ticket is on sale',
      'People can buy a ticket once it is published, during the time that you set, and while there are some left. The list says for each where it stands.',
    ),
    TICKET_EDITOR: brief(
      'Who may see what',
      'In the form of a session, you can hide it from people with certain tickets. If you delete a ticket here, those who have it lose it.',
    ),
    TOPIC_EDITOR: brief(
      'Broad enough for everybody',
      'Every speaker should find a topic that fits. If you delete one, nobody finds sessions by it any more.',
    ),
  },
  de: {
    TAG_EDITOR: {
      title: 'Tags, über die man etwas findet',
      text: [
        paragraph(
          text('Teilnehmende filtern das Programm nach Ihren Tags. '),
          text('Zehn klare Tags', { bold: true }),
          text(' helfen mehr als fünfzig.'),
        ),
        list(
          'ordered',
          'Fügen Sie ein Tag hinzu und übersetzen Sie es.',
          'Ziehen Sie die Tags in die Reihenfolge des Filters.',
          'Speichern Sie und wählen Sie dann in jeder Session Tags aus.',
        ),
        quote(
          text('Wie drei Messen ihr Programm ordnen, lesen Sie in unserem '),
          link('Leitfaden für Tags', 'guide.mivora.test/de/tags'),
          text('.'),
        ),
        quote(text(':warn: Ein gelöschtes Tag verschwindet sofort aus allen Sessions.')),
      ],
      button: [
        { icon: 'LINK', label: 'Programm öffnen', url: '/go/programme' },
        { icon: 'DOWNLOAD', label: 'Beispielliste', url: 'https://guide.mivora.test/de/tags.csv' },
      ],
      videoTitle: 'Ein Programm in einer Minute ordnen',
    },
    GENERAL_EVENT_NETWORK_NAME: {
      title: 'Ein Name, der auf ein Telefon passt',
      text: [
        paragraph(text('Der Name steht über jeder Seite, in Einladungen und in Kalendern.')),
        list(
          'unordered',
          'Lassen Sie das Jahr weg, wenn das Event wiederkommt.',
          'Lassen Sie die Stadt weg, wenn der Name sie schon nennt.',
        ),
        quote(text(':error: Nach dem Versand der Einladungen verwirrt ein neuer Name. Kündigen Sie ihn an, bevor Sie ihn ändern.')),
      ],
    },
    ORG_ROOM_EDITOR: {
      title: 'Räume',
      text: [
        paragraph(
          text('Nehmen Sie die Namen an den Türen: Gesucht wird '),
          text('Halle 2, B14', { code: true }),
          text(', nicht „Plenum“.'),
        ),
      ],
    },
    ORG_FORM_INFORMATION: brief(
      'Was es hier gibt',
      'Sagen Sie im ersten Satz, für wen das Event ist. Für Tage und Orte gibt es weiter unten eigene Felder.',
    ),
    ORG_FORM_TIME: brief(
      'Alle Tage, jeder mit seinen Zeiten',
      'Die Öffnungszeiten sind ein Text für das, was die Tage nicht sagen, etwa „Letzter Einlass um 17 Uhr“.',
    ),
    ORG_FORM_LOCATION: brief(
      'Wohin man gehen muss',
      'Der Ort ist die Stadt oder das Viertel, das Gebäude das, was über der Tür steht: „Halle 2“, nicht „Hauptgebäude“.',
    ),
    ORG_FORM_CLASSIFICATION: brief('Was passt', 'Zur Wahl stehen die Formate, die Ihre Agentur unter „Einteilung der Events“ hat.'),
    ORG_FORM_PERMISSIONS: brief(
      'Wer sich um das Event kümmert',
      'Veranstalter können in der Verwaltung des Events alles ändern. Wählen Sie mindestens zwei, falls jemand ausfällt.',
    ),
    ORG_FORM_EXTERNAL: brief(
      'Seiten anderswo',
      'Öffnen Sie jede Adresse einmal selbst, bevor Sie speichern: Eine falsche hilft niemandem.',
    ),
    ORG_FORM_GALLERY: brief('Menschen statt leerer Hallen', 'Drei gute Bilder vom letzten Mal sagen mehr als zwanzig vom Gebäude.'),
    ORG_FORM_INTERNAL: brief('Nur für Ihre Agentur', 'Weder die Veranstalter noch die Teilnehmenden sehen diese Notizen.'),
    ACTIVE_USER_DASHBOARD: brief(
      'Wer das Event wann nutzt',
      'Zählen Sie pro Stunde oder Minute, um den Andrang vor einem Vortrag zu sehen, und pro Tag, um ganze Tage zu vergleichen. So finden Sie auch eine gute Zeit für Ankündigungen.',
    ),
    AGENCY_EMAIL_TEMPLATE_GRID_EDITOR: brief(
      'Erst ausprobieren',
      'Schicken Sie sich aus dem Editor ein Muster und lesen Sie es auch auf dem Telefon. Geben Sie jeder Vorlage einen Namen, der ihren Zweck nennt.',
    ),
    BADGE_EDITOR: brief(
      'Wenige Tags sagen mehr',
      'Diese Tags geben Sie Personen in deren Formular. Wenn Sie ein Tag löschen, verlieren es alle, die es haben.',
    ),
    BRANDING_FEATURE: brief(
      'Eigene Farben',
      'Mit diesem Schalter nimmt die App die Farben an, die für das Event gewählt sind. Ist er aus, bleiben sie gespeichert, aber niemand sieht sie.',
    ),
    COLOR_PALETTE_EDITOR: brief(
      'Beginnen Sie mit der Primärfarbe',
      'Man sieht sie am meisten: auf Schaltflächen, Links und allem, was ausgewählt ist. Ändern Sie die anderen nur, wenn sie nicht dazu passen.',
    ),
    COLOR_THEME_EDITOR: brief(
      'Hell, dunkel oder nach Wunsch',
      'Viele haben einen Grund für ihre Wahl, zum Beispiel müde Augen. Legen Sie die Darstellung nur fest, wenn Ihre Farben es verlangen.',
    ),
    FORM_PRODUCT_MARKS: brief(
      'So genau wie möglich',
      'Wählen Sie den Eintrag, der genau sagt, was das Produkt ist. Die Einträge darüber sind damit auch gewählt.',
    ),
    FORM_VENDOR_CRAFTS: brief(
      'Was das Unternehmen ist',
      'Wählen Sie, was für das ganze Unternehmen gilt, nicht für ein einzelnes Produkt. Zwei wahre Angaben helfen mehr als zehn, die fast passen.',
    ),
    GENERAL_EVENT_ACCESS_CODE: brief(
      'Ein Code für alle oder einer für jeden',
      'Den Code des Events kann jeder benutzen, der ihn kennt. Veröffentlichen Sie ihn also nicht, wo Fremde ihn lesen. Persönliche Codes sind umso schwerer zu erraten, je länger sie sind.',
    ),
    GENERAL_EVENT_DESCRIPTION: brief(
      'Was sich nicht ändert',
      'Beginnen Sie mit dem Thema und damit, für wen das Event ist. Überlassen Sie Namen und Zeiten dem Programm: Sie können sich noch ändern.',
    ),
    GENERAL_EVENT_HIGHLIGHT_TALKS: brief(
      'Was niemand verpassen sollte',
      'Als Highlight kennzeichnen Sie eine Session in ihrem Formular. Schalten Sie dies aus, bleibt die Kennzeichnung gespeichert, aber Teilnehmende sehen sie nicht.',
    ),
    GENERAL_EVENT_LECTURE_HANDOUT_VISIBILITY: brief(
      'Fragen Sie erst die Speaker',
      'Manche wollen ihr Publikum überraschen, andere freuen sich, wenn es vorbereitet kommt. Die Wahl gilt für alle Sessions.',
    ),
    GENERAL_EVENT_PERMISSIONS: brief(
      'Nie allein',
      'Wählen Sie mindestens zwei Personen, falls jemand ausfällt. Wen Sie entfernen, der kann die Verwaltung dieses Events nicht mehr öffnen.',
    ),
    GENERAL_EVENT_TALK_LANGUAGES: brief(
      'Was gesprochen wird',
      'Hier geht es um die Sprachen, die in einer Session gesprochen werden, nicht um die ihrer Texte. Sie wählen sie im Formular jeder Session.',
    ),
    GENERAL_EVENT_TIME_AND_DATE: brief(
      'Wenn das Event verlegt wird',
      'Ändern Sie zuerst hier die Tage. Bleiben Sessions an den alten Tagen zurück, sagt die App es und bietet an, sie mitzunehmen, wo sie es kann.',
    ),
    LECTURE_FORMAT_EDITOR: brief(
      'Leicht zu unterscheiden',
      'Wählen Sie deutlich verschiedene Farben: Im Programm stehen sie nebeneinander. Fünf Formate reichen für die meisten Events.',
    ),
    LECTURE_FORMAT_FORM_DEFAULTS: brief(
      'Für künftige Sessions',
      'Diese Einstellungen sind für neue Sessions dieses Formats. Vorhandene bleiben, wie sie sind.',
    ),
    LECTURE_FORM_ASSETS: brief(
      'Folien und Dateien',
      'Was Sie hier hochladen, gehört zur ganzen Session; ihre Teile haben eigene Dateien. Fragen Sie die Speaker, ob alles darin gezeigt werden darf.',
    ),
    LECTURE_FORM_AUTH: brief(
      'Wer die Session sieht',
      'Nehmen Sie bei einem Ticket das Häkchen weg, sehen alle, die nur dieses Ticket haben, die Session nicht. Tun Sie das vor der Veröffentlichung, nicht erst, wenn sich Leute darauf eingestellt haben.',
    ),
    LECTURE_FORM_BASIC_INFO: brief(
      'Kurze Titel, richtige Räume',
      'Ein Titel mit höchstens acht Wörtern lässt sich auf einen Blick lesen. Eine Kapazität, die Sie hier eintragen, gilt anstelle der des Raums.',
    ),
    LECTURE_FORM_CLASSIFICATION: brief(
      'Damit man sie findet',
      'Teilnehmende filtern das Programm nach Tags. Wählen Sie die zwei oder drei, die am besten passen, nicht alle, die ein wenig passen.',
    ),
    LECTURE_FORM_CONTRIBUTORS: brief(
      'Wer auf der Bühne steht',
      'Nennen Sie jede Person einmal: als Moderation oder als Speaker. Auch Aussteller, die an der Session beteiligt sind, können Sie nennen.',
    ),
    LECTURE_FORM_CUSTOM_DATA: brief(
      'Fragen dieses Events',
      'Diese Felder wurden für Ihr Event angelegt. Haben Speaker Antworten eingereicht, lesen Sie sie, bevor Sie deren Version freigeben.',
    ),
    LECTURE_FORM_INFORMATION: brief(
      'Warum man kommen sollte',
      'Sagen Sie im ersten Satz, was man danach weiß. Kurze Absätze und Listen lesen sich auf dem Telefon leichter.',
    ),
    LECTURE_FORM_INTERACTION: brief(
      'Jemand muss antworten',
      'Ein Chat braucht jemanden, der ihn während der Session liest. Öffnen Sie ein externes Tool vor Beginn einmal selbst.',
    ),
    LECTURE_FORM_PLUGIN: brief(
      'Auf Ihrer Website',
      'Das Plugin zeigt das Programm außerhalb der App, wo es alle lesen können. Lassen Sie Sessions weg, die nur für manche sind.',
    ),
    LECTURE_FORM_VIDEO_CALL: brief(
      'Zusehen oder mitreden',
      'Bei einem Stream oder Video sieht man zu, in einem Videoanruf sieht und hört man einander. Die Adresse eines Streams gehört zum Raum.',
    ),
    NON_REGISTERED_MIVORA_ACCESS: brief(
      'Für jeden Zweck ein Link',
      'Wer einen Link hat, kann ihn weitergeben. Haben Ihre Website und Ihr Newsletter verschiedene, können Sie einen löschen und den anderen behalten.',
    ),
    ON_PREMISE_NETWORKING_TIMES: brief(
      'Denken Sie an die Pausen',
      'Zwischen den Sessions ist am meisten Zeit für Treffen. Ändern Sie diese Zeiten später, bleiben gebuchte Treffen, wo sie sind.',
    ),
    VIDEO_CALL_NETWORKING_TIMES: brief(
      'Auch für die zu Hause',
      'Anrufe brauchen keinen Raum, können also beginnen, bevor die Türen öffnen. Ändern Sie diese Zeiten später, bleiben gebuchte Anrufe, wo sie sind.',
    ),
    ON_SITE_PARTNER_MEETINGS: brief(
      'Zeit für den Weg',
      'Aussteller öffnen eigene Zeiten innerhalb derer, die Sie hier festlegen. Fünf Minuten Pause reichen für den Weg von Stand zu Stand.',
    ),
    VIRTUAL_PARTNER_MEETINGS: brief(
      'Kurze Anrufe',
      'Aussteller öffnen eigene Zeiten innerhalb derer, die Sie hier festlegen. Eine Pause nach jedem Anruf hilft, wenn einer länger dauert.',
    ),
    ORG_VENDOR_LABEL: brief(
      'Ihr Wort für alle',
      'Schreiben Sie die Mehrzahl, etwa „Partner“, in jeder Sprache des Events. Das Wort steht im Menü, sofern der Menüpunkt keine eigene Bezeichnung hat.',
    ),
    ORG_STAFF_LABEL: brief(
      'Wer am Stand antwortet',
      'Das Wort steht auf der Seite eines Ausstellers über den Personen. Ist das Feld leer, nimmt die App ihr eigenes Wort.',
    ),
    PAGE_MENU_EDITOR: brief(
      'Menüpunkte enthalten Seiten',
      'Legen Sie erst einen Menüpunkt an, dann ordnen Sie ihm Seiten zu. Löschen Sie ihn, verschwinden seine Seiten aus dem Menü; wer den Link hat, kann sie weiterhin lesen.',
    ),
    PERSON_FORM_BASIC_INFO: brief(
      'Wie man sich selbst schreibt',
      'Übernehmen Sie den Namen von der Website oder aus einer E-Mail der Person. Wer ein Konto hat, hat die E-Mail-Adresse selbst gewählt.',
    ),
    PERSON_FORM_BIO: brief(
      'Drei Sätze genügen',
      'Sagen Sie zuerst, was die Person heute macht, dann, was sie zur Fachfrau oder zum Fachmann macht. Fragen Sie, bevor Sie einen Text von anderswo übernehmen.',
    ),
    PRODUCT_FORM_CLASSIFICATION: brief(
      'Wo man es sucht',
      'Denken Sie an die Wörter eines Käufers, nicht an die in Ihrer Preisliste. Am besten sind wenige Einträge, die gut passen.',
    ),
    QUICK_FILTER_BUTTONS_EDITOR_VIEW: brief(
      'Ein Druck statt vieler',
      'Diese Schaltflächen filtern das Programm nach Tags, die Sie dafür wählen. Stellen Sie die nach vorn, die die meisten brauchen.',
    ),
    QUICK_FILTER_BUTTONS_EDITOR_DIALOG: brief(
      'Ein Wort, das alles sagt',
      'Am besten sind ein oder zwei Wörter, etwa „Für Einsteiger“. Wählen Sie dann die Session-Tags, nach denen die Schaltfläche filtert.',
    ),
    SESSION_CHAT_ENABLED_TOGGLE: brief(
      'Sie wählen, wo',
      'Ist dies an, wählen Sie im Formular jeder Session, ob sie einen Chat hat. Eine Session mit externem Tool hat keinen.',
    ),
    SESSION_SURVEY_ENABLED_TOGGLE: brief(
      'Umfragen und Fragen',
      'Die Adresse des Tools tragen Sie im Formular einer Session ein. Eine solche Session hat keinen Chat.',
    ),
    SESSION_PARTS_ENABLED_TOGGLE: brief(
      'Mehrere Vorträge, eine Session',
      'Die Teile einer Session legen Sie in ihrem Formular an. Jeder kann eigene Speaker und Dateien haben.',
    ),
    SESSION_FILES_ENABLED_TOGGLE: brief(
      'Mehr als Folien',
      'Folien für Teilnehmende können Sessions in jedem Fall haben. Mit diesem Schalter können Sie auch die Originalfolien der Speaker und weitere Dateien sammeln.',
    ),
    SUBJECT_EDITOR: brief(
      'Wörter, die Käufer kennen',
      'Fragen Sie zwei Aussteller, ob sie sich in Ihrer Liste wiederfinden. Löschen Sie ein Fachgebiet, verlieren es die Aussteller, die es haben.',
    ),
    TICKET_CATEGORY_EDITOR: brief(
      'Wann ein Ticket zu haben ist',
      'Man kann ein Ticket kaufen, sobald es veröffentlicht ist, im festgelegten Zeitraum und solange es welche gibt. Die Liste sagt zu jedem, wie es darum steht.',
    ),
    TICKET_EDITOR: brief(
      'Wer was sehen darf',
      'Im Formular einer Session können Sie diese vor Personen mit bestimmten Tickets verbergen. Löschen Sie hier ein Ticket, verlieren es alle, die es haben.',
    ),
    TOPIC_EDITOR: brief(
      'Für alle etwas dabei',
      'Alle Speaker sollten ein passendes Thema finden. Löschen Sie eines, findet niemand mehr Sessions darüber.',
    ),
  },
};

/** An animation that needs no script, and shows a tag finding its session. */
const video = `<!doctype html>
<html lang="en">
  <head>
    <meta charset="utf-8" />
    <title>Sort a programme in one minute</title>
    <style nonce="%NONCE%">
      body { margin: 0; background: #003a3e; }
      main { height: 100vh; overflow: hidden; }
      svg { width: 100%; height: 100%; }
      .tag { animation: drop 3s 0.5s both paused; }
      input { position: absolute; inset: 0; z-index: 1; width: 100%; height: 100%; margin: 0; opacity: 0; cursor: pointer; }
      input:focus-visible ~ svg { outline: 3px solid #ffb870; outline-offset: -3px; }
      input:checked ~ svg .tag { animation-play-state: running; }
      input:checked ~ svg .play { display: none; }
      @keyframes drop { 60%, 100% { transform: translate(-104px, 42px); } }
    </style>
  </head>
  <body>
    <main>
      <input type="checkbox" aria-label="Play" />
      <svg viewBox="0 0 320 180" aria-hidden="true">
        <g fill="#fff">
          <rect x="24" y="28" width="200" height="34" rx="8" opacity=".16" />
          <rect x="24" y="72" width="200" height="34" rx="8" opacity=".28" />
          <rect x="24" y="116" width="200" height="34" rx="8" opacity=".16" />
        </g>
        <rect class="tag" x="240" y="37" width="56" height="16" rx="5" fill="#ffb870" />
        <g class="play"><circle cx="160" cy="90" r="26" fill="#fff" /><path d="M153 78v24l19-12z" fill="#003a3e" /></g>
      </svg>
    </main>
  </body>
</html>`;
