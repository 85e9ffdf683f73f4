/** The error of a request, with a title and a message to show. If they are empty, the page shows its own. */
export class ApiError extends Error {
  readonly messageTitle: string;
  readonly type: string;
  /** The service's original text, for pages that handle one particular error. */
  readonly originalErrorMessage: string;

  constructor(name: string, words: { title?: string; message?: string; type?: string; original?: string }) {
    super(words.message ?? '');
    this.name = name;
    this.messageTitle = words.title ?? '';
    this.type = words.type ?? '';
    this.originalErrorMessage = words.original ?? '';
  }

  /** A message that the service wrote for the user. Few errors have one. */
  get replyMessage(): string {
    const message = this instanceof ApiResponseError && this.originalError.message;
    return typeof message === 'string' ? message : '';
  }
}

export class ApiTimeoutError extends ApiError {
  constructor() {
    super('Timeout Error', {
      title: 'Tempo máximo de requisição excedido',
      message: 'Verifique a qualidade de sua conexão e tente novamente.',
      type: 'TIMEOUT_FAILURE',
      original: 'timeout',
    });
  }
}

export class ApiConnectionError extends ApiError {
  constructor() {
    super('Connection error', {
      title: 'Conexão não encontrada',
      message: 'Verifique se você está conectado á internet e tente novamente.',
      type: 'CONNECTION_FAILURE',
      original: 'connection error',
    });
  }
}

/** The service refused the request, or its reply can't be read. */
export class ApiResponseError extends ApiError {
  /** The reply's body as received. */
  readonly originalError: { error?: unknown; message?: unknown };

  constructor(
    reply: unknown,
    private readonly status?: number,
  ) {
    const body = (typeof reply === 'object' && reply) || {};
    const text = 'error' in body ? body.error : undefined;
    super('Response Error', text ? wordsOf(text) : {});
    this.originalError = body;
  }

  /** Whether the service no longer accepts the credentials, rather than a password that was typed into a form. */
  get isUnauthorized(): boolean {
    return this.status === 401 && this.type !== 'INVALID_PASSWORD';
  }
}

function wordsOf(text: unknown) {
  if (typeof text !== 'string') return { type: 'UNKNOW_ERROR' };
  const code = text.includes(':') ? text.slice(0, text.indexOf(':')) : '';
  const known = Object.hasOwn(ERRORS, code) ? ERRORS[code] : undefined;
  return { type: known ? code : 'UNKNOW_ERROR', title: known?.[0], message: known?.[1], original: text };
}

/** By the service's error code: title and message. */
const ERRORS: Record<string, readonly [string, string]> = {
  INACTIVE_USER: [
    'Usuário desativado',
    'Seu usuário ainda não foi ativado, para continuar usando o sistema clique no botão ativar e um email será enviado para você contendo o link de ativação.',
  ],
  INVALID_CREDENTIALS: [
    'Email e/ou senha inválidos',
    'Verifique se você digitou corretamente seu email e sua senha.',
  ],
  UNREGISTERED_USER: [
    'Email e/ou senha inválidos',
    'Verifique se você digitou corretamente seus dados de acesso.',
  ],
  INVALID_PASSWORD: ['Senha inválida', 'A senha atual fornecida está incorreta.'],
  RESERVATION_DEFAULTER_FORBIDDEN: [
    'Ops...',
    'Parece que sua unidade não tem permissão para registrar esta solicitação. Para maiores detalhes, procure a administração.',
  ],
  RESERVATION_EXCEEDS_MAX_QUOTA: [
    'Limite de reservas atingido',
    'Esta residência atingiu a cota máxima de reservas simultâneas.',
  ],
  RESERVATION_EXCEEDS_MAX_ACTIVE: [
    'Limite de reservas atingidos',
    'Esta residência atingiu a cota de reservas ativas para este local de reserva.',
  ],
  'E11000 duplicate key error collection': [
    'Registro já existente',
    'Esse registro já está cadastrado no sistema',
  ],
};
