import { createServer, type IncomingMessage, type ServerResponse } from 'node:http';
import { API_URL } from '@/config';

export interface Call {
  /** "GET /visits?status=PENDING" */
  line: string;
  headers: IncomingMessage['headers'];
  /** The JSON, or a form's parts in their order: "name=text", "name=file name (type)". */
  body: unknown;
}

export type Reply = (call: Call, response: ServerResponse) => void | Promise<void>;

async function read(request: IncomingMessage): Promise<Call> {
  const chunks: Buffer[] = [];
  for await (const chunk of request) chunks.push(chunk);
  const content = Buffer.concat(chunks);
  const type = request.headers['content-type'] ?? '';
  let body: unknown;
  if (type.startsWith('multipart/form-data; boundary=')) {
    const form = await new Response(content, { headers: { 'content-type': type } }).formData();
    const parts = form as unknown as Iterable<[string, string | File]>; // React Native's types know no iterating
    body = [...parts].map(([name, value]) =>
      typeof value === 'string' ? `${name}=${value}` : `${name}=${value.name} (${value.type})`,
    );
  } else if (content.length) {
    body = type === 'application/json' ? JSON.parse(content.toString()) : `${type}: ${content}`;
  }
  return { line: `${request.method} ${request.url?.replace('/api', '')}`, headers: request.headers, body };
}

/** A server that keeps every call it gets, and answers as it is told to. */
export async function startTestServer(reply: Reply = (_, response) => void response.end('{}')) {
  const calls: Call[] = [];
  const held = { reply };
  const server = createServer(async (request, response) => {
    const call = await read(request);
    calls.push(call);
    response.setHeader('content-type', 'application/json').setHeader('connection', 'close');
    await held.reply(call, response);
  });
  await new Promise<void>((listening) => server.listen(Number(new URL(API_URL).port), '127.0.0.1', listening));
  return {
    calls,
    /** Replaces the reply; without an argument, the one that the server was started with is back. */
    answer: (next = reply) => void (held.reply = next),
    close: () => {
      server.closeAllConnections();
      server.close();
    },
  };
}
