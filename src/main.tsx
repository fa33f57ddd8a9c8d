import './styles/app.css';
import './features';
import { startApp } from './shell/ui';

/** After the first picture, which would otherwise wait for the font's many rules. */
const loadFonts = () => requestAnimationFrame(() => setTimeout(() => import('./styles/fonts.css')));

void startApp().then(loadFonts);
