/*
 * Lists the starting points for a constellation: a nearly empty one and three filled ones for
 * friends, gaming and study. It is plain data that describes categories with their nebulas, roles,
 * rules and a welcome text, and creates nothing itself. The parts refer to each other by name and
 * not by id, so renaming a role or a nebula means changing the places that mention it too.
 */
import type { ConstellationAccent, RoleColor } from './constellationColors';

export type ConstellationTemplate = {
  /**
   * A closed set: a further template needs its id added here before it compiles.
   */
  id: 'blank' | 'friends' | 'gaming' | 'study';
  name: string;
  what: string;
  /**
   * A key of ACCENT_THEME and not of the role palette. `violet` and `lagoon` exist in both, with
   * different shades.
   */
  accent: ConstellationAccent;
  /**
   * A nebula can be listed only inside a category, so even the blank template has one, `General`,
   * for its single nebula.
   */
  categories: { name: string; nebulas: TemplateNebula[] }[];
  /**
   * The type would also allow `ember` and `gray`, but the roles below keep to the colors in
   * ROLE_COLOR_CHOICES. A nebula's `roles` must repeat `name` exactly, as in `Rocket League`; both
   * are plain strings, so the compiler doesn't notice a mismatch.
   */
  roles: { name: string; color: RoleColor; selfAssign: boolean }[];
  rules: string[];
  /**
   * Null for the template without a greeting, so a reader has to allow for that. Names such as
   * `#resources` inside the texts are ordinary characters that nothing here ties to the nebula.
   */
  welcome: string | null;
};

/** `roles` names the template's roles that the nebula is limited to. */
export type TemplateNebula = { name: string; kind: 'text' | 'voice'; topic?: string; roles?: string[] };

/**
 * The gaming template shows how roles and nebulas work together: `valorant` is limited to the role
 * `Valorant`, which has `selfAssign` set, and the welcome text invites people to pick their games.
 * `general` names no roles and so has no such limit.
 */
export const CONSTELLATION_TEMPLATES: ConstellationTemplate[] = [
  {
    id: 'blank',
    name: 'Start empty',
    what: 'Just a general nebula',
    accent: 'gold',
    categories: [{ name: 'General', nebulas: [{ name: 'general', kind: 'text' }] }],
    roles: [],
    rules: [],
    welcome: null,
  },
  {
    id: 'friends',
    name: 'Friends hangout',
    what: 'Chill spot for your crew',
    accent: 'gold',
    categories: [
      {
        name: 'Hangout',
        nebulas: [
          { name: 'general', kind: 'text', topic: 'Say hi!' },
          { name: 'clips', kind: 'text' },
          { name: 'memes', kind: 'text' },
        ],
      },
      { name: 'Voice nebulas', nebulas: [{ name: 'Campfire', kind: 'voice' }] },
    ],
    roles: [
      { name: 'Night owl', color: 'violet', selfAssign: true },
      { name: 'Early bird', color: 'red', selfAssign: true },
    ],
    rules: [
      'Be kind. This is a hangout, not a debate club.',
      'Keep it fun for everyone in the room.',
      "Ask before sharing someone's photo.",
    ],
    welcome: 'Welcome to the hangout! Say hi in #general and tell us what you’re up to.',
  },
  {
    id: 'gaming',
    name: 'Gaming squad',
    what: 'Find teammates, hop in voice',
    accent: 'violet',
    categories: [
      {
        name: 'Hangout',
        nebulas: [
          { name: 'general', kind: 'text', topic: "Say hi, share what you're playing" },
          { name: 'looking-for-group', kind: 'text' },
          { name: 'clips', kind: 'text' },
        ],
      },
      {
        name: 'Games',
        nebulas: [
          { name: 'rocket-league', kind: 'text', roles: ['Rocket League'] },
          { name: 'valorant', kind: 'text', roles: ['Valorant'] },
          { name: 'minecraft', kind: 'text', roles: ['Minecraft'] },
        ],
      },
      {
        name: 'Voice nebulas',
        nebulas: [
          { name: 'Campfire', kind: 'voice' },
          { name: 'Squad Up', kind: 'voice' },
        ],
      },
    ],
    roles: [
      { name: 'Rocket League', color: 'lagoon', selfAssign: true },
      { name: 'Valorant', color: 'red', selfAssign: true },
      { name: 'Minecraft', color: 'green', selfAssign: true },
    ],
    rules: [
      'Be a good teammate. No flaming.',
      'No cheats, hacks or selling accounts.',
      'Put spoilers and clips in the right nebula.',
    ],
    welcome: 'Welcome to the squad! Pick the games you play and their nebulas show up for you.',
  },
  {
    id: 'study',
    name: 'Study group',
    what: 'Share notes, study together',
    accent: 'lagoon',
    categories: [
      {
        name: 'Study',
        nebulas: [
          { name: 'resources', kind: 'text' },
          { name: 'homework-help', kind: 'text' },
          { name: 'off-topic', kind: 'text' },
        ],
      },
      { name: 'Voice nebulas', nebulas: [{ name: 'Study room', kind: 'voice' }] },
    ],
    roles: [
      { name: 'Math', color: 'red', selfAssign: true },
      { name: 'Science', color: 'green', selfAssign: true },
      { name: 'Writing', color: 'violet', selfAssign: true },
    ],
    rules: [
      "Help each other understand. Don't just post answers.",
      'Keep #homework-help for questions.',
      'Quiet in the Study room unless everyone agrees.',
    ],
    welcome:
      'Welcome to the study group! Drop useful links in #resources and ask anything in #homework-help.',
  },
];
