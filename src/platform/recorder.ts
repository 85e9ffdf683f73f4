import { ChosenFile } from './files';

export interface Recording {
  /** Stops, and resolves with the recording. */
  finish(): Promise<ChosenFile>;
  discard(): void;
}

/** Records from the microphone. Fails without the permission. */
export async function recordSound(): Promise<Recording> {
  const microphone = await navigator.mediaDevices.getUserMedia({ audio: true });
  // Every phone can play mp4, but not every one can record it.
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
