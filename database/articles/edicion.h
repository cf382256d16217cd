#pragma once
#include <QStringList>
#include <optional>

#include "database/articles/articulos.h"
#include "database/articles/textos.h"
#include "platform/text/caption.h"

// What the article editor stores. Imports go on while an article is on show, so the editor's record may be
// older than the shop's.
struct ArticuloEditado {
    RegArticulo articulo;
    std::optional<RegArticulo> leido;        // as it was put on show; none: it may only be added
    std::optional<QStringList> lineas = {};  // 21 to 40, where the user has given them
    QMap<TextoArticulo, QString> textos = {};
};

// Stores article, price bands and texts, all or nothing, and marks them to be sent. What the user has left as
// it was read keeps the value that the shop has now.
ResultadoArticulo GuardarArticuloEditado(ArticuloEditado editado);

// Unless the user may not see it.
ResultadoBorrado BorrarArticuloEditado(int codigo);

// Why an article was refused, in the user's words; none for other results.
TextId MotivoRechazo(ResultadoArticulo resultado);
