import { InjectionToken, InputSignal, Type } from '@angular/core';

/** The app's page table adds itself here by declaration merging, so that this layer imports no page. */
// eslint-disable-next-line @typescript-eslint/no-empty-object-type
export interface Register {}

export interface PageRow {
  /** The page's address: `#/<segment>`. A page without one can only be opened by other pages. */
  readonly segment?: string;
  readonly load: () => Promise<Type<unknown>>;
  /** The pages between the dashboard and this one when the app is opened at its address, the lowest first. */
  readonly history?: readonly string[];
  /** For a page that needs a record from its opener: the page that opens instead at its address, usually the list. */
  readonly listedBy?: string;
  /** The page always shows the session's condominium. All others keep the one they were opened in. */
  readonly followsSession?: boolean;
}

export type PageTable = Readonly<Record<string, PageRow>>;
export const PAGE_TABLE = new InjectionToken<PageTable>('PageTable');

type Pages = Register extends { pages: infer Table } ? Table : Record<string, PageRow>;
export type PageName = keyof Pages & string;

/**
 * The type of `load` is the page's class or, because of how rows are checked, `Type<unknown>`: this keeps only the
 * former.
 */
type Own<Class> = Class extends Type<infer Page> ? (unknown extends Page ? never : Page) : never;

type Page<Name extends PageName> = Own<Awaited<ReturnType<Pages[Name]['load']>>>;

type Given<Member> = Member extends InputSignal<infer Value> ? Value : never;

type Inputs<Of> = { [Key in keyof Of as [Given<Of[Key]>] extends [never] ? never : Key]?: Given<Of[Key]> };

/** The inputs of a page, as its opener may set them. (An empty object type would accept anything.) */
export type ParamsOf<Name extends PageName> = Name extends unknown
  ? [keyof Inputs<Page<Name>>] extends [never]
    ? Record<string, never>
    : Inputs<Page<Name>>
  : never;

export interface ThisPage<Result> {
  /**
   * Closes the page, in the stack, a modal or a popover, and resolves once it is gone. A second call meanwhile never
   * resolves, so that code after it doesn't run twice.
   */
  close(result?: Result): Promise<void>;
}

/** The type of a page's result, taken from its public field `page = thisPage<Result>()`. */
export type ResultOf<Name extends PageName> =
  Page<Name> extends { page: ThisPage<infer Result> } ? Result | undefined : undefined;
