import type { Pixels } from './ink';
import { readPicture } from './read-picture';

// Reading takes a tenth of a second and more, in which the page must go on answering taps.
addEventListener('message', ({ data }: MessageEvent<Pixels>) => postMessage(readPicture(data)));
