import type { Pixels } from './ink';
import { readPicture } from './read-picture';

// Reading takes a tenth of a second or more, and the page must keep responding to taps.
addEventListener('message', ({ data }: MessageEvent<Pixels>) => postMessage(readPicture(data)));
