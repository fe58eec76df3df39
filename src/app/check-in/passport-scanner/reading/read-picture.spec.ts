/*
 * Draws a photograph of a passport sheet pixel by pixel and checks what readPicture makes of it.
 * For each pixel, photograph works out the matching point on the untilted sheet, and inkAt says
 * how dark the print is there, using the same drawings that the reader compares against. Nothing
 * in the picture is left to chance, so a failure can be repeated.
 */
import { drawings, SIGN_HEIGHT, SIGN_WIDTH } from './ocr-b';
import { readPicture } from './read-picture';

const PITCH = 22;
const names = 'P<MEXSATO<DIAZ<<HANA<MARIA<<<<<<<<<<<<<<<<<<';
/**
 * The check digits must fit, or the reading is 'unclear'. For the birth date 880314, 8×7 + 8×3 +
 * 0×1 + 3×7 + 1×3 + 4×1 = 108, so an 8 follows it.
 */
const facts = 'G123456786MEX8803148F33050161234567890<<<<74';

/** A sheet as a camera sees it: turned a little, in uneven light, on a dark table, with the lines at its foot. */
function photograph(lines: readonly string[]) {
  const [width, height, fall] = [1280, 900, 0.04];
  const data = new Uint8ClampedArray(width * height * 4);
  let seed = 7;
  // The fixed seed gives the same noise, between -4 and 4, on each run.
  const noise = () => ((seed = (seed * 16807) % 2147483647) / 2147483647 - 0.5) * 8;
  for (let y = 0; y < height; y++) {
    for (let x = 0; x < width; x++) {
      const [across, down] = [x - width / 2 + fall * (y - height / 2), y - height / 2 - fall * (x - width / 2)];
      const isSheet = Math.abs(across) < 560 && Math.abs(down) < 400;
      const ink = isSheet ? inkAt(lines, across + (44 * PITCH) / 2, down) : 0;
      const light = 150 + (x / width) * 70;
      const value = (isSheet ? light * (1 - 0.75 * ink) : 60) + noise();
      data.set([value, value, value, 255], 4 * (y * width + x));
    }
  }
  return { width, height, data };
}

function inkAt(lines: readonly string[], across: number, down: number) {
  const line = lines[Math.floor((down - 250) / 56)];
  const point = PITCH / SIGN_WIDTH;
  const [column, row] = [Math.floor((across % PITCH) / point), Math.floor(((down - 250) % 56) / point)];
  const sign = across >= 0 && down >= 250 ? line?.[Math.floor(across / PITCH)] : undefined;
  // Rows below the drawing's height form the blank gap between the two lines.
  return sign && row < SIGN_HEIGHT ? Number(drawings[sign]![row * SIGN_WIDTH + column]) / 9 : 0;
}

it('reads a slightly rotated passport in uneven light', () => {
  expect(readPicture(photograph([names, facts]))).toEqual({
    is: 'passport',
    passport: {
      givenNames: 'HANA MARIA',
      surname: 'SATO DIAZ',
      gender: 'Female',
      dateOfBirth: '03/14/1988',
      nationality: 'MEX',
      number: 'G12345678',
      expirationDate: '05/01/2033',
      issuedBy: 'MEX',
    },
  });
});

it.each([
  ['a visa', [names.replace('P', 'V'), facts], 'other document'],
  ['a sheet without machine-readable lines', [], 'print'],
])('doesn’t take %s for a passport', (_, lines, is) => {
  expect(readPicture(photograph(lines))).toEqual({ is });
});
