import { noUnitToReportFrom } from '../../components/units/unit-offer';
import type { Condo } from '../../models/condo';
import type { AlertOptions } from '../../navigation/dialogs';
import type { PageName } from '../../navigation/page-table';

const residentsOnly = (condo: Condo): AlertOptions => ({
  title: 'Residência não encontrada',
  message: `Somente ${condo.label('resident', { plural: true })} com residência podem executar esta ação.\nClique em selecionar para escolher sua residência`,
});

/** The pages that tiles open only for people with a unit, each with the alert that everybody else gets. */
export const UNIT_PAGES: Partial<Record<PageName, (condo: Condo) => AlertOptions>> = {
  AccessLiberationPage: residentsOnly,
  MyReservationsPage: residentsOnly,
  PrivateOccurrencePage: condo => noUnitToReportFrom(condo, '', 'não encontrada(o)'),
};
