void import('./app/start').then(({ start }) => start());
