/** The page asks for it at once, by this name, so that it stands there together with the first screen. */
export const logo = { uri: '/Logo.4db9dabddd8e019423f16029f4d42fb5.webp' };
