/** Those who belong to units; all others belong to the building. */
export const takesUnits = (role?: string) => role === 'OWNER' || role === 'RESIDENT';
