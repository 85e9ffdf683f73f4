import { SchemaPath } from '@angular/forms/signals';
import { must } from '../../components/forms/must';

export const OBSERVATION_HINT = 'Digite aqui uma observação se necessário...';

/** The rule for the observation of a lent or returned key: it may be empty, but not a single character. */
export function observationRule(path: SchemaPath<string>) {
  must(path, obs => obs.length !== 1, '* Observação muito curta');
}
