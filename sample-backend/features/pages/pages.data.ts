/*
 * Defines the stored form of a page and builds the four pages that the sample event starts with.
 * emptyPage gives the defaults, also for pages that organisers create later, so a change there
 * reaches both. The helper below it lays pictures, documents and the given fields over these
 * defaults. The ids of the pages are what the event's menu refers to, so renaming one means
 * changing the menu too.
 */
import type { PageJson } from '../../../src/repositories/page/page.api';
import type { EntityRecord } from '../../records/entities';
import { texts } from '../../world/words';
import { type Photo, photo } from '../exhibitors/exhibitors.data';
import { boatTimetable, hallPlan } from '../files/files.data';
import { fileJson, type StoredFile } from '../../records/files';

/**
 * The extra flag stays on the server side of showPage, which takes it out of the record and reads
 * it to decide whether admins are listed among the staff. Without it they are not, as on a page
 * fresh from emptyPage.
 */
export type Page = EntityRecord<PageJson> & {
  /** Participants see the admins as people to contact. */
  readonly isAdminShown?: boolean;
};

/** How much a page may have; for documents, the same as the event says. */
const galleryConfig = { maxCount: 10, imageLimit: 10 };
/**
 * These limits are stored beside the items as their config. Nothing here counts against them: a
 * sample page with five documents would be built all the same.
 */
export const pageDocuments = { maxCount: 4, documentLimit: 4 };

/**
 * A new page is published at once unless the caller's fields say otherwise, so participants can
 * read it as soon as it is saved.
 */
export function emptyPage(orgId: string, pageId: string): Page {
  // `id` and `pageId` must be the same, as records are looked up by the id that menus and requests
  // name. The items are new arrays on each call, but the config objects are shared by all pages
  // and must not be changed in place.
  return {
    ...{ id: pageId, orgId, pageId, mtime: 0, pageType: 'INFO', isPublished: true, titleSource: {} },
    gallery: { config: galleryConfig, items: [] },
    portfolio: { config: pageDocuments, items: [] },
  };
}

/**
 * Kept apart from the other fields because both lists are converted before they fit into a page.
 * Either may be left out, and then counts as empty.
 */
interface Media {
  /** The page has the event's logo after the first one. */
  readonly photos?: readonly Photo[];
  /**
   * A file may be on several pages: boatTimetable is on two, and the tests hide both before they
   * expect a participant to be refused the file.
   */
  readonly documents?: readonly StoredFile[];
}

/**
 * The given fields are spread last and win over everything before them, which is how the quiz gets
 * IFRAME in place of INFO. A gallery among them would replace the pictures altogether.
 */
function page(pageId: string, { photos = [], documents = [] }: Media, fields: Partial<PageJson>): Page {
  // `as const` keeps the type at the literal 'IMAGE', where it would otherwise widen to string.
  const logo = { galleryItemType: 'IMAGE' as const, url: '/sample/pictures/0/logo.svg', analyticsId: 'logo' };
  // Puts the logo second: hall, stage, market become hall, logo, stage, market. Without photos
  // there is nothing to walk through, so the gallery stays empty and has no logo either. Note that
  // map also passes the index to photo as a second argument.
  const pictures = photos.map(photo).flatMap((it, i) => (i ? it : [it, logo]));
  // The id of the file serves for analytics, so the same document counts under one id on each page
  // that has it.
  const items = documents.map((file) => ({ portfolioItemType: 'DOCUMENT' as const, preview: fileJson(file), analyticsId: file.id }));
  // Admins are shown by default here, so those of the help page appear among its staff for
  // participants too. A page that names none is not affected.
  return {
    ...emptyPage('expo', pageId),
    gallery: { config: galleryConfig, items: pictures },
    portfolio: { config: pageDocuments, items },
    isAdminShown: true,
    ...fields,
  };
}

/** The info pages of the Sample Expo, in the order of its menu. */
export const pages: readonly Page[] = [
  page(
    'info',
    { photos: ['harbour', 'bikes'], documents: [boatTimetable] },
    {
      titleSource: texts('Getting here', 'Anreise'),
      subtitleSource: texts('By boat, tram, bike or on foot', 'Mit Schiff, Bahn, Rad oder zu Fuß'),
      bodySource: texts(
        'The Harbour Hall lies on the river, two kilometres from the main station. Your badge is your ticket for boats and trams, on all three days.\n\n*By boat*\nEleven minutes from the quay behind the station. In the morning there is coffee on board. Cargo bikes may come along if they weigh less than 250 kilos.\n\n*By tram*\nFourteen minutes to the stop at gate B. In the morning one leaves every six minutes.\n\n*By bike*\nThere are 900 stands, half of them under a roof, and a pump at gate A. Large bikes park on the left.\n\n*By car*\nWe have 60 parking spaces, and they are for people who cannot come otherwise. Write to Olga, and she keeps one for you.',
        'Die Hafenhalle liegt am Fluss, zwei Kilometer vom Hauptbahnhof. Ihr Schild ist an allen drei Tagen Ihr Fahrschein für Schiffe und Bahnen.\n\n*Mit dem Schiff*\nElf Minuten ab dem Anleger hinter dem Bahnhof. Morgens gibt es Kaffee an Bord. Lastenräder dürfen mit, wenn sie weniger als 250 Kilo wiegen.\n\n*Mit der Straßenbahn*\nVierzehn Minuten bis zur Haltestelle an Tor B. Morgens fährt alle sechs Minuten eine.\n\n*Mit dem Rad*\nEs gibt 900 Stellplätze, die Hälfte davon überdacht, und eine Pumpe an Tor A. Große Räder parken links.\n\n*Mit dem Auto*\nWir haben 60 Parkplätze für alle, die nicht anders kommen können. Schreiben Sie Olga, dann hält sie einen für Sie frei.',
      ),
      admins: ['olga'],
    },
  ),
  page(
    'halls',
    { photos: ['hall', 'stage', 'market'], documents: [hallPlan, boatTimetable] },
    {
      titleSource: texts('Halls and rooms', 'Hallen und Räume'),
      subtitleSource: texts('Where everything is, and how to get in', 'Wo alles ist und wie man hineinkommt'),
      bodySource: texts(
        'The doors open at half past eight and close at seven in the evening.\n\n- *Hall 1* has the rows A and B.\n- *Hall 2* has the rows C and D. Behind it lies the Test Yard. Please wear closed shoes there.\n- *Upstairs* are Forum B, the rooms Aspen and Birch, and a quiet room without screens.\n- *The Main Stage* is in the foyer, and so is the Winter Garden. It is warm there, also in winter.\n\nLifts go up beside the cloakroom and behind booth C12. The Main Stage has places for wheelchairs in rows 1 and 8, and a hearing loop. Dogs are welcome, except in the Test Yard.',
        'Die Türen öffnen um halb neun und schließen um sieben Uhr abends.\n\n- *In Halle 1* sind die Reihen A und B.\n- *In Halle 2* sind die Reihen C und D. Dahinter liegt der Testhof. Bitte tragen Sie dort geschlossene Schuhe.\n- *Oben* sind das Forum B, die Räume Espe und Birke und ein Ruheraum ohne Bildschirme.\n- *Die Hauptbühne* ist im Foyer, ebenso der Wintergarten. Dort ist es warm, auch im Winter.\n\nAufzüge fahren neben der Garderobe und hinter Stand C12. Vor der Hauptbühne gibt es Rollstuhlplätze in den Reihen 1 und 8 und eine Höranlage. Hunde sind willkommen, nur nicht auf dem Testhof.',
      ),
    },
  ),
  page(
    'help',
    {},
    {
      titleSource: texts('Help on site', 'Hilfe vor Ort'),
      subtitleSource: texts('Somebody is there from eight to eight', 'Von acht bis acht ist jemand da'),
      bodySource: texts(
        'You find us at the information desk in the foyer, in the green waistcoats. Or write to one of us below.\n\n- *First aid* is beside the cloakroom. In an emergency, call 112.\n- *Wi-Fi:* choose “Harbour Hall”. There is no password.\n- *Lost and found* is at the information desk. What nobody has fetched by the last evening is given to the seamen’s mission.\n- *Something is wrong?* If somebody makes you feel unwell, tell us. We listen, and we act.',
        'Sie finden uns am Infostand im Foyer, in den grünen Westen. Oder schreiben Sie einer von uns, siehe unten.\n\n- *Erste Hilfe* gibt es neben der Garderobe. Im Notfall wählen Sie 112.\n- *WLAN:* Wählen Sie „Harbour Hall“. Es gibt kein Passwort.\n- *Fundsachen* liegen am Infostand. Was am letzten Abend niemand abgeholt hat, bekommt die Seemannsmission.\n- *Etwas stimmt nicht?* Wenn Ihnen jemand zu nahe tritt, sagen Sie es uns. Wir hören zu, und wir handeln.',
      ),
      admins: ['olga', 'person11', 'person48'],
    },
  ),
  // Embedded, with the token of the user in its address.
  page(
    'quiz',
    {},
    {
      pageType: 'IFRAME',
      titleSource: texts('Guess your street', 'Schätzen Sie Ihre Straße'),
      iframeUrlSource: texts('/sample/quiz?token={jwt:quiz}', '/sample/quiz-de?token={jwt:quiz}'),
      openInIframe: true,
      isFullWidth: true,
    },
  ),
];
