/** The faces of scripture come with the first passage; the browser fetches only the slices that it needs. */
import '@fontsource-variable/noto-serif-kr';
import '@fontsource-variable/source-serif-4/opsz.css';
import '@fontsource-variable/noto-serif-hebrew';
import '@fontsource-variable/literata';
