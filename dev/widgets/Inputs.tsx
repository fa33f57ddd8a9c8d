import { BookOpen, RotateCw, Search } from 'lucide-react';
import { useState } from 'react';
import { pickLocaleText } from '../../src/platform';
import { Button, type ButtonProps, ChoiceSelect, DeviceNameField, PasswordInput, Tooltip } from '../../src/platform/ui';
import { Row, Section } from './Section';

const VARIANTS: ButtonProps['variant'][] = [
  'primary',
  'primary-indigo',
  'primary-amber',
  'primary-teal',
  'primary-violet',
  'primary-analysis',
  'secondary',
  'secondary-indigo',
  'ghost',
  'danger',
];

export function Inputs() {
  return (
    <>
      <Buttons />
      <Fields />
    </>
  );
}

function Buttons() {
  return (
    <Section title={pickLocaleText('단추', 'Buttons')}>
      <Row>
        {VARIANTS.map((variant) => (
          <Button key={variant} variant={variant}>
            {variant}
          </Button>
        ))}
      </Row>
      <Row>
        {(['sm', 'md', 'lg', 'xl'] as const).map((size) => (
          <Button key={size} size={size} variant="secondary">
            <BookOpen size={16} aria-hidden />
            {pickLocaleText('본문 읽기', 'Read')}
          </Button>
        ))}
        <Button disabled>{pickLocaleText('저장', 'Save')}</Button>
        <Tooltip text={pickLocaleText('본문을 새로 불러옵니다', 'Loads the passage again')}>
          <Button variant="ghost" icon aria-label={pickLocaleText('새로고침', 'Refresh')}>
            <RotateCw size={18} aria-hidden />
          </Button>
        </Tooltip>
        <button type="button" className="hvi-link">
          {pickLocaleText('모두 보기', 'See all')}
        </button>
      </Row>
    </Section>
  );
}

function Fields() {
  const [book, setBook] = useState('john');
  const books = [
    { value: 'matthew', label: pickLocaleText('마태복음', 'Matthew') },
    { value: 'john', label: pickLocaleText('요한복음', 'John') },
    { value: 'romans', label: pickLocaleText('로마서', 'Romans') },
  ];
  return (
    <Section title={pickLocaleText('입력', 'Fields')}>
      <div className="dev-fields">
        <label className="hvi-field">
          <span className="hvi-label">{pickLocaleText('설교 제목', 'Sermon title')}</span>
          <input className="hvi-input" placeholder={pickLocaleText('말씀이 육신이 되어', 'The Word became flesh')} />
          <span className="hvi-hint">{pickLocaleText('나중에 바꿀 수 있습니다', 'You can change it later')}</span>
        </label>
        <label className="hvi-field">
          <span className="hvi-label">{pickLocaleText('본문', 'Passage')}</span>
          <input className="hvi-input" aria-invalid defaultValue="요한 99:1" />
          <span className="hvi-error">{pickLocaleText('요한복음은 21장까지입니다', 'John has 21 chapters')}</span>
        </label>
        <label className="hvi-field">
          <span className="hvi-label">{pickLocaleText('묵상', 'Notes')}</span>
          <textarea className="hvi-input" />
        </label>
        <div className="hvi-field">
          <label className="hvi-label" htmlFor="dev-password">
            {pickLocaleText('비밀번호', 'Password')}
          </label>
          <PasswordInput id="dev-password" autoComplete="off" />
        </div>
        <DeviceNameField />
        <div className="hvi-field">
          <span className="hvi-label">{pickLocaleText('성경', 'Book')}</span>
          <ChoiceSelect label={pickLocaleText('성경', 'Book')} value={book} options={books} onChange={setBook} />
          <ChoiceSelect
            label={pickLocaleText('역본', 'Translation')}
            value=""
            options={books}
            onChange={setBook}
            disabled
          />
        </div>
        <div className="hvi-field">
          <label className="hvi-check">
            <input type="checkbox" defaultChecked />
            {pickLocaleText('절 번호 보기', 'Show verse numbers')}
          </label>
          <label className="hvi-check">
            <input type="radio" name="columns" defaultChecked />
            {pickLocaleText('나란히', 'Side by side')}
          </label>
          <label className="hvi-check">
            <input type="radio" name="columns" />
            {pickLocaleText('절마다', 'Verse by verse')}
          </label>
        </div>
        <label className="hvi-search">
          <Search size={16} aria-hidden />
          <input
            type="search"
            aria-label={pickLocaleText('찾기', 'Search')}
            placeholder={pickLocaleText('설교 찾기', 'Find a sermon')}
          />
          <kbd className="hvi-kbd">Ctrl K</kbd>
        </label>
      </div>
    </Section>
  );
}
