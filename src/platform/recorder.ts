import { ChosenFile } from './files';

export interface Recording {
  /** Ends it and gives what was recorded. */
  finish(): Promise<ChosenFile>;
  discard(): void;
}

/** Records from the microphone. Fails when the person or the device doesn't allow it. */
export async function recordSound(): Promise<Recording> {
  const microphone = await navigator.mediaDevices.getUserMedia({ audio: true });
  // Every phone plays the first, not every one can record it.
  const [type, ending] = MediaRecorder.isTypeSupported('audio/mp4')
    ? ['audio/mp4', 'm4a']
    : ['audio/webm', 'webm'];
  const recorder = new MediaRecorder(microphone, { mimeType: type });
  const recorded = new Promise<Blob>(resolve => {
    recorder.ondataavailable = ({ data }) => resolve(data);
  });
  recorder.start();
  const discard = () => {
    recorder.stop();
    microphone.getTracks().forEach(track => track.stop());
  };
  return {
    discard,
    async finish() {
      discard();
      return new File([await recorded], `${new Date().toISOString()}.${ending}`, { type });
    },
  };
}
