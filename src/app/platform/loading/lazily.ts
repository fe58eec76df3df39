const SECOND_TRY_MILLIS = 1000;

/** Loads a part of the app when it is first used. Tries twice, because a phone easily loses a single answer. */
export const lazily = <T>(load: () => Promise<T>): Promise<T> =>
  load().catch(() => new Promise((resolve) => setTimeout(resolve, SECOND_TRY_MILLIS)).then(load));

/** Whether a script could not be fetched, according to the browsers' own messages. */
export const isMissingScript = (error: unknown) =>
  error instanceof Error &&
  // Safari says the last one if a server answers with a page.
  /dynamically imported module|importing a module script failed|not a valid JavaScript MIME type/i.test(error.message);
