import { type KeyboardEvent, useEffect, useEffectEvent, useId, useState } from 'react';
import { pickLocaleText } from '../language/appLocale';
import { getDeviceLabel, setDeviceLabel } from '../runtime/deviceIdentity';

/** The name under which the user's other devices see this one. */
export function DeviceNameField() {
  const [name, setName] = useState(getDeviceLabel);
  const [isSaved, setIsSaved] = useState(false);
  const id = useId();

  function save() {
    if (name === getDeviceLabel()) return;
    setDeviceLabel(name);
    setName(getDeviceLabel());
    setIsSaved(true);
  }
  // Escape closes the window around it, and the field goes without having been left.
  const leave = useEffectEvent(save);
  useEffect(() => () => leave(), []);

  const saveOnEnter = (event: KeyboardEvent) => event.key === 'Enter' && !event.nativeEvent.isComposing && save();
  return (
    <div className="hvi-field">
      <label className="hvi-label" htmlFor={id}>
        {pickLocaleText('이 기기 이름', 'Name of this device')}
      </label>
      <input
        id={id}
        className="hvi-input"
        maxLength={80}
        value={name}
        aria-describedby={`${id}-hint`}
        onChange={(event) => {
          setName(event.target.value);
          setIsSaved(false);
        }}
        onBlur={save}
        onKeyDown={saveOnEnter}
      />
      <span className="hvi-hint" id={`${id}-hint`} role="status">
        {pickLocaleText(
          '계정의 다른 기기에 편집 중인 기기 이름으로 표시됩니다. 비워 두면 기본 이름을 씁니다.',
          'Your other devices show this name while you edit here. Leave it empty for the default name.',
        )}
        {isSaved && ` ${pickLocaleText('기기 이름을 저장했습니다.', 'Device name saved.')}`}
      </span>
    </div>
  );
}
