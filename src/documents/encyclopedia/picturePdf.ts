export const SHEET = { width: 794, height: 1123 };

type Piece = string | Uint8Array<ArrayBuffer>;

/** The comment of high bytes tells programs that the file is binary. */
const HEADER: Piece[] = ['%PDF-1.4\n%', new Uint8Array([0xe2, 0xe3, 0xcf, 0xd3]), '\n'];
const FIRST_PAGE_OBJECT = 3;

/** A PDF with one JPEG on each sheet. All its text is ASCII, so lengths are byte counts. */
export function assemblePicturePdf(pictures: readonly Uint8Array<ArrayBuffer>[]): Blob {
  const { width, height } = SHEET;
  const pageObject = (index: number) => FIRST_PAGE_OBJECT + 3 * index;
  const content = `q ${width} 0 0 ${height} 0 0 cm /Im0 Do Q\n`;
  const kids = pictures.map((_, index) => `${pageObject(index)} 0 R`).join(' ');
  const objects: Piece[][] = [
    ['<< /Type /Catalog /Pages 2 0 R >>'],
    [`<< /Type /Pages /Kids [${kids}] /Count ${pictures.length} >>`],
    ...pictures.flatMap((jpeg, index) => [
      [
        `<< /Type /Page /Parent 2 0 R /MediaBox [0 0 ${width} ${height}] `,
        `/Resources << /XObject << /Im0 ${pageObject(index) + 1} 0 R >> >> /Contents ${pageObject(index) + 2} 0 R >>`,
      ],
      [
        `<< /Type /XObject /Subtype /Image /Width ${width} /Height ${height} /ColorSpace /DeviceRGB `,
        `/BitsPerComponent 8 /Filter /DCTDecode /Length ${jpeg.length} >>\nstream\n`,
        jpeg,
        '\nendstream',
      ],
      [`<< /Length ${content.length} >>\nstream\n${content}endstream`],
    ]),
  ];

  const file: Piece[] = [];
  let length = 0;
  function write(...pieces: Piece[]): number {
    const offset = length;
    file.push(...pieces);
    for (const piece of pieces) length += piece.length;
    return offset;
  }
  write(...HEADER);
  const offsets = objects.map((body, index) => write(`${index + 1} 0 obj\n`, ...body, '\nendobj\n'));
  const entries = offsets.map((offset) => `${String(offset).padStart(10, '0')} 00000 n \n`).join('');
  const table = write(`xref\n0 ${objects.length + 1}\n0000000000 65535 f \n${entries}`);
  write(`trailer\n<< /Size ${objects.length + 1} /Root 1 0 R >>\nstartxref\n${table}\n%%EOF\n`);
  return new Blob(file, { type: 'application/pdf' });
}
