// The page that a cloud's sign-in comes back to, in the user's language.
try {
  const locale = (localStorage.getItem('halvenmoor_app_locale') ?? '').toLowerCase();
  if (locale === 'en' || locale.startsWith('en-')) {
    const { service } = document.currentScript.dataset;
    document.documentElement.lang = 'en';
    document.title = `${service} sign-in`;
    document.getElementById('m').textContent = `Finishing ${service} sign-in…`;
  }
} catch {
  // The Korean page serves too.
}
