/*
 * Builds small zips byte by byte and checks that filesInZip returns the content of the one real
 * file without the folder, and that it refuses plain text in which no end record is found.
 */
import { filesInZip } from './files-in-zip';

const text = (file: Uint8Array) => new TextDecoder().decode(file);
const bytes = (...parts: (string | number[])[]) =>
  new Uint8Array(parts.flatMap((part) => (typeof part === 'string' ? [...new TextEncoder().encode(part)] : part))).buffer;

it('reads an uncompressed file after a folder, in a zip that ends with a comment', async () => {
  const zero = (count: number) => Array.from({ length: count }, () => 0);
  const entry = (name: string, size: number, offset: number) => [
    'PK\x01\x02',
    zero(16),
    [size, 0, 0, 0, size, 0, 0, 0, name.length, 0],
    zero(12),
    [offset, 0, 0, 0],
    name,
  ];
  // A header of 30 bytes, then the name and the content. The folder a/ therefore takes 30 + 2 = 32
  // bytes, which is the offset that the directory gives for a/b.
  const file = (name: string, content: string) => [
    'PK\x03\x04',
    zero(14),
    [content.length, 0, 0, 0, content.length, 0, 0, 0, name.length, 0, 0, 0],
    name,
    content,
  ];
  const files = [...file('a/', ''), ...file('a/b', 'pass')];
  const list = [...entry('a/', 0, 0), ...entry('a/b', 4, 32)];
  const start = bytes(...files).byteLength;
  const size = bytes(...list).byteLength;
  const end = ['PK\x05\x06', zero(4), [2, 0, 2, 0, size, 0, 0, 0, start, 0, 0, 0, 3, 0], 'end'];
  expect((await filesInZip(bytes(...files, ...list, ...end))).map(text)).toEqual(['pass']);
});

it('rejects anything that isn’t a zip', async () => {
  await expect(filesInZip(bytes('The service has a bad day.'))).rejects.toThrow('no zip');
});
