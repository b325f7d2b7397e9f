// The part of `npm run bench` that opens the app with an empty cache. It measures the traffic in a proxy in front of the server.
import { createServer, request } from 'node:http';
import { setTimeout as wait } from 'node:timers/promises';

/** Far longer than the page's work between two requests, so that only the network determines their order. */
const LATENCY_MS = 1000;

/**
 * Opens a URL, waits for the selector `ready`, and returns the measurements. With `isWhole`, requests that the screen makes right after
 * that count too. `openPage` gets the base URL.
 */
export async function measureStart(serverUrl, openPage, { address, ready, isWhole }) {
  const proxy = await startProxy(serverUrl);
  const page = await openPage(proxy.url);
  await page.goto(address, { waitUntil: 'commit' });
  await page.waitForFunction((selector) => document.querySelector(selector), ready);
  const shown = performance.now();
  if (isWhole) await wait(LATENCY_MS + 500);
  await page.context().close();
  proxy.close();
  const answered = proxy.exchanges.filter(({ end }) => end < shown);
  const counted = isWhole ? proxy.exchanges : answered;
  if (process.env.BENCH_REQUESTS) console.table(counted, ['trip', 'bytes', 'path']);
  return {
    kB: counted.reduce((sum, { bytes }) => sum + bytes, 0) / 1000,
    requests: counted.length,
    roundTrips: Math.max(...answered.map(({ trip }) => trip)),
  };
}

/**
 * Opens a link on a slow line, and measures until the selector `ready`: how long it takes and what is loaded, how long the screen was empty once
 * something had shown, and what was loaded twice. A login loads the page anew, so that itself does not count as such.
 */
export async function measureLink(page, { address, ready }) {
  const line = await page.context().newCDPSession(page);
  const [requests, loaded, frames] = [new Map(), [], []];
  line.on('Network.requestWillBeSent', ({ requestId, type, request: { method, url, postData = '' } }) =>
    requests.set(requestId, { isPage: type === 'Document', name: `${method} ${url} ${postData}` }),
  );
  line.on('Network.requestServedFromCache', ({ requestId }) => requests.delete(requestId));
  line.on('Network.responseReceived', ({ requestId, response }) => response.fromDiskCache && requests.delete(requestId));
  line.on('Network.loadingFinished', ({ requestId, encodedDataLength: bytes }) => {
    if (requests.has(requestId)) loaded.push({ ...requests.get(requestId), bytes });
  });
  line.on('Page.screencastFrame', ({ data, metadata, sessionId }) => {
    frames.push({ size: data.length, time: metadata.timestamp });
    line.send('Page.screencastFrameAck', { sessionId }).catch(() => undefined); // the page may be closed by now
  });
  await line.send('Network.enable');
  await line.send('Network.emulateNetworkConditions', {
    offline: false,
    latency: 300,
    downloadThroughput: 200_000,
    uploadThroughput: 200_000,
  });
  await line.send('Page.startScreencast', { format: 'png' });

  const begin = performance.now();
  await page.goto(address, { waitUntil: 'commit' });
  await page.waitForFunction((selector) => document.querySelector(selector), ready);
  const time = performance.now() - begin;
  await page.context().close();

  // An empty page compresses best, whatever its colour. The next frame comes once something changes.
  const isEmpty = ({ size }) => size < frames[0].size * 1.1;
  const changes = frames.filter((frame, i) => !i || isEmpty(frame) !== isEmpty(frames[i - 1]));
  const gaps = changes.slice(1, -1).map((frame, i) => (isEmpty(frame) ? changes[i + 2].time - frame.time : 0));
  const again = loaded.filter(({ isPage, name }, i) => !isPage && loaded.findIndex((it) => it.name === name) < i);
  if (process.env.BENCH_REQUESTS) console.table(loaded, ['bytes', 'name']);
  return {
    seconds: time / 1000,
    kB: loaded.reduce((sum, { bytes }) => sum + bytes, 0) / 1000,
    empty: 1000 * Math.max(0, ...gaps),
    again: again.length,
  };
}

/** Delays every response. A request belongs to the round trip after the last one that was complete when it arrived. */
async function startProxy(serverUrl) {
  const exchanges = [];
  let answeredTrip = 0;
  const proxy = createServer((incoming, outgoing) => {
    const { url, method, headers, socket } = incoming;
    const exchange = { path: url.slice(0, 70), trip: answeredTrip + 1, bytes: 0, end: Infinity };
    const [due, bytesBefore] = [wait(LATENCY_MS), socket.bytesWritten];
    exchanges.push(exchange);
    outgoing.on('finish', () => {
      Object.assign(exchange, { bytes: socket.bytesWritten - bytesBefore, end: performance.now() });
      answeredTrip = Math.max(answeredTrip, exchange.trip);
    });
    const forwarded = request(serverUrl + url, { method, headers }, async (answer) => {
      await due;
      answer.pipe(outgoing.writeHead(answer.statusCode, answer.headers));
    });
    outgoing.on('close', () => forwarded.destroy());
    incoming.pipe(forwarded).on('error', () => outgoing.destroy());
  });
  await new Promise((resolve) => proxy.listen(0, resolve));
  return { url: `http://localhost:${proxy.address().port}`, exchanges, close: () => proxy.close().closeAllConnections() };
}
