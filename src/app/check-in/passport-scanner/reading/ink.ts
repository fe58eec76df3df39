/** A picture with a single value per point, row by row. */
export interface Plane {
  readonly width: number;
  readonly height: number;
  readonly values: Float32Array;
}

/** The pixels of a picture as a canvas returns them: red, green, blue and opacity. */
export type Pixels = Pick<ImageData, 'width' | 'height' | 'data'>;

/** Half the side of the square that each point is compared with, a little less than a character. */
const REACH = 18;

/** How much darker each point is than its surroundings. Print stands out, while shadows and coloured backgrounds vanish. */
export function inkOf({ width, height, data }: Pixels): Plane {
  const grey = new Float32Array(width * height);
  for (let i = 0; i < grey.length; i++) grey[i] = 0.3 * data[4 * i]! + 0.59 * data[4 * i + 1]! + 0.11 * data[4 * i + 2]!;
  const sums = sumsOf(grey, width, height);
  const values = new Float32Array(width * height);
  for (let y = 0; y < height; y++) {
    const [top, bottom] = [Math.max(0, y - REACH), Math.min(height, y + REACH + 1)];
    for (let x = 0; x < width; x++) {
      const [left, right] = [Math.max(0, x - REACH), Math.min(width, x + REACH + 1)];
      const sum =
        sums[bottom * (width + 1) + right]! -
        sums[top * (width + 1) + right]! -
        sums[bottom * (width + 1) + left]! +
        sums[top * (width + 1) + left]!;
      const around = sum / ((bottom - top) * (right - left));
      values[y * width + x] = Math.max(0, (around - grey[y * width + x]!) / (around + 16));
    }
  }
  return { width, height, values };
}

/** For each corner, the sum of all values above and to the left of it. */
function sumsOf(values: Float32Array, width: number, height: number) {
  const sums = new Float64Array((width + 1) * (height + 1));
  for (let y = 0; y < height; y++) {
    let row = 0;
    for (let x = 0; x < width; x++) {
      row += values[y * width + x]!;
      sums[(y + 1) * (width + 1) + x + 1] = sums[y * (width + 1) + x + 1]! + row;
    }
  }
  return sums;
}

/** The same picture with each point averaged with its neighbours, so that single dark points vanish. */
export function softened({ width, height, values }: Plane): Plane {
  const soft = new Float32Array(values.length);
  const columns = new Float32Array(width);
  for (let y = 1; y < height - 1; y++) {
    const at = y * width;
    for (let x = 0; x < width; x++) columns[x] = values[at - width + x]! + values[at + x]! + values[at + width + x]!;
    for (let x = 1; x < width - 1; x++) soft[at + x] = (columns[x - 1]! + columns[x]! + columns[x + 1]!) / 9;
  }
  return { width, height, values: soft };
}

/** The interpolated value at a position between points. */
export function valueAt({ width, height, values }: Plane, x: number, y: number) {
  const [left, top] = [Math.floor(x), Math.floor(y)];
  if (left < 0 || top < 0 || left >= width - 1 || top >= height - 1) return 0;
  const [u, v, at] = [x - left, y - top, top * width + left];
  return (1 - v) * ((1 - u) * values[at]! + u * values[at + 1]!) + v * ((1 - u) * values[at + width]! + u * values[at + width + 1]!);
}
