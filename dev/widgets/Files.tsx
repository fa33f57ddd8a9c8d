import { useState } from 'react';
import { errorMessage, pickLocaleText, saveBlobWithPathPicker } from '../../src/platform';
import { Button } from '../../src/platform/ui';
import { Row, Section } from './Section';

const MEGABYTE = 1024 * 1024;

/** Not the same in any two places, so that a lost or doubled piece shows. */
function sampleFile(length: number): Blob {
  const words = new Uint32Array(length / 4);
  for (let index = 0; index < words.length; index++) words[index] = Math.imul(index + 1, 2654435761);
  return new Blob([words]);
}

async function saveSample(length: number): Promise<string> {
  try {
    const result = await saveBlobWithPathPicker(sampleFile(length), 'halvenmoor-sample.bin');
    return result.saved
      ? `${pickLocaleText('저장했습니다', 'Saved')}: ${result.path}`
      : pickLocaleText('취소했습니다', 'Canceled');
  } catch (error) {
    return `${pickLocaleText('저장하지 못했습니다', 'Not saved')}: ${errorMessage(error)}`;
  }
}

export function Files() {
  const [outcome, setOutcome] = useState('');
  return (
    <Section title={pickLocaleText('파일', 'Files')}>
      <Row>
        {[1, 40].map((megabytes) => (
          <Button
            key={megabytes}
            variant="secondary"
            onClick={async () => setOutcome(await saveSample(megabytes * MEGABYTE))}
          >
            {pickLocaleText(`${megabytes}MB 저장`, `Save ${megabytes} MB`)}
          </Button>
        ))}
        <span role="status">{outcome}</span>
      </Row>
    </Section>
  );
}
