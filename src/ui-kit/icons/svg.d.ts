/** The URL of the file, which the build copies beside the scripts; with `{ loader: 'text' }`, its content. */
declare module '*.svg' {
  const address: string;
  export default address;
}
