/*
 * Lets a person with several memberships change the building and unit they are working in. The
 * places and the current choice come from the session, and a press on another place runs
 * switchProperty through useAction, which supplies the busy state and the error dialog. While that
 * runs, the cards are disabled and a layer covers the list; success closes the sheet and shows a
 * toast. HeaderMotif reads the same list of places, so that it can make room for the button.
 */
import { useState } from 'react';
import { ActivityIndicator, Pressable, StyleSheet, Text, View } from 'react-native';
import type { Membership } from '@/api/records';
import { idOf, recordOf } from '@/api/refs';
import { withAlpha } from '@/config/color';
import { COLORS, FONTS, RADIUS, SPACING, TEXTS, TYPOGRAPHY } from '@/config/theme';
import { useTranslation } from '@/i18n/text';
import { SeasonHeaderMotif } from '@/kit/BrandLogo';
import { toast } from '@/kit/feedback';
import { useAction } from '@/kit/forms/useAction';
import { Icon } from '@/kit/Icon';
import { Sheet } from '@/kit/layout/Sheet';
import { LiveRegion } from '@/kit/LiveRegion';
import { getRoleLabel } from '@/kit/values/status';
import { formatUnit } from '@/kit/values/units';
import { useAuth } from '@/session/session';

/**
 * Switches between the buildings and units of the signed-in person, from the header of their first screen. Renders
 * nothing for those who have only one.
 */
export function PropertySelector() {
  const { t } = useTranslation('components');
  const { user, switchProperty } = useAuth();
  const [isOpen, setOpen] = useState(false);
  const places = user?.properties ?? [];
  // The session may hold a reference as an id or as a whole record, so both sides of each
  // comparison go through idOf.
  const current = { propertyId: idOf(user?.propertyId), unitId: idOf(user?.unitId) };
  // Takes the first membership in that building. Several units may share it, but the building's
  // name is the same for all. Gives undefined if the building is not in the list or is known only
  // by its id.
  const nameOf = (propertyId: string) =>
    recordOf(places.find(({ property }) => idOf(property) === propertyId)?.property)?.name;

  // A place may have no unit; an empty unit id is passed on as undefined.
  const change = useAction((propertyId: string, unitId: string) => switchProperty(propertyId, unitId || undefined), {
    show: 'dialog',
    failureTitle: t('propertySelector.errorTitle'),
    // The error's own message comes first, the general text only if it is empty.
    failure: ({ message }) => message || t('propertySelector.changeError'),
    // Runs after a successful switch only, so after a failure the sheet stays open for another
    // try. The name is looked up by the id that was requested, not by the current one, which may
    // not have changed yet in this render.
    done: (_, propertyId) => {
      setOpen(false);
      const name = nameOf(propertyId);
      toast.success(name ? t('propertySelector.changedToast', { name }) : t('propertySelector.changedMessage'));
    },
  });

  // Has to stay below the hooks, which React needs to run in the same order at each render. With
  // no user the list is empty, so this covers that case too.
  if (places.length < 2) return null;
  return (
    <>
      <Pressable
        role="button"
        aria-label={t('propertySelector.open', { name: nameOf(current.propertyId) ?? '' })}
        onPress={() => setOpen(true)}
        style={({ pressed }) => [styles.button, pressed && styles.pressed]}
      >
        <Icon name="building-2" size={22} color={COLORS.accent} />
      </Pressable>

      <Sheet
        visible={isOpen}
        onClose={() => setOpen(false)}
        title={t('propertySelector.selectProperty')}
        busy={change.busy}
        contentContainerStyle={styles.list}
      >
        {places.map((place) => {
          // The role is part of the key below, because one person can hold two roles in the same
          // unit, and the ids alone would then repeat.
          const [propertyId, unitId] = [idOf(place.property), idOf(place.unit)];
          // Both ids must match: another unit in the current building is a real change. Pressing
          // the selected place just closes the sheet, without a request.
          const selected = propertyId === current.propertyId && unitId === current.unitId;
          return (
            <PlaceCard
              key={`${propertyId} ${unitId} ${place.role}`}
              place={place}
              selected={selected}
              disabled={change.busy}
              onPress={() => (selected ? setOpen(false) : void change.run(propertyId, unitId))}
            />
          );
        })}
        <LiveRegion style={styles.switching}>
          {change.busy && (
            <>
              <ActivityIndicator size="large" color={COLORS.accent} />
              <Text style={styles.name}>{t('propertySelector.switching')}</Text>
            </>
          )}
        </LiveRegion>
      </Sheet>
    </>
  );
}

/** The season's motif in the corner of the same headers, beside the selector if there is one. */
export function HeaderMotif() {
  // The same limit as in PropertySelector, which shows its button from two places on. If one
  // changes, so must the other, or the motif would sit under the button or beside a gap.
  const hasSelector = (useAuth().user?.properties?.length ?? 0) > 1;
  return <SeasonHeaderMotif style={hasSelector && styles.besideSelector} />;
}

interface PlaceProps {
  place: Membership;
  selected: boolean;
  /**
   * Set for all the cards while a switch is running, so a second one can't be started from the
   * list.
   */
  disabled: boolean;
  onPress: () => void;
}

/**
 * The unit and role lines appear only if their labels are not empty, so a membership without a
 * unit shows no blank line. The tenant mark is attached to the role: with no role label, it isn't
 * shown either.
 */
function PlaceCard({ place: { property, unit, role, isTenant }, selected, disabled, onPress }: PlaceProps) {
  const { t } = useTranslation('components');
  const building = recordOf(property);
  if (!building) return null; // an id alone has nothing to show
  const unitLabel = formatUnit(unit);
  const roleLabel = getRoleLabel(role);
  return (
    <Pressable
      role="button"
      aria-label={[building.name, unitLabel, roleLabel].filter(Boolean).join(', ')}
      accessibilityState={{ selected }}
      aria-current={selected} // browsers know no selected buttons
      aria-disabled={disabled}
      disabled={disabled}
      onPress={onPress}
      style={({ pressed }) => [styles.place, selected && styles.selected, pressed && styles.pressed]}
    >
      <View style={styles.texts}>
        <Text style={styles.name}>{building.name}</Text>
        {!!unitLabel && <Text style={styles.detail}>{unitLabel}</Text>}
        {!!roleLabel && (
          <Text style={styles.role}>{isTenant ? `${roleLabel} · ${t('propertySelector.tenant')}` : roleLabel}</Text>
        )}
        {!!building.address && <Text style={styles.detail}>{building.address}</Text>}
      </View>
      {selected && (
        <View style={styles.check}>
          <Icon name="check" size={16} color={COLORS.onAccent} />
        </View>
      )}
    </Pressable>
  );
}

/**
 * The offset in besideSelector equals the width of the button, 44, so the two must change
 * together. The switching layer fills the sheet's content and is slightly see-through, which
 * leaves the list faintly visible behind the spinner.
 */
const styles = StyleSheet.create({
  button: {
    width: 44,
    height: 44,
    borderRadius: RADIUS.md,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: withAlpha(COLORS.accent, 0.12),
  },
  besideSelector: { right: 44 },
  pressed: { opacity: 0.7 },
  texts: { flex: 1, gap: 2 },
  name: TEXTS.strong,
  list: { gap: SPACING.md },
  place: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: SPACING.md,
    padding: SPACING.lg,
    borderRadius: RADIUS.lg,
    borderWidth: 2,
    borderColor: COLORS.border,
  },
  selected: { borderColor: COLORS.accent, backgroundColor: COLORS.surfaceLight },
  detail: TEXTS.small,
  role: { ...TYPOGRAPHY.bodySm, fontFamily: FONTS.medium, color: COLORS.accent },
  check: {
    width: 28,
    height: 28,
    borderRadius: RADIUS.full,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: COLORS.accent,
  },
  switching: {
    ...StyleSheet.absoluteFill,
    alignItems: 'center',
    justifyContent: 'center',
    gap: SPACING.md,
    backgroundColor: withAlpha(COLORS.surface, 0.92),
  },
});
