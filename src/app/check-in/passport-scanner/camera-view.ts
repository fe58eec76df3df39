import type { Pixels } from './reading/ink';

/** The data page of a passport, in millimetres. */
const PAGE = { width: 125, height: 88 };
/** The size at which a picture is read. */
const PICTURE = { width: 1280, height: 900 };
/** The frame on screen is a little smaller than the area that is read. */
const FRAME = 0.9;

/** Shows the camera's picture, with a frame for the passport. */
export class CameraView {
  private readonly video = document.createElement('video');
  private readonly box = document.createElement('div');
  private readonly canvas = document.createElement('canvas');

  constructor(
    host: HTMLElement,
    private readonly stream: MediaStream,
  ) {
    this.box.className = 'relative size-full overflow-hidden bg-black';
    this.video.className = 'absolute inset-0 size-full object-contain';
    // Phones only start a video by themselves if it is muted and plays inline.
    Object.assign(this.video, { muted: true, playsInline: true, srcObject: stream });
    Object.assign(this.canvas, PICTURE);
    this.box.append(this.video);
    host.replaceChildren(this.box);
  }

  get isShown() {
    return this.video.isConnected;
  }

  async play() {
    await this.video.play();
    this.drawFrame();
    // Turning the phone turns the picture too.
    this.video.addEventListener('resize', () => this.drawFrame());
  }

  /** The part of the current picture to read; undefined before the first picture has arrived. */
  takePicture(): Pixels | undefined {
    const { x, y, width, height } = this.area();
    const context = this.canvas.getContext('2d', { willReadFrequently: true });
    if (!width || !context) return undefined;
    context.drawImage(this.video, x, y, width, height, 0, 0, PICTURE.width, PICTURE.height);
    const { data } = context.getImageData(0, 0, PICTURE.width, PICTURE.height);
    return { ...PICTURE, data };
  }

  remove() {
    this.stream.getTracks().forEach((track) => track.stop());
    this.video.srcObject = null;
    this.box.remove();
  }

  /** The middle of the picture, in the proportions of a data page. */
  private area(share = 1) {
    const { videoWidth, videoHeight } = this.video;
    const width = share * Math.min(videoWidth, (videoHeight * PAGE.width) / PAGE.height);
    const height = (width * PAGE.height) / PAGE.width;
    return { x: (videoWidth - width) / 2, y: (videoHeight - height) / 2, width, height };
  }

  /** Draws in the video's own coordinates, so that the frame fits the picture at any screen size. */
  private drawFrame() {
    const { videoWidth, videoHeight } = this.video;
    const { x, y, width, height } = this.area(FRAME);
    const page = `M${x} ${y}h${width}v${height}h${-width}z`;
    const drawing = document.createElementNS('http://www.w3.org/2000/svg', 'svg');
    drawing.setAttribute('viewBox', `0 0 ${videoWidth} ${videoHeight}`);
    drawing.setAttribute('class', 'absolute inset-0 size-full');
    drawing.setAttribute('aria-hidden', 'true');
    const path = (shape: string, look: string) => {
      const part = document.createElementNS('http://www.w3.org/2000/svg', 'path');
      part.setAttribute('d', shape);
      part.setAttribute('class', look);
      drawing.append(part);
    };
    path(`M0 0h${videoWidth}v${videoHeight}h${-videoWidth}z${page}`, 'fill-black/50 [fill-rule:evenodd]');
    path(`${page}M${x} ${y + height * 0.76}h${width}`, 'fill-none stroke-white stroke-2 [vector-effect:non-scaling-stroke]');
    this.box.querySelector('svg')?.remove();
    this.box.append(drawing);
  }
}
