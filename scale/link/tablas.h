#pragma once
#include "platform/link/servernames.h"

// Every table and column of the scales' database. All statements use these names. Where a scale calls one
// differently, write its name behind a "=" here ("counter=counterno"), and every statement follows. Where it
// lacks a column, write "lot=null", and take the column out of scale/send and scale/link if they write it.
// The log names all that a scale lacks ("La balanza no tiene").
inline constexpr ServerNames::Table TablasBalanza[] = {
    {"counters", "code name description"},
    {"departments",
     "code counter name text1 text2 text3 text4 text5 text6 text7 text8 text9 text10 labeltext1 labeltext2 "
     "labeltext3 labeltext4 labeltext5"},
    {"scales",
     "number counter ip header1 header2 header3 header4 header5 footer1 footer2 footer3 footer4 footer5 "
     "footer6 footer7 footer8 footer9 footer10"},
    {"customers", "code name address city cif zipcode country phone1 phone2 website email discount"},
    {"vendors", "code name icon savedtare"},
    {"vendorkeys", "vendor counter department vendorkey isavailable"},
    {"barcode", "countercode scalecode workmode netstat tckdest bctype format defaultformat isactive"},
    {"nutritionalinfo", "code name info"},
    {"vats", "code name percent"},
    {"families",
     "code name label icon dpt1 dpt2 dpt3 dpt4 dpt5 dpt6 dpt7 dpt8 dpt9 dpt10 isavailable availableinsale "
     "availableinpack availableinself"},
    {"counterfamilies", "countercode familycode familyindex"},
    {"items",
     "code plu counter family saleform price100g price name shortname text text2 onkey familyorder nolabel "
     "pricepartsrules vat bcactive ean8 ean13 ean14 code39 code128 expiring prefconsumption orderkey stock "
     "inventory pricechange tare packingtare xmllabel xmllabel2 discount nutinfo traceability adimg icon"},
    {"itemkeys", "countercode keynumber itemcode"},
    {"workmodeop", "workmode familyorder genfile"},
    {"paymethods", "code name counter"},
    {"invoiceoptions", "serial firstinvoiceno lastinvoiceno lastinvoicedate"},
    {"htickets",
     "id number countercode scalecode vendorcode dattim netstat workmode status captured customercode "
     "grossamount discount netamount totalweight totalunits barcode lot invoiceno originnumber checksu"},
    {"ltickets",
     "idhticket linenumber itemcode plu shortname familycode saleform price weight units grossamount "
     "discount netamount vatcode percentage cancelled reserved checksu"},
    {"paytickets", "idhticket paymethod amount handedover changegiven checksum"},
    {"taxeshtickets", "idhticket vatcode date percentage base tax checksu"},
    {"totalitems", "date itemcode netamount"},
    {"totalvats", "date workmode netstat vatcode percentage tax base"},
    {"totalcustomers", "date customercode netamount"},
    {"grandtotals", "number date netamount"},
    {"preselections", "code itemcode"},
    {"priceparts", "code itemcode"},
    {"pricerules", "code itemcode"},
    {"transactions", "id dattim"},
    {"orders", "id kind countercode dattim status"},
    {"orderlines", "idorder itemcode quantity"},
};
