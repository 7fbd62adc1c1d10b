// Under Jest, axios would pick its browser build, whose requests never end.
const axios = require('axios/dist/node/axios.cjs');

// Jest reports a failed call as JSON, and would crash on the sockets in these members without saying why.
for (const part of ['request', 'response']) {
  Object.defineProperty(axios.AxiosError.prototype, part, {
    set(value) {
      Object.defineProperty(this, part, { value, writable: true, configurable: true });
    },
  });
}

module.exports = axios;
