/*
 * Answers whether the user's building allows listings: a missing setting counts as yes, a missing
 * building as no.
 */
import { domain } from '../domain';

export const broker = domain(({ store }) => ({
  'GET /broker/enabled': ({ user }) => {
    const building = store.properties.get(user.propertyId);
    return { enabled: !!building && building.settings?.allowBrokerListings !== false };
  },
}));
