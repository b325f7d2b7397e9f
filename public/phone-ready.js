// The first script of a phone app's page: the phone can be ready before the app is. Its counterpart is src/core/phone-shell/native-ready.service.ts.

document.addEventListener('deviceready', () => (document.documentElement.dataset.phone = 'ready'), { once: true });
