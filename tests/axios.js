// Under Jest, axios would pick its browser build, whose requests never end.
const axios = require('axios/dist/node/axios.cjs');

// A test that fails on a failed call is reported as JSON. With the whole line in it, Jest would break down and not say why.
for (const part of ['request', 'response']) {
  Object.defineProperty(axios.AxiosError.prototype, part, {
    set(value) {
      Object.defineProperty(this, part, { value, writable: true, configurable: true });
    },
  });
}

module.exports = axios;
