import { startWithTypeface } from './src/platform/useTypeface'; // first: in a browser it loads while the rest is read
import { registerRootComponent } from 'expo';
import App from './src/app/App';

startWithTypeface(() => registerRootComponent(App));
