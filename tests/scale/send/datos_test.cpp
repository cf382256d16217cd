/*
 * These tests fill the shop's tables, send them to a scale's database and read back what has
 * arrived. A test changes the shop through the Guardar and Borrar functions or by plain SQL,
 * disturbs the scale through watcher, calls send() or sendChanges(), and then compares the answers
 * of scale() and content(). In those answers a bar parts the columns, a slash with spaces parts
 * the rows, and a question mark stands for a null. send() goes through everything, while
 * sendChanges() takes what the shop has marked as waiting, so many tests run both to show that the
 * result stays the same. NewScales builds on the first fixture with empty tables and three
 * counters, for the rules on which seller has a key where.
 */
#include "core/shop/familia1.h"
#include "database/master/clientes.h"
#include "database/master/familias.h"
#include "database/master/gensam.h"
#include "database/master/ivas.h"
#include "database/master/mascaras.h"
#include "database/master/mostradores.h"
#include "database/master/textoslibres.h"
#include "database/master/vacuno.h"
#include "database/master/vendedores.h"
#include "database/upgrade/nulos.h"
#include "langqn/txt/night.h"
#include "platform/files/textfile.h"
#include "scale/capture/capturas.h"
#include "tests/scale/send/sendtest.h"

namespace {

class SendMasterData : public SendTest {};

// A counter without a name in the shop gets texts made from its number: null for 2 becomes
// "Sección: 2" and "---Sección 2---". Counter 9 is not in the scale's table, and the send does not
// add it.
TEST_F(SendMasterData, CountersAreNamedWhereTheScaleHasThem) {
    shop.execute("insert into seccion(secc_maqui,nombre) values(2,null),(9,'Nuevo')");
    send(EnvioVendedores);
    EXPECT_EQ(scale("select * from counters order by code"), "1|Carne|Fresca / 2|Sección: 2|---Sección 2---");
}

// In gen_sam the type 'free' with destino 1 goes to the departments and 'eqpfree' with destino 2
// to the scales, each by its numero. txt01 and txt02 become text1 and text2 of a department, txt11
// its name and txt12 its label text; for a scale they are header1, header2, footer1 and footer2
// onwards.
TEST_F(SendMasterData, FreeTextsOfDepartmentsAndScales) {
    shop.execute(
        "insert into gen_sam(tipo,destino,numero,baja,txt01,txt02,txt11,txt12) values"
        "('free',1,1,0,'uno',null,'Carnes','etiqueta'),('free',1,3,0,'tres','','Falta',''),"
        "('free',1,2,-1,'','','',''),('eqpfree',2,1,0,'cabecera','','once',''),"
        "('eqpfree',2,2,0,'FRUTA','','',''),('eqpfree',2,7,0,'NADIE','','',''),"
        "('eqpfree',2,8,0,'',' ','','')");
    // The shop has no second text for department 1, so this shows that the send clears what the
    // scale holds there and doesn't only fill in what is new.
    watcher.execute("update departments set text2='x'");
    send();
    // tran_txt is '*' once a row is done with and ')' while it still waits for a department or
    // scale that isn't there. Number 8 has nothing but blanks, so it counts as done although no
    // scale has that number.
    EXPECT_EQ(content(shop, "select txt01,tran_txt from gen_sam where destino=2 or numero=3"),
              "tres|) / cabecera|* / FRUTA|* / NADIE|) / |*")
        << "what no scale has taken waits, unless it is empty";
    EXPECT_EQ(scale("select code,name,text1,text2,labeltext1 from departments order by code"),
              "1|Carnes|uno|?|etiqueta / 2|?|?|?|?");
    EXPECT_EQ(scale("select header1,header2,footer1,footer6 from scales order by number"),
              "cabecera||?|once / FRUTA||?|");
    // The row of department 2 had baja=-1: once the scale's texts are emptied, the row itself
    // leaves the shop. Row 3 stays because it is still waiting.
    EXPECT_EQ(content(shop, "select numero from gen_sam where tipo='free'"), "1 / 3");
    // In this mode the send creates the missing department 3, and the text that waited since the
    // first send goes along with it.
    Marcas.ModoUpper = true;
    send(EnvioVendedores);
    EXPECT_EQ(scale("select name,text1,labeltext1 from departments where code=3"), "Falta|tres|?");
}

// The scale's second counter has department 2 and scale 2, families 4 and 5, and seller 3.
TEST_F(SendMasterData, WhatBelongsToASecondCounterReachesIt) {
    // Brings the scale's own families, sellers and departments into the shop. The steps below
    // change these records, and LeerFamilia is dereferenced without a check, so this has to come
    // first.
    AbsorberDatosBalanza();
    // Puts the families in exactly one of the departments 1 and 2, since both boxes are rewritten;
    // the boxes of higher departments stay as they were. dpt counts from 0, so department 2 is
    // dpt[1].
    const auto ticked = [](int department, std::initializer_list<int> families) {
        for (const int code : families) {
            RegFamilia family = *LeerFamilia(code);
            for (int i = 0; i < 2; ++i) family.dpt[i] = i + 1 == department;
            GuardarFamilia(family);
        }
    };
    // The key has the seller's own number, which keeps the sellers of this test from competing for
    // one.
    const auto seller = [](int number, int department) {
        GuardarVendedor({.ident_vend = number, .tec_vend = number, .dpto = department, .visible = true}, "");
    };
    // Describes counter 2 as "departments; sellers; families". group_concat over no rows gives
    // null, so a part with nothing in it reads "?", as for the sellers in the second step.
    const auto there = [this]() -> QString {
        return scale("select group_concat(distinct code order by code) from departments where counter=2") +
               "; " + scale("select group_concat(vendor order by vendor) from vendorkeys where counter=2") +
               "; " +
               scale(
                   "select group_concat(familycode order by familyindex) from counterfamilies"
                   " where countercode=2");
    };
    const struct {
        const char* what;
        std::function<void()> change;
        const char* there;  // departments, sellers, families
    } steps[] = {
        {"nothing", [] {}, "2; 3; 4,5"},
        {"for a day", [&] { seller(3, 1); }, "2; ?; 4,5"},
        {"and back", [&] { seller(3, 2); }, "2; 3; 4,5"},
        {"a new seller", [&] { seller(5, 2); }, "2; 3,5; 4,5"},
        {"a new family",
         [&] {
             GuardarFamilia({.codi_fam = 6, .txt_fam = "SETAS"}), ticked(2, {6});
             RegArticulo mushroom = article(600, "SETA");
             mushroom.codi_fam = 6;
             mushroom.codi_ident = 2;
             GuardarArticulo(mushroom);
         },
         "2; 3,5; 4,5,6"},
        {"all families elsewhere",
         [&] {
             // Department 1 now owns all that counter 2 sells, so its sellers 1 and 2 get keys
             // there. Sellers 3 and 5 keep the keys they had, but the new seller 7 of department 2
             // gets none yet, as his department is no longer on that counter.
             ticked(1, {4, 5, 6}), seller(7, 2);
         },
         "1; 1,2,3,5; 4,5,6"},
        {"by mistake",
         [&] {
             // Ticking the families back adds department 2 and seller 7 again. Department 1 and
             // its sellers stay on the counter, so the change back doesn't undo the step before
             // it.
             ticked(2, {4, 5, 6});
         },
         "1,2; 1,2,3,5,7; 4,5,6"},
    };
    for (const auto& [what, change, expected] : steps) {
        change();
        sendChanges();
        EXPECT_EQ(there(), expected) << what;
        // Each step must also leave nothing waiting, or the next one would start with remains of
        // this one.
        EXPECT_FALSE(HayPorEnviar(Cambios::Todos)) << what;
    }
    // With its tables empty the scale can't say what stood on counter 2. The shop has to work it
    // out from its own records, and the leftovers of department 1 are gone for that reason.
    for (const char* table : {"departments", "families", "counterfamilies", "vendors", "vendorkeys", "items"})
        watcher.execute(u"delete from "_qs + table);
    send();
    EXPECT_EQ(there(), "2; 3,5,7; 4,5,6") << "a replaced scale";
    // Moves all departments and keys to counter 1 and takes the families off counter 2, the state
    // of a scale that got everything before its second counter was known. A full send must bring
    // the second counter back to the same result.
    watcher.execute("update departments set counter=1");
    watcher.execute("update vendorkeys set counter=1");
    watcher.execute("delete from counterfamilies where countercode=2");
    send();
    EXPECT_EQ(there(), "2; 3,5,7; 4,5,6") << "which knew its second counter only after the first send";
}

// The scale's counter 1, with a department 1 of its own, belongs to somebody else.
TEST_F(SendMasterData, AShopOnTheSecondCounterSellsThere) {
    RegFamilia family{.codi_fam = 2, .txt_fam = "PAN"};
    family.dpt[0] = true;
    GuardarFamilia(family);
    GuardarArticulo(article(500, "HOGAZA"));
    GuardarVendedor({.ident_vend = 5, .tec_vend = 5, .dpto = 1, .visible = true}, "");
    // The shop's single counter becomes number 2, and its articles have to follow, as both tables
    // carry the two numbers.
    shop.execute("update seccion set codi_ident=2,secc_maqui=2");
    shop.execute("update articulo set codi_ident=2,secc_maqui=2");
    // Gives the department 1 of the scale a name and a text to recognise. The new department 1 on
    // counter 2 gets copies of them, and the row of counter 1 must come through unchanged.
    watcher.execute("update departments set name='CARNES',text1='Sr. Ruiz' where code=1");
    // The changes go first and the full send second: the second round must neither add another row
    // nor take the first one away.
    for (const bool changes : {true, false}) {
        send(EnvioTodo, changes);
        EXPECT_FALSE(Estado.ErrorComunicacion);
        EXPECT_FALSE(HayPorEnviar(Cambios::Todos));
        EXPECT_EQ(scale("select counter,name,text1 from departments where code=1"),
                  "1|CARNES|Sr. Ruiz / 2|CARNES|Sr. Ruiz");
        EXPECT_EQ(scale("select counter from vendorkeys where vendor=5"), "2");
        EXPECT_EQ(scale("select count(*) from counterfamilies where countercode=2 and familycode=2"), "1");
    }
}

// Three new scales with a counter each: bread, coffee and cakes.
class NewScales : public SendMasterData {
  protected:
    // Counters 1 and 2 are on the scale already, so only 3 is added. Family and department differ
    // by one: family 2 belongs to department 1, family 3 to department 2 and family 4 to
    // department 3. Seller n works in department n and has key n.
    NewScales() {
        emptyScale();
        watcher.execute("insert into counters(code) values(3)");
        shop.execute("insert into seccion(codi_ident,secc_maqui) values(2,2),(3,3)");
        for (const int one : {1, 2, 3}) {
            RegFamilia family{.codi_fam = one + 1, .txt_fam = "F"};
            family.dpt[one - 1] = true;
            GuardarFamilia(family);
            seller(one, one);
        }
    }

    // Leaves the counters alone, so a test that wants a scale with fewer of them has to delete
    // those as well. Nothing changes in the shop, which still takes its records for sent until a
    // full send.
    void emptyScale() {
        for (const char* table :
             {"items", "departments", "families", "counterfamilies", "vendors", "vendorkeys"})
            watcher.execute(u"delete from "_qs + table);
    }

    static void seller(int number, int department) {
        GuardarVendedor({.ident_vend = number, .tec_vend = number, .dpto = department, .visible = true}, "");
    }

    // An article is what makes a department sold on a counter: it names its family, and the family
    // has the department ticked. sells(502, 3, 1) therefore puts department 2 on counter 1.
    static void sells(int code, int family, int counter) {
        RegArticulo one = article(code, "A");
        one.codi_fam = family;
        one.codi_ident = counter;
        GuardarArticulo(one);
    }

    // The sellers of each counter.
    QString there() {
        // One group for each counter that has a key, in ascending order in the expected texts. A
        // counter without keys leaves no gap, so "1,3 / 2,3" can mean counters 1 and 3, and the
        // numbers of the counters can't be read from it.
        return scale("select group_concat(vendor order by vendor) from vendorkeys group by counter");
    }
};

// A seller gets a key on each counter that sells her department, and on counter 1 if none does. In
// the first step department 3 is sold nowhere, and seller 3 still stands on counter 1. Keys once
// given outlast the articles: with the coffee gone, seller 2 keeps both of hers until she changes
// department.
TEST_F(NewScales, ASellerHasAKeyWhereverHerDepartmentIsSold) {
    // Marks the article as deleted and as waiting to be sent, the same pair of fields that the
    // shop's deletion has to leave behind.
    const auto gone = [this](int code) {
        shop.execute("update articulo set borrado=-1,tran_plu='' where codigo=?", {code});
    };
    const struct {
        const char* what;
        std::function<void()> change;
        const char* there;
    } steps[] = {
        {"only bread, with some coffee to take home", [] { sells(501, 2, 1), sells(502, 3, 1); }, "1,2,3"},
        {"another evening", [] { sells(503, 3, 2), sells(504, 4, 3); }, "1,2,3 / 2 / 3"},
        {"no coffee for a season", [&] { gone(502), gone(503); }, "1,2,3 / 2 / 3"},
        {"and again", [] { sells(505, 3, 2); }, "1,2,3 / 2 / 3"},
        {"she goes to the cakes", [] { seller(2, 3); }, "1,3 / 2,3"},
        {"a new one for coffee", [] { seller(4, 2); }, "1,3 / 4 / 2,3"},
    };
    for (const auto& [what, change, expected] : steps) {
        change();
        // Each step is sent twice, first as changes and then in full, and both must agree. A rule
        // that depended on what the last send had found would show here.
        for (const bool changes : {true, false}) {
            send(EnvioTodo, changes);
            EXPECT_EQ(there(), expected) << what;
            EXPECT_FALSE(HayPorEnviar(Cambios::Todos)) << what;
        }
    }
    emptyScale();
    // A scale with a single counter takes all four sellers, wherever their departments are sold.
    // When counters 2 and 3 come back, the sellers are added there and keep their keys on counter
    // 1.
    watcher.execute("delete from counters where code>1");
    send();
    EXPECT_EQ(there(), "1,2,3,4") << "a replaced scale";
    watcher.execute("insert into counters(code) values(2),(3)");
    sendChanges();
    EXPECT_EQ(there(), "1,2,3,4 / 4 / 2,3") << "its other counters joined later";
}

// A take-over and the office's file say on which counter a seller stands.
TEST_F(NewScales, TwoWithTheSameKeyStandWhereTheyWerePut) {
    // Department 1 is sold on counters 1 and 2, so each of its sellers could have a key on both.
    // secc_maqui decides where two want the same one.
    sells(501, 2, 1), sells(502, 2, 2);
    shop.execute("update vendedor set dpto=1,secc_maqui=1 where ident_vend<3");
    // Seller 3 now has key 1 like seller 1, but on counter 2. Seller 2 has key 2 to herself and so
    // stands on both counters, which gives "1,2 / 2,3".
    shop.execute("update vendedor set dpto=1,secc_maqui=2,tec_vend=1 where ident_vend=3");
    for (const bool changes : {true, false, true}) {
        send(EnvioTodo, changes);
        EXPECT_EQ(there(), "1,2 / 2,3") << "two have key 1, each on a counter";
        // Marks seller 1 as waiting again with a new name. Being sent last must not win him key 1
        // on counter 2 from seller 3.
        shop.execute("update vendedor set tran_vend='-',nombre='EVA' where ident_vend=1");
    }
    emptyScale();
    watcher.execute("delete from counters where code=2");
    send();
    watcher.execute("insert into counters(code) values(2)");
    sendChanges();
    EXPECT_EQ(there(), "1,2 / 2,3") << "a replaced scale, whose second counter joined later";
    // With the same counter written for all, the shop's rows no longer say who stands where. The
    // arrangement already on the scale has to hold through both kinds of send.
    shop.execute("update vendedor set tran_vend='-',secc_maqui=1");
    for (const bool changes : {true, false}) {
        send(EnvioTodo, changes);
        EXPECT_EQ(there(), "1,2 / 2,3") << "the office writes 1 for all";
    }
    // Restores the counter of seller 3 before a third one comes into use. On counter 3 nobody was
    // put, and there key 1 goes to seller 1, so the last group is "1,2".
    shop.execute("update vendedor set tran_vend='-',secc_maqui=2 where ident_vend=3");
    send();
    sells(503, 2, 3);
    sendChanges();
    EXPECT_EQ(there(), "1,2 / 2,3 / 1,2") << "a third one";
    // Key 4 is free on all three counters, so the new seller appears on each and nobody else has
    // to move.
    seller(4, 1);
    send();
    EXPECT_EQ(there(), "1,2,4 / 2,3,4 / 1,2,4") << "a new one takes it from nobody";
    BorrarVendedor({.ident_vend = 4});
    // Empties the monitor so that the message looked for at the end can't come from one of the
    // many sends above.
    VaciarMonitor();
    // With sellers 1 and 2 deleted, nobody disputes key 1, and seller 3 spreads to all the
    // counters that sell her department.
    shop.execute("update vendedor set borrado=-1 where ident_vend<>3");
    sendChanges();
    EXPECT_EQ(there(), "3 / 3 / 3");
    // No article of department 2 is on sale here, so seller 3 falls back to a single counter, and
    // the monitor has to tell of number 2.
    shop.execute("update vendedor set tran_vend='-',dpto=2");
    send();
    EXPECT_EQ(there(), "3");
    EXPECT_TRUE(Monitor.Lineas.contains(LeerTextoIdioma(Txt::MostradorSinVendedor).arg(2)));
}

// When nothing else decides, a key belongs to the seller who was given it most recently. The
// holder must then stay the same through repeated sends, even when both rows are marked as waiting
// again.
TEST_F(NewScales, OfTwoWithTheSameKeyTheOneWhoGotItLastHasIt) {
    sells(501, 2, 1), sells(502, 2, 2);
    shop.execute("update vendedor set dpto=1,secc_maqui=1 where ident_vend=1");
    BorrarVendedor({.ident_vend = 2}), BorrarVendedor({.ident_vend = 3});
    send();
    EXPECT_EQ(there(), "1 / 1");
    // Seller 4 takes key 1 on both counters from seller 1, who is still in the shop with the same
    // key and waits behind her.
    GuardarVendedor({.ident_vend = 4, .tec_vend = 1, .dpto = 1, .visible = true}, "");
    for (const bool changes : {true, true, false, true}) {
        send(EnvioTodo, changes);
        EXPECT_EQ(there(), "4 / 4");
        shop.execute("update vendedor set tran_vend='-'");  // as the office's file does each night
    }
    // Hidden, seller 1 claims nothing. Made visible again, he takes key 1 on counter 1, where
    // secc_maqui puts him, and seller 4 keeps it on counter 2.
    for (const auto& [visible, expected] : {std::pair(0, "4 / 4"), {-1, "1 / 4"}}) {
        shop.execute("update vendedor set visible=?,tran_vend='-' where ident_vend=1", {visible});
        sendChanges();
        EXPECT_EQ(there(), expected) << "his colleague stands in for him";
    }
    emptyScale();
    watcher.execute("delete from counters where code=2");
    // The shop forgets what it has sent, so the following rounds rest on its own records and not
    // on marks left from the earlier scale. The order starts with a full send for the empty
    // tables.
    OlvidarEnviado();
    for (const bool changes : {false, true, false}) {
        send(EnvioTodo, changes);
        EXPECT_EQ(there(), "1") << "only one of them can sell on a single counter";
    }
    // Seller 4 was pushed out on the single counter but is still in the shop, so the key goes to
    // her without her being saved again.
    BorrarVendedor({.ident_vend = 1});
    sendChanges();
    EXPECT_EQ(there(), "4");
}

// What another scale may allow in its tables: one row for a seller, a department, a family or a place, or
// any.
TEST_F(NewScales, TheKeysOfTheTablesStopNothing) {
    // Each entry alters the tables' keys and gives the result expected under them. With one row
    // for a seller, seller 1 can't stand on counter 2 too, so that group is "4" and not "1,4".
    // With one place for a family, families 2 and 4 can't share place 2, so 4 goes behind 3:
    // "2,3,4" in place of "2,4,3".
    const struct {
        QStringList tables;
        const char *sellers, *families;  // of each counter
    } scales[] = {
        {{"vendorkeys drop index vendor, add primary key(vendor), add unique(counter,department,vendorkey)",
          "departments drop primary key, add unique(code), add id int auto_increment primary key first",
          "counterfamilies drop primary key, add primary key(countercode,familycode),"
          " add unique(countercode,familyindex)"},
         "1 / 4 / 2,3",
         "2,3,4 / 2,3 / 4"},
        {{"vendorkeys add unique(vendor,counter)", "departments drop primary key, add primary key(code)",
          "counterfamilies drop primary key, add primary key(countercode,familycode)"},
         "1 / 1,4 / 2,3",
         "2,4,3 / 2,3 / 4"},
        {{"vendorkeys add unique(counter,department,vendorkey)",
          "departments drop primary key, engine=myisam", "counterfamilies drop primary key, engine=myisam"},
         "1 / 1,4 / 2,3",
         "2,4,3 / 2,3 / 4"},
    };
    // Ordering by code within a place gives a fixed answer where two families share one, as
    // sorting by familyindex alone would leave their order open.
    const auto families = [this] {
        return scale(
            "select group_concat(familycode order by familyindex,familycode) from counterfamilies"
            " group by countercode");
    };
    for (const auto& [tables, sellers, places] : scales) {
        SCOPED_TRACE(tables[0].toStdString());
        // The alterations of the round before must be gone: each round drops the primary key of
        // departments and adds counter 3 anew.
        atScale({"bench", "reload"});
        emptyScale();
        watcher.execute("insert into counters(code) values(3)");
        for (const QString& change : tables) watcher.execute("alter table " + change);
        shop.execute("delete from vendedor");
        shop.execute("update fam_code set [index]=iif(codi_fam=4,2,codi_fam)");  // two with the same place
        for (const int one : {1, 2, 3}) seller(one, one);
        sells(501, 2, 1), sells(502, 3, 2), sells(503, 4, 3);
        send();
        sells(504, 2, 2);                                                      // bread on a second counter
        seller(2, 3), seller(4, 2);                                            // one moves, and her colleague
        // Sellers 2 and 3 are now both in department 3, and 5-tec_vend turns keys 2 and 3 into 3
        // and 2. Where a key can occur once on a counter, writing one row before the other is
        // freed would clash, so the send has to get round that.
        shop.execute("update vendedor set tec_vend=5-tec_vend where dpto=3");  // exchanges the key with her
        // Repeated changes and a full send in between show that the order found under these keys
        // is stable and isn't shuffled by the next send.
        for (const bool changes : {true, true, false, true}) {
            send(EnvioTodo, changes);
            EXPECT_EQ(Estado.ErrorComunicacion, 0) << Monitor.Motivo.toStdString();
            EXPECT_EQ(there(), sellers);
            EXPECT_EQ(families(), places);
        }
    }
}

// With vendor as the primary key, a seller has one row and so one counter. Seller 4 takes key 1
// and is put on counter 2, which leaves counter 1 to seller 1; he must be moved there and not
// dropped for having lost a key. The second round checks that they don't change places again.
TEST_F(NewScales, WhoGivesWayOnAScaleWithOneRowForASellerStandsOnHerOtherCounter) {
    watcher.execute("alter table vendorkeys drop index vendor, add primary key(vendor)");
    sells(501, 2, 1), sells(502, 2, 2);
    BorrarVendedor({.ident_vend = 2}), BorrarVendedor({.ident_vend = 3});
    send();
    EXPECT_EQ(there(), "1");
    GuardarVendedor({.ident_vend = 4, .tec_vend = 1, .dpto = 1, .visible = true}, "");
    shop.execute("update vendedor set secc_maqui=iif(ident_vend=4,2,1)");
    for (int time = 0; time < 2; ++time) {
        sendChanges();
        EXPECT_EQ(there(), "1 / 4");
    }
}

TEST_F(NewScales, ASellerCanSellWhereverTheSendIsCutOff) {
    sells(501, 2, 1), sells(502, 3, 2), sells(503, 4, 2);
    // Moves all three sellers on at once, so each new key is still in use by another. With 0 the
    // departments 1, 2, 3 become 2, 3, 1, and with 1 they become 3, 1, 2; the keys 1, 2, 3 become
    // 2, 3, 1.
    const auto move = [&](int to) {
        shop.execute("update vendedor set tran_vend='-',dpto=1+(dpto+?)%3,tec_vend=tec_vend%3+1", {to});
    };
    send();
    // Breaks off the send at the first, second and so on up to the tenth row that it writes,
    // changes or deletes in vendorkeys. The number of sellers with a key must be 3 at each of
    // these points, so an old row may not go before its seller has another.
    for (int statement = 1; statement <= 10; ++statement) {
        // The three triggers share one counter, @n. A user variable belongs to one connection, so
        // the count starts at nothing for a new one, and ifnull turns that into 0. The error comes
        // at exactly the chosen row.
        for (const QString event : {"insert", "update", "delete"})
            watcher.execute(
                u"create trigger cut%1 before %1 on vendorkeys for each row begin"
                " set @n=ifnull(@n,0)+1; if @n=%2 then signal sqlstate '45000' set mysql_errno=1114;"
                " end if; end"_qs.arg(event)
                    .arg(statement));
        move(statement % 2);
        sendChanges();
        EXPECT_EQ(scale("select count(distinct vendor) from vendorkeys"), "3") << statement;
        for (const QString event : {"insert", "update", "delete"})
            watcher.execute("drop trigger cut" + event);
        // Without the triggers the next send has to finish what was cut off, with no error left
        // over, before the sellers move again.
        sendChanges();
        EXPECT_EQ(Estado.ErrorComunicacion, 0);
    }
}

// Family 2 has no department ticked, so the seller of department 1 has nothing that she could
// sell. The send goes on and the monitor tells of number 1.
TEST_F(SendMasterData, ADepartmentThatNoFamilyBelongsToIsTold) {
    GuardarFamilia({.codi_fam = 2, .txt_fam = "PAN"});
    GuardarArticulo(article(500, "HOGAZA"));
    GuardarVendedor({.ident_vend = 5, .tec_vend = 5, .dpto = 1, .visible = true}, "");
    send();
    EXPECT_TRUE(Monitor.Lineas.contains(LeerTextoIdioma(Txt::MostradorSinVendedor).arg(1)));
}

TEST_F(SendMasterData, CustomersAndThoseWithTheirTaxNumber) {
    RegCliente customer{
        .cod_cli = 5, .nom_cli = QString(45, u'x'), .datos = {"Calle", "Villa", " b00000001 "}};
    GuardarCliente(customer);
    RegCliente leaving{.cod_cli = 6, .nom_cli = "SE VA", .datos = {"", "", "B00000001"}};
    GuardarCliente(leaving);
    // Writes the longer name straight into the table. The scale keeps 50 of its 60 characters, and
    // the tax number with blanks around it arrives trimmed but in its own lower case.
    shop.execute("update cliente set nom_cli=? where cod_cli=5", {QString(60, u'x')});
    send(EnvioClientes);
    EXPECT_EQ(scale("select code,length(name),address,cif from customers where code>2"),
              "5|50|Calle|b00000001 / 6|5||B00000001");
    // A deletion goes by the tax number as well as by the code, and upper or lower case makes no
    // difference. The customers on the scale with that number go too, unless the shop still has
    // them.
    BorrarCliente(6);
    sendChanges(EnvioClientes);
    // Customer 1 of the scale had the number too; customer 5 lives on in the shop.
    EXPECT_EQ(scale("select code from customers order by code"), "0 / 2 / 5");
    EXPECT_EQ(content(shop, "select cod_cli,tran_cli from cliente"), "5|*");
}

// Sellers are sent even when only the VAT rates are asked for. Sending changes leaves sellers 1
// and 2 in vendors though they have no key left; a full send removes those the shop doesn't know.
// Seller 8001 is kept by both, with key 99.
TEST_F(SendMasterData, SellersGoWithEverySendAndReservedOnesStay) {
    GuardarVendedor({.ident_vend = 5, .nombre = " EVA ", .tec_vend = 1, .dpto = 1, .visible = true},
                    "eva.png");
    GuardarVendedor({.ident_vend = 6, .nombre = "IVÁN", .tec_vend = 2, .dpto = 1, .visible = false}, "");
    shop.execute("update vendedor set dpto=1");
    sendChanges(EnvioIva);
    EXPECT_EQ(scale("select code from vendors order by code"), "1 / 2 / 3 / 5 / 6 / 8001");
    EXPECT_EQ(scale("select * from vendorkeys order by vendor"),
              "3|2|2|1|1 / 5|1|1|1|1 / 6|1|1|2|0 / 8001|1|1|99|0");
    EXPECT_EQ(content(shop, "select tran_vend,prog_vend from vendedor"), "*|* / *|*");
    // Hiding a seller turns off isavailable but leaves her row and her key, so that making her
    // visible again needs no new one.
    for (const bool visible : {false, true}) {
        GuardarVendedor({.ident_vend = 5, .nombre = " EVA ", .tec_vend = 1, .dpto = 1, .visible = visible},
                        "eva.png");
        sendChanges(EnvioIva);
        EXPECT_EQ(scale("select isavailable from vendorkeys where vendor=5"), visible ? "1" : "0");
    }

    BorrarVendedor({.ident_vend = 6, .dpto = 1});
    // The full send clears out seller 6, who was deleted, and sellers 1, 2 and 3, who were the
    // scale's own. The name arrives without the blanks around it.
    send(EnvioIva);
    EXPECT_EQ(scale("select code,name,icon from vendors order by code"), "5|EVA|eva.png / 8001|SERVICIO|?");
    EXPECT_EQ(scale("select vendor from vendorkeys order by vendor"), "5 / 8001");
    EXPECT_EQ(content(shop, "select ident_vend from vendedor"), "5");
}

TEST_F(SendMasterData, OfSeveralKeysOfASellerTheRightOneChanges) {
    for (const int number : {5, 6})
        GuardarVendedor({.ident_vend = number, .tec_vend = number, .dpto = 2, .visible = true}, "");
    // The columns are seller, counter, department, key and availability. Seller 5 has a second key
    // in department 1, though the shop puts her in department 2.
    watcher.execute("insert into vendorkeys values(5,1,1,3,1),(5,2,2,5,1),(6,2,2,6,1)");
    struct Case {
        const char* shop;
        const char* keys;  // seller, counter, department, key
    };
    // The cases build on one another, so the keys 7 and 8 of the second are what the third
    // exchanges. A new key changes just the row of the seller's department in the shop. When the
    // department itself changes to 1, the row that seller 5 has there takes her key 8, and the
    // only row of seller 6 moves over.
    constexpr Case cases[] = {
        {"nombre='EVA'", "5|1|1|3 / 5|2|2|5 / 6|2|2|6"},
        {"tec_vend=tec_vend+2", "5|1|1|3 / 5|2|2|7 / 6|2|2|8"},
        {"tec_vend=15-tec_vend", "5|1|1|3 / 5|2|2|8 / 6|2|2|7"},  // they exchange them
        {"dpto=1", "5|1|1|8 / 5|2|2|8 / 6|1|1|7"},
    };
    for (const Case& one : cases) {
        shop.execute(u"update vendedor set tran_vend='-',%1"_qs.arg(one.shop));
        sendChanges();
        EXPECT_EQ(scale("select vendor,counter,department,vendorkey from vendorkeys where vendor in (5,6)"
                        " order by vendor,counter"),
                  one.keys)
            << one.shop;
    }

    // Seller 6 moves to another counter, and 5 gets the key that he had.
    GuardarVendedor({.ident_vend = 6, .tec_vend = 9, .dpto = 2, .visible = true}, "");
    shop.execute("update vendedor set tec_vend=7 where ident_vend=5");
    // Adds the row that seller 6 should have, beside his old one on counter 1 with key 7. The full
    // send has to keep the right one and drop the other, which also frees key 7 for seller 5.
    watcher.execute("insert into vendorkeys values(6,2,2,9,1)");
    send();
    EXPECT_EQ(scale("select vendor,counter,department,vendorkey from vendorkeys where vendor<8000"
                    " order by vendor"),
              "5|1|1|7 / 6|2|2|9");
}

// Ana and Luis want key 11 in turn. While Luis has it Ana has no row on the scale, but the shop
// still gives her the key. Once Luis takes 12 or is deleted it comes back to her, though nobody
// has saved her again.
TEST_F(SendMasterData, AKeyThatASellerLeavesGoesBackToWhoHasItInTheShop) {
    const auto luisOn = [](int key) {
        GuardarVendedor({.ident_vend = 6, .nombre = "LUIS", .tec_vend = key, .dpto = 1}, "");
    };
    GuardarVendedor({.ident_vend = 5, .nombre = "ANA", .tec_vend = 11, .dpto = 1}, "");
    const struct {
        std::function<void()> change;
        const char* keys;
    } steps[] = {
        {[&] { luisOn(12); }, "5|11 / 6|12"},
        {[&] { luisOn(11); }, "6|11"},
        {[&] { luisOn(12); }, "5|11 / 6|12"},
        {[&] { luisOn(11); }, "6|11"},
        {[] { BorrarVendedor({.ident_vend = 6}); }, "5|11"},
    };
    for (const auto& step : steps) {
        step.change();
        sendChanges();
        EXPECT_EQ(scale("select vendor,vendorkey from vendorkeys where vendor in (5,6) order by vendor"),
                  step.keys);
    }
    // The office moves Ana, which leaves her former row in the shop. It claims no key.
    luisOn(11);
    // Saving Ana in another department gives her a second row in the shop, and the first still
    // says 11. When Luis goes, that old row must not bring her back to key 11, which the new
    // seller 7 gets.
    GuardarVendedor({.ident_vend = 5, .nombre = "ANA", .tec_vend = 3, .dpto = 2}, "");
    sendChanges();
    BorrarVendedor({.ident_vend = 6});
    GuardarVendedor({.ident_vend = 7, .nombre = "EVA", .tec_vend = 11, .dpto = 1}, "");
    sendChanges();
    EXPECT_EQ(scale("select vendor,department,vendorkey from vendorkeys where vendor in (5,7) order by 1"),
              "5|2|3 / 7|1|11");
}

// A format for one scale, destino 2, comes before one for a counter, destino 1. txt01, txt02 and
// txt04 are the work modes 0, 1 and 2 with netstat N, and txt06, txt07 and txt09 the same with L.
// The length chooses the type: 7 characters are EAN8, 12 are EAN13, and 13 or none are CODE128.
// The 5 of "12345" are filled up with zeros to 7.
TEST_F(SendMasterData, BarCodeFormatsGoToEveryScaleAndTheNearestWins) {
    shop.execute(
        "insert into gen_sam(tipo,destino,numero,baja,tran_txt,txt01,txt02,txt04,txt06,txt07,txt09) values"
        "('cbCod',2,2,0,' ','2222222','20TTTTIIIIII','','12345','','9999999999999'),"
        "('cbCod',1,1,0,' ','1111111','','','','','')");
    // The second round must find the 36 rows and change them in place, or the count would double.
    for (int i = 0; i < 2; ++i) {
        send(EnvioCodigosBarras);
        EXPECT_EQ(scale("select count(*) from barcode"), "36");
    }
    EXPECT_EQ(scale("select distinct scalecode,netstat,workmode,format,defaultformat,bctype from barcode"
                    " where scalecode=2 order by netstat,workmode"),
              "2|L|0|0012345|EAN8|0 / 2|L|1||CODE128|2 / 2|L|2|9999999999999|CODE128|2 /"
              " 2|N|0|2222222|EAN8|0 / 2|N|1|20TTTTIIIIII|EAN13|1 / 2|N|2||CODE128|2");
    EXPECT_EQ(scale("select distinct format from barcode where scalecode=1 and netstat='N' and workmode='0'"),
              "1111111");
    EXPECT_TRUE(readText(path("logtessel.txt")).contains("-->format:0012345defaultformat:EAN8\r"));

    // What is meant for one scale leaves the others theirs.
    shop.execute("insert into gen_sam(tipo,destino,numero,tran_txt,txt01) values('cbCod',2,1,' ','3333333')");
    const char* const inUse =
        "select distinct scalecode,format from barcode where netstat='N' and workmode='0' order by scalecode";
    sendChanges(EnvioCodigosBarras);
    EXPECT_EQ(scale(inUse), "1|3333333 / 2|2222222");
    // Without a format of its own, scale 2 falls back to the one for its counter, 1111111. The
    // row's mark wasn't touched, so the send has to notice this from the formats themselves.
    shop.execute("update gen_sam set numero=5 where numero=2");
    sendChanges(EnvioCodigosBarras);
    EXPECT_EQ(scale(inUse), "1|3333333 / 2|1111111");
    // Now the shop has nothing at all that applies to scale 2, and what stands in its table is
    // left as it is: 4444444 survives the send.
    shop.execute("delete from gen_sam where numero=1 and destino=1");
    watcher.execute("update barcode set format='4444444' where scalecode=2");
    sendChanges(EnvioCodigosBarras);
    EXPECT_EQ(scale(inUse), "1|3333333 / 2|4444444");

    // The deletion of one empties that scale's table, and the others are there again.
    shop.execute("update gen_sam set baja=-1 where numero=1");
    // Marks all rows as sent, so that the deletion is all that can start the work. That 2222222
    // still arrives on scale 1 shows that the remaining formats are written again after its table
    // was emptied.
    shop.execute("update gen_sam set tran_txt='*'");
    sendChanges(EnvioCodigosBarras);
    EXPECT_EQ(scale(inUse), "1|2222222 / 2|4444444");
    EXPECT_EQ(content(shop, "select numero from gen_sam"), "5");
}

// The types cb13 and cb8 both fill work mode 1, with one row for each ticket: txt02 goes to
// tckdest 0, txt01 to 1 and txt04 to 2. The query has no distinct, so a second send that added
// rows instead of finding them would show.
TEST_F(SendMasterData, EanFormatsChooseTheMaskByTheTicket) {
    watcher.execute("delete from barcode");
    shop.execute(
        "insert into gen_sam(tipo,destino,numero,tran_txt,txt01,txt02,txt04) values"
        "('cb13',1,1,' ','VENTA','SUPER','ENVASADO'),('cb8',1,1,' ','V8','S8','E8')");
    for (int i = 0; i < 2; ++i) {
        send(EnvioCodigosBarras);
        EXPECT_EQ(
            scale(
                "select tckdest,format,defaultformat,isactive from barcode where scalecode=1 and netstat='N'"
                " and workmode=1 order by tckdest,format desc"),
            "0|SUPER|EAN13|0 / 0|S8|EAN8|0 / 1|VENTA|EAN13|0 / 1|V8|EAN8|0 / 2|ENVASADO|EAN13|0 / "
            "2|E8|EAN8|0");
    }
}

// Family 1 is made by the shop itself, so until somebody names it, it must not replace the family
// 1 that a scale already sells with. Neither a full send nor new counters or other families may
// change that. Once named, it is sent like the others, even under its usual name "DPT. 1".
TEST_F(SendMasterData, TheFirstFamilyOfANewShopLeavesASellingScaleItsOwn) {
    const char* const page =
        "select name,isavailable,(select count(*) from departments) from families where code=1";
    AsegurarFamilia1(shop);
    const QString before = scale(page);
    OlvidarEnviado();  // as a backup does that is got back
    send(EnvioArticulos);
    EXPECT_EQ(scale(page), before);
    RegSeccion counter{.codi_ident = 5, .secc_maqui = 5};
    GuardarMostrador(counter);
    BorrarMostrador(counter);
    sendChanges(EnvioArticulos);
    EXPECT_EQ(scale(page), before);
    GuardarFamilia({.codi_fam = 6, .txt_fam = "QUESOS"});
    sendChanges(EnvioArticulos);
    // Only the name and the availability are compared, because the new family may change the
    // number of departments, the third column.
    EXPECT_EQ(scale(page).section(u'|', 0, 1), before.section(u'|', 0, 1));
    ActualizarFamiliaMostrador(1, "CAZA", 1, false);
    sendChanges(EnvioArticulos);
    watcher.execute("update families set name='X'");
    send(EnvioArticulos);
    EXPECT_EQ(scale(page), "CAZA|0|0");
    GuardarFamilia({.codi_fam = 1, .txt_fam = "DPT. 1"});
    sendChanges(EnvioArticulos);
    EXPECT_EQ(scale(page), "DPT. 1|0|0");
    // On a scale without families there is nothing of its own to protect, so the unnamed family 1
    // does go there. Department 3 has to survive this, hence the 1 at the end.
    watcher.execute("delete from families");
    watcher.execute("insert into departments(code,counter) values(3,1)");
    shop.execute("delete from fam_code");
    AsegurarFamilia1(shop);
    sendChanges(EnvioArticulos);
    EXPECT_EQ(scale(page), "DPT. 1|0|1");
}

TEST_F(SendMasterData, FamiliesWithTheirDepartmentsAndPlaces) {
    RegFamilia family{.codi_fam = 12, .txt_fam = "QUESOS", .posicion = 3, .visible = true};
    // Counted from 0, so this is department 7: the family gets dpt7=1, and the full send leaves
    // the scale with department 7 alone, named "DPTO. 7".
    family.dpt[6] = true;
    family.visible1 = true;
    GuardarFamilia(family);
    send(EnvioArticulos);
    EXPECT_EQ(
        scale(
            "select name,label,dpt7,isavailable,availableinsale,availableinpack from families where code=12"),
        "QUESOS|?|1|1|0|1");
    EXPECT_EQ(scale("select code,counter,name from departments"), "7|1|DPTO. 7");
    // A new place must replace the old one. If the row for place 3 stayed, the query would find
    // the family twice; the log shows the deletion that prevents it.
    family.posicion = 5;
    GuardarFamilia(family);
    send(EnvioArticulos);
    EXPECT_EQ(scale("select countercode,familyindex from counterfamilies where familycode=12"), "1|5");
    for (const char* line : {"Se detecta familia:12 No existente en Tabla Balanza...\r", "Se graba...\r",
                             "delete from mbd.CounterFamilies where familyindex<>5\r"})
        EXPECT_TRUE(readText(path("logtessel.txt")).contains(line)) << line;
}

TEST_F(SendMasterData, ADeletedFamilyTakesOnlyItsOwnItems) {
    GuardarFamilia({.codi_fam = 3, .txt_fam = "AVES"});
    GuardarArticulo(article(105, "PECHUGA"));  // of family 2, on key page 3 of the scale
    send(EnvioArticulos);
    // Puts two items on the page of family 3 that don't belong to it in the shop. Deleting the
    // family must leave them both, and 105 goes back to family 2.
    watcher.execute("update items set family=3 where code in (0,105)");
    BorrarFamilia(3);
    sendChanges(EnvioArticulos);
    EXPECT_EQ(scale("select group_concat(code order by code) from items where code in (0,105,106)"), "0,105");
    EXPECT_EQ(scale("select family from items where code=105"), "2");
    EXPECT_EQ(
        scale("select code from families where code=3") + content(shop, "select codi_fam from fam_code"), "");
}

TEST_F(SendMasterData, AFamilyStoredAgainWhileItsDeletionIsSentStays) {
    GuardarFamilia({.codi_fam = 3, .txt_fam = "AVES"});
    GuardarArticulo(article(105, "PECHUGA"));
    send(EnvioArticulos);
    watcher.execute("update items set family=3 where code=105");
    // The pause holds the send in the middle of the deletion, long enough for the family to be
    // stored again. when() is set up beforehand, as sendChanges() keeps this thread busy until it
    // has ended.
    watcher.execute("create trigger slow before delete on counterfamilies for each row do sleep(0.3)");
    BorrarFamilia(3);
    when("select 1 from articulo where tran_plu='+'",
         [] { GuardarFamilia({.codi_fam = 3, .txt_fam = "CAZA"}); });
    sendChanges(EnvioArticulos);
    EXPECT_EQ(content(shop, "select txt_fam from fam_code") + scale("select name from families where code=3"),
              "CAZACAZA");
}

TEST_F(SendMasterData, ANewFamilyGetsNothingOfTheDeletedOneWithItsCode) {
    GuardarFamilia({.codi_fam = 3, .txt_fam = "PESCADO", .etiqueta = "e.xml", .imagen = "pescado.png"});
    GuardarArticulo(article(105, "PECHUGA"));  // of family 2
    // A key that puts article 105 on page 3 at place 7, though it belongs to family 2. It must
    // outlive the exchange of the families, as it is about the page and not the deleted family.
    shop.execute("insert into teclas(prog_tec,codigo,tabla,codi_tec) values('VEKTA',105,3,7)");
    send(EnvioArticulos);
    // Puts the old family on counter 2 as well. The new one with its code may be found on counter
    // 1 only, and must have neither the picture nor the label of the old one.
    watcher.execute("insert into counterfamilies values(2,3,7)");
    BorrarFamilia(3);
    GuardarFamilia({.codi_fam = 3, .txt_fam = "QUESOS"});
    sendChanges(EnvioArticulos);
    EXPECT_EQ(scale("select name,icon,label from families where code=3"), "QUESOS|?|?");
    EXPECT_EQ(scale("select countercode from counterfamilies where familycode=3"), "1");
    EXPECT_EQ(scale("select family,familyorder from items where code=105"), "3|7");
    EXPECT_EQ(content(shop, "select txt_fam from fam_code"), "QUESOS");
}

// A rate without a description gets a name from its number and value, with a decimal comma:
// "IVA/VAT 5(5,5)". A beef record goes one number higher, so 12 becomes entry 13, and its texts
// are trimmed and joined line by line without the blank ones.
TEST_F(SendMasterData, VatTypesAndBeefRecords) {
    shop.execute("insert into iva(tipo,valor,descripcion) values(1,21,''),(5,5.5,' '),(2,10,'REDUCIDO')");
    shop.execute(
        "insert into fichavacuno(codigo,identificador,modificado,texto00,texto01,texto05) values"
        "('12',' Buey ',-1,' uno ',' ','tres'),('3','Vaca',0,'','','')");
    watcher.execute("delete from vats where code=1");
    send(EnvioArticulos);
    EXPECT_EQ(scale("select * from vats where code in (1,2,5) order by code"),
              "1|IVA/VAT 1(21)|21 / 2|REDUCIDO|10 / 5|IVA/VAT 5(5,5)|5.5");
    const char* const records = "select * from nutritionalinfo where code in (4,13) order by code";
    EXPECT_EQ(scale(records), "4|Vaca| / 13|Buey|uno\ntres\n");
    EXPECT_EQ(content(shop, "select modificado from fichavacuno"), "0 / 0");
    watcher.execute("delete from nutritionalinfo where code=13");
    watcher.execute("update nutritionalinfo set name='Ternera' where code=4");
    // Neither record is marked as modified any more, so a send of changes restores nothing. The
    // full send adds the lost entry 13 but leaves "Ternera" in entry 4, as the record in the shop
    // has not been changed.
    sendChanges(EnvioArticulos);
    EXPECT_EQ(scale(records), "4|Ternera|");
    send(EnvioArticulos);
    EXPECT_EQ(scale(records), "4|Ternera| / 13|Buey|uno\ntres\n") << "a full send brings back what is lost";

    // Each by itself.
    shop.execute("update iva set valor=11,descripcion=' ' where tipo=2");
    // A name that was itself made from number and rate doesn't count as entered, so it is made
    // anew: "IVA/VAT 1(21)" becomes "IVA/VAT 1(7,5)". Type 2 has a blank description and keeps the
    // scale's name with the new rate.
    shop.execute("update iva set valor=7.5,descripcion='IVA/VAT 1(21)' where tipo=1");  // taken over
    shop.execute("update iva set descripcion='B' where tipo=5");
    shop.execute("update fichavacuno set modificado=-1,identificador='Toro' where codigo='12'");
    send(EnvioIva);
    EXPECT_EQ(scale("select * from vats where code in (1,2,5) order by code"),
              "1|IVA/VAT 1(7,5)|7.5 / 2|REDUCIDO|11 / 5|B|5.5");
    EXPECT_EQ(scale("select name from nutritionalinfo where code=13"), "Buey");
    // The refused record has to stay marked as modified, so that it still arrives when the version
    // is high enough.
    Estado.VersionBalanza = "3.4";  // such a scale takes none
    send(EnvioFichas);
    EXPECT_EQ(Estado.ErrorComunicacion, 1);
    Estado.VersionBalanza = "3.7";
    send(EnvioFichas);
    EXPECT_EQ(Estado.ErrorComunicacion, 0);
    EXPECT_EQ(scale("select name from nutritionalinfo where code=13"), "Toro");
}

// Number 1 is entry 2 there, and the scale has one of its own.
TEST_F(SendMasterData, TheLiveBeefRecordTakesItsNumberOnTheScale) {
    const char* const entry = "select name,info from nutritionalinfo where code=2";
    GuardarFichaVacuno(1, {.identificador = "Buey"});
    sendChanges();
    EXPECT_EQ(scale(entry), "Buey|");
    GuardarTextosVacuno(1, {.identificador = "Toro"});
    // The deletion takes the change that was waiting with it, so nothing is left to send. The same
    // number can then be used again and overwrites entry 2.
    BorrarFichaVacuno(1);
    EXPECT_FALSE(HayPorEnviar(Cambios::Todos));
    GuardarFichaVacuno(1, {.identificador = "Vaca"});
    sendChanges();
    EXPECT_EQ(scale(entry), "Vaca|");
}

// A rate that was never entered is something else than 0. Type 2 has only a name here, so the
// scale keeps its 10 beside "REDUCIDO 2", and type 3 has only a rate, so it keeps "GENERAL". The
// missing rate must stay missing through CorregirNulos; once 0 is entered, 0 is sent.
TEST_F(SendMasterData, AVatRateThatNobodyHasEnteredLeavesTheScaleItsOwn) {
    const char* const rates = "select code,name,percent from vats order by code";
    TiposDeIva types = LeerIvas();
    types.valores[3] = 22;
    types.nombres[2] = "REDUCIDO 2";
    ASSERT_EQ(GuardarIvas(types.valores, types.nombres), ResultadoIva::Hecho);
    CorregirNulos();   // as every start does
    OlvidarEnviado();  // and a backup that is got back
    send();
    const QString kept = "0|EXENTO|0 / 1|SUPERREDUCIDO|4 / 2|REDUCIDO 2|10 / 3|GENERAL|22 / ";
    EXPECT_EQ(scale(rates), kept + "4|IVA/VAT 4(0)|0 / 5|IVA/VAT 5(0)|0");
    types = LeerIvas();
    EXPECT_TRUE(types.valores[3] == 22 && !types.valores[2]);
    types.valores[2] = 0;
    GuardarIvas(types.valores, types.nombres);
    sendChanges();
    EXPECT_EQ(scale("select percent from vats where code=2"), "0");
}

TEST_F(SendMasterData, FlagsMayBeTexts) {
    for (const char* column : {"families.dpt1", "items.onkey", "vendorkeys.isavailable"}) {
        const QStringList name = QString(column).split('.');
        watcher.execute("delete from " + name[0]);
        // In MySQL a number given to an enum is the position of the value, so 1 would store '0'.
        // Such a column needs its flags as texts. The rows are deleted beforehand, so there is
        // nothing to convert.
        watcher.execute(u"alter table %1 modify %2 enum('0','1')"_qs.arg(name[0], name[1]));
    }
    for (const int code : {5, 6}) {
        RegArticulo bread = article(code, "PAN");
        bread.onkey = true;
        GuardarArticulo(bread);
    }
    shop.execute("insert into fam_code(codi_fam,txt_fam,dpt1) values(2,'PAN',-1)");
    shop.execute("insert into vendedor(ident_vend,nombre,dpto,tec_vend,visible) values(1,'EVA',1,1,-1)");
    send();
    EXPECT_EQ(scale("select distinct dpt1,onkey,v.isavailable from families,items,vendorkeys v"), "1|1|1");
    // The same must hold when rows are updated and not inserted: onkey has to become '0' along
    // with the new price, 5.35 for code 5.
    shop.execute("update articulo set euros=codigo+0.35,onkey=0,tran_plu='-'");
    sendChanges();
    EXPECT_EQ(scale("select price,onkey from items order by code"), "5.35|0 / 6.35|0");
}

// A bit column takes a text as its character code, and '1' doesn't fit in one bit. So an enum in
// another table must not make the send write flags as texts here. Adding 0 in the query turns the
// bits into readable numbers.
TEST_F(SendMasterData, FlagsMayBeBitsBesideOtherEnums) {
    watcher.execute("alter table htickets modify status enum('F','S','X','R')");
    watcher.execute("alter table families modify dpt1 bit, modify dpt2 bit");
    shop.execute("insert into fam_code(codi_fam,txt_fam,dpt1) values(2,'PAN',-1)");
    send();
    EXPECT_EQ(scale("select dpt1+0,dpt2+0 from families where code=2"), "1|0");
}

TEST_F(SendMasterData, ACounterThatTheScaleLacksIsToldIfItHasArticles) {
    shop.execute("insert into seccion(codi_ident,secc_maqui) values(9,9)");
    // The round for counter 1 shows that a missing counter without articles goes unmentioned. With
    // an article the monitor tells of 9, but the send isn't counted as failed.
    for (const int counter : {1, 9}) {
        RegArticulo bread = article(500 + counter, "PAN");
        bread.codi_ident = counter;
        GuardarArticulo(bread);
        sendChanges();
        EXPECT_EQ(Estado.ErrorComunicacion, 0);
        EXPECT_EQ(Monitor.Lineas.contains(LeerTextoIdioma(Txt::MostradorSinBalanza).arg(9)), counter == 9);
    }
}

TEST_F(SendMasterData, AnEmptyVatTypeOfArticlesIsTold) {
    RegArticulo bread = article(5, "PAN");
    // Type 3 has no rate in the shop either, but the scale's own will do. For type 4 neither has
    // one: the article is sent all the same, and the send reports the error.
    for (const int type : {3, 4}) {  // the scale has a rate for 3
        bread.tipo_iva = type;
        GuardarArticulo(bread, true);
        sendChanges();
        EXPECT_EQ(Estado.ErrorComunicacion, type == 4);
    }
    EXPECT_EQ(Monitor.Motivo, LeerTextoIdioma(Txt::IvaSinPorcentaje).arg(4));
    EXPECT_EQ(scale("select vat from items where code=5"), "4");
    // The entries are types 0 to 4, so this enters 0 for type 4. A rate of 0 that somebody entered
    // is accepted, and the error goes away.
    GuardarIvas({0, {}, {}, {}, 0}, {});  // meant so
    sendChanges();
    EXPECT_EQ(Estado.ErrorComunicacion, 0);
}

TEST_F(SendMasterData, TheShopKnowsWhatWaits) {
    shop.execute("insert into iva(tipo,valor) values(1,21)");
    RegSeccion counter = *LeerMostrador(1);
    RegCliente customer{.cod_cli = 5, .nom_cli = "ANA"};
    // The order matters, as later changes need the records of earlier ones: the key needs article
    // 5 and family 4, and the deletions need what was stored before them. OlvidarEnviado comes
    // last, as it makes everything wait again.
    const std::pair<const char*, std::function<void()>> changes[] = {
        {"counter", [&] { GuardarMostrador(counter); }},
        {"family", [] { GuardarFamilia({.codi_fam = 4, .txt_fam = "QUESOS"}); }},
        {"its name", [] { ActualizarFamiliaMostrador(4, "VINOS", 1, false); }},
        {"article", [] { GuardarArticulo(article(5, "PAN")); }},
        {"key", [this] { shop.execute("insert into teclas(prog_tec,codigo,tabla) values('VEKTA',5,4)"); }},
        {"deleted article", [this] { shop.execute("update articulo set borrado=-1,tran_plu=''"); }},
        {"deleted family", [] { BorrarFamilia(4); }},
        {"VAT types",
         [] {
             GuardarIvas({0, 10}, {});
         }},
        {"seller", [] { GuardarVendedor({.ident_vend = 5, .nombre = "EVA", .dpto = 1}, ""); }},
        {"customer", [&] { GuardarCliente(customer); }},
        {"deleted customer", [] { BorrarCliente(5); }},
        {"free text", [] { GuardarTextoLibre({.equipo = 1}, {"Gracias"}); }},
        {"its deletion", [] { BorrarTextoLibre({.equipo = 1}); }},
        {"mask", [] { GuardarGenSam(MascarasGenerales, {.mostrador = 1}, {"20TTTTIIIIII"}); }},
        {"beef record", [] { GuardarTextosVacuno(1, {.identificador = "Buey"}); }},
        {"another scale", [] { OlvidarEnviado(); }},
    };
    send();
    for (const auto& [what, change] : changes) {
        EXPECT_FALSE(HayPorEnviar(Cambios::Todos)) << "before: " << what;
        change();
        EXPECT_TRUE(HayPorEnviar(Cambios::Nuevos)) << what;
        // After a noted attempt a change is no longer new, but it may still be sent. The send that
        // follows must clear it entirely, which the check at the top of the next round confirms.
        AnotarIntento();
        EXPECT_TRUE(!HayPorEnviar(Cambios::Nuevos) && HayPorEnviar(Cambios::Admisibles)) << what;
        sendChanges();
    }
    EXPECT_FALSE(HayPorEnviar(Cambios::Todos));
}

}  // namespace
