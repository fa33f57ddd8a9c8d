import './welcome.css';
import { useState } from 'react';
import { getAppLocale } from '../../platform';
import { Button, ModalFrame } from '../../platform/ui';
import { pickLocalized } from '../navigation/screenRegistry';
import { useWelcome } from './newAccount';

const TEXTS = {
  eyebrow: { ko: '환영합니다', en: 'Welcome' },
  title: { ko: '함께하게 되어 참 기쁩니다', en: "We're so glad you're here" },
  body: {
    ko: 'Halvenmoor 가족이 되어 주셔서 진심으로 감사드립니다. 말씀을 준비하는 모든 시간이 외롭지 않도록, 원고를 쓰는 자리 곁에서 늘 함께하겠습니다. 오늘 이렇게 만나게 되어 저희도 참 행복합니다.',
    en: "Thank you for joining the Halvenmoor family. We'll be right beside you as you write, so no hour of sermon preparation has to feel lonely. Meeting you today truly makes us happy.",
  },
  verse: { ko: '빌립보서 1:3–5', en: 'Philippians 1:3–5' },
  signature: { ko: '함께 만드는 사람들 · Halvenmoor 드림', en: 'With joy, the Halvenmoor team' },
  start: { ko: '시작하기', en: 'Get started' },
};

function welcomeTitle(name: string, locale: string): string {
  const person = name.trim();
  if (!person) return pickLocalized(TEXTS.title, locale);
  return pickLocalized({ ko: `${person}님, ${TEXTS.title.ko}`, en: `${person}, we're so glad you're here` }, locale);
}

function WelcomeDialog({ name, onClose }: { name: string; onClose(): void }) {
  // A change of language doesn't interrupt the greeting.
  const [locale] = useState(getAppLocale);
  return (
    <ModalFrame
      onClose={onClose}
      layerClassName="hvi-scrim hv-welcome"
      className="hvi-dialog hv-welcome__card"
      aria-labelledby="hv-welcome-title"
    >
      <img className="hv-welcome__picture" src="./welcome/welcome-hero.svg" width={640} height={360} alt="" />
      <div className="hv-welcome__text">
        <p className="hv-welcome__eyebrow">{pickLocalized(TEXTS.eyebrow, locale)}</p>
        <h2 className="hv-welcome__title" id="hv-welcome-title">
          {welcomeTitle(name, locale)}
        </h2>
        <p>{pickLocalized(TEXTS.body, locale)}</p>
        <p className="hv-welcome__verse">{pickLocalized(TEXTS.verse, locale)}</p>
        <p className="hv-muted">{pickLocalized(TEXTS.signature, locale)}</p>
      </div>
      <Button className="hv-welcome__start" size="lg" data-autofocus onClick={onClose}>
        {pickLocalized(TEXTS.start, locale)}
      </Button>
    </ModalFrame>
  );
}

/** Greets a new account once; whoever signs the user in knows when. */
export function WelcomeHost() {
  const { name } = useWelcome();
  return name !== null && <WelcomeDialog name={name} onClose={() => useWelcome.setState({ name: null })} />;
}
