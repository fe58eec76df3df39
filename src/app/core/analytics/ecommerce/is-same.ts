/** Whether two records hold the same, whatever the order of their fields. A field without a value counts as absent. */
export const isSame = (a: object, b: object) => write(a) === write(b);

const write = (record: object) =>
  JSON.stringify(
    Object.entries(record)
      .filter(([, value]) => value !== undefined)
      .sort(([a], [b]) => (a < b ? -1 : 1)),
  );
