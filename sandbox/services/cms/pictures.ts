// Flat drawings in the airline's colours, 960 by 640. Each begins with its background, and screens may crop the edges.

const ink = '#002859';
const navy = '#02397b';
const deep = '#0c4d9d';
const blue = '#1f74df';
const pale = '#c1ddff';
const tint = '#ecf4ff';
const pink = '#ff527b';
const sand = '#f9daaf';
const gold = '#f0a04b';

const shape = (d: string, fill: string, more = '') => `<path d="${d}" fill="${fill}" ${more}/>`;
const box = (x: number, y: number, width: number, height: number, fill: string, radius = 0) =>
  `<rect x="${x}" y="${y}" width="${width}" height="${height}" rx="${radius}" fill="${fill}"/>`;
const disc = (x: number, y: number, r: number, fill: string) => `<circle cx="${x}" cy="${y}" r="${r}" fill="${fill}"/>`;
const ground = (fill: string) => box(0, 0, 960, 640, fill);
const at = (x: number, y: number, scale: number, content: string) => `<g transform="translate(${x} ${y}) scale(${scale})">${content}</g>`;

const cloud = (x: number, y: number, scale: number, fill = '#fff') =>
  at(x, y, scale, shape('M20 60a26 26 0 0 1 4-52 40 40 0 0 1 74-2 30 30 0 0 1 46 18 19 19 0 0 1-4 36z', fill));
const plane = (x: number, y: number, scale: number, fill = '#fff') =>
  at(x, y, scale, shape('m0 8 16 8 10-3c4-1 6 1 4 4l-8 5-2 16-6 2-3-15-9 4-1 7-4 1-1-9-6-6 3-3 8 1 8-6-12-4z', fill));
const trail = (d: string) =>
  `<path d="${d}" fill="none" stroke="${pale}" stroke-width="5" stroke-dasharray="1 18" stroke-linecap="round"/>`;

const sea =
  shape('M0 430c120-50 240-50 360-10s330 70 600-30v250H0z', blue) +
  shape('M0 500c150-50 260-20 400 5s330 20 560-45v180H0z', deep) +
  shape('M0 585c180-40 320 10 480 5s300-40 480-25v75H0z', navy);

const tower = (x: number, width: number, height: number, fill: string) => {
  const lights = Array.from({ length: Math.floor(height / 62) }, (_, i) => box(x + 22, 545 - height + i * 56, width - 44, 14, pale, 4));
  return box(x, 520 - height, width, height + 120, fill, 8) + lights.join('');
};

const peaks = (y: number, fill: string, snow: string) =>
  shape(`M-40 640 190 ${y + 60} 330 ${y + 190} 520 ${y - 60} 760 ${y + 210} 850 ${y + 130} 1010 640z`, fill) +
  shape(`m520 ${y - 60} 76 86-38-6-26 36-32-32-42 12z`, snow) +
  shape(`m190 ${y + 60} 52 50-32 2-24 24-30-34z`, snow);

const seat = (x: number, fill: string) =>
  at(
    x,
    190,
    1,
    box(20, 0, 150, 260, fill, 36) + box(45, 22, 100, 60, pale, 18) + box(0, 210, 190, 90, deep, 28) + box(-18, 150, 36, 120, ink, 16),
  );

const drawings: Record<string, string> = {
  beach: ground(pale) + disc(730, 190, 84, pink) + cloud(90, 110, 1.6) + cloud(430, 60, 1.1, tint) + sea + plane(560, 250, 3.2),
  city:
    ground(tint) +
    disc(190, 170, 64, sand) +
    cloud(620, 80, 1.5) +
    [
      tower(60, 130, 230, blue),
      tower(220, 110, 350, deep),
      tower(360, 160, 280, navy),
      tower(550, 120, 410, blue),
      tower(700, 180, 250, deep),
    ].join('') +
    shape('M0 560h960v80H0z', ink) +
    plane(330, 30, 2.6, blue),
  mountains:
    ground(pale) +
    disc(170, 150, 60, '#fff') +
    cloud(640, 90, 1.5) +
    peaks(230, deep, '#fff') +
    shape('M0 560c200-70 420-60 960-10v90H0z', ink),
  desert:
    ground('#fef8ee') +
    disc(700, 210, 92, pink) +
    shape('M0 420c200-90 330-60 500 10s300 60 460 0v210H0z', sand) +
    shape('M0 520c260-80 420-10 600 10s260-10 360-40v150H0z', gold) +
    shape(
      'M250 470V300a22 22 0 0 1 44 0v60h34v-44a18 18 0 0 1 36 0v62a20 20 0 0 1-20 20h-50v72zm0-60h-40a20 20 0 0 1-20-20v-50a18 18 0 0 1 36 0v34h24z',
      '#0f766e',
    ) +
    plane(470, 120, 2.6, deep),
  window:
    ground(tint) +
    box(270, 50, 420, 540, '#fff', 190) +
    `<clipPath id="w"><rect x="306" y="86" width="348" height="468" rx="160"/></clipPath><g clip-path="url(#w)">` +
    ground(blue) +
    disc(560, 210, 46, pink) +
    cloud(300, 320, 1.7) +
    cloud(470, 410, 1.8, tint) +
    shape('M240 470 640 380l40 26-300 130H240z', ink) +
    '</g>' +
    box(90, 180, 60, 300, pale, 30) +
    box(810, 180, 60, 300, pale, 30),
  seats:
    ground(tint) +
    box(0, 470, 960, 170, pale) +
    [seat(130, blue), seat(395, navy), seat(660, blue)].join('') +
    box(60, 60, 840, 46, '#fff', 23),
  card:
    ground(pale) +
    cloud(50, 70, 1.5) +
    cloud(680, 460, 1.6) +
    `<g transform="rotate(-8 480 320)">${box(230, 170, 500, 312, ink, 30)}${shape('M230 380c130-70 300-30 500-90v162a30 30 0 0 1-30 30H260a30 30 0 0 1-30-30z', blue)}` +
    `${box(276, 250, 74, 56, gold, 10)}${plane(610, 210, 2.4)}${box(276, 400, 190, 16, '#fff', 8)}${box(276, 430, 120, 12, pale, 6)}</g>`,
  family:
    ground(tint) +
    disc(760, 170, 70, pink) +
    cloud(110, 90, 1.6) +
    shape('M0 500c260-60 620-60 960 0v140H0z', pale) +
    [
      [300, 300, navy, 1.15],
      [470, 330, blue, 1],
      [610, 400, pink, 0.72],
    ]
      .map(([x, y, fill, scale]) =>
        at(x as number, y as number, scale as number, disc(50, -46, 38, sand) + box(0, 0, 100, 190, fill as string, 44)),
      )
      .join('') +
    shape('M748 452v-18a10 10 0 0 1 10-10h20a10 10 0 0 1 10 10v18h-12v-16h-16v16z', ink) +
    box(720, 450, 96, 100, gold, 16),
  wifi:
    ground(navy) +
    cloud(60, 470, 2, deep) +
    cloud(640, 430, 2.1, deep) +
    [90, 160, 230]
      .map(
        (r, i) =>
          `<path d="M${480 - r} ${300 - r * 0.2}a${r * 1.25} ${r * 1.25} 0 0 1 ${2 * r} 0" fill="none" stroke="${['#fff', pale, blue][i]}" stroke-width="26" stroke-linecap="round"/>`,
      )
      .join('') +
    plane(400, 330, 5),
  menu:
    ground('#fef8ee') +
    box(0, 440, 960, 200, sand) +
    shape('M250 260h190l-18 216a24 24 0 0 1-24 22H292a24 24 0 0 1-24-22z', blue) +
    box(236, 226, 218, 46, navy, 18) +
    box(300, 330, 90, 70, '#fff', 35) +
    shape('M540 330h230l-14 150a20 20 0 0 1-20 18H574a20 20 0 0 1-20-18z', pink) +
    [590, 650, 710].map((x, i) => disc(x, 318 - (i % 2) * 18, 40, gold)).join(''),
  route:
    ground(tint) +
    cloud(90, 420, 1.6) +
    cloud(660, 90, 1.6) +
    trail('M150 460C260 200 560 120 800 260') +
    disc(150, 460, 22, pink) +
    disc(800, 260, 22, blue) +
    plane(470, 130, 4, deep),
};

/** A drawing as a complete SVG file, or nothing for an unknown name. */
export const drawingOf = (name: string): string | undefined =>
  drawings[name] && `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 960 640" width="960" height="640">${drawings[name]}</svg>`;

/** The app reads the route map as text: named groups of plain shapes, without scripts. */
export const routeMap =
  '<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 600 340"><g id="map" ><g id="outline_1" ><path fill="#ecf4ff" d="M30 60c150-50 380-40 520 10l-30 150-160 90-120-40L60 220z"></path></g>' +
  '<g id="routes_1" ><path fill="none" stroke="#1f74df" d="M520 90C400 40 200 60 90 190M520 90C440 120 330 140 270 130"></path></g>' +
  '<g id="dot_1" ><circle fill="#002859" cx="520" cy="90" r="6"></circle><circle fill="#002859" cx="90" cy="190" r="6"></circle><circle fill="#002859" cx="270" cy="130" r="6"></circle></g></g></svg>';
