#pragma once

// Orders and inventories of the scale, written into text files of the shop for whoever takes them away. After
// a failure Estado.ErrorComunicacion is 1.

void RecogerPedidosSolicitud();  // what the counters order: pedido.txt
void RecogerPedidosRecogida();   // what customers will pick up: recogida.txt
void RecogerInventarioStock();   // inventario.txt and stock.txt
