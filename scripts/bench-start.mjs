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
