#pragma once
#include <QDate>

#include "database/articles/regarticulo.h"

struct BigShop {
    int articles = 10'000;  // codes and PLUs from 1; every second has long texts
    int families = 40, sellers = 20, customers = 200;
    int tickets = 300'000;  // of three lines each, as many on each day; what is left over on the last
    int days = 365;
    QDate lastDay = QDate::currentDate().addDays(-1);
};

// Fills the shop in use (Rutas.RutaBaseDatos), which is made if it isn't there, with one counter and always
// the same data: makeBigShop(), or makeBigShop({.articles = 50, .tickets = 600, .days = 60}). Everything
// waits to be sent and exported. Link `bigshop`.
//
// The program's own services store the records and the first days' sales. Later days repeat those, ticket
// numbers too, so rows and totals are just what a collection leaves.
void makeBigShop(const BigShop& size = {});

// The article as makeBigShop() stores it.
RegArticulo bigShopArticle(int code, const BigShop& size = {});
