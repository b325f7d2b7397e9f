/** The content of the file, imported with `{ loader: 'text' }`. */
declare module '*.css' {
  const text: string;
  export default text;
}
