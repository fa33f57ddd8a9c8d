/**
 * What an answer holds, as `response.blob()` has it. That one writes large answers to the disk, and fails with the words
 * of a lost connection where the disk is nearly full.
 */
export const answerBlob = async (response: Response): Promise<Blob> =>
  new Blob([await response.arrayBuffer()], { type: response.headers.get('content-type') ?? '' });
