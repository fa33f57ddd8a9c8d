import './PasswordInput.css';
import { Eye, EyeOff } from 'lucide-react';
import { type ComponentProps, useEffect, useRef, useState } from 'react';
import { pickLocaleText } from '../language/appLocale';
import { classNames } from './classNames';

/** A field for a password that can be shown while typing. Sending its form hides it again. */
export function PasswordInput({ className, ...input }: Omit<ComponentProps<'input'>, 'type'>) {
  const [shown, setShown] = useState(false);
  const field = useRef<HTMLInputElement>(null);
  useEffect(() => {
    const form = field.current?.form;
    const hide = () => setShown(false);
    form?.addEventListener('submit', hide);
    return () => form?.removeEventListener('submit', hide);
  }, []);
  const name = shown
    ? pickLocaleText('비밀번호 숨기기', 'Hide password')
    : pickLocaleText('비밀번호 보기', 'Show password');
  const Icon = shown ? EyeOff : Eye;
  return (
    <span className="hvi-password">
      <input {...input} ref={field} type={shown ? 'text' : 'password'} className={classNames('hvi-input', className)} />
      <button
        type="button"
        className="btn btn-ghost hvi-password__toggle"
        aria-label={name}
        aria-pressed={shown}
        title={name}
        onClick={() => setShown(!shown)}
      >
        <Icon size={18} aria-hidden />
      </button>
    </span>
  );
}
