/*
 * Lets managers attach files to an assembly and take them off again. Each route first resolves the
 * assembly with `need`, then puts a new array in its `documents`, never changing the old one in
 * place. Attaching stops once `isOver` holds for the assembly.
 */
import type { AssemblyDocument } from '@/api/assembly';
import { anyText, fail, MANAGERS, newId, oneOf, onlyRole, optional, text, type Routes, type Tools } from '../../domain';
import { assemblyTable, isOver } from './records';

/** Documents of an assembly: its signed notice, and papers about a point of the agenda or a vote. */
export function documents({ store, uploads }: Tools): Routes {
  const assemblies = store.table(assemblyTable);
  return {
    'POST /assemblies/:id/documents': onlyRole(MANAGERS, ({ user, params, body, file }) => {
      const assembly = assemblies.need(params.id, user);
      if (isOver(assembly)) fail(409, 'La asamblea ya terminó: no se le pueden adjuntar documentos.', 'WRONG_STATUS');
      const kind = oneOf(body.kind, ['GENERAL', 'CONVOCATION', 'POINT'] as const, 'tipo de documento');
      const linkedLabel = optional(body.linkedLabel, text, 'punto o votación', 500);
      // No file at all ends in a 400. A file without a name counts as "documento", which also
      // names the document if the body gives no name.
      const { url, originalName = 'documento' } =
        file('file', 'image', 'pdf', 'word') ?? fail(400, 'Falta el archivo.', 'INVALID');
      const document: AssemblyDocument = {
        _id: newId(),
        name: anyText(body.name, 'nombre', 300) || originalName,
        kind,
        linkedLabel,
        url,
      };
      assembly.documents = [...assembly.documents, document]; // a new list: several demo assemblies share one
      return { document };
    }),

    'DELETE /assemblies/:id/documents/:documentId': onlyRole(MANAGERS, ({ user, params }) => {
      const assembly = assemblies.need(params.id, user);
      const gone = assembly.documents.find(({ _id }) => _id === params.documentId);
      // With an unknown id `gone` is undefined, so the filter keeps everything and a repeated call
      // does no harm.
      assembly.documents = assembly.documents.filter((each) => each !== gone);
      uploads.remove(gone?.url);
    }),
  };
}
