#pragma once
#include "core/convert/marcado.h"

// A formatted text as a rich-text document, in the form that rtfToHtml() reads.
QString DocumentoRtf(const TextoConFormato& texto);

// A rich-text document as a web page; empty when it has no body.
QString rtfToHtml(const QString& rtf);
