import { type FormEvent, useId, useState } from 'react';
import { frameTexts } from '../../i18n';
import { isModernUi, useI18n, useTexts } from '../../platform';
import { Button, Dialog } from '../../platform/ui';
import { writeDashboardUserName } from './greeting';
import { useUserName } from './useUserName';

export function UserNameDialog({ onClose }: { onClose(): void }) {
  const { locale, t } = useI18n();
  const { topbar } = useTexts(frameTexts);
  const [name, setName] = useState(useUserName());
  const formId = useId();

  function save(event: FormEvent) {
    event.preventDefault();
    writeDashboardUserName(name.trim() || topbar.defaultUser);
    onClose();
  }

  return (
    <Dialog
      title={topbar.userNameLabel}
      onClose={onClose}
      actions={
        <>
          <Button variant="secondary" onClick={onClose}>
            {t.common.cancel}
          </Button>
          <Button type="submit" form={formId}>
            {t.common.save}
          </Button>
        </>
      }
    >
      <form id={formId} className="hvi-field" onSubmit={save}>
        {isModernUi() && (
          <span className="hvi-hint">
            {locale === 'en'
              ? 'Name shown in the home greeting. Leave empty to use the default name.'
              : '홈 인사말에 쓸 이름입니다. 비워 두면 기본 이름을 씁니다.'}
          </span>
        )}
        <input
          className="hvi-input"
          data-autofocus
          aria-label={topbar.userNameLabel}
          value={name}
          onChange={(event) => setName(event.target.value)}
        />
      </form>
    </Dialog>
  );
}
