let latest: object | undefined;

/** Loads what a press opens. Undefined if the user has pressed something else since, or the same again: only one of them opens. */
export async function loadPressed<T>(load: () => Promise<T>): Promise<T | undefined> {
  const own = (latest = {});
  const code = await load();
  return own === latest ? code : undefined;
}
