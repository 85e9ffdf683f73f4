/*
 * Turns one spoken phrase into a list of possible transcripts, through a native plugin on a phone
 * and through the browser's own recognizer elsewhere. Both paths share the language and the
 * meaning of their results: an empty list when nothing was recognized, undefined when the
 * permission was refused. Other failures reject the promise.
 */
import { registerPlugin } from '@capacitor/core';
import { isPhone } from './platform';

interface PhoneRecognizer {
  /** Asks only the first time; then it resolves with the earlier answer. */
  requestPermissions(): Promise<{ speechRecognition: string }>;
  start(options: { language: string; prompt: string; popup: boolean }): Promise<{ matches?: string[] }>;
}

interface BrowserRecognizer {
  lang: string;
  onresult: (event: { results: ArrayLike<ArrayLike<{ transcript: string }>> }) => void;
  onerror: (event: { error: string }) => void;
  onend: () => void;
  start(): void;
}

const LANGUAGE = 'pt-BR';
const phone = registerPlugin<PhoneRecognizer>('SpeechRecognition');

/**
 * Listens to one phrase and resolves with what may have been said, the likeliest first; undefined without the
 * permission.
 */
export function listen(prompt: string): Promise<readonly string[] | undefined> {
  return isPhone ? listenOnPhone(prompt) : listenInBrowser();
}

async function listenOnPhone(prompt: string) {
  const { speechRecognition } = await phone.requestPermissions();
  if (speechRecognition !== 'granted') return undefined;
  // A result without `matches` becomes an empty list, because undefined is kept for a refused
  // permission.
  const { matches = [] } = await phone.start({ language: LANGUAGE, prompt, popup: true });
  return matches;
}

function listenInBrowser() {
  return new Promise<readonly string[] | undefined>((resolve, reject) => {
    const { webkitSpeechRecognition: Recognizer } = window as unknown as {
      webkitSpeechRecognition: new () => BrowserRecognizer;
    };
    const recognizer = new Recognizer();
    recognizer.lang = LANGUAGE;
    recognizer.onresult = ({ results }) =>
      resolve(Array.from(results[0] ?? [], ({ transcript }) => transcript));
    recognizer.onerror = ({ error }) =>
      error === 'not-allowed' ? resolve(undefined) : reject(new Error(`Speech recognition: ${error}`));
    // A promise settles only once, so this counts only if neither a result nor an error came
    // first. Without it, silence would leave the caller waiting forever.
    recognizer.onend = () => resolve([]);
    recognizer.start();
  });
}
