// Serves the airline's services at the app's own address, as the built app has them.
const paths = [
  '/gateway',
  '/pci',
  '/identity',
  '/cms',
  '/flags',
  '/portal',
  '/monitoring',
  '/card',
  '/chat',
  '/contact-db',
  '/partners',
  '/tiles',
  '/sandbox',
];

export default Object.fromEntries(paths.map((path) => [path, { target: process.env.SANDBOX, xfwd: true }]));
