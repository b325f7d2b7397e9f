/*
 * Describes uploads on their way and holds the sample files that records of the sample world refer
 * to by id. The helper `file` builds each entry and takes its size from the media folder while the
 * module loads. The single constants are for data that needs one certain file, and the list at the
 * end gathers them all.
 */
import { statSync } from 'node:fs';
import { MimeType } from '../../../src/core/values/mime-type';
import type { TempFileType } from '../../../src/repositories/file/temp-file.api';
import type { StoredFile } from '../../records/files';
import { mediaFolder } from '../../world/media/serve-media';

/** An upload that is not finished. */
export interface Upload {
  /**
   * The id that the client sends as `tempFileId` when it finishes or uses the upload.
   */
  readonly id: string;
  /**
   * Only this account may send the bytes, finish the upload or put it into a record.
   */
  readonly accountId: string;
  /**
   * The purpose named when the upload is created. It decides which contents pass: a plain text is
   * fine as GENERIC but refused as ACCOUNT_PHOTO.
   */
  readonly tempFileType: ReturnType<typeof TempFileType.toJson>;
  /**
   * Absent until the bytes have come in.
   */
  readonly received?: ReceivedFile;
}

export interface ReceivedFile {
  /** Empty for a file that is too large. */
  readonly bytes: Uint8Array;
  /**
   * Kept apart from the bytes, whose length says nothing about a file that was too large.
   */
  readonly size: number;
  /** As the browser names it. */
  readonly contentType: string;
}

/**
 * `content` is a path inside the media folder here, while an export stores its bytes in the same
 * field. The two parts of the path are joined without a separator. A missing file makes `statSync`
 * throw, so the import of this module fails at once and not the first download.
 */
const file = (id: string, content: string, mimeType: MimeType, name: string): StoredFile => ({
  id,
  name,
  mimeType,
  size: statSync(mediaFolder + content).size,
  content,
});

/** Slides and handouts of sessions. */
export const coldChainSlides = file('coldChainSlides', 'slides.pdf', MimeType.PDF, 'Cold chains, warm cities.pdf');
/**
 * The tests rely on this id and name: they swap "cargoBike" for "coldChain" in a signed address,
 * and expect the spaces of the name as %20 in the download header.
 */
export const cargoBikeSlides = file('cargoBikeSlides', 'bikes.pdf', MimeType.PDF, 'Cargo bikes after the pilot phase.pdf');
/**
 * Also stands among the documents of an exhibitor, which is why a visitor without an account can
 * open it.
 */
export const loadingBayChecklist = file('loadingBayChecklist', 'checkliste.pdf', MimeType.PDF, 'Was eine Ladezone braucht.pdf');
/** Of products. */
export const coldBoxBikeData = file('coldBoxBikeData', 'cold-box-bike.pdf', MimeType.PDF, 'Cargo bike with a cold box.pdf');
export const lockerStudy = file('lockerStudy', 'lockers.pdf', MimeType.PDF, 'Six months with shared lockers.pdf');
/** In the gallery of an exhibitor. */
export const nightShiftVideo = file('nightShiftVideo', 'talk.mp4', MimeType.MP4, 'Night shift.mp4');
/** On the pages of exhibitors. */
export const quaylineRange = file('quaylineRange', 'exhibitors/quayline.pdf', MimeType.PDF, 'Three ways through a narrow street.pdf');
export const halvoroSounds = file('halvoroSounds', 'exhibitors/halvoro.pdf', MimeType.PDF, 'What a delivery sounds like.pdf');
/**
 * A test takes this file away from its exhibitor and gives it to a session, to see who may open it
 * then.
 */
export const norrvikTimetable = file('norrvikTimetable', 'exhibitors/norrvik.pdf', MimeType.PDF, 'Timetable of the barges.pdf');
export const pinegridNight = file('pinegridNight', 'exhibitors/pinegrid.pdf', MimeType.PDF, 'One night in the depot.pdf');
export const cargonestCorner = file('cargonestCorner', 'exhibitors/cargonest.pdf', MimeType.PDF, 'Is your corner right for a locker.pdf');
export const ostervaneTrains = file('ostervaneTrains', 'exhibitors/ostervane.pdf', MimeType.PDF, 'Night trains for goods.pdf');
/** Of proposals. */
export const kerbPoster = file('kerbPoster', 'posters/kerb.pdf', MimeType.PDF, 'Who stands in the loading bay.pdf');
export const ovenPoster = file('ovenPoster', 'posters/bread.pdf', MimeType.PDF, 'Brot um vier.pdf');
export const pausePoster = file('pausePoster', 'posters/pause.pdf', MimeType.PDF, 'The pause that is never taken.pdf');
export const beeperPoster = file('beeperPoster', 'posters/beeper.pdf', MimeType.PDF, 'What does a reversing beeper cost.pdf');
/** Sent in chats. */
export const trialOffer = file('trialOffer', 'emails/offer.pdf', MimeType.PDF, 'Offer for the trial in Elmsund.pdf');
export const loadedBikePhoto = file('loadedBikePhoto', 'photos/bikes.jpg', MimeType.JPG, 'Loaded bike.jpg');
export const hallPhoto = file('hallPhoto', 'photos/hall.jpg', MimeType.JPG, 'Hall 1.jpg');
/**
 * Id, path and name are independent of each other: records refer to the id, the path finds the
 * picture, and the name is what a download is called.
 */
export const yardPhoto = file('yardPhoto', 'photos/depot.jpg', MimeType.JPG, 'Yard at night.jpg');
export const marketPhoto = file('marketPhoto', 'photos/market.jpg', MimeType.JPG, 'Market hall.jpg');
export const harbourPhoto = file('harbourPhoto', 'photos/harbour.jpg', MimeType.JPG, 'Harbour.jpg');

/** On info pages. */
export const boatTimetable = file('boatTimetable', 'boats.pdf', MimeType.PDF, 'Boats and trams.pdf');
export const hallPlan = file('hallPlan', 'halls.pdf', MimeType.PDF, 'Plan of the halls.pdf');

/** On the pages of people. */
export const amarasGreeting = file('amarasGreeting', 'people/amara.mp3', MimeType.MP3, 'Amara Lindqvist.mp3');
export const amarasRules = file('amarasRules', 'people/amara-kerb.mp3', MimeType.MP3, 'Three rules for a good kerb.mp3');
export const amarasDeliveries = file('amarasDeliveries', 'people/amara-deliveries.pdf', MimeType.PDF, 'Forty deliveries before lunch.pdf');
export const samsGreeting = file('samsGreeting', 'people/sam.mp3', MimeType.MP3, 'Sam Kilbride.mp3');
export const ingridsGreeting = file('ingridsGreeting', 'people/ingrid.mp3', MimeType.MP3, 'Ingrid Solheim.mp3');
export const samuelsGreeting = file('samuelsGreeting', 'people/samuel.mp3', MimeType.MP3, 'Samuel Okonedo.mp3');
export const tobiasDoubts = file('tobiasDoubts', 'people/tobias-doubts.pdf', MimeType.PDF, 'Woran ich heute zweifle.pdf');

/**
 * A constant above does not get in here by itself, so a new one has to be added to a row. The ids
 * must differ, since files are looked up by them.
 */
export const files: readonly StoredFile[] = [
  ...[coldChainSlides, cargoBikeSlides, loadingBayChecklist, nightShiftVideo],
  ...[boatTimetable, hallPlan, coldBoxBikeData, lockerStudy],
  ...[quaylineRange, halvoroSounds, norrvikTimetable, pinegridNight, cargonestCorner, ostervaneTrains],
  ...[kerbPoster, ovenPoster, pausePoster, beeperPoster],
  ...[trialOffer, loadedBikePhoto, hallPhoto, yardPhoto, marketPhoto, harbourPhoto],
  ...[amarasGreeting, amarasRules, amarasDeliveries, samsGreeting, ingridsGreeting, samuelsGreeting, tobiasDoubts],
];
