// Decodes H.265 on phones without a decoder for it. Replies to each frame with its decoded pictures, or with null on
// failure.
import initialize, { type Image } from '@yume-chan/libde265';

const started = initialize({ locateFile: (file: string) => `assets/${file}` }).then(library => ({
  library,
  decoder: new library.Decoder(),
}));

addEventListener('message', ({ data }: MessageEvent<Uint8Array>) => {
  decode(data).then(
    pictures => postMessage(pictures, { transfer: pictures }),
    () => postMessage(null),
  );
});

async function decode(frame: Uint8Array): Promise<VideoFrame[]> {
  const { library, decoder } = await started;
  const pictures: VideoFrame[] = [];
  decoder.pushData(frame, 0n);
  // Not `pushEndOfFrame`: it returns all pictures at once, even if one of a later frame has to be shown before them.
  decoder.pushEndOfNal();
  for (;;) {
    const { error, more } = decoder.decode();
    const image = decoder.getNextPicture();
    if (image) pictures.push(pictureOf(image));
    else if (!more || error === library.Error.ERROR_WAITING_FOR_INPUT_DATA) return pictures;
    else if (!library.isOk(error)) throw new Error('Cannot be decoded');
  }
}

/**
 * Copies the three colour planes out of the library's memory, then frees that. The copy has no gaps between rows or
 * planes, because an iPhone ignores the `layout` option of `VideoFrame`.
 */
function pictureOf(image: Image): VideoFrame {
  if (image.chromaFormat !== 1 || image.getBitsPerPixel(0) !== 8) throw new Error('Not 4:2:0 of eight bits');
  const planes = [0, 1, 2].map(plane => image.getImagePlane(plane));
  const packed = new Uint8Array(planes.reduce((size, { width, height }) => size + width * height, 0));
  let offset = 0;
  for (const { bytes, width, height, stride } of planes) {
    for (let row = 0; row < height; row++, offset += width) {
      packed.set(bytes.subarray(row * stride, row * stride + width), offset);
    }
  }
  const picture = new VideoFrame(packed, {
    format: 'I420',
    codedWidth: planes[0].width,
    codedHeight: planes[0].height,
    colorSpace: { fullRange: image.isFullRange, matrix: 'bt709', primaries: 'bt709', transfer: 'bt709' },
    timestamp: 0,
  });
  image.delete();
  return picture;
}
