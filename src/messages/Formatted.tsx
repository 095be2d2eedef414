import { type ReactNode, useState } from 'react';
import { StyleSheet, Text, type TextStyle, View } from 'react-native';
import { ButtonText } from '@/platform/ButtonText';
import { linkText } from '@/platform/buttons';
import { type FormatNode, leftToRight, mightBeFormatted, parseFormatted } from '@/rules';
import { Barred } from '@/ui/Barred';
import { font } from '@/ui/theme';
import { CodeBlock, MONO } from './CodeBlock';

/** Sizes and colours of a message's text; each side of the app has its own. */
export type TextLook = {
  size: number;
  ink: string;
  link: string;
  /** The bar beside a quote. */
  quoteLine: string;
  quoteInk: string;
  /** Behind inline code and a spoiler that was opened. */
  inlineCodeBg: string;
  /** A hidden spoiler, its text and what lies behind it. */
  spoilerBg: string;
};

/** Draws text without markup: mentions and bare links are marked by the caller. Keys begin with `prefix`. */
type RenderPlain = (text: string, prefix: string) => ReactNode;

type Props = {
  text: string;
  look: TextLook;
  renderPlain: RenderPlain;
  /** What a long press does on the parts that take presses themselves. */
  onLongPress?: () => void;
};

/** A message's text with its markup. */
export function Formatted({ text, look, renderPlain, onLongPress }: Props) {
  const blocks = mightBeFormatted(text) ? parseFormatted(text) : null;
  const base: TextStyle = {
    // A word without an end breaks at the edge of what holds it.
    maxWidth: '100%',
    color: look.ink,
    fontFamily: font.body,
    fontSize: look.size,
    lineHeight: Math.round(look.size * 1.4),
  };
  if (!blocks) {
    return (
      <Text selectable={false} style={base}>
        {renderPlain(text, 'p')}
      </Text>
    );
  }
  const inline = { look, renderPlain, onLongPress };
  return (
    <View style={styles.blocks}>
      {blocks.map((block, index) => {
        const id = String(index);
        if (block.t === 'codeblock') {
          return <CodeBlock key={id} lang={block.lang} code={block.code} onLongPress={onLongPress} />;
        }
        const isQuote = block.t === 'quote';
        const paragraph = (
          <Text key={id} selectable={false} style={[base, isQuote && { color: look.quoteInk }]}>
            <Nodes nodes={block.c} id={id} {...inline} />
          </Text>
        );
        if (!isQuote) return paragraph;
        return (
          <Barred key={id} text={flatten(block.c)} color={look.quoteLine}>
            {paragraph}
          </Barred>
        );
      })}
    </View>
  );
}

type Inline = Omit<Props, 'text'>;

function Nodes({ nodes, id, ...inline }: Inline & { nodes: FormatNode[]; id: string }) {
  return nodes.map((node, index) => {
    const key = `${id}.${index}`;
    return <Node key={key} node={node} id={key} {...inline} />;
  });
}

const EMPHASIS: Record<'b' | 'i' | 's', TextStyle> = {
  b: { fontFamily: font.bodyBold },
  i: { fontStyle: 'italic' },
  s: { textDecorationLine: 'line-through' },
};

function Node({ node, id, ...inline }: Inline & { node: FormatNode; id: string }) {
  const { look, renderPlain, onLongPress } = inline;
  switch (node.t) {
    case 'text':
      return renderPlain(node.text, id);
    case 'code':
      return (
        <Text
          style={{
            fontFamily: MONO,
            fontSize: look.size - 2,
            color: look.ink,
            backgroundColor: look.inlineCodeBg,
          }}
        >{` ${node.text} `}</Text>
      );
    case 'link':
      return (
        <Text
          {...(node.url.startsWith('https://') ? linkText(node.url, onLongPress) : { role: 'link' })}
          style={[styles.link, { color: look.link }]}
        >
          {leftToRight(node.url)}
        </Text>
      );
    case 'spoiler':
      return <Spoiler nodes={node.c} id={id} {...inline} />;
    case 'b':
    case 'i':
    case 's':
      return (
        <Text style={[{ color: look.ink }, EMPHASIS[node.t]]}>
          <Nodes nodes={node.c} id={id} {...inline} />
        </Text>
      );
    default:
      return null;
  }
}

/** Shows its words as bars of their length, until it is tapped. */
function Spoiler({ nodes, id, ...inline }: Inline & { nodes: FormatNode[]; id: string }) {
  const { look, onLongPress } = inline;
  const [open, setOpen] = useState(false);
  if (open) {
    return (
      <Text style={{ color: look.ink, backgroundColor: look.inlineCodeBg }}>
        <Nodes nodes={nodes} id={id} {...inline} />
      </Text>
    );
  }
  return (
    <ButtonText
      label="Spoiler, tap to show it"
      color={look.spoilerBg}
      background={look.spoilerBg}
      onPress={() => setOpen(true)}
      onLongPress={onLongPress}
    >
      {flatten(nodes).replace(/\S/gu, '█')}
    </ButtonText>
  );
}

function flatten(nodes: FormatNode[]): string {
  return nodes
    .map((node) => ('c' in node ? flatten(node.c) : node.t === 'link' ? node.url : node.text))
    .join('');
}

const styles = StyleSheet.create({
  blocks: { maxWidth: '100%', gap: 4 },
  link: { textDecorationLine: 'underline' },
});
