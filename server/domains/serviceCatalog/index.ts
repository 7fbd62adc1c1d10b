import { SERVICE_CATEGORIES } from '@/api/serviceWords';
import {
  anyText,
  changes,
  domain,
  fail,
  flag,
  instant,
  isManager,
  need,
  newest,
  oneOf,
  only,
  optional,
  text,
  type Call,
  type Me,
} from '../../domain';
import { serviceTable, type StoredService } from './records';

export { serviceTable } from './records';

const POSTERS = ['OWNER', 'RESIDENT', 'ADMIN', 'BOARD', 'SUPER_ADMIN'] as const;

const isOperator = ({ role }: Me) => role === 'SUPER_ADMIN';
const isPoster = ({ createdBy }: StoredService, user: Me) => createdBy === user._id;
/** Whether somebody may delete a service, suspend it or make it active again. */
const mayManage = (service: StoredService, user: Me) =>
  isPoster(service, user) || isOperator(user) || (isManager(user) && !service.isPromotional);

/** The fields of a service's form. Optional ones can be emptied. */
const fieldsOf = ({ body, file }: Call) => ({
  name: text(body.name, 'nombre', 200),
  category: oneOf(body.category, SERVICE_CATEGORIES, 'tipo de servicio'),
  categoryOther: anyText(body.categoryOther, 'tipo de servicio', 200),
  phone: text(body.phone, 'teléfono', 100),
  ...changes<StoredService>(body, {
    email: (value) => anyText(value, 'correo', 200),
    website: (value) => anyText(value, 'sitio web', 500),
    address: (value) => anyText(value, 'dirección', 500),
    comment: (value) => anyText(value, 'comentario'),
  }),
  image: file('image', 'image'), // without a new one, the stored one stays
});

/** Whether a service is a promotion, which only the operator can decide. */
function promotionOf({ user, body }: Call): Partial<StoredService> {
  if (!isOperator(user)) return {};
  if (!flag(body.isPromotional)) return { isPromotional: false, expiresAt: null };
  const expiresAt = body.expiresAt === undefined ? undefined : (optional(body.expiresAt, instant, 'fecha') ?? null);
  return { isPromotional: true, expiresAt };
}

/** A building's directory of services, with the promotions that the operator shows in all buildings. */
export const serviceCatalog = domain(({ store, clock, notify, embed, uploads }) => {
  const services = store.table(serviceTable);

  const isOver = ({ expiresAt }: StoredService) => !!expiresAt && expiresAt <= clock.iso();
  /** Former promotions may have no building: then only whoever posted them sees them. */
  const isOfBuilding = ({ propertyId, ...service }: StoredService, user: Me) =>
    propertyId ? propertyId === user.propertyId : isPoster(service, user);
  const isThere = (service: StoredService, user: Me) =>
    service.isPromotional ? !isOver(service) || isOperator(user) : isOfBuilding(service, user);
  const isShownTo = (service: StoredService, user: Me) =>
    isThere(service, user) && (service.status === 'ACTIVE' || mayManage(service, user));

  /** A service as the app sees it. Nobody learns who reported it; only those who can manage it see the reasons. */
  const show = ({ reports, ...service }: StoredService, user: Me) => ({
    ...embed(service, 'createdBy'),
    reports: mayManage({ reports, ...service }, user) ? reports.map(({ reason }) => ({ reason })) : undefined,
  });
  /** The service, or 404 if this person can't see it. The operator can open those of all buildings. */
  const find = (id: string, user: Me, isFor = isShownTo) => {
    const service = services.get(id);
    return service && (isFor(service, user) || isOperator(user))
      ? service
      : fail(404, 'Este servicio ya no está disponible.', 'NOT_FOUND');
  };
  const ofCategory = (listed: StoredService[], { category }: Call['query']) => {
    const wanted = optional(category, oneOf, SERVICE_CATEGORIES, 'tipo de servicio');
    return newest(wanted ? listed.filter((each) => each.category === wanted) : listed, 'createdAt');
  };

  return {
    'GET /service-catalog': ({ user, query }) => {
      const status = optional(query.status, oneOf, ['ACTIVE', 'SUSPENDED'], 'estado');
      const found = services
        .where((each) => isShownTo(each, user))
        .filter((each) => (!status || each.status === status) && (!flag(query.promotional) || each.isPromotional));
      const listed = ofCategory(found, query);
      const promoted = listed.filter((each) => each.isPromotional);
      const others = listed.filter((each) => !each.isPromotional);
      return { listings: [...promoted, ...others].map((each) => show(each, user)) };
    },
    /** The neighbors' services in all buildings, without suspended ones and promotions. */
    'GET /service-catalog/all': only(['SUPER_ADMIN'], ({ user, query }) => {
      const found = services.where(
        ({ isPromotional, propertyId, status }) =>
          !isPromotional && propertyId && status === 'ACTIVE' && (!query.propertyId || propertyId === query.propertyId),
      );
      return { listings: ofCategory(found, query).map((each) => embed(show(each, user), 'propertyId')) };
    }),
    'GET /service-catalog/:id': ({ user, params }) => ({
      listing: show(find(params.id, user), user),
    }),

    'POST /service-catalog': only(POSTERS, (call) => {
      const { user } = call;
      const promotion = promotionOf(call);
      const service = services.add({
        ...fieldsOf(call),
        ...promotion,
        propertyId: promotion.isPromotional ? undefined : user.propertyId,
        createdBy: user._id,
        status: 'ACTIVE',
        reports: [],
      });
      return { listing: show(service, user) };
    }),
    'PATCH /service-catalog/:id': (call) => {
      const { user, params } = call;
      const service = find(params.id, user);
      need(isPoster(service, user) || (isOperator(user) && service.isPromotional));
      return { listing: show(services.change(service, { ...fieldsOf(call), ...promotionOf(call) }), user) };
    },
    'DELETE /service-catalog/:id': ({ user, params }) => {
      const service = find(params.id, user);
      need(mayManage(service, user));
      services.remove(service);
      uploads.remove(service.image?.url);
    },

    'POST /service-catalog/:id/report': ({ user, params, body }) => {
      // `isThere` also finds a service that is suspended since another neighbor reported it.
      const service = find(params.id, user, isThere);
      need(['OWNER', 'RESIDENT'].includes(user.role) && !isPoster(service, user) && !service.isPromotional);
      const reason = anyText(body.reason, 'motivo', 300);
      if (service.reports.some(({ by, isAnswered }) => by === user._id && !isAnswered)) return; // the same call came before
      services.change(service, { status: 'SUSPENDED', reports: [...service.reports, { by: user._id, reason }] });
      notify(
        { property: user.propertyId, roles: ['ADMIN'] },
        {
          type: 'SERVICE_REPORTED',
          title: 'Un vecino reportó un servicio',
          message: `${[service.name, reason].filter(Boolean).join(': ')}\nRevísalo en Servicios, en «Suspendidos».`,
          preference: 'reports',
        },
      );
    },
    'PATCH /service-catalog/:id/status': ({ user, params, body }) => {
      const service = find(params.id, user);
      need(mayManage(service, user));
      const status = oneOf(body.status, ['ACTIVE', 'SUSPENDED'], 'estado');
      // If its poster makes it active again, the reports are kept for the administration to read.
      const answered = isPoster(service, user) ? service.reports.map((each) => ({ ...each, isAnswered: true })) : [];
      const reports = status === 'ACTIVE' ? answered : service.reports;
      return { listing: show(services.change(service, { status, reports }), user) };
    },
  };
});
