/** The address of the file, which the build copies beside the scripts. */
declare module '*.svg' {
  const address: string;
  export default address;
}
