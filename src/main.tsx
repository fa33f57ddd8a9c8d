import './styles/app.css';
import './features';
import { startApp } from './shell/ui';

void startApp();
