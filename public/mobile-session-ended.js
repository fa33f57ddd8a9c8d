if (new URLSearchParams(location.search).get('lang') === 'en') {
  document.documentElement.lang = 'en';
  document.querySelector('h1').textContent = 'The app session has ended';
  document.querySelector('a').textContent = 'Open again';
}
