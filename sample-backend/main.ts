import { settingsOf } from '../scripts/settings';
import { startServer } from './server';
import { accounts } from './world';

const { PORT = '4300', APP_FOLDER = 'dist', SAMPLE_PASSWORD, SAMPLE_SIZE } = process.env;

try {
  const size = SAMPLE_SIZE === 'large' ? 'large' : 'small';
  const settings = settingsOf(process.env);
  const { url } = await startServer({ port: Number(PORT), app: APP_FOLDER, settings, password: SAMPLE_PASSWORD, size });
  const names = accounts.map(({ email }) => email).join(', ');
  console.log(`${url} is ready. Log in with the password ${SAMPLE_PASSWORD ? 'in SAMPLE_PASSWORD' : 'sample-password'} as ${names}`);
} catch (error) {
  if ((error as NodeJS.ErrnoException).code !== 'EADDRINUSE') throw error;
  console.error(`Port ${PORT} is taken. Choose another one: PORT=${Number(PORT) + 1} npm start`);
  process.exitCode = 1;
}
