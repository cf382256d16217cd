/*
 * Finds elements by their code, builds their labels and picks the catalogue for a type of
 * template.
 */
#include "interchange/templates/catalogo.h"

#include <stdexcept>

// The pointer leads into `elementos` and lasts as long as the catalogue's list.
const ElementoCatalogo* Catalogo::buscar(int codigo) const {
    const auto hallado = std::ranges::find(elementos, codigo, &ElementoCatalogo::codigo);
    return hallado == elementos.end() ? nullptr : &*hallado;
}

// Article element 7 gets three blanks: "7", the blanks, then its name.
QString Catalogo::rotulo(const ElementoCatalogo& elemento) const {
    return QString::number(elemento.codigo) + QString(blancos(elemento.codigo), u' ') +
           elemento.nombre.text();
}

const Catalogo& CatalogoDe(TipoPlantilla tipo) {
    switch (tipo) {
        case TipoPlantilla::Articulos:
            return CatalogoArticulos();
        case TipoPlantilla::Secciones:
            return CatalogoSecciones();
        case TipoPlantilla::Vendedores:
            return CatalogoVendedores();
        case TipoPlantilla::Cabeceras:
            return CatalogoCabeceras();
        case TipoPlantilla::Lineas:
            return CatalogoLineas();
        case TipoPlantilla::Horario:
            return CatalogoHorario();
        case TipoPlantilla::CabLin:
            break;
    }
    // Reached with CabLin, whose two parts have the elements.
    throw std::logic_error("this type of template has no elements");
}
