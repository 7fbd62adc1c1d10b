/*
 * Checks how the ways between steps are mended, with flows written as short strings instead of
 * objects. stepsOf reads such a string into steps, inOrder builds the edited list from a row of
 * ids, and flowOf writes the result back for comparison. The tests for unreachable steps, changes
 * of type and swaps use the same notation.
 */
import type { ProtocolStep } from '@/api/protocols';
import { swapped } from './protocolForm';
import { nextIdAt, relinkSteps, retypeStep, unreachableStepIds } from './stepGraph';

/** "A>B C?B,end": A leads to B, the decision C to B or to the end. */
const stepsOf = (flow: string): ProtocolStep[] =>
  flow.split(' ').map((each) => {
    // `C?B,end` gives the id C, the sign ? and the targets `B,end`. Ids are a single character,
    // and a part that doesn't fit the pattern makes the destructuring throw.
    const [, stepId, sign, targets] = /^(\w)([>?])(.*)$/.exec(each)!;
    const transitions = targets.split(',').map((target, at) => ({
      label: `${at}`,
      nextStepId: target === 'end' ? null : target,
      style: 'success',
    }));
    const type = sign === '?' ? 'DECISION' : 'INSTRUCTION';
    return { stepId, title: '', instructions: '', type, transitions };
  });
/**
 * The reverse of stepsOf for ids, targets and whether a step decides. Labels are left out, so a
 * change in them wouldn't show.
 */
const flowOf = (steps: readonly ProtocolStep[]) =>
  steps
    .map(({ stepId, type, transitions }) => {
      const targets = transitions.map(({ nextStepId }) => nextStepId ?? 'end');
      return `${stepId}${type === 'DECISION' ? '?' : '>'}${targets.join()}`;
    })
    .join(' ');
/**
 * A known id brings its step with the old ways, still to be mended; an unknown one becomes a new
 * step that leads to the end.
 */
const inOrder = (steps: ProtocolStep[], order: string) =>
  [...order].map((id) => steps.find(({ stepId }) => stepId === id) ?? stepsOf(`${id}>end`)[0]);

// Each row holds a title, the flow before, the ids in their new order, the flow expected and the
// ids nothing leads to. When the last moves up, A led to its follower B and so now leads to C; C
// led to the end as the last step and now leads to B; B becomes the last and leads to the end.
test.each([
  ['a step is added', 'A>end', 'AB', 'A>B B>end', ''],
  ['one is added after a decision', 'A>B B?end,end', 'ABC', 'A>B B?end,end C>end', 'C'],
  ['one is added after a step that its author let end', 'A>end B>end', 'ABC', 'A>end B>C C>end', 'BC'],
  ['the first moves down', 'A>B B>C C>end', 'BAC', 'B>A A>C C>end', ''],
  ['the last moves up', 'A>B B>C C>end', 'ACB', 'A>C C>B B>end', ''],
  ['one moves up past the aim of a decision', 'A?B,B B>C C>end', 'ACB', 'A?B,B C>B B>end', 'C'],
  ['the aim of a decision moves down', 'A?B,C B>C C>end', 'ACB', 'A?B,C C>B B>end', ''],
  ['one in the middle is removed', 'A>B B>C C>end', 'AC', 'A>C C>end', ''],
  ['the aim of an option is removed', 'A?B,C B>C C>D D>end', 'ACD', 'A?C,C C>D D>end', ''],
  ['the last is removed', 'A>B B>end', 'A', 'A>end', ''],
  ['the end of two ways is removed', 'A>C B>C C>end', 'AB', 'A>end B>end', 'B'],
  ['a way back would lead to its own step', 'A>B B>C C?B,end', 'AC', 'A>C C?end,end', ''],
  ['a stored step led to itself', 'A>A B>end', 'BA', 'B>A A>end', ''],
  ['a stored step led nowhere', 'A>X B>end', 'ABC', 'A>end B>C C>end', 'BC'],
])('the ways mend themselves when %s', (_, flow, order, expected, unreachable) => {
  const before = stepsOf(flow);
  const after = relinkSteps(before, inOrder(before, order));
  expect(flowOf(after)).toBe(expected);
  expect(unreachableStepIds(after).join('')).toBe(unreachable);
  // relinkSteps must leave its input as it was.
  expect(flowOf(before)).toBe(flow);
});

// Ways out of a step don't make it reachable: C leads to A, but nothing leads to C. A target that
// isn't in the list, such as Z, is passed over.
test.each([
  ['A>B B>end C>A', 'C'],
  ['A?C,end B>C C>end', 'B'],
  ['A>Z B>end', 'B'],
])('in %s, nothing leads to %s', (flow, unreachable) => {
  expect(unreachableStepIds(stepsOf(flow)).join('')).toBe(unreachable);
});

// Place -1 gives null, not the first step, and so does the last place.
test('the step that follows is known for each place in the list', () => {
  const steps = stepsOf('A>B B>C C>end');
  expect([-1, 0, 2].map((place) => nextIdAt(steps, place))).toEqual([null, 'B', null]);
  expect(unreachableStepIds([])).toEqual([]);
});

test('a step of another type keeps its way on, unless it begins or stops to decide', () => {
  const labels = { continueLabel: 'Continuar', option1: 'Opción 1', option2: 'Opción 2' };
  const [A, , C] = stepsOf('A>C B>C C?A,B,end');
  // The target B is ignored here: A decides neither before nor after, so it keeps its way to C.
  expect(retypeStep(A, 'INPUT', 'B', labels)).toEqual({ ...A, type: 'INPUT' });

  const decision = retypeStep(A, 'DECISION', 'B', labels);
  expect(decision.transitions).toEqual([
    { label: 'Opción 1', nextStepId: 'B', style: 'default' },
    { label: 'Opción 2', nextStepId: 'B', style: 'default' },
  ]);
  // Three options shrink to one way, aimed at the target passed in and not at any of the old ones.
  expect(retypeStep(C, 'PHOTO', null, labels).transitions).toEqual([
    { label: 'Continuar', nextStepId: null, style: 'default' },
  ]);

  // The points outlast a detour through PHOTO, and the single empty point is added only when there
  // are none.
  const checklist = retypeStep(A, 'CHECKLIST', 'B', labels);
  expect(checklist.checklistItems).toEqual(['']);
  const filled = { ...checklist, checklistItems: ['Válvula'] };
  const photo = retypeStep(filled, 'PHOTO', 'B', labels);
  expect(retypeStep(photo, 'CHECKLIST', 'B', labels).checklistItems).toEqual(['Válvula']);
});

// A second, quick press gets there before the button is rendered as disabled.
test.each([
  [0, -1, 'A>B B>C C>end'],
  [2, 1, 'A>B B>C C>end'],
  [1, -1, 'B>C A>B C>end'],
] as const)('the step at %d moved by %d', (place, by, flow) =>
  expect(flowOf(swapped(stepsOf('A>B B>C C>end'), place, by))).toBe(flow),
);
