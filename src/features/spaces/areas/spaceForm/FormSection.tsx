/*
 * Frames a group of form fields in a card with a title, either always open or collapsible. The
 * section doesn't remember whether it is open: the parent passes `open` and must change it when
 * `onToggle` is called.
 */
import type { ReactNode } from 'react';
import { StyleSheet, Text } from 'react-native';
import { SPACING, TEXTS } from '@/config/theme';
import { Card } from '@/kit/Card';
import { Collapsible } from '@/kit/Collapsible';
import { Fields } from '@/kit/fields/Fields';
import { Heading } from '@/kit/Heading';

interface Props {
  title: string;
  subtitle?: string;
  /** One line on its content, shown while it is closed. */
  summary?: string;
  open?: boolean;
  /** Makes the section collapsible; without it, it is always open. */
  onToggle?: (open: boolean) => void;
  children: ReactNode;
}

/**
 * Without `onToggle`, both `open` and `summary` have no effect.
 */
export function FormSection({ title, subtitle, summary, open = true, onToggle, children }: Props) {
  // Built once for both branches, so the fields look the same in either kind of section.
  const content = (
    <Fields>
      {!!subtitle && <Text style={styles.subtitle}>{subtitle}</Text>}
      {children}
    </Fields>
  );
  return (
    <Card gap={SPACING.md}>
      {onToggle ? (
        <Collapsible
          title={title}
          summary={summary}
          open={open}
          arrows={['chevron-down', 'chevron-right']}
          onChange={onToggle}
        >
          {content}
        </Collapsible>
      ) : (
        <>
          <Heading>{title}</Heading>
          {content}
        </>
      )}
    </Card>
  );
}

const styles = StyleSheet.create({ subtitle: TEXTS.small });
