import '../../src/styles/app.css';
import { createRoot } from 'react-dom/client';
import { applyUiChrome } from '../../src/platform';
import { ButtonHelpPopup, ConfirmDialogHost, I18nProvider } from '../../src/platform/ui';
import { WidgetsPage } from './WidgetsPage';

applyUiChrome();
createRoot(document.getElementById('root') as HTMLElement).render(
  <I18nProvider>
    <WidgetsPage />
    <ButtonHelpPopup />
    <ConfirmDialogHost />
  </I18nProvider>,
);
