/** Computes values when they are first read, and keeps them, because long lists read them at every redraw. */
export class KeptValues {
  private readonly values = new Map<string, unknown>();

  protected keep<T>(name: string, compute: () => T): T {
    if (!this.values.has(name)) this.values.set(name, compute());
    return this.values.get(name) as T;
  }
}
