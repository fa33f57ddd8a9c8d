/*
 * Shows the first steps as a numbered list with optional bullets and a link button, and closes
 * with a short text. Steps that mention an AI provider are left out before anything is drawn.
 */
import { ExternalLink } from 'lucide-react';
import { useI18n } from '../../platform';
import { Button } from '../../platform/ui';
import { mentionsAiProvider } from './helpFilter';
import { openHelpLink } from './helpLinks';
import { useHelpContent } from './useHelpContent';

export function HelpStartPage() {
  const { START_STEPS } = useHelpContent();
  const { help } = useI18n().t;
  // A bullet is either plain text or an object that may also ask for emphasis. The filter, the key
  // and the display all read it through here, so both forms are treated alike.
  const textOf = (bullet: string | { text: string }) => (typeof bullet === 'string' ? bullet : bullet.text);
  // One mention in the title, the description or any bullet removes the whole step. The empty
  // default lets steps without bullets pass through the spread.
  const steps = START_STEPS.filter(
    ({ title, desc, bullets = [] }) => !mentionsAiProvider(title, desc, ...bullets.map(textOf)),
  );
  // The number shown is the step's own value from the content, not its place in the filtered list.
  return (
    <>
      <ol className="hv-help__steps">
        {steps.map(({ step, title, desc, bullets, externalLink }) => (
          <li key={step}>
            <span className="hv-help__num" aria-hidden>
              {step}
            </span>
            <div>
              <h2>{title}</h2>
              <p>{desc}</p>
              {bullets && (
                <ul>
                  {bullets.map((bullet) => (
                    <li
                      key={textOf(bullet)}
                      className={typeof bullet !== 'string' && bullet.emphasis ? 'hv-help__warning' : undefined}
                    >
                      {textOf(bullet)}
                    </li>
                  ))}
                </ul>
              )}
              {externalLink && (
                <Button variant="secondary" onClick={() => void openHelpLink(externalLink.url)}>
                  {externalLink.label}
                  <ExternalLink size={16} aria-hidden />
                </Button>
              )}
            </div>
          </li>
        ))}
      </ol>
      <section className="hv-help__end">
        <h2>{help.readyTitle}</h2>
        <p>{help.readyDesc}</p>
      </section>
    </>
  );
}
