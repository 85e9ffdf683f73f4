/*
 * Fills in the electronic side of a condominium: cameras, the virtual keys that open its gates,
 * requests for devices and a log of device events. Cameras are stored before the keys, because two
 * of the keys hold the id of a camera. Requests and events refer to residents, so only units with
 * users are passed on to them, and the vehicles have to be in the store for a request to find one.
 */
import { cameraLogin } from '../cameras/login.ts';
import type { Condo, Unit } from '../records.ts';
import type { Store } from '../store.ts';
import { ago, pick } from './made-up.ts';

/** The position of the demo condominium's gate. */
export const gatePosition = { latitude: -22.8934, longitude: -47.0511 };

/** Cameras, virtual keys, requests for access devices, and the events of the devices at the gates. */
export function addDevices(store: Store, condo: Condo, units: Unit[]) {
  const inhabited = units.filter(({ users }) => users.length);
  addKeys(store, condo, addCameras(store, condo));
  addRequests(store, condo, inhabited);
  // Only the homes of the demo people get events; the anchors make the pattern match the whole
  // identification.
  for (const unit of inhabited.filter(({ identification }) => /^(204C|302A|502B)$/.test(identification))) {
    addEvents(store, condo, unit);
  }
}

/** One camera of each kind. Host and port are added when the records are sent (see reply.ts). */
function addCameras(store: Store, { _id: condo }: Condo) {
  const add = (name: string, fields: object) => store.add('cameras', { condo, name, ...fields })._id;
  return {
    gate: add('Portaria', {
      manufacturer: 'INTELBRAS',
      protocol: 'HTTP',
      snapshotUrl: '/cameras/gate/snapshot.cgi?channel=1',
      ...cameraLogin,
    }),
    pool: add('Piscina', { manufacturer: 'MONUV' }),
    garage: add('Garagem', {
      manufacturer: 'INTELBRAS',
      protocol: 'DAHUA_WEBSOCKET',
      rtspUrl: 'rtsp://192.168.0.108/h264',
      ...cameraLogin,
    }),
  };
}

function addKeys(store: Store, { _id: condo }: Condo, cameras: { gate: string; garage: string }) {
  const keys = [
    { name: 'Portão social', icon: 'male' },
    { name: 'Portão da garagem', icon: 'car', camera: cameras.garage },
    { name: 'Bicicletário', icon: 'bicycle', geoLocation: true, maxDistance: 100, ...gatePosition },
    { name: 'Entrada de serviço', icon: 'truck', camera: cameras.gate },
  ];
  // Each key gets an actuator of its own, stored first because the key holds its id.
  keys.forEach((key, index) => {
    const actuator = store.add('actuators', { condo, name: `Relé ${index + 1} - ${key.name}` })._id;
    // A key without a position has empty strings here. `key` is spread after the defaults, so the
    // bicycle room replaces them with the gate's position and a distance of 100.
    const defaults = { camera: null, geoLocation: false, maxDistance: '', latitude: '', longitude: '' };
    store.add('virtualKeys', { condo, actuator, ...defaults, ...key, createdAt: ago(200 - index) });
  });
}

const vehicleOf = (store: Store, unit: Unit) =>
  store.data.vehicles.find(({ residence }) => residence === unit._id);

/** Type, status, the resident's description, and the staff's comment on the status. */
const requests = [
  ['TP', 'PENDING', 'Troquei de carro e a tag ficou no antigo.', ''],
  ['CT', 'PENDING', 'Para a diarista, que vem às terças.', ''],
  ['RF', 'APPROVED', 'O controle parou de funcionar.', 'Retirar na portaria.'],
  ['BM', 'APPROVED', '', ''],
  ['CT', 'REJECTED', 'Chaveiro reserva.', 'A unidade já tem o máximo de chaveiros.'],
  ['RF', 'CANCELED', 'Perdi o controle.', 'Estava no porta-luvas.'],
  ['TP', 'APPROVED', '', 'Instalada no para-brisa.'],
] as const;

/** The units of the demo people, by the index of their request. */
const demoUnits: Record<number, string> = { 2: '502B', 3: '204C' };

function addRequests(store: Store, condo: Condo, units: Unit[]) {
  const thisYear = new Date(new Date().getFullYear(), 0, 1).toISOString();
  requests.forEach(([type, requestStatus, requestDescription, requestStatusDescription], index) => {
    // Index 2 goes to 502B and index 3 to 204C. For the rest `demoUnits[index]` is undefined, no
    // unit matches, and `pick` chooses by position, such as 8 for index 4.
    const unit =
      units.find(({ identification }) => identification === demoUnits[index]) ?? pick(units, index * 2);
    // The later of the two dates wins: on 5 January, the request at index 4 would be 8.2 days old
    // and is moved to 1 January. The sort compares text, so both dates need the same ISO form.
    store.add('deviceRequests', {
      type,
      requestStatus,
      requestDescription,
      requestStatusDescription,
      condo: condo._id,
      residence: unit._id,
      user: unit.users.at(-1),
      createdBy: unit.users[0],
      condoVehicle: type === 'TP' || type === 'RF' ? vehicleOf(store, unit)?._id : undefined,
      quantity: type === 'CT' ? 2 : 1,
      // None is from last year: the app shows those of this year first.
      createdAt: [ago(0.2 + index * 2), thisYear].sort()[1]!,
    });
  });
}

const events = [
  ['TP', 'Portão da garagem', 'Entrada de veículo'],
  ['BM', 'Portão social', 'Saída de pedestre'],
  ['CT', 'Bicicletário', 'Acesso liberado'],
] as const;

function addEvents(store: Store, condo: Condo, unit: Unit) {
  for (let index = 0; index < 25; index++) {
    const [deviceType, local, label] = pick(events, index);
    // A vehicle is present only for `TP`, as spreading `false` adds nothing. The serial ends in
    // 310, 311 or 312 in turn, and the oldest event is 0.1 + 24 * 0.43 = 10.42 days old.
    store.add('hardwareEvents', {
      deviceType,
      local,
      label,
      condo: condo._id,
      residence: unit._id,
      user: pick(unit.users, index),
      ...(deviceType === 'TP' && { vehicle: { brand: 'FIAT', plate: 'FQA4B21' } }),
      serial: `00A4F${310 + (index % 3)}`,
      createdAt: ago(0.1 + index * 0.43),
    });
  }
}
