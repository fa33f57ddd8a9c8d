import { CodedError, pickLocaleText } from '../../platform';
import { hasEnding } from './formats';

/** A few kilobytes can unpack to more than any memory holds. */
const MOST_UNPACKED_BYTES = 2 ** 30;

/** The content of a file named ".gz"; any other comes back as it is. */
export async function gunzipIfNeeded(
  bytes: Uint8Array,
  fileName: string,
  most = MOST_UNPACKED_BYTES,
): Promise<Uint8Array> {
  if (!hasEnding(fileName, '.gz')) return bytes;
  if (typeof DecompressionStream === 'undefined')
    throw new Error(
      pickLocaleText(
        'gzip 파일(.gz) 해제를 지원하지 않는 환경입니다. 압축을 풀고 다시 가져와 주세요.',
        'Decompressing gzip files (.gz) is not supported in this environment. Extract the file and import it again.',
      ),
    );
  // Counted first and kept second, so that a file without end takes no memory.
  let size = 0;
  await unpack(bytes, (piece) => {
    size += piece.length;
    if (size > most)
      throw new CodedError(
        'UNPACKED_TOO_LARGE',
        pickLocaleText('압축을 푼 자료가 너무 큽니다(1GB 초과).', 'The unpacked material is too large (over 1 GB).'),
      );
  });
  const unpacked = new Uint8Array(size);
  let at = 0;
  await unpack(bytes, (piece) => {
    unpacked.set(piece, at);
    at += piece.length;
  });
  return unpacked;
}

/** All that one piece unpacks to is held at once: up to a thousand times its size. */
const PACKED_PIECE = 2 ** 14;

function unpack(bytes: Uint8Array, write: (piece: Uint8Array) => void): Promise<void> {
  let at = 0;
  const packed = new ReadableStream<BufferSource>({
    pull(stream) {
      if (at >= bytes.length) return stream.close();
      stream.enqueue(bytes.slice(at, at + PACKED_PIECE));
      at += PACKED_PIECE;
    },
  });
  return packed
    .pipeThrough(new DecompressionStream('gzip'))
    .pipeTo(new WritableStream({ write }))
    .catch((error) => {
      if (error instanceof CodedError) throw error;
      console.info('[import] not gzip:', error);
      throw new Error(
        pickLocaleText(
          'gzip 파일(.gz)이 중간에 끊겼거나 손상되었습니다. 다시 받아 주세요.',
          'The gzip file (.gz) is cut off or damaged. Download it again.',
        ),
      );
    });
}
