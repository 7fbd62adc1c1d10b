export { NotHereYet as default } from '../../../../kit/NotHereYet';
