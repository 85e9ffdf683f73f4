import { InjectionToken } from '@angular/core';

/** Fixed when the app is built; the variants stand in app/settings.ts. An empty text hides what needs it. */
export interface BuildSettings {
  /** The white-label client's record on the service; empty for the product's own brand. */
  readonly whiteLabel: string;
  readonly whiteLabelName: string;
  /** The brand as people read it, and its pictures: the logo for a dark ground, and a square sign. */
  readonly title: string;
  readonly logo: string;
  readonly icon: string;
  readonly apiUrl: string;
  readonly socketUrl: string;
  /** Host of the page that opens a visitor's access link. */
  readonly qrCodeUrl: string;
  readonly cepUrl: string;
  readonly websiteUrl: string;
  readonly useTermsUrl: string;
  readonly privacyPolicyUrl: string;
  readonly supportEmail: string;
  readonly appDownloadUrl: string;
  readonly partnerOffersUrl: string;
  readonly googleClientId: string;
  /** The same app on Apple's devices. */
  readonly googleIosClientId: string;
  readonly pushAppId: string;
}

export const BUILD_SETTINGS = new InjectionToken<BuildSettings>('BuildSettings');

/** The product's own brand has a few features that white-label clients don't: social login, deep links, sharing. */
export function isProductBuild({ whiteLabel, whiteLabelName }: BuildSettings) {
  return !whiteLabel || whiteLabelName.includes('lotmira');
}
