/*
 * Checks the markup that the report functions build, with no print window and no Angular
 * injection. Each result is reduced to its visible text and compared whole, so a changed label,
 * order or blank length fails the test.
 */
import { expect, it } from 'vitest';
import { GateOccurrence } from '../../models/occurrence';
import { buildCard, buildImportReportLine } from './report.service';

/**
 * Entities are not decoded, so escaped input stays visible as `&lt;b&gt;`, while an unescaped
 * `<b>` would vanish here as a tag.
 */
const textOf = (html: unknown) =>
  String(html)
    .replace(/<[^>]*>/g, ' ')
    .replace(/\s+/g, ' ')
    .trim();

it('prints a card to fill in for the sub-types DELIVERY and OTHER only', () => {
  const sent = {
    title: 'Caixa <b>',
    description: 'Frágil & "leve"',
    viewers: { residences: [{ identification: '1A' }, { identification: '2B' }] },
    trackingNumbers: ['QB1', 'QB2'],
    ...{ protocolYear: 2026, protocolMonth: 3, protocolSeq: 7 },
  };
  // The protocol comes from year 2026, month 3 and number 7: the month is padded to two digits,
  // giving 2026037.
  const cardOf = (subType: string) => textOf(buildCard(new GateOccurrence({ ...sent, subType })));
  const day = '_____/_____/_______';
  expect(cardOf('DELIVERY')).toBe(
    `Caixa &lt;b&gt; Protocolo: 2026037 Destinatário: ${'_'.repeat(36)} Residência: 1A - 2B` +
      ` Data de recebimento: ${day} Data de entrega: ${day} Código(s) de rastreio: QB1 - QB2` +
      ` Retirado por: ${'_'.repeat(47)} ${'_'.repeat(71)} Assinatura`,
  );
  expect(cardOf('OTHER')).toBe(
    `Caixa &lt;b&gt; Protocolo: 2026037 Residência: 1A - 2B Data ${day} Título: Caixa &lt;b&gt;` +
      ` Descrição: Frágil &amp; &quot;leve&quot; ${'_'.repeat(71)} Assinatura`,
  );
  expect(cardOf('NOISE')).toBe('');
});

it('shows dashes for what is missing in an import', () => {
  expect(textOf(buildImportReportLine(['Ana', '', '<i>']))).toBe('Ana --- &lt;i&gt;');
});
