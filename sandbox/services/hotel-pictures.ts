// Flat drawings of a hotel in the airline's colours, 960 by 640.

const [ink, navy, blue, pale, tint, sand, gold, pink] = [
  '#002859',
  '#02397b',
  '#1f74df',
  '#c1ddff',
  '#ecf4ff',
  '#f9daaf',
  '#f0a04b',
  '#ff527b',
];

const box = (x: number, y: number, width: number, height: number, fill: string, radius = 0) =>
  `<rect x="${x}" y="${y}" width="${width}" height="${height}" rx="${radius}" fill="${fill}"/>`;
const disc = (x: number, y: number, r: number, fill: string) => `<circle cx="${x}" cy="${y}" r="${r}" fill="${fill}"/>`;
const row = (count: number, draw: (i: number) => string) => Array.from({ length: count }, (_, i) => draw(i)).join('');

/** A tower, a town house and a motel: left, top, width and height. */
const shapes = [
  [220, 120, 520, 440],
  [330, 50, 300, 510],
  [110, 290, 740, 270],
] as const;

function facade(wall: string, house: number) {
  const [x, y, width, height] = shapes[house % shapes.length]!;
  const columns = Math.floor(width / 92);
  const margin = (width - columns * 92 + 36) / 2;
  const windows = columns * Math.floor((height - 110) / 84);
  return (
    box(x, y, width, height, wall, 14) +
    row(windows, (i) =>
      box(x + margin + (i % columns) * 92, y + 40 + Math.floor(i / columns) * 84, 56, 52, (i + house) % 3 ? tint : gold, 6),
    ) +
    box(x + width / 2 - 50, 490, 100, 80, ink, 8)
  );
}

/** The partner's photos, by file name. */
const scenes: Record<string, { category: number; description: string; draw: (wall: string, house: number) => string }> = {
  exterior: {
    category: 1,
    description: 'Exterior',
    draw: (wall, house) => box(0, 0, 960, 640, pale) + disc(790, 130, 60, '#fff') + facade(wall, house) + box(0, 560, 960, 80, navy),
  },
  lobby: {
    category: 2,
    description: 'Lobby',
    draw: (wall) =>
      box(0, 0, 960, 640, tint) +
      row(3, (i) => box(270 + i * 200, 0, 6, 130, ink) + disc(273 + i * 200, 150, 38, gold)) +
      box(180, 320, 600, 180, wall, 20) +
      box(160, 300, 640, 34, ink, 12) +
      box(0, 500, 960, 140, sand),
  },
  room: {
    category: 3,
    description: 'Room',
    draw: (wall) =>
      box(0, 0, 960, 640, tint) +
      box(90, 90, 230, 250, pale, 10) +
      box(410, 230, 460, 170, wall, 26) +
      box(400, 360, 480, 150, '#fff', 22) +
      row(2, (i) => box(440 + i * 210, 320, 180, 70, pale, 26)) +
      box(400, 430, 480, 90, blue, 18) +
      box(0, 520, 960, 120, sand),
  },
  bathroom: {
    category: 6,
    description: 'Bathroom',
    draw: (wall) =>
      box(0, 0, 960, 640, tint) +
      disc(250, 210, 110, '#fff') +
      disc(250, 210, 92, pale) +
      box(140, 400, 220, 60, '#fff', 30) +
      box(470, 360, 400, 150, wall, 70) +
      box(440, 340, 460, 40, '#fff', 20) +
      box(0, 520, 960, 120, sand),
  },
  pool: {
    category: 4,
    description: 'Pool',
    draw: (wall) =>
      box(0, 0, 960, 640, pale) +
      box(0, 300, 960, 340, sand) +
      box(120, 350, 720, 220, wall, 110) +
      row(3, (i) => box(230 + i * 170, 420 + (i % 2) * 50, 130, 10, '#fff', 5)) +
      disc(800, 120, 70, pink),
  },
  dining: {
    category: 5,
    description: 'Restaurant',
    draw: (wall) =>
      box(0, 0, 960, 640, '#fef8ee') +
      disc(480, 330, 220, '#fff') +
      disc(480, 330, 150, wall) +
      disc(480, 330, 80, gold) +
      box(170, 170, 26, 330, navy, 13) +
      box(764, 170, 26, 330, navy, 13),
  },
};

export const pictureKinds = Object.entries(scenes).map(([name, { category, description }]) => ({ name, category, description }));

const walls = [blue, navy, '#0c4d9d', '#0f766e'];

/** The drawing for a file name such as "room-2". The number sets the colour of the house. */
export function hotelPicture(name: string): string | undefined {
  const [scene = '', house = '0'] = name.split('-');
  const drawing = scenes[scene]?.draw(walls[Number(house) % walls.length]!, Number(house));
  return drawing && `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 960 640">${drawing}</svg>`;
}
