import { Picture } from '../watching';
import { JpegMaker } from './jpeg-files';
import { Packets } from './rtp';
import { VideoTrack } from './sdp';
import { StreamError } from './stream-error';
import { Frame, FrameMaker } from './video-frames';

/** Where pictures go, and what goes wrong on the way. */
export interface Output {
  show(picture: Picture): void;
  fail(error: unknown): void;
}

export interface Decoder<Input> {
  decode(input: Input): void;
  close(): void;
}

type FrameDecoder = Decoder<Frame> & { backlog(): number };

/** Frames. A phone that is further behind than a second or so skips ahead: what is seen at a gate must be live. */
const LONGEST_BACKLOG = 30;

/** Turns a track's packets into pictures. */
export function decoderFor({ encoding, parameterSets }: VideoTrack, output: Output): Decoder<Packets> {
  return encoding === 'JPEG'
    ? jpegDecoder(output)
    : videoDecoder(new FrameMaker(encoding, parameterSets), output);
}

/** What comes while one picture is being decoded is left out. One that cannot be read is, too. */
function jpegDecoder({ show }: Output): Decoder<Packets> {
  const files = new JpegMaker();
  let busy = false;
  return {
    decode(packets) {
      const file = files.make(packets);
      if (!file || busy) return;
      busy = true;
      void createImageBitmap(new Blob([file]))
        .then(show, () => undefined)
        .finally(() => (busy = false));
    },
    close: () => undefined,
  };
}

/** Which decoder it takes is known only with the first frame; the next ones queue up behind that. */
function videoDecoder(frames: FrameMaker, output: Output): Decoder<Packets> {
  let chosen: Promise<FrameDecoder> | undefined;
  let ready: FrameDecoder | undefined;
  return {
    decode(packets) {
      const frame = frames.make(packets);
      if (!frame) return;
      if (ready && ready.backlog() > LONGEST_BACKLOG) return frames.skip();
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
    decode({ data, isKey, due }) {
      // An iPhone puts the pictures in order by these times.
      decoder.decode(new EncodedVideoChunk({ data, type: isKey ? 'key' : 'delta', timestamp: due }));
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
