import { Picture } from '../watching';
import { JpegMaker } from './jpeg-files';
import { Packets } from './rtp';
import { VideoTrack } from './sdp';
import { StreamError } from './stream-error';
import { Frame, FrameMaker } from './video-frames';

/** Receives the decoded pictures, and the error that ends the stream. */
export interface Output {
  show(picture: Picture): void;
  fail(error: unknown): void;
}

export interface Decoder<Input> {
  decode(input: Input): void;
  close(): void;
}

type FrameDecoder = Decoder<Frame> & { backlog(): number };

/**
 * In frames, about a second. A phone that is further behind skips to the next key frame, because the picture of a gate
 * must be live.
 */
const MAX_BACKLOG = 30;

/** Creates the decoder that turns a track's packets into pictures. */
export function decoderFor({ encoding, parameterSets }: VideoTrack, output: Output): Decoder<Packets> {
  return encoding === 'JPEG'
    ? jpegDecoder(output)
    : videoDecoder(new FrameMaker(encoding, parameterSets), output);
}

/** Skips the pictures that arrive while another one is being decoded, and those that can't be read. */
function jpegDecoder({ show }: Output): Decoder<Packets> {
  const files = new JpegMaker();
  let isBusy = false;
  return {
    decode(packets) {
      const file = files.make(packets);
      if (!file || isBusy) return;
      isBusy = true;
      void createImageBitmap(new Blob([file]))
        .then(show, () => undefined)
        .finally(() => (isBusy = false));
    },
    close: () => undefined,
  };
}

/** The first frame decides which decoder is needed. Further frames wait until that one is ready. */
function videoDecoder(frames: FrameMaker, output: Output): Decoder<Packets> {
  let chosen: Promise<FrameDecoder> | undefined;
  let ready: FrameDecoder | undefined;
  return {
    decode(packets) {
      const frame = frames.make(packets);
      if (!frame) return;
      if (ready && ready.backlog() > MAX_BACKLOG) return frames.skip();
      chosen ??= choose(frame.codec, output).then(decoder => (ready = decoder));
      chosen.then(decoder => decoder.decode(frame)).catch(output.fail);
    },
    close: () => void chosen?.then(decoder => decoder.close()).catch(() => undefined),
  };
}

async function choose(codec: string, output: Output): Promise<FrameDecoder> {
  const config = { codec, optimizeForLatency: true };
  if ('VideoDecoder' in window && (await VideoDecoder.isConfigSupported(config)).supported) {
    return deviceDecoder(config, output);
  }
  if (codec.startsWith('hev1')) return softwareDecoder(output);
  throw new StreamError('UNSUPPORTED');
}

function deviceDecoder(config: VideoDecoderConfig, { show, fail }: Output): FrameDecoder {
  const decoder = new VideoDecoder({ output: show, error: () => fail(new StreamError('DECODER')) });
  decoder.configure(config);
  return {
    backlog: () => decoder.decodeQueueSize,
    decode({ data, isKey, timestamp }) {
      // An iPhone sorts the pictures by their timestamps.
      decoder.decode(new EncodedVideoChunk({ data, type: isKey ? 'key' : 'delta', timestamp }));
    },
    close: () => decoder.state !== 'closed' && decoder.close(),
  };
}

function softwareDecoder({ show, fail }: Output): FrameDecoder {
  const worker = new Worker(new URL('./h265.worker', import.meta.url), { type: 'module' });
  let backlog = 0;
  worker.onerror = () => fail(new StreamError('DECODER'));
  worker.onmessage = ({ data }: MessageEvent<VideoFrame[] | null>) => {
    backlog--;
    if (data) data.forEach(show);
    else fail(new StreamError('DECODER'));
  };
  return {
    backlog: () => backlog,
    decode({ data }) {
      backlog++;
      worker.postMessage(data, [data.buffer]);
    },
    close: () => worker.terminate(),
  };
}
