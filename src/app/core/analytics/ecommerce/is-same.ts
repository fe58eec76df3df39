/** Whether two objects have the same content, in whatever order. A field without a value counts as missing. */
export const isSame = (a: object, b: object) => write(a) === write(b);

const write = (record: object) =>
  JSON.stringify(
    Object.entries(record)
      .filter(([, value]) => value !== undefined)
      .sort(([a], [b]) => (a < b ? -1 : 1)),
  );
