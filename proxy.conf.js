// The services stand under the app's own address, as in the built app.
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
