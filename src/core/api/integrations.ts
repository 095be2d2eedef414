import type { ApiKeyLifetime, IntegrationScope } from '@/rules/integrations';
import type { ApiKey, LiveAlerts, SlashCommand, ToolState } from '../constellationRecords';
import { path, request } from '../http';

/** A constellation's bots and built-in tools, and the channels that it follows. */

// The keys that bots come in with

export const load = (cid: string) =>
  request<{ keys: ApiKey[] }>('GET', path`/constellations/${cid}/integrations`);

type KeyFields = {
  name: string;
  /** Null: a bot with the members' role only. */
  roleId: string | null;
  scopes: IntegrationScope[];
  postNebulaIds: string[];
  readNebulaIds: string[];
  allowedIps: string[];
  lifetime: ApiKeyLifetime;
};

/** The key's secret is told this once. */
export const makeKey = (cid: string, key: KeyFields, password: string) =>
  request<{ secret: string }>('POST', path`/constellations/${cid}/integrations/keys`, { ...key, password });

export const resetKey = (cid: string, keyId: string, password: string) =>
  request<{ secret: string }>('POST', path`/constellations/${cid}/integrations/keys/${keyId}/reset`, {
    password,
  });

export const deleteKey = (cid: string, keyId: string) =>
  request('DELETE', path`/constellations/${cid}/integrations/keys/${keyId}`);

// What members say to bots

export const commands = (cid: string) =>
  request<{ commands: SlashCommand[] }>('GET', path`/constellations/${cid}/commands`);

/** `input` is the whole text as it was typed. */
export const runCommand = (cid: string, nebulaId: string, input: string) =>
  request<{ delivered: boolean }>('POST', path`/constellations/${cid}/commands/run`, { nebulaId, input });

export const clickButton = (cid: string, messageId: string, buttonId: string) =>
  request<{ delivered: boolean; message?: string | null }>(
    'POST',
    path`/constellations/${cid}/messages/${messageId}/buttons/${buttonId}`,
  );

// Built-in tools

export const tools = (cid: string) =>
  request<{ tools: Record<string, ToolState> }>('GET', path`/constellations/${cid}/tools`);

export const setTool = (cid: string, toolId: string, enabled: boolean) =>
  request('PUT', path`/constellations/${cid}/tools/${toolId}`, { enabled });

// Live alerts

export const liveAlerts = (cid: string) =>
  request<LiveAlerts>('GET', path`/constellations/${cid}/live-alerts`);

export const stopAlert = (cid: string, id: string) =>
  request('DELETE', path`/constellations/${cid}/live-alerts/${id}`);
