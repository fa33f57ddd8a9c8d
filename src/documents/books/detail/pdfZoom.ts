const PDF_ZOOM_MIN = 0.25;
const PDF_ZOOM_MAX = 5;
const PDF_ZOOM_STEP = 1.2;

const clampPdfZoom = (factor: number): number => Math.min(PDF_ZOOM_MAX, Math.max(PDF_ZOOM_MIN, factor));

export const zoomedIn = (factor: number): number => clampPdfZoom(factor * PDF_ZOOM_STEP);
export const zoomedOut = (factor: number): number => clampPdfZoom(factor / PDF_ZOOM_STEP);

/** While the number of pages isn't known yet, only the first page is certain. */
export const clampPage = (page: number, count: number): number => Math.max(1, count ? Math.min(page, count) : page);
