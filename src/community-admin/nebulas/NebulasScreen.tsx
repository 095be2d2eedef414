/*
 * Lists nebulas and category headers in one column, to be dragged about, and opens a sheet or menu
 * for what is pressed. `rowsOf` turns the constellation into rows, and a drop hands the new ids to
 * `saveOrder`. One piece of state, `open`, says what a sheet is about: nebula rows, the category
 * menu and the hidden nebulas set it, and `Sheets` picks the sheet from it. It holds ids rather
 * than records, so a sheet is drawn from the current `c`.
 */
import { useState } from 'react';
import { cx } from '@/core/api';
import type { Category, ConstellationDetail } from '@/core/constellationRecords';
import { cxSay } from '@/core/stores/constellations';
import { runDetail } from '@/core/stores/runDetail';
import { plural } from '@/rules';
import { NEBULAS_MAX } from '@/rules/constellations';
import { Text } from '@/ui/controls';
import { Card, Row } from '@/ui/night/Card';
import { NightButton } from '@/ui/night/NightButton';
import { useOpening } from '@/ui/night/sheetMotion';
import { useBusy } from '@/ui/useBusy';
import { ReorderList } from '../kit/ReorderList';
import { Section } from '../kit/Section';
import { SettingsOf, SettingsScreen } from '../kit/SettingsScreen';
import { CategorySheet } from './CategorySheet';
import { addCategory, categoryMenu } from './categoryMenu';
import { inOrder, rowsOf, saveOrder } from './layout';
import { NebulaSheet } from './NebulaSheet';
import { CategoryHeader, EditableNebula } from './rows';

const TITLE = 'Nebulas & categories';
const ROW_HEIGHT = 48;

/** Puts a constellation's nebulas in order, and leads to what each of them is. */
export const NebulasScreen = ({ cid }: { cid: string }) => (
  <SettingsOf cid={cid} title={TITLE}>
    {(c) => <Nebulas key={c.id} c={c} />}
  </SettingsOf>
);

/** What a sheet is open for. Without an id, a new nebula. */
type Open = { nebula?: string; category?: string };

/**
 * Mounted anew for another constellation, by its key, so an open sheet can't carry over to it.
 */
function Nebulas({ c }: { c: ConstellationDetail }) {
  const [open, setOpen] = useState<Open | null>(null);
  const rows = rowsOf(c);
  // The menu comes first; the category's sheet opens when "Who can see it" is chosen there.
  const menu = (category: Category) => categoryMenu(c, category, () => setOpen({ category: category.id }));

  return (
    <SettingsScreen title={TITLE}>
      <NightButton
        kind="amberOutline"
        label="+ Nebula"
        onPress={() =>
          c.nebulas.length >= NEBULAS_MAX ? cxSay(`Up to ${NEBULAS_MAX} nebulas.`) : setOpen({})
        }
      />
      <Text size={13} tone="muted">
        Hold a nebula and drag it to move it, even into another category.
      </Text>
      <ReorderList
        rowHeight={ROW_HEIGHT}
        gap={4}
        bounds={[0, rows.length - 1]}
        items={rows.map(({ id, category, nebula }) => {
          // A header leads to the category's menu, a nebula straight to its sheet.
          const onPress = () => (category ? menu(category) : setOpen({ nebula: id }));
          // Headers stay put, but a nebula may go anywhere from the first row to the last, even
          // above the first header, where it has no category.
          return {
            id,
            movable: !category,
            onPress,
            render: () =>
              category ? (
                <CategoryHeader category={category} onPress={onPress} />
              ) : (
                <EditableNebula c={c} nebula={nebula} onPress={onPress} />
              ),
          };
        })}
        onReorder={(ids) => saveOrder(c, ids)}
      />
      <HiddenForMe c={c} onShown={(nebula) => setOpen({ nebula })} />
      <Categories c={c} onPress={menu} />
      <Sheets c={c} open={open} onClose={() => setOpen(null)} />
    </SettingsScreen>
  );
}

/** Optional nebulas that I hid: whoever runs the constellation must get at them all the same. */
function HiddenForMe({ c, onShown }: { c: ConstellationDetail; onShown: (nid: string) => void }) {
  const { run } = useBusy();
  if (c.browse.length === 0) return null;
  return (
    <Section title="Hidden for you">
      <Card>
        {c.browse.map(({ id, name }) => (
          <Row
            key={id}
            chevron
            last={id === c.browse.at(-1)?.id}
            label={`#${name}`}
            detail="Show and edit"
            onPress={async () => {
              // Shown again first, as the sheet looks its nebula up in `c.nebulas`, not in
              // `c.browse`. After a failure no sheet opens.
              if (await run(() => runDetail(cx.showNebula(c.id, id, true)))) onShown(id);
            }}
          />
        ))}
      </Card>
    </Section>
  );
}

function Categories({ c, onPress }: { c: ConstellationDetail; onPress: (category: Category) => void }) {
  const categories = inOrder(c.categories);
  return (
    <Section title="Categories">
      {categories.length > 0 ? (
        <Card>
          {categories.map((category) => {
            // Counts `c.nebulas`, not `c.browse`. A category without nebulas is listed too, with a
            // count of 0.
            const count = plural(
              c.nebulas.filter(({ categoryId }) => categoryId === category.id).length,
              'nebula',
            );
            return (
              <Row
                key={category.id}
                chevron
                last={category === categories.at(-1)}
                label={category.name}
                detail={count}
                accessibilityLabel={`${category.name}, ${count}. Rename, move or delete`}
                onPress={() => onPress(category)}
              />
            );
          })}
        </Card>
      ) : (
        <Text size={14} tone="muted">
          No categories yet.
        </Text>
      )}
      <NightButton kind="outline" label="+ New category" onPress={() => addCategory(c)} />
    </Section>
  );
}

type SheetsProps = { c: ConstellationDetail; open: Open | null; onClose: () => void };

/**
 * Picks the sheet by what `shown` names: { category: 'x' } gives that category's sheet, { nebula:
 * 'n' } that nebula's, and {} one for a new nebula.
 */
function Sheets({ c, open, onClose }: SheetsProps) {
  const { about: shown, key } = useOpening(open);
  if (!shown) return null;
  // `visible` follows `open` rather than `shown`, so a sheet that is still drawn after closing is
  // told to hide.
  const sheet = { c, visible: open !== null, onClose };
  const category = c.categories.find(({ id }) => id === shown.category);
  if (category) return <CategorySheet key={key} category={category} {...sheet} />;
  // The check below keeps two meanings of "no nebula" apart: without it, a nebula deleted
  // meanwhile would turn into an empty form for a new one.
  const nebula = c.nebulas.find(({ id }) => id === shown.nebula);
  // Somebody else may have deleted it meanwhile.
  if (shown.category || (shown.nebula && !nebula)) return null;
  return <NebulaSheet key={key} nebula={nebula ?? null} {...sheet} />;
}
