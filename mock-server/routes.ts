import { authenticate } from './account.ts';
import { type Call, createRouter, type Handler, type Routes } from './router.ts';
import { accountRoutes, openAccountRoutes } from './routes/account.ts';
import { chatRoutes } from './routes/chat.ts';
import { communityRoutes } from './routes/community.ts';
import { condoRoutes } from './routes/condos.ts';
import { deviceRoutes } from './routes/devices.ts';
import { fileRoutes } from './routes/files.ts';
import { financeRoutes } from './routes/finance.ts';
import { folderRoutes } from './routes/folders.ts';
import { gateRoutes } from './routes/gate.ts';
import { keyRoutes } from './routes/keys.ts';
import { maintenanceRoutes } from './routes/maintenance.ts';
import { occurrenceRoutes } from './routes/occurrences.ts';
import { postalRoutes } from './routes/postal.ts';
import { reservationRoutes } from './routes/reservations.ts';
import { unitRoutes } from './routes/units.ts';
import { visitorRoutes } from './routes/visitors.ts';

/** Wraps the handler of a route that needs a signed-in user. */
const withUser =
  (handle: Handler): Handler<Call> =>
  call =>
    handle(Object.assign(call, authenticate(call.store, call.authorization)));

/**
 * The routes for signed-in users. Those of the API's versions 2 and 3 begin with 'v2/' and 'v3/'. How to add a collection is
 * described in collections.ts.
 */
const routes: Routes = {
  ...accountRoutes,
  ...communityRoutes,
  ...condoRoutes,
  ...unitRoutes,
  ...visitorRoutes,
  ...financeRoutes,
  ...maintenanceRoutes,
  ...deviceRoutes,
  ...occurrenceRoutes,
  ...reservationRoutes,
  ...fileRoutes,
  ...folderRoutes,
  ...keyRoutes,
  ...gateRoutes,
  ...chatRoutes,
};

export const findRoute = createRouter({
  ...Object.fromEntries(Object.entries(routes).map(([key, handle]) => [key, withUser(handle)])),
  ...openAccountRoutes,
  ...postalRoutes,
});
