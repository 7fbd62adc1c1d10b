/*
 * Builds the protocols that the demo data starts with, seven for the main building and one for the
 * second. Each constant is a graph of steps that refer to one another by stepId, and a transition
 * to null ends the run. Only the first step's position matters, because it becomes startStepId;
 * from there the transitions decide the way. The demo runs find these protocols by name and choose
 * transitions by label, and the tests use names and step ids too, so a change to any of them has
 * to be made there as well.
 */
import type { ProtocolCategory } from '@/api/enums';
import type { ProtocolStep, StepTransition } from '@/api/protocols';
import type { Demo } from '../../demo';
import { DAY, HOUR, type New } from '../../domain';
import type { StoredProtocol } from './records';

/**
 * A step without a choice still needs a transition, since that is where the next step is read
 * from. So it gets a single one, and null makes it the last step.
 */
const goOn = (nextStepId: string | null): StepTransition[] => [{ label: 'Continuar', nextStepId, style: 'default' }];
/**
 * One array that the last steps of all the lists share. Changing it in place would change every
 * one of them.
 */
const END = goOn(null);

/**
 * What is in more comes last and so wins over the defaults. Here it only brings the items of a
 * checklist.
 */
const step = (
  stepId: string,
  type: ProtocolStep['type'],
  title: string,
  instructions: string,
  transitions: StepTransition[],
  more: Partial<ProtocolStep> = {},
): ProtocolStep => ({
  stepId,
  type,
  title,
  instructions,
  transitions,
  allowPhoto: true,
  allowNotes: true,
  ...more,
});

/**
 * All three ways meet again at panel, so each fire ends with a photo and a report. A false alarm
 * takes four steps (alarma, fuego, panel, contar), a small fire five, by way of extintor, and a
 * large one six, by way of bomberos and evacuar.
 */
const FIRE = [
  step(
    'alarma',
    'INSTRUCTION',
    'Ubica la alarma',
    'Mira en el panel de la garita qué piso marca. Lleva radio, linterna y extintor.',
    goOn('fuego'),
  ),
  step('fuego', 'DECISION', '¿Qué encontraste?', 'No abras una puerta que esté caliente.', [
    { label: 'Falsa alarma', nextStepId: 'panel', style: 'default' },
    { label: 'Fuego pequeño', nextStepId: 'extintor', style: 'success' },
    { label: 'Llamas o mucho humo', nextStepId: 'bomberos', style: 'danger' },
  ]),
  step(
    'extintor',
    'INSTRUCTION',
    'Apágalo con el extintor',
    'Apunta a la base del fuego. Si no se apaga con uno, sal y llama al 103.',
    goOn('panel'),
  ),
  step(
    'bomberos',
    'INSTRUCTION',
    'Llama a los bomberos: 103',
    'Di la dirección, el piso y si hay personas dentro.',
    goOn('evacuar'),
  ),
  step('evacuar', 'CHECKLIST', 'Evacúa el edificio', 'Nadie usa el ascensor.', goOn('panel'), {
    checklistItems: [
      'Ascensores en planta baja',
      'Escaleras libres',
      'Gas cerrado',
      'Piscina y gimnasio vacíos',
      'Todos en el punto de encuentro',
    ],
  }),
  step('panel', 'PHOTO', 'Foto del panel de incendios', 'Que se vean las luces encendidas.', goOn('contar')),
  step('contar', 'INPUT', 'Cuenta qué pasó', 'Piso, causa y quién estuvo presente.', END),
];

/**
 * Answering Sí only puts ambulancia in between; both ways go on to tecnico and letrero. That makes
 * five steps instead of four.
 */
const LIFT = [
  step('hablar', 'INSTRUCTION', 'Habla con la persona', 'Usa el intercomunicador. Di que ya viene ayuda.', goOn('mal')),
  step('mal', 'DECISION', '¿Alguien se siente mal?', '', [
    { label: 'No, todos bien', nextStepId: 'tecnico', style: 'success' },
    { label: 'Sí', nextStepId: 'ambulancia', style: 'danger' },
  ]),
  step('ambulancia', 'INSTRUCTION', 'Llama al 911', 'Quédate hablando con la persona.', goOn('tecnico')),
  step(
    'tecnico',
    'INPUT',
    'Llama al técnico del ascensor',
    'Anota quién contestó y a qué hora llega.',
    goOn('letrero'),
  ),
  step('letrero', 'PHOTO', 'Letrero de fuera de servicio', 'En todos los pisos.', END),
];

/**
 * Sí skips manual and goes straight to revisar. The tests walk through the longer way and count
 * five steps in total, so adding one here changes what they expect.
 */
const POWER = [
  step('cuarto', 'PHOTO', 'Foto del tablero principal', 'Sótano 1, junto a la rampa.', goOn('planta')),
  step('planta', 'DECISION', '¿Arrancó la planta eléctrica?', 'Tarda hasta 30 segundos.', [
    { label: 'Sí', nextStepId: 'revisar', style: 'success' },
    { label: 'No', nextStepId: 'manual', style: 'danger' },
  ]),
  step('manual', 'INSTRUCTION', 'Arráncala a mano', 'Gira la llave a MANUAL y presiona ARRANQUE.', goOn('revisar')),
  step('revisar', 'CHECKLIST', 'Revisa lo que debe tener luz', '', goOn('diesel'), {
    checklistItems: ['Portón', 'Escaleras', 'Un ascensor por torre', 'Bombas de agua'],
  }),
  step('diesel', 'INPUT', 'Nivel de diésel', 'En porcentaje, como lo marca el tanque.', END),
];

/**
 * Poca skips llave and only gives notice. The demo run that is still open stops at fuerte, waiting
 * for this choice.
 */
const LEAK = [
  step('donde', 'INPUT', '¿Dónde está la fuga?', 'Piso, apartamento o área común.', goOn('foto')),
  step('foto', 'PHOTO', 'Foto de la fuga', '', goOn('fuerte')),
  step('fuerte', 'DECISION', '¿Sale mucha agua?', 'Si llega al pasillo o a un tablero eléctrico, es mucha.', [
    { label: 'Poca', nextStepId: 'avisar', style: 'default' },
    { label: 'Mucha', nextStepId: 'llave', style: 'danger' },
  ]),
  step(
    'llave',
    'INSTRUCTION',
    'Cierra la llave del piso',
    'Está detrás de la puerta gris, junto al ascensor.',
    goOn('avisar'),
  ),
  step('avisar', 'INSTRUCTION', 'Avisa al apartamento y a la administración', '', END),
];

/**
 * Used by two protocols, one in each building, so an edit here shows in both.
 */
const SHIFT = [
  step('recibir', 'CHECKLIST', 'Recibe la garita', '', goOn('novedades'), {
    checklistItems: ['Radio y linterna con carga', 'Llaves completas', 'Paquetes contados', 'Cámaras encendidas'],
  }),
  step('novedades', 'INPUT', 'Novedades del turno anterior', 'Escribe lo que te contaron.', END),
];

/**
 * A decision may also end the run by itself: No, dejar cerrada leads to null after two steps,
 * while Sí, abrir goes on to a third.
 */
const POOL = [
  step('agua', 'PHOTO', 'Foto del agua', 'Que se vea el fondo.', goOn('clara')),
  step('clara', 'DECISION', '¿El agua está clara?', '', [
    { label: 'Sí, abrir', nextStepId: 'abrir', style: 'success' },
    { label: 'No, dejar cerrada', nextStepId: null, style: 'danger' },
  ]),
  step('abrir', 'CHECKLIST', 'Abre la piscina', '', END, {
    checklistItems: ['Reja abierta', 'Salvavidas en su sitio', 'Ducha con agua'],
  }),
];

/**
 * Its protocol is switched off below, which gives the tests one that can't be started.
 */
const MOVING = [
  step('permiso', 'INPUT', 'Número del permiso de mudanza', 'Lo entrega la administración.', goOn('ascensor')),
  step('ascensor', 'INSTRUCTION', 'Protege el ascensor de carga', 'Las mantas están en el depósito 3.', END),
];

export function demoProtocols({ building, second, clock }: Demo): New<StoredProtocol>[] {
  // Fills in what most of the protocols have in common: the main building, active, version 1, made
  // 60 days ago. What is in more comes last and can replace any of it, as the second building does
  // for the last one. The steps mustn't be empty, because the first gives startStepId.
  const protocol = (
    name: string,
    category: ProtocolCategory,
    steps: ProtocolStep[],
    description: string,
    more: Partial<New<StoredProtocol>> = {},
  ) => ({
    name,
    category,
    steps,
    description,
    startStepId: steps[0].stepId,
    propertyId: building._id,
    isActive: true,
    version: 1,
    createdAt: clock.iso(-60 * DAY),
    ...more,
  });
  // The last one has the same steps as Cambio de turno but a name of its own, so a search by name
  // over both buildings finds just one.
  return [
    protocol('Incendio', 'EMERGENCY', FIRE, 'Alarma, humo o fuego en cualquier parte del edificio.', { version: 3 }),
    protocol('Persona atrapada en el ascensor', 'EMERGENCY', LIFT, 'No intentes abrir la puerta.'),
    protocol('Fuga de agua', 'MAINTENANCE', LEAK, 'En apartamentos y áreas comunes.', { version: 2 }),
    protocol('Corte de luz', 'MAINTENANCE', POWER, 'Cuando se va la luz en todo el edificio.', {
      createdAt: clock.iso(-26 * HOUR),
    }),
    protocol('Cambio de turno', 'DAILY', SHIFT, 'A las 6 de la mañana y a las 6 de la tarde.'),
    protocol('Apertura de la piscina', 'DAILY', POOL, ''),
    protocol('Mudanzas', 'DAILY', MOVING, 'En pausa hasta que haya ascensor de carga.', { isActive: false }),
    protocol('Ronda del almendro', 'DAILY', SHIFT, '', { propertyId: second._id }),
  ];
}
