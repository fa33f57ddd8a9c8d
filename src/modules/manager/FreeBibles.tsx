import { bibleTexts, moduleManagerTexts } from '../../i18n';
import { showConfirmDialog, useTexts } from '../../platform';
import { Badge, Button } from '../../platform/ui';
import { listRegistryBibles, moduleBible, type RegistryModule } from '../../scripture';
import { savePortableModuleFile } from '../portable/exportModule';
import { uninstallModule } from '../registry/moduleInstallManager';
import { InstallButton } from './DownloadButton';
import { installFromScreen, useInstalling } from './installing';
import { ModuleRow, SermonButton } from './ModuleRow';
import { failure, type Manager, success } from './useManager';
import { WorkCredit } from './WorkCredit';

/** The Bibles of the module registry; those that need no connection come first. */
export function FreeBibles({ manager }: { manager: Manager }) {
  const panel = useTexts(bibleTexts).importPanel;
  const t = useTexts(moduleManagerTexts);
  const running = useInstalling();
  const bibles = listRegistryBibles()
    .filter(({ installable }) => installable)
    .sort((a, b) => Number(b.bundled) - Number(a.bundled));

  const install = ({ code, name: title }: RegistryModule, told: string) =>
    manager.run(
      async () => {
        const result = await installFromScreen(code);
        return result && (result.ok ? success(told, { title }) : failure(result.error));
      },
      { blocks: false },
    );
  const remove = async ({ code, name: title }: RegistryModule) => {
    if (!(await showConfirmDialog({ title, message: panel.deleteConfirm, confirmLabel: panel.delete, tone: 'danger' })))
      return;
    await manager.run(async () => {
      const result = await uninstallModule(code);
      return result.ok ? success(t.removed, { title }) : failure(result.error);
    });
  };

  return (
    <section className="hv-card" aria-label={t.freeBibles}>
      <header className="hv-modules__head">
        <h2>{t.freeBibles}</h2>
      </header>
      <ul>
        {bibles.map((bible) => {
          const { code, name, language } = bible;
          const isInstalled = manager.snapshot.installedCatalogCodes.includes(code);
          const isOutdated = isInstalled && manager.outdated.has(code);
          const facts = [
            bible.native_name,
            language.toUpperCase(),
            bible.license,
            !bible.bundled && !isInstalled && t.needsConnection,
          ];
          return (
            <ModuleRow
              key={code}
              title={name}
              facts={facts}
              badge={isInstalled && <Badge tone="ok" text={panel.registry.statusInstalled} />}
              credit={isInstalled && <WorkCredit code={code} />}
            >
              {isInstalled ? (
                <>
                  {isOutdated && (
                    <InstallButton code={code} label={t.update} onPress={() => install(bible, t.updated)} />
                  )}
                  <Button
                    variant="ghost"
                    size="sm"
                    disabled={manager.isBusy}
                    onClick={() =>
                      manager.run(
                        () =>
                          savePortableModuleFile(code).then(() =>
                            success(panel.registry.exportSuccess, { title: name }),
                          ),
                        { changesLists: false },
                      )
                    }
                  >
                    {t.export}
                  </Button>
                  <SermonButton bible={moduleBible(code, name, language)} manager={manager} />
                  <Button
                    variant="ghost"
                    size="sm"
                    className="hv-risk"
                    disabled={manager.isBusy || running?.code === code}
                    onClick={() => remove(bible)}
                  >
                    {panel.delete}
                  </Button>
                </>
              ) : (
                <InstallButton
                  code={code}
                  label={panel.registry.installOne}
                  onPress={() => manager.withConsent(() => install(bible, panel.registry.installSuccess))}
                />
              )}
            </ModuleRow>
          );
        })}
      </ul>
    </section>
  );
}
