import { startServer } from './server';

const { PORT = '4300', APP_FOLDER = 'dist', SAMPLE_PASSWORD, SAMPLE_SIZE } = process.env;

const { url } = await startServer({
  port: Number(PORT),
  app: APP_FOLDER,
  password: SAMPLE_PASSWORD,
  size: SAMPLE_SIZE === 'large' ? 'large' : 'small',
});
console.log(url);
