import { HttpService } from './http.service';
import { below, Path } from './path';
import { Query } from './query';
import { Build, listed, one } from './replies';

/** The five usual requests for the records under a path: `resource(http, v1`condos/${condo}/pets`, raw => new Pet(raw))`. */
export function resource<T>(http: HttpService, path: Path, build: Build<T>) {
  return {
    list: async (query?: Query) => listed(await http.getWithFullResponse(path, query), build),
    get: async (id: string, query?: Query) => one(await http.get(below(path, id), query), build),
    create: (body: object) => http.post(path, body),
    update: (id: string, body: object) => http.put(below(path, id), body),
    remove: (id: string) => http.delete(below(path, id)),
  };
}
