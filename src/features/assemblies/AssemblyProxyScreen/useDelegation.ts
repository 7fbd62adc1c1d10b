import { assemblyAPI, type Proxy, type ProxyOptions } from '@/api/assembly';
import { idOf } from '@/api/refs';
import { fallBackTo } from '@/config/log';
import { useTranslation } from '@/i18n/text';
import { afterLostAnswer } from '@/kit/forms/lostAnswer';
import { useForm } from '@/kit/forms/useForm';
import { useAsyncData } from '@/kit/loading/useAsyncData';
import { useServerEvent } from '@/kit/loading/useServerEvent';
import { formatUnit } from '@/kit/values/units';
import { useAuth } from '@/session/session';
import { buildProxyPayload, EMPTY, fieldsOf, type Delegation } from './delegation';

interface Loaded {
  options: ProxyOptions;
  proxies: Proxy[];
  /** They couldn't be loaded. The form works without them. */
  proxiesFailed: boolean;
}

/** The proxies that this person can give and has given for an assembly, and the form for a new one. */
export function useDelegation(assemblyId: string) {
  const { t } = useTranslation('assemblies');
  const { user } = useAuth();
  const ownProxies = async () =>
    ((await assemblyAPI.getProxies(assemblyId)).proxies ?? []).filter((each) => idOf(each.grantorUserId) === user?._id);

  const load = useAsyncData<Loaded>(async () => {
    const [{ units, delegates, ...rest }, proxies] = await Promise.all([
      assemblyAPI.getProxyOptions(assemblyId),
      ownProxies().catch(fallBackTo(null)),
    ]);
    const given = { ...rest, units: units ?? [], delegates: delegates ?? [] };
    return { options: given, proxies: proxies ?? [], proxiesFailed: !proxies };
  }, [assemblyId, user?._id]);
  useServerEvent('notification', load.reloadQuietly); // the administration has decided, say

  const { rules, units = [] } = load.data?.options ?? {};
  const free = units.filter(({ hasActiveProxy }) => !hasActiveProxy);
  /** Chooses the unit where there is only one, and drops what the rules allow no longer: they may have changed. */
  const settled = (values: Delegation): Delegation => ({
    ...values,
    unitId: (free.find(({ _id }) => _id === values.unitId) ?? (free.length === 1 ? free[0] : undefined))?._id ?? null,
    type: rules?.allowExternalProxies ? values.type : 'INTERNAL',
  });

  /** After a lost response, looks for the unit's proxy: there is never more than one in an assembly. */
  const give = (delegation: Delegation) => {
    const fields = fieldsOf(delegation);
    const isGiven = ({ grantorUnitId, status }: Proxy) =>
      idOf(grantorUnitId) === fields.unitId && status !== 'REJECTED';
    return assemblyAPI
      .createProxy(assemblyId, buildProxyPayload(fields, delegation.letter[0]))
      .catch(afterLostAnswer(async () => (await ownProxies()).find(isGiven)));
  };
  const form = useForm<Delegation, unknown>(
    { ...EMPTY, type: 'INTERNAL' },
    {
      check: (values) => {
        const { unitId, type, delegateId, name, documentId } = settled(values);
        const isStranger = type === 'EXTERNAL';
        return {
          unitId: !unitId && t('proxy.errSelectUnit'),
          delegateId: !isStranger && !delegateId && t('proxy.errSelectDelegate'),
          name: isStranger && !name.trim() && t('proxy.errNameRequired'),
          documentId: isStranger && !documentId.trim() && t('proxy.errDocumentRequired'),
        };
      },
      changed: ({ type, unitId, ...chosen }) => Object.values(chosen).some((value) => value?.length),
      send: (values) => give(settled(values)),
      about: (values) => formatUnit(units.find(({ _id }) => _id === settled(values).unitId)),
      success: t('proxy.createdToast'),
      failure: t('proxy.createError'),
      done: async () => {
        form.fill(EMPTY);
        await load.reloadQuietly();
      },
    },
  );

  const { unitId, type } = settled(form.values);
  return { load, form, free, unit: free.find(({ _id }) => _id === unitId), type };
}
