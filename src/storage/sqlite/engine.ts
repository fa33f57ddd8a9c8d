type Pointer = number;
type Struct = { readonly pointer: Pointer; dispose(): void } & Record<`$${string}`, unknown>;

/**
 * What we use of the engine. The package's own types lack the members of its structs and give file offsets the wrong type.
 * Statements are run through `exports`, the engine's plain functions: twice as fast as the package's classes.
 */
export interface Engine {
  readonly capi: {
    sqlite3_io_methods: new () => Struct;
    sqlite3_vfs: new (pointer?: Pointer) => Struct;
    sqlite3_file: { new (pointer: Pointer): Struct; structInfo: { sizeof: number } };
    sqlite3_vfs_find(name: string | null): Pointer;
    sqlite3_db_config(db: Pointer, setting: number, value: number, out: Pointer): number;
    sqlite3_limit(db: Pointer, limit: number, value: number): number;
    sqlite3_js_rc_str(code: number): string | undefined;
  };
  readonly wasm: {
    readonly exports: Record<`sqlite3_${string}`, (...args: (number | bigint)[]) => number>;
    /** Take it anew after every call: when the memory grows, older views are dead. */
    heap8u(): Uint8Array;
    alloc(bytes: number): Pointer;
    dealloc(pointer: Pointer): void;
    peekPtr(pointer: Pointer): Pointer;
    poke32(pointer: Pointer, value: number): void;
    poke64(pointer: Pointer, value: bigint): void;
    cstrToJs(pointer: Pointer): string | null;
    cstrncpy(to: Pointer, from: Pointer, bytes: number): number;
    allocCString(text: string): Pointer;
  };
  readonly vfs: {
    installVfs(parts: {
      io: { struct: Struct; methods: Record<string, (...args: never[]) => number> };
      vfs: { struct: Struct; name: string; methods: Record<string, (...args: never[]) => number> };
    }): void;
  };
}
