const SECOND_TRY_MILLIS = 1000;

/** Loads a piece of the app at its first use, and once more where that fails: a phone loses a single answer easily. */
export const lazily = <T>(load: () => Promise<T>): Promise<T> =>
  load().catch(() => new Promise((resolve) => setTimeout(resolve, SECOND_TRY_MILLIS)).then(load));

/** In the words of the browsers: a script was there when the app was started, and can't be fetched now. */
export const isMissingScript = (error: unknown) =>
  error instanceof Error && /dynamically imported module|importing a module script failed/i.test(error.message);
