import { SchemaPath } from '@angular/forms/signals';
import { must } from '../../components/forms/must';

export const OBSERVATION_HINT = 'Digite aqui uma observação se necessário...';

/** What is noted when a key leaves or comes back: nothing, or more than a slip of the finger. */
export function observation(path: SchemaPath<string>) {
  must(path, obs => obs.length !== 1, '* Observação muito curta');
}
