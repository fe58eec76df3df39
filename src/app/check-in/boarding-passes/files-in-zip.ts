const END_MARK = 0x06054b50;
const STORED = 0;

/** The contents of a zip's files, in the order of its directory. */
export async function filesInZip(zip: ArrayBuffer): Promise<Uint8Array[]> {
  const view = new DataView(zip);
  let end = zip.byteLength - 22;
  // A comment may follow the end record.
  while (end >= 0 && view.getUint32(end, true) !== END_MARK) end--;
  if (end < 0) throw new Error('The download is no zip file.');
  const files: Promise<Uint8Array>[] = [];
  let entry = view.getUint32(end + 16, true);
  for (let left = view.getUint16(end + 10, true); left > 0; left--) {
    const [method, size] = [view.getUint16(entry + 10, true), view.getUint32(entry + 20, true)];
    const [name, extra, remark] = [28, 30, 32].map((at) => view.getUint16(entry + at, true)) as [number, number, number];
    const isFolder = view.getUint8(entry + 45 + name) === '/'.charCodeAt(0);
    const file = view.getUint32(entry + 42, true);
    // The file's own header may be longer than its copy in the directory.
    const start = file + 30 + view.getUint16(file + 26, true) + view.getUint16(file + 28, true);
    if (!isFolder) files.push(unpack(new Uint8Array(zip, start, size), method));
    entry += 46 + name + extra + remark;
  }
  return Promise.all(files);
}

async function unpack(packed: Uint8Array<ArrayBuffer>, method: number): Promise<Uint8Array> {
  if (method === STORED) return packed;
  const unpacked = new Response(packed).body!.pipeThrough(new DecompressionStream('deflate-raw'));
  return new Uint8Array(await new Response(unpacked).arrayBuffer());
}
