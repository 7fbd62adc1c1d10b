/** The supervisors' panel lies beside the API: at "app." where that is at "api.". */
export const panelAddress = (apiUrl: string) => `${apiUrl.replace(/\/api\/?$/, '').replace('api.', 'app.')}/supervisor`;
