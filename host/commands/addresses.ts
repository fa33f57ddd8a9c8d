import { lookup } from 'node:dns';
import { type BlockList, isIP, type LookupFunction } from 'node:net';

/** Checks the address that a connection really goes to, whatever name leads there. */
export function addressGuard(refused: BlockList, refusal: () => Error) {
  const isRefused = (address: string) =>
    isIP(address) > 0 && refused.check(address, isIP(address) === 6 ? 'ipv6' : 'ipv4');
  return {
    /** A connection to a bare address looks nothing up. */
    check({ hostname }: URL): void {
      if (isRefused(hostname.replace(/^\[|\]$/g, ''))) throw refusal();
    },
    /** A server often names a refused address beside its real one, so those are only left out. */
    lookup: ((name, options, done) =>
      lookup(name, { ...options, all: true }, (error, found) => {
        const allowed = error ? [] : found.filter(({ address }) => !isRefused(address));
        const [first] = allowed;
        if (!first) done(error ?? refusal(), '');
        else if (options.all) done(null, allowed);
        else done(null, first.address, first.family);
      })) satisfies LookupFunction,
  };
}
