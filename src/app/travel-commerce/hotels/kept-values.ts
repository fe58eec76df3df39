/** Values that are worked out when they are first read, and kept: long lists read the same ones at every redraw. */
export class KeptValues {
  private readonly values = new Map<string, unknown>();

  protected keep<T>(name: string, compute: () => T): T {
    if (!this.values.has(name)) this.values.set(name, compute());
    return this.values.get(name) as T;
  }
}
