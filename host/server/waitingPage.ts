import { requestPath } from '../../nodeKit/http';
import { osLanguages } from '../commands/osLanguages';
import type { AppPages } from './appFiles';

const KOREAN = [
  '성경과 앱을 준비하고 있습니다',
  '처음 시작할 때와 새 버전을 받은 뒤에만 1~2분 걸립니다. 끝나면 이 창에서 바로 열립니다.',
];
const ENGLISH = [
  'Preparing the Bibles and the app',
  'This takes a minute or two, only at the first start and after an update. The app then opens in this window.',
];

const waitingPage = ([title, text]: readonly string[], language: string) => `<!doctype html>
<html lang="${language}">
  <head>
    <meta charset="utf-8">
    <meta name="color-scheme" content="light dark">
    <title>Halvenmoor</title>
    <link rel="icon" href="data:,">
    <style>
      body { display: grid; align-content: center; justify-items: center; min-height: 90vh; margin: 0 24px;
        font: 17px/1.7 system-ui, sans-serif; text-align: center; word-break: keep-all;
        color: light-dark(#18201d, #e3e9e6); background: light-dark(#f2f5f3, #121715); }
      h1 { margin: 28px 0 4px; font-size: 22px; font-weight: 650; }
      p { max-width: 30em; margin: 0; opacity: 0.8; text-wrap: balance; }
      i { width: 160px; height: 4px; border-radius: 2px; background: linear-gradient(90deg, #1c584433 35%, #3f9a7b 50%, #1c584433 65%) 0 0 / 300%;
        animation: pass 2.4s linear infinite; }
      @keyframes pass { from { background-position: 100% } to { background-position: 0 } }
      @media (prefers-reduced-motion: reduce) { i { animation: none } }
    </style>
  </head>
  <body>
    <i></i>
    <h1>${title}</h1>
    <p>${text}</p>
    <script type="module" src="/when-built.js"></script>
  </body>
</html>`;

/** The app's pages; until they are built, one that says so and then gives way to them. */
export function pagesWhenBuilt(pages: AppPages, built: Promise<unknown>): AppPages {
  let isBuilt = false;
  const done = built.then(() => {
    isBuilt = true;
  });
  return {
    ...pages,
    async indexHtml(path) {
      if (isBuilt) return pages.indexHtml(path);
      return osLanguages()[0]?.startsWith('ko') ? waitingPage(KOREAN, 'ko') : waitingPage(ENGLISH, 'en');
    },
    async serve(request, response) {
      if (requestPath(request) !== '/when-built.js') return pages.serve(request, response);
      await done;
      response.writeHead(200, { 'Content-Type': 'text/javascript', 'Cache-Control': 'no-store' });
      response.end('location.reload();');
    },
  };
}
