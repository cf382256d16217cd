#pragma once
#include <QString>
#include <array>

// An article of the shop, its members named after the columns that hold them. A fresh record is empty: every
// number 0, every text empty. Whoever stores an article begins with one.
struct RegArticulo {
    int codigo = 0;      // the article's key
    int codi_ident = 0;  // its counter
    int plu = 0;         // number within the counter, 0 none
    int codi_sub = 0, codi_fam = 0;
    double precio = 0;  // in the currency in use
    int caducidad = 0, pref = 0;
    double tara = 0;
    bool por_unidades = false;  // False: sold by weight
    bool balenv = false;        // for both scale systems of its counter
    int grupo_conserv = 0;
    std::array<QString, 21> des_plu;  // text lines; the first is the article's name
    std::array<int, 10> tip_let{};    // fonts of the first ten
    int etq = 0;                      // 255 in an exchange file: the line has no label field
    QString art_cb, art_cb8, art_cb128, art_cb14;
    QString art_cbtipo;  // bar code in use: "1" EAN-8, "2" EAN-13, "5" Code 128, "0" none

    // Price bands: from a limit on, another price. -1: not given.
    double tramo1 = 0, tramo2 = 0;
    double precio_tramo1 = 0, precio_tramo2 = 0;

    int tipo_iva = 0;
    int fcb = 0;              // shrinkage, percent
    double ning = 0;          // discount, percent
    double ning_fichero = 0;  // the same as an exchange file gives it
    bool prc100g = false;     // the price is for 100 g
    bool lmix = false;
    int poid = 0;  // goes with lmix
    bool lmixlabel = false;
    double prc3 = 0;          // last change, yymmddhhmm
    QString imagen, imagen2;  // picture, advertising picture: file names
    int posicion = 0;         // among the keys of its family
    QString label1, label2;
    std::array<double, 9> tar{};  // further prices
    bool onkey = false;           // has a key on the scales
    int nutri = 0;
};
