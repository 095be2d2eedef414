import { looks } from '@/ui/looks';
import { type ChoiceItem, chooseFrom } from '@/ui/overlays';
import { ACCENTS, useThemeChoice } from '@/ui/theme';
import { SettingsRow } from './SettingsRow';
import { SettingsSection } from './SettingsSection';

const THEME_CHOICES = [
  { key: 'system', label: 'Match system' },
  { key: 'light', label: 'Light' },
  { key: 'dark', label: 'Dark' },
];

const CONTRAST_CHOICES = [
  { key: 'system', label: 'Match system' },
  { key: 'standard', label: 'Standard' },
  { key: 'high', label: 'High' },
];

export function Appearance() {
  const { choice, accent, contrast } = useThemeChoice();
  return (
    <SettingsSection title="Appearance">
      <LookRow icon="palette" title="Theme" choices={THEME_CHOICES} chosen={choice} onChoose={looks.theme} />
      <LookRow
        icon="palette"
        title="Accent color"
        choices={ACCENTS}
        chosen={accent}
        onChoose={looks.accent}
      />
      <LookRow
        icon="eye"
        title="Contrast"
        choices={CONTRAST_CHOICES}
        chosen={contrast}
        onChoose={looks.contrast}
      />
    </SettingsSection>
  );
}

type Props = {
  icon: 'palette' | 'eye';
  title: string;
  choices: readonly ChoiceItem[];
  chosen: string;
  onChoose: (key: string) => void;
};

function LookRow({ icon, title, choices, chosen, onChoose }: Props) {
  async function choose() {
    const key = await chooseFrom(
      choices.map(({ key, label, swatch }) => ({ key, label, swatch, checked: key === chosen })),
      title,
    );
    if (key !== null) onChoose(key);
  }
  const value = choices.find(({ key }) => key === chosen)?.label;
  return <SettingsRow icon={icon} label={title} value={value} onPress={choose} />;
}
