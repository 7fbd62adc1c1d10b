/** public/index.html preloads it by this name, so that it appears together with the first screen. */
export const logo = { uri: '/Logo.4db9dabddd8e019423f16029f4d42fb5.webp' };
