/** The URL of the file, imported with `{ loader: 'file' }`. */
declare module 'maplibre-gl/dist/maplibre-gl-worker.mjs' {
  const address: string;
  export default address;
}
