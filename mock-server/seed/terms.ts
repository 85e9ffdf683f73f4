/*
 * Stores the terms of use together with the users' consent, and serves the same texts as small web
 * pages. It must run after all users have been added, because the list of those who accepted is
 * built from the users present at that moment. The texts are HTML fragments without a page around
 * them, so that one constant can go into the record as it is and into a page through webPage.
 */
import type { Store } from '../store.ts';
import { ago } from './made-up.ts';

const useTermsText =
  '<h3>Termos de uso</h3><p>O aplicativo aproxima moradores, portaria e administração do seu condomínio.</p>' +
  '<p><b>Sua conta</b> é pessoal. Mantenha seus dados em dia e não empreste sua senha: visitas e reservas feitas com ela valem como suas.</p>' +
  '<p><b>O que você publica</b> é de sua responsabilidade. Trate os vizinhos com respeito e publique apenas o que é seu.</p>' +
  '<p><b>Em uma emergência</b>, ligue também para 190, 192 ou 193. O aplicativo depende de conexão.</p>';
const privacyPolicyText =
  '<h3>Política de privacidade</h3><p>Guardamos seu nome, contatos, documentos e foto para que a portaria e a administração saibam quem você é.</p>' +
  '<p><b>Quem vê:</b> apenas quem cuida do condomínio, e somente quando for necessário.</p>' +
  '<p><b>Seus direitos:</b> em “Meus dados” você corrige seu cadastro ou exclui sua conta quando quiser.</p>';
const storeText =
  '<h3>Baixe o aplicativo</h3><p>Esta página faz as vezes da loja de aplicativos na demonstração.</p>';

/**
 * The text is inserted without escaping, so it must be valid HTML.
 */
const webPage = (text: string) =>
  `<!doctype html><html lang="pt-BR"><meta name="viewport" content="width=device-width"><title>Demonstração</title>
  <style>body { max-width: 640px; margin: 32px auto; padding: 0 16px; color: #4c4c4c; font: 16px/1.6 sans-serif }</style>
  ${text}</html>`;

/** The terms of use, which everybody has accepted, and the web pages that the app's settings link to. */
export function addTerms(store: Store) {
  store.add('terms', {
    enabled: true,
    useTermsText,
    privacyPolicyText,
    acceptedBy: store.data.users.map(({ _id }) => _id),
    createdAt: ago(300),
  });
  // The third text appears only as a page and is not part of the terms record.
  const site = { '/termos': useTermsText, '/privacidade': privacyPolicyText, '/baixar': storeText };
  // The pages don't declare their encoding themselves. The type has to name UTF-8, or a browser
  // may garble the accents.
  for (const [path, text] of Object.entries(site))
    store.media.set(path, { type: 'text/html; charset=utf-8', content: webPage(text) });
}
