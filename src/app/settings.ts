import { BuildSettings } from '../services/build-settings';

const common = {
  apiUrl: 'https://api.lotmira.example',
  socketUrl: 'wss://api.lotmira.example',
  cepUrl: 'https://cep.lotmira.example',
  qrCodeUrl: '',
  websiteUrl: '',
  useTermsUrl: '',
  privacyPolicyUrl: '',
  supportEmail: '',
  appDownloadUrl: '',
  partnerOffersUrl: '',
  googleClientId: '',
  googleIosClientId: '',
  pushAppId: '',
};

/** One entry for each client that the app is built for. */
const CLIENTS: Record<string, BuildSettings> = {
  verdanil: {
    ...common,
    whiteLabel: '5f0c9a1e7b3d2c4e6a8f0b1d',
    whiteLabelName: 'verdanil',
    title: 'Verdanil',
    logo: 'assets/img/verdanil/logo.svg',
    icon: 'assets/img/verdanil/icon.svg',
  },
  lotmira: {
    ...common,
    whiteLabel: '',
    whiteLabelName: 'lotmira',
    title: 'Lotmira',
    logo: 'assets/img/lotmira/logo.svg',
    icon: 'assets/img/lotmira/icon.svg',
  },
};

/** The client is named in index.html, where the mock server also puts its own addresses. */
export function buildSettings(): BuildSettings {
  const { client, ...addresses } = JSON.parse(document.getElementById('build')!.textContent!);
  if (!Object.hasOwn(CLIENTS, client)) {
    const message = `index.html names the client "${client}", which src/app/settings.ts does not have.`;
    document.body.textContent = message;
    throw new Error(message);
  }
  return { ...CLIENTS[client], ...addresses };
}
