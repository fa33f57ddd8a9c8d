// Making a space, joining one, and asking what the account has.
import { syncSetupTexts, syncTexts } from '../../../i18n';
import { SyncError } from '../../../places';
import { CodedError, fillTextPlaceholders, pickTexts } from '../../../platform';
import { deriveSyncKeys, type SyncProvider } from '../../space';
import { opensSpace, putSpaceRecord, readBeginning, type SpaceVersion } from '../versions/spaceRecord';
import { baseOf, chunksOf, newSyncMeta, type SyncMeta } from '../versions/syncStore';
import { syncBindingKey } from './binding';
import type { SyncDeps } from './deps';
import type { SyncController } from './operations';
import type { SyncConnection } from './status';

const standingOf = (meta: SyncMeta) => ({ ...baseOf(meta), spaceId: meta.spaceId });

interface Surroundings {
  /** Runs a change of the space while no job does; afterwards the first jobs run. */
  change(run: () => Promise<void>): Promise<void>;
}

type SetupOperations = Pick<
  SyncController,
  | 'enableAsFirstDevice'
  | 'joinExistingSpace'
  | 'createNewSpace'
  | 'serverSpaceState'
  | 'checkKeyOpensSpace'
  | 'getSpaceMeta'
>;

export function setupOperations(deps: SyncDeps, { change }: Surroundings): SetupOperations {
  const { store, server, lease, now } = deps;
  const texts = () => pickTexts(syncSetupTexts);
  const refused = (code: ConstructorParameters<typeof SyncError>[0], text: keyof ReturnType<typeof texts>) =>
    new SyncError(code, texts()[text]);

  function providerFor(connection: SyncConnection): SyncProvider {
    try {
      return deps.createProvider(connection);
    } catch (cause) {
      const place = connection.kind === 'gdrive' ? 'Google Drive' : 'WebDAV';
      const text = fillTextPlaceholders(texts().checkConnection, { place });
      throw new SyncError('SYNC_PROVIDER_AUTH', text, { cause });
    }
  }

  async function openPlace(place?: SyncConnection) {
    if (!deps.supported()) throw new CodedError('SYNC_UNSUPPORTED', texts().unsupported);
    const connection = place ?? (await deps.connection());
    const binding = connection && syncBindingKey(connection);
    if (!connection || !binding) throw refused('SYNC_PROVIDER_AUTH', 'noConnection');
    return { binding, provider: providerFor(connection) };
  }

  async function finish(
    key: string,
    facts: Pick<SyncMeta, 'spaceId'> & Partial<SyncMeta>,
    beganWith: (version: SpaceVersion) => boolean = () => false,
  ): Promise<void> {
    const staging = await store.getStaging();
    const { space_id: spaceId = '', generation = 0 } = staging?.manifest ?? {};
    const isHere =
      spaceId === facts.spaceId || beganWith({ spaceId, generation, digest: staging?.manifestDigest ?? '' });
    // It holds only what differs from this device.
    if (staging?.entries.length && !staging.restoreLocalCopy && !isHere)
      // Perhaps the only copy of what another device wrote last.
      await store.addConflict({
        fromGeneration: staging.generation - 1,
        replacedBy: staging.generation,
        deviceLabel: staging.fromLabel ?? '',
        at: now(),
        entries: staging.entries,
      });
    await deps.keys.save(key);
    const objects = facts.baseManifest ? chunksOf(facts.baseManifest) : [];
    await store.change({ meta: newSyncMeta(facts), staging: null, objects });
  }

  async function makeSpace(text: string, { replaces }: { replaces: boolean }): Promise<void> {
    const key = deps.normalizeKey(text);
    const { binding, provider } = await openPlace();
    const held = lease.status() === 'mine' ? 'mine' : await lease.acquire();
    if (held === 'offline') throw refused('SYNC_SERVICE_UNAVAILABLE', 'noService');
    if (held === 'signed-out') throw new CodedError('AUTH_REQUIRED', pickTexts(syncTexts).needsSignIn);
    // Another device edits, or was lost with changes that it never sent.
    if (held !== 'mine' && !(await deps.askForLease())) throw refused('SYNC_LEASE_LOST', 'noLease');
    const account = await server.fetchSyncLease();
    if (account.space_id && !replaces) throw refused('SYNC_SPACE_MISMATCH', 'spaceExists');
    const spaceId = deps.randomSpaceId();
    const device = { label: deps.deviceLabel() };
    const before = await store.getMeta();
    const begunWith = before?.baseManifestDigest
      ? { ...standingOf(before), ancestors: before.baseManifest?.ancestors }
      : null;
    await putSpaceRecord(provider, await deriveSyncKeys(key, spaceId), { begunWith, device, now });
    await finish(key, {
      spaceId,
      collectionUrl: binding,
      baseGeneration: account.published_generation,
      replaceSpacePending: account.space_id !== null,
    });
  }

  /** The account's space, and the file that tells its key. */
  async function accountSpace() {
    const { binding, provider } = await openPlace();
    const { space_id: spaceId } = await server.fetchSyncLease();
    if (!spaceId) throw refused('SYNC_SPACE_MISMATCH', 'noSpace');
    const file = await provider.getSpaceFile(spaceId);
    if (file) return { binding, spaceId, file };
    // Another computer has moved, and this one still has its old connection, which works.
    const other = deps.accountConnection();
    const there = other && (await openPlace(other.connection));
    const moved = await there?.provider.getSpaceFile(spaceId);
    if (!there || !moved) throw refused('SYNC_OBJECT_MISSING', 'noSpaceFile');
    return { binding: there.binding, spaceId, file: moved, move: other.move };
  }

  /** The keys that the space may have, besides the device's own: that of the sync until now, and the account's. */
  async function otherKeys(): Promise<string[]> {
    const own = await deps.keys.load().catch(() => null);
    const account = deps.accountKeys();
    // Who has replaced a key, perhaps because others know it, doesn't silently go back to it.
    const newer = own && account.includes(own) ? account.slice(0, account.indexOf(own)) : account;
    return own ? [own, ...newer] : [...newer];
  }

  return {
    enableAsFirstDevice: (text) => change(() => makeSpace(text, { replaces: false })),
    createNewSpace: (text) => change(() => makeSpace(text, { replaces: true })),
    joinExistingSpace: (text, { orKnown = false } = {}) =>
      change(async () => {
        const keys = [deps.normalizeKey(text), ...(orKnown ? await otherKeys() : [])];
        const { binding, spaceId, file, move } = await accountSpace();
        const opens = async (key: string) => opensSpace(await deriveSyncKeys(key, spaceId), file);
        const key = keys[(await Promise.all(keys.map(opens))).indexOf(true)];
        if (!key) throw refused('SYNC_WRONG_KEY', 'wrongKey');
        await move?.();
        // Who was here before goes on from there: else the device's own last version would come as a stranger's.
        const before = await store.getMeta();
        const standing = before?.spaceId === spaceId && { ...before, enabled: true, applyFailures: null };
        const beganWith = await readBeginning(await deriveSyncKeys(key, spaceId), file);
        // What was not changed here since then is no text of this device's own.
        const baseEntryHashes = before && beganWith(standingOf(before)) ? before.baseEntryHashes : {};
        await finish(key, { baseEntryHashes, ...standing, spaceId, collectionUrl: binding }, beganWith);
      }),

    serverSpaceState: () =>
      server.fetchSyncLease().then(
        (record) => (record.space_id ? 'exists' : 'none'),
        () => 'unknown' as const,
      ),
    getSpaceMeta: () =>
      accountSpace().then(
        ({ spaceId, file }) => ({ spaceId, file }),
        () => null,
      ),
    async checkKeyOpensSpace(text) {
      try {
        const key = deps.normalizeKey(text);
        const { spaceId, file } = await accountSpace();
        return (await opensSpace(await deriveSyncKeys(key, spaceId), file)) ? 'opens' : 'wrong-key';
      } catch {
        return 'unknown';
      }
    },
  };
}
