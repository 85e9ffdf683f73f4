/*
 * Holds the manual's answers about downloading, publishing and removing documents, as plain data
 * in reading order. The two articles on changing the documents name administrators as their
 * audience in `role`, while the one on downloading has none.
 */
import type { Article } from '../article';

/**
 * An `id` has to be unique among the articles of all subjects, because their pictures share one
 * folder: a second `download` would get the same `download.webp`. Changing an `id` means renaming
 * its pictures and its walk as well.
 */
export const documents: Article[] = [
  {
    id: 'download',
    title: 'Como baixar um documento?',
    content: [
      'Na tela inicial, toque em DOCUMENTOS e abra a pasta. Se ela tiver muitos arquivos, use BUSCAR POR NOME.',
      'Toque no arquivo e depois em BAIXAR. Quando o download terminar, toque em ABRIR. Fotos, vídeos e áudios abrem direto no aplicativo.',
      { picture: 'A pergunta antes de baixar um arquivo' },
      'Algumas pastas são só da administração. Se não achar o que procura, peça o documento a ela.',
    ],
  },
  {
    id: 'upload',
    title: 'Como publicar um documento?',
    role: 'Administradores',
    content: [
      'Na tela inicial, toque em DOCUMENTOS e abra a pasta em que o arquivo vai ficar. Todo arquivo fica dentro de uma pasta.',
      'Toque no botão +, depois em NOVO ARQUIVO, e escolha o arquivo no celular.',
      { picture: 'As opções Nova pasta e Novo arquivo' },
      'Se a pasta ainda não existe, toque no botão + e em NOVA PASTA. Dê um NOME a ela, escolha QUEM TEM ACESSO e toque em SALVAR.',
    ],
  },
  {
    id: 'remove-document',
    title: 'Como remover um documento?',
    role: 'Administradores',
    content: [
      'Na tela inicial, toque em DOCUMENTOS, abra a pasta e toque nos três pontos do arquivo. Toque em APAGAR e confirme.',
      { picture: 'As opções de um arquivo' },
      'Se o arquivo só está com o nome errado ou na pasta errada, use RENOMEAR ou MOVER PARA, no mesmo menu.',
    ],
  },
];
