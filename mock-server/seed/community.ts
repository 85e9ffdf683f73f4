import type { Condo } from '../records.ts';
import { updateRatings } from '../routes/community.ts';
import type { Store } from '../store.ts';
import { ago, phone, pick } from './made-up.ts';
import { addPicture } from './pictures.ts';
import { addItemPicture } from './item-pictures.ts';

/** What the neighbours sell, lose, think and ask, and the firms that would serve them. */
export function addCommunity(store: Store, acacias: Condo, vilaSolar: Condo) {
  addAds(store, acacias, vilaSolar);
  addLostAndFound(store, acacias);
  addRatings(store, acacias);
  addQuestions(store, acacias);
  addPartners(store);
}

const homesIn = ({ data }: Store, { _id }: Condo) =>
  data.residences.filter(({ condo, users }) => condo === _id && users.length);

function addAds(store: Store, acacias: Condo, vilaSolar: Condo) {
  const ads = [
    [
      acacias,
      'Bicicleta aro 26',
      'Revisada em novembro, 21 marchas.\nAcompanha cadeado.',
      650,
      'SPORTS',
      'bicycle',
    ],
    [
      acacias,
      'Bolos caseiros por encomenda',
      'Cenoura, fubá e chocolate. Entrego na porta.',
      38.5,
      'FOOD',
      'cake',
    ],
    [
      acacias,
      'Sofá de três lugares',
      'Retrátil, cinza, sem manchas. Retirar no local.',
      1200,
      'FURNITURE',
      'sofa',
    ],
    [
      acacias,
      'Aulas de violão',
      'Para crianças e adultos, aos sábados.',
      undefined,
      'JOB_SERVICE',
      undefined,
    ],
    [vilaSolar, 'Notebook 14 polegadas', 'Dois anos de uso, com carregador.', 1890, 'ELECTRONIC', 'laptop'],
  ] as const;
  ads.forEach(([condo, title, description, price, category, thing], number) => {
    const home = pick(homesIn(store, condo), number * 3);
    const hues = number ? [number * 70] : [200, 140];
    store.add('advertises', {
      ...{ title, description, price, category, condo: condo._id, city: condo['city'] },
      state: number % 2 ? 'NEW' : 'USED',
      public: number !== 1,
      phone: phone(500 + number),
      pictures: thing ? hues.map(hue => addItemPicture(store, thing, hue)) : [],
      residence: home._id,
      createdBy: home.users[0],
      createdAt: ago(1 + number * 2),
    });
  });
}

function addLostAndFound(store: Store, { _id: condo }: Condo) {
  const found = [
    ['Molho de chaves', 'Garagem, perto do elevador', 'key', 2],
    ['Óculos de grau', 'Borda da piscina', 'glasses', 12],
    ['Guarda-chuva azul', 'Hall do bloco B', 'umbrella', 40],
  ] as const;
  const [, , umbrella] = found.map(([title, local, thing, days]) =>
    store.add('lostAndFounds', {
      ...{ condo, title, local, status: 'PENDING', foundAt: ago(days), createdAt: ago(days) },
      picture: addItemPicture(store, thing, 30 + days * 5),
    }),
  );
  Object.assign(umbrella!, { status: 'CLOSED', withdrawBy: 'Sônia Peixoto', withdrawAt: ago(38) });
}

function addRatings(store: Store, acacias: Condo) {
  const places = [
    [
      'Portaria',
      'O atendimento de quem chega e de quem mora.',
      ['Cordialidade', 'Rapidez'],
      [
        [5, 5],
        [5, 4],
        [4, 2],
      ],
    ],
    [
      'Academia',
      'Aparelhos e ambiente do térreo do bloco A.',
      ['Limpeza', 'Aparelhos', 'Ventilação'],
      [[5, 4, 3]],
    ],
    ['Salão de festas', 'Conte como foi a sua festa.', ['Limpeza', 'Cozinha'], []],
  ] as const;
  const opinions = ['Equipe nota dez.', '', 'À noite a fila das encomendas demora.'];
  places.forEach(([title, description, items, marks], age) => {
    const place = store.add('ratingLocals', {
      condo: acacias._id,
      title,
      description,
      items,
      createdAt: ago(30 + age),
    });
    marks.forEach((stars, number) => {
      const home = pick(homesIn(store, acacias), number * 5 + age);
      store.add('ratings', {
        ...{ condo: acacias._id, place: place._id, residence: home._id, createdBy: home.users[0] },
        description: opinions[number + age],
        ratings: items.map((item, at) => ({ item, rating: stars[at] })),
        createdAt: ago(3 + number * 4),
      });
    });
    updateRatings(store, place);
  });
}

function addQuestions(store: Store, { _id: condo }: Condo) {
  const questions = {
    'Em que horário posso fazer mudança?':
      'De segunda a sexta, das 8h às 17h.\nAos sábados, das 9h às 13h.\nAvise a portaria dois dias antes.',
    'Onde descarto óleo de cozinha e pilhas?': 'Nos coletores ao lado da lixeira do subsolo.',
    'Como peço a segunda via do boleto?': 'No site da administradora: www.administradora.example/boletos',
    'Quando falta água, a quem aviso?': 'Ao zelador, pelo interfone 94, ou à portaria.',
  };
  for (const [question, answer] of Object.entries(questions)) store.add('faqs', { condo, question, answer });
}

function addPartners(store: Store) {
  const partners = [
    [
      'Verde Vivo Jardinagem',
      'verdevivo',
      ['Jardinagem', 'Paisagismo'],
      'Poda, adubação e projetos de jardim para condomínios.',
    ],
    [
      'Sobe Bem Elevadores',
      'sobebem',
      ['Elevadores', 'Plantão 24 horas'],
      'Manutenção preventiva e modernização de elevadores.',
    ],
    ['Água Clara Piscinas', 'aguaclara', ['Piscinas'], 'Tratamento semanal, com laudo da qualidade da água.'],
  ] as const;
  partners.forEach(([name, site, tags, description], order) => {
    const logo = `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 96 96"><rect width="96" height="96" fill="hsl(${130 + order * 45} 45% 36%)"/>
<text x="48" y="65" font-family="sans-serif" font-size="48" font-weight="700" text-anchor="middle" fill="#fff">${name[0]}</text></svg>`;
    store.add('partners', {
      ...{ name, tags, description, order, url: `www.${site}.example` },
      logo: store.find('files', addPicture(store, site, logo))!.url,
      emails: [`contato@${site}.example`],
      phones: [phone(600 + order)],
    });
  });
}
