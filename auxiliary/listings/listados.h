#pragma once
#include "auxiliary/listings/informe.h"

// articulos.cpp
enum OrdenArticulos { PorCodigo, PorPlu, PorDescriptivo };
Informe InformeArticulos(int seccion, OrdenArticulos orden);  // 0: of all counters
Informe InformeArticulosBalanza();
Informe InformeCambiosPrecio();
Informe InformeRechazos();

// maestros.cpp
Informe ListadoEquipos();
Informe ListadoVendedores();
Informe ListadoTeclas(const QString& argumento);  // "0" and a scale's number, or "1" and a counter's
Informe ListadoMostradores();
Informe ListadoClientes();

// ventas.cpp
Informe InformeLineasPeso();
Informe ListadoTotalesVendedor();
Informe ListadoDescuentos();
Informe ListadoTotalesHora();

// pedidos.cpp: these read the file into their work table first. FatalError when it can't be read.
Informe ListadoPedido(const QString& fichero);
Informe ListadoInventario(const QString& fichero);
Informe ListadoPedidoInventario(const QString& fichero);

// tiendas.cpp: reads the shops' `tienda.cfg` into `Tiendas` first. FatalError when there is none.
Informe ListarTiendas();
