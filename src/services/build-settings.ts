import { InjectionToken } from '@angular/core';

/**
 * The settings of the client that the app is built for, from app/settings.ts. An empty text hides the features that
 * need it.
 */
export interface BuildSettings {
  /** The identifier of the white-label client on the service; empty for the product's own brand. */
  readonly whiteLabel: string;
  readonly whiteLabelName: string;
  /** The brand's name as users see it, its logo for a dark background, and its square icon. */
  readonly title: string;
  readonly logo: string;
  readonly icon: string;
  readonly apiUrl: string;
  readonly socketUrl: string;
  /** The host of the website that opens a visitor's access link. */
  readonly qrCodeUrl: string;
  readonly cepUrl: string;
  readonly websiteUrl: string;
  readonly useTermsUrl: string;
  readonly privacyPolicyUrl: string;
  readonly supportEmail: string;
  readonly appDownloadUrl: string;
  readonly partnerOffersUrl: string;
  readonly googleClientId: string;
  readonly googleIosClientId: string;
  readonly pushAppId: string;
}

export const BUILD_SETTINGS = new InjectionToken<BuildSettings>('BuildSettings');

/** The product's own brand has features that white-label clients lack: social log-in, deep links, sharing the app. */
export function isProductBuild({ whiteLabel, whiteLabelName }: BuildSettings) {
  return !whiteLabel || whiteLabelName.includes('lotmira');
}
