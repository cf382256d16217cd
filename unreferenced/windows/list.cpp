/*
 * Gathers eight windows into one WindowList, pairing each class with its name as text.
 */
#include "unreferenced/windows/list.h"

#include "unreferenced/barcodes/identifiers.h"
#include "unreferenced/windows/frmdatostique.h"
#include "unreferenced/windows/frmmarvex.h"
#include "unreferenced/windows/frmmensajecambio.h"
#include "unreferenced/windows/frmpideip.h"
#include "unreferenced/windows/frmselectsorbel.h"

// A new entry needs its class as template argument, its name in quotes, and the header that
// declares it.
WindowList unreferencedWindows() {
    return {
        listed<FrmDatosTique>("FrmDatosTique"), listed<FrmEan128>("FrmEan128"),
        listed<FrmEanCodNO>("FrmEanCodNO"),     listed<FrmEanGs1>("FrmEanGs1"),
        listed<FrmMarvex>("FrmMarvex"),         listed<FrmMensajeCambio>("FrmMensajeCambio"),
        listed<FrmpideIP>("FrmpideIP"),         listed<FrmSelectSorbel>("FrmSelectSorbel"),
    };
}
