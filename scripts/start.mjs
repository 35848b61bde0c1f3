/** `npm start`: opens one shop's app in the browser. The sandbox plays every outside service. */
import { buildForBrowser, getConcept, getPort, installPackages, startServer } from './project.mjs';

const concept = getConcept();
const port = getPort();
installPackages({ withSdks: false });
const app = await buildForBrowser(concept);
const server = await startServer({ PORT: String(port), APP: app });
console.log(`${concept[0].toUpperCase()}${concept.slice(1)} is open at http://localhost:${port}`);

for (const signal of ['SIGINT', 'SIGTERM']) {
  process.once(signal, () => {
    server.once('exit', () => process.exit(0));
    server.kill();
  });
}
