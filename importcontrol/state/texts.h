#pragma once
#include <QString>

// The control's own texts, by their numbers. It speaks other languages than its host.
enum class TxtImport {
    Subseccion = 10,
    CodigoBarras = 23,
    Borrar = 38,
    Descripcion = 48,
    Familia = 67,
    Precio = 71,
    Caducidad = 72,
    ConsumoPreferente = 73,
    Tara = 74,
    Pesado = 79,
    NoPesado = 80,
    Codigo = 89,
    Espere = 152,
    JuegoTeclas = 223,
    Configuracion = 258,
    Aceptar = 287,
    Cancelar = 288,
    Mostrador = 302,
    Tecla = 325,
    ErrorFormato = 392,
    Linea = 537,
    Texto = 539,
    Anadir = 550,
    Nombre = 552,
    TipoIva = 553,
    AmbosSistemas = 566,
    Etiqueta = 623,
    FicheroImportacion = 633,
    GruposConservacion = 638,
    PrecioTramo = 650,
    Tramo = 651,
    Fichero = 745,
    Configurar = 774,
    Inicio = 780,
    Fin = 781,
    NoInsertable = 795,
    TipoLetra = 893,
    Campo = 916,
    // The layout editor's own.
    ElijaFichero = 2600,
    EditeFichero,
    AyudaDescripcion,
    AyudaInicio,
    AyudaFin,
    PosicionesNumericas,
};

// In the language of the setting Idioma.
QString TextoImport(TxtImport texto);

// For words that there are in Spanish and in one other form only.
QString spanishOr(const QString& spanish, const QString& other);
