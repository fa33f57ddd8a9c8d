// The page's side of the desktop host: the first script of the page. It starts the app once the
// host knows this window and no other window of the app holds the user's data.
(() => {
  const TOKEN_KEY = 'halvenmoor.host-token';
  const CODE_KEY = 'halvenmoor.launch-code';
  const LOCK_WAIT_MS = 1500; // After a reload the old page may hold the lock for a moment.
  const RELOAD_KEY_MS = 1000;

  const isAudience = new URLSearchParams(location.search).get('hvAudience') === '1';
  const role = isAudience ? 'audience' : 'main';
  const hostFetch = window.fetch.bind(window);
  let token = sessionStorage.getItem(TOKEN_KEY);

  // ---- calls to the host

  async function post(path, body) {
    // As a blob the browser takes a large body ten times faster than as text.
    return hostFetch(path, {
      method: 'POST',
      headers: token ? { 'X-KV-Token': token } : {},
      body: new Blob([JSON.stringify(body)], { type: 'application/json' }),
    });
  }

  async function callHost(command, args = {}) {
    const response = await post('/__kv/invoke', { command, args });
    if (response.status === 401) {
      throw new Error(
        document.documentElement.lang === 'ko'
          ? '이 창은 프로그램과 연결이 끊겼습니다. 창을 닫고 {start}로 다시 여세요.'
          : 'This window has lost its connection to the program. Close it and run {start} again.',
      );
    }
    const answer = await response.json();
    if (!response.ok || 'error' in answer) throw new Error(answer.error);
    return answer.value;
  }

  // The app calls the host's routes and its service with plain requests.
  window.fetch = (input, init) => {
    const address = input instanceof Request ? input.url : String(input);
    if (!/^\/(__kv|v1|api)\//.test(address.replace(location.origin, ''))) return hostFetch(input, init);
    const request = new Request(input, init);
    if (token) request.headers.set('X-KV-Token', token);
    return hostFetch(request);
  };

  // A beacon has no headers, so it could come from anybody.
  const sendBeacon = navigator.sendBeacon.bind(navigator);
  navigator.sendBeacon = (address, body) => {
    if (!String(address).replace(location.origin, '').startsWith('/__kv/')) return sendBeacon(address, body);
    window.fetch(address, { method: 'POST', body, keepalive: true }).catch(console.warn);
    return true;
  };

  // ---- the slideshow's two windows

  const show = new BroadcastChannel('halvenmoor-host-show');
  show.onmessage = ({ data }) => {
    if (data.target !== role) return;
    if (data.close) window.close();
    else dispatchEvent(new CustomEvent('hv-show-sync', { detail: data.message }));
  };

  const screens = async () => (await getScreenDetails()).screens;
  let openings = 0;
  let audience = null;

  /** Commands that the page answers itself, or has a part in. */
  const inPage = {
    // Sent at once: the audience window sends its last message while it unloads.
    slideshow_sync({ target, json }) {
      if (target !== 'audience' || !audience || audience.closed)
        return show.postMessage({ target, message: JSON.parse(json) });
      // The two windows share a thread: a posted message would wait until the console has drawn and painted.
      audience.dispatchEvent(new audience.CustomEvent('hv-show-sync', { detail: audience.JSON.parse(json) }));
    },
    async slideshow_monitors() {
      const { screens, currentScreen } = await getScreenDetails();
      return screens.map((screen, index) => ({
        index,
        primary: screen.isPrimary,
        current: screen === currentScreen,
        width: Math.round(screen.width * screen.devicePixelRatio),
        height: Math.round(screen.height * screen.devicePixelRatio),
      }));
    },
    async slideshow_open_audience({ monitorIndex }) {
      const all = await screens().catch(() => [window.screen]);
      const current = (await getScreenDetails().catch(() => null))?.currentScreen;
      const { availLeft, availTop, availWidth, availHeight } =
        all[monitorIndex ?? -1] ?? all.find((screen) => screen !== current) ?? all[0];
      // A name of its own: the window before it may not be gone yet.
      audience = window.open(
        `${location.pathname}?hvAudience=1`,
        `hv-audience-${Date.now()}-${openings++}`,
        `popup,left=${availLeft},top=${availTop},width=${availWidth},height=${availHeight}`,
      );
      if (!audience) throw new Error('The browser refused the audience window');
      await callHost('slideshow_cover_monitor');
    },
    async slideshow_close_audience() {
      // A window that is still loading hears no message.
      audience?.close();
      if (isAudience) window.close();
      else show.postMessage({ target: 'audience', close: true });
    },
    list_system_fonts: async () => [...new Set((await queryLocalFonts()).map((font) => font.family))],
  };

  // ---- closing the window while the app still wants to make a backup, or something else must end first

  inPage.set_close_backup_armed = async ({ armed: wanted }) => {
    armed = wanted;
    await callHost('set_close_backup_armed', { armed });
  };
  inPage.exit_after_cleanup = async () => {
    armed = false;
    lastTasks.length = 0;
    // A page that the user opened in a browser of their own can't close its tab.
    if (!(await callHost('exit_after_cleanup'))) return;
    say('저장했습니다. 이제 이 탭을 닫아도 됩니다.', 'Everything is saved. You can close this tab.');
    // The app still runs behind these lines: beside a shadow root, no question that it may yet have is shown.
    document.body.attachShadow({ mode: 'open' }).append(...document.body.childNodes);
  };

  const lastTasks = [];
  let lastTasksHadTheirTurn = false;
  function holdCloseFor(task) {
    lastTasks.push(task);
    // Gives this page the host's function for holding it.
    callHost('set_close_backup_armed', { armed: true }).catch(console.warn);
  }
  inPage.finish_close_backup = async () => {
    await Promise.all(lastTasks.map((task) => task.finish().catch(console.warn)));
    lastTasksHadTheirTurn = true;
    // A tab in a browser of the user's own stays, and may wait for a later backup again.
    if (await callHost('finish_close_backup')) closeAsked = false;
  };

  let armed = false;
  let closeAsked = false;
  let reloadUntil = 0;

  addEventListener(
    'keydown',
    ({ key, ctrlKey, metaKey }) => {
      if (key === 'F5' || ((ctrlKey || metaKey) && key.toLowerCase() === 'r')) reloadUntil = Date.now() + RELOAD_KEY_MS;
    },
    true,
  );
  window.navigation?.addEventListener('navigate', ({ destination }) => {
    // Neither a reload nor a link closes the window.
    if (!destination.sameDocument) reloadUntil = Date.now() + RELOAD_KEY_MS;
  });
  addEventListener('beforeunload', (event) => {
    // In a browser of the user's own they would be asked about nothing: the next start sends what the copy lacks.
    const canWait = !lastTasksHadTheirTurn && window.halvenmoorHoldsClose;
    const waitsForTasks = canWait && lastTasks.some((task) => task.isWaiting());
    const waitsForBackup = armed && !closeAsked;
    // Whoever is asked about something else, and stays, may change more: the next close waits for a backup again.
    if (lastTasksHadTheirTurn) closeAsked = false;
    lastTasksHadTheirTurn = false;
    if (!(waitsForBackup || waitsForTasks) || Date.now() < reloadUntil) return;
    closeAsked ||= waitsForBackup;
    event.preventDefault();
    // Tells the host that this question is ours to answer; any other one is left to the user.
    window.halvenmoorHoldsClose?.('');
    setTimeout(async () => {
      if (await callHost('held_reload').catch(console.warn)) {
        closeAsked = false;
        location.reload();
      } else if (waitsForBackup) dispatchEvent(new Event('halvenmoor:close-requested'));
      else await inPage.finish_close_backup();
    });
  });

  // ---- the command function of the app

  let lastShowCall = Promise.resolve();

  function invoke(command, args = {}) {
    if (command === 'slideshow_sync') return new Promise((resolve) => resolve(inPage.slideshow_sync(args)));
    const run = () => (Object.hasOwn(inPage, command) ? inPage[command](args) : callHost(command, args));
    if (!command.startsWith('slideshow_')) return run();
    // Requests may overtake each other, and a new show may open right after the last one closes.
    const call = lastShowCall.then(run);
    lastShowCall = call.catch(() => {});
    return call;
  }

  // ---- start

  function say(korean, english) {
    const lines = [korean, english].map((line) => Object.assign(document.createElement('p'), { textContent: line }));
    document.body.replaceChildren(...lines);
    document.body.style.cssText = 'font:18px/1.6 system-ui,sans-serif;max-width:32em;margin:20vh auto;padding:0 24px';
  }

  /** The host's own window starts without a code, and gets it a moment later over the browser's pipe. */
  async function takeLaunchCode() {
    if (location.hash === '#window')
      await new Promise((resolve) => addEventListener('hashchange', resolve, { once: true }));
    const code = /^#kv=([\w-]+)$/.exec(location.hash)?.[1];
    if (code) history.replaceState(history.state, '', location.pathname + location.search);
    return code;
  }

  async function knowHost() {
    const code = (await takeLaunchCode()) ?? sessionStorage.getItem(CODE_KEY);
    if (!code && !token) return false;
    // The code works once. A page that is left before it hears the answer is let in again by its token, or by the code
    // if the host never got the question.
    token ??= crypto.randomUUID();
    sessionStorage.setItem(TOKEN_KEY, token);
    if (code) sessionStorage.setItem(CODE_KEY, code);
    const response = await post('/__kv/session', { code, token });
    sessionStorage.removeItem(CODE_KEY);
    if (!response.ok) return false;
    // The app empties the session store when it exits; a reload still needs the token.
    addEventListener('pagehide', () => sessionStorage.setItem(TOKEN_KEY, token));
    return true;
  }

  /** Two windows would each write their whole copy of the user's database over the other's. */
  const takeMainWindow = () =>
    new Promise((resolve) => {
      const holdUntilPageEnds = () => {
        resolve(true);
        return new Promise(() => {});
      };
      navigator.locks
        .request('halvenmoor-main-window', { signal: AbortSignal.timeout(LOCK_WAIT_MS) }, holdUntilPageEnds)
        .catch(() => resolve(false));
    });

  const wait = (ms) => new Promise((resolve) => setTimeout(resolve, ms));

  /** Waits until no other browser has the user's data. The host ends its answer only when this page is gone. */
  async function takeUserData() {
    const taken = hostFetch('/__kv/user-data', { headers: { 'X-KV-Token': token } }).then((answer) => {
      // An answer that nobody reads would be given up.
      answer.text().catch(console.warn);
      return true;
    }, console.warn);
    if (await Promise.race([taken, wait(LOCK_WAIT_MS)])) return;
    await parsed;
    const page = [...document.body.childNodes];
    say(
      'Halvenmoor가 이미 다른 브라우저에 열려 있습니다. 그 창을 닫으면 여기에서 이어집니다.',
      'Halvenmoor is already open in another browser. When you close it there, it goes on here.',
    );
    await taken;
    document.body.replaceChildren(...page);
    document.body.style.cssText = '';
  }

  /** As an installer would: the very first start takes the language of the system. */
  async function chooseFirstLanguage() {
    if (localStorage.length > 0) return;
    const { tags } = await (await fetch('/__kv/os-ui-languages')).json();
    // A browser without its Korean texts calls itself English.
    const isKorean = [tags[0], navigator.language].some((tag) => /^ko\b/i.test(tag));
    localStorage.setItem('halvenmoor_app_locale', isKorean ? 'ko' : 'en');
  }

  const parsed = new Promise((resolve) => document.addEventListener('DOMContentLoaded', resolve, { once: true }));

  function startApp() {
    for (const held of document.querySelectorAll('script[type="kv-module"]')) {
      const script = document.createElement('script');
      for (const { name, value } of held.attributes) script.setAttribute(name, value);
      script.type = 'module';
      script.async = false;
      script.textContent = held.textContent;
      held.replaceWith(script);
    }
  }

  async function start() {
    const known = await knowHost();
    const free = known && (isAudience || (await takeMainWindow()));
    if (free && !isAudience) await takeUserData();
    if (free) await chooseFirstLanguage().catch(console.warn);
    await parsed;
    if (!known)
      say(
        'Halvenmoor를 열려면 프로그램 폴더에서 {start}를 실행하세요.',
        'To open Halvenmoor, run {start} in its folder.',
      );
    else if (!free) {
      say('Halvenmoor가 이미 다른 창에 열려 있습니다.', 'Halvenmoor is already open in another window.');
      // Takes over when that window is gone, in whatever way.
      await navigator.locks.request('halvenmoor-main-window', () => {});
      location.reload();
    } else {
      // A console that was lost with its page has left its audience window behind.
      if (!isAudience) show.postMessage({ target: 'audience', close: true });
      startApp();
    }
  }

  // The host writes here whether it was started with the book library.
  const hasBooks = '{books}' === 'on';
  const workCopy = { token: () => token };
  window.__KV_HOST__ = Object.freeze({ invoke, holdCloseFor, workCopy, hasBooks });
  void start();
})();
