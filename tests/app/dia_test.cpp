/*
 * Follows one sum of money, in cents, through a whole working day and beyond: from the scale's
 * tickets to the shop's tables, the totals file, the report templates, their zip files, the backup
 * and the month archive, and back again. The tables at the top say where the amount stands in each
 * of these places. The fixture's methods are the stages of the day and must run in the order of
 * the test, since each works on the files the one before has left.
 */
#include "database/archive/historico.h"
#include "database/articles/articulos.h"
#include "database/master/clientes.h"
#include "database/master/ivas.h"
#include "database/master/vendedores.h"
#include "reports/history/meses.h"
#include "reports/query/consulta.h"
#include "tests/automation/tiendasola.h"

namespace {

// A template of each type, which writes nothing but the amount.
constexpr struct {
    const char* nombre;
    // The position of the amount depends on the type of template, so it is kept beside it and
    // handed to makeTemplate.
    int tipo, importe;
} plantillas[] = {{"articulos.txt", 1, 9}, {"secciones.txt", 2, 9}, {"vendedores.txt", 3, 7},
                  {"cabeceras.txt", 4, 7}, {"lineas.txt", 5, 9},    {"horas.txt", 7, 7}};

// Where the amount stands among the fields of a line of the totals file, from its end. A seller's line has
// none.
constexpr std::pair<const char*, int> camposDeTotales[] = {{"LTQ", -1}, {"SEC", -2}, {"ART", -4}};

// Each table holds the whole day in its own grouping, so the sum of its column must be the same
// amount in all five.
constexpr std::pair<const char*, const char*> columnasDeImporte[] = {{"cabecera", "importe"},
                                                                     {"tickets", "amount"},
                                                                     {"gtsecs", "pesetas"},
                                                                     {"gtarti", "pesetas"},
                                                                     {"gthora", "importe"}};

// Adds whole cents, so no rounding can hide a difference. A line that is no number counts as 0,
// such as the empty piece after the last line break of the unzip output.
qint64 sumar(const QStringList& centimos) {
    qint64 suma = 0;
    for (const QString& uno : centimos) suma += uno.toLongLong();
    return suma;
}

// From an empty folder to the archive and back. What the shopkeeper does in a window is done by the service
// behind it; all else by the programs.
class UnDia : public TiendaSola {
  protected:
    void montarTienda() {
        // Leaves the scale without articles, so that after the sending its count can be compared
        // with the shop's.
        enBalanza("delete from items where code>0");
        Parametros.RecepcionContinua = false;
        // The programs run as processes of their own and get the settings from the file.
        GuardarParametros();
        QFile::copy(SAMPLES "/shop/global.dat", path("global.dat"));
        ASSERT_EQ(run("TesselQN", {"/01GLOBAL"}), 0);
        // The fourth rate has index 3, and it is under code 3 that the scale must show 21.5.
        ASSERT_EQ(GuardarIvas({0, 4, 10, 21.5}, {}), ResultadoIva::Hecho);
        RegVendedor ana = LeerVendedor(1).value();
        ana.visible = true;
        ASSERT_EQ(GuardarVendedor(ana, {}), ResultadoVendedor::Hecho);
        RegCliente bar;
        bar.cod_cli = 77;
        bar.nom_cli = "BAR PEÑA";
        GuardarCliente(bar);

        ASSERT_EQ(run("TesselQN", {"/01TZ"}), 0);
        EXPECT_EQ(enBalanza("select count(*) from items where code>0"),
                  enTienda("select count(*) from articulo"));
        EXPECT_EQ(enBalanza("select percent from vats where code=3"), "21.5");
        EXPECT_EQ(enBalanza("select name from customers where code=77"), "BAR PEÑA");
    }

    void cambiarPrecios() {
        // Ten articles get 3.33 through the service and two get 19.99, written as 1999 cents,
        // through the import file. These are the 10 and the 2 waited for below.
        for (int codigo = 201; codigo <= 210; ++codigo) {
            RegArticulo articulo;
            articulo.codigo = codigo;
            articulo.codi_ident = 1;
            articulo.precio = 3.33;
            CambiarPrecioArticulo(articulo, true);
        }
        writeImportFile("artcon.dat", basicFields, {"101|1|1|1999|TERNERA", "901|901|1|1999|CORDERO"});
        Parametros.RecepcionContinua = true;
        ponerHora(enMadrid(dia, 9));
        arrancar();
        esperar("the prices", [] {
            return enBalanza("select sum(round(price,2)=3.33), sum(round(price,2)=19.99) from items") ==
                   "10\t2";
        });
    }

    void prepararCierre() {
        QStringList nombres;
        for (const auto& [nombre, tipo, importe] : plantillas) {
            makeTemplate(nombre, tipo, {{importe, 9}});
            nombres << nombre;
        }
        replaceTextLines(path("end_day.ini"), nombres);
        placeMarker(path("borrartotales.txt"));
        makeFolder(path("maj"));
        replaceTextLines(path("pathmaj.txt"), {path("maj/")});
        Parametros.BackupTrasTotales = true;
        // The second start comes 40 days later, which is past these 30, so the day of sales has to
        // leave the shop for its month.
        Parametros.DiasTotales = 30;
    }

    void comprobarFicheros() {
        for (const auto& plantilla : plantillas) {
            const QString nombre = plantilla.nombre;
            // For 3 May 2027 and articulos.txt this gives 030527articulos.zip: three letters are
            // cut off and the dot stays.
            const QString zip = servidor + dia.toString("ddMMyy") + nombre.chopped(3) + "zip";
            EXPECT_EQ(sumar(readTextLines(path(nombre))), centimos) << plantilla.nombre;
            EXPECT_EQ(sumar(atScale({"unzip", "-p", zip}).split(u'\n')), centimos) << plantilla.nombre;
        }
        for (const auto& [clase, campo] : camposDeTotales) {
            QStringList importes;
            for (const QString& linea : readTextLines(path("totales.dat")))
                if (linea.startsWith(clase)) importes << linea.section(u',', campo, campo);
            // The fields are counted from the end with negative numbers, -1 being the last one.
            EXPECT_EQ(sumar(importes), centimos) << clase;
        }
    }

    static void comprobarBase(const QString& fichero, qint64 esperado) {
        for (const auto& [tabla, columna] : columnasDeImporte) {
            // SQLite's total gives 0 for an empty table where sum would give null, so the same
            // query also proves that a table has been emptied.
            const QString sql = "select round(100*total(%1)) from %2";
            EXPECT_EQ(content(Database::open(fichero), sql.arg(columna, tabla)).toLongLong(), esperado)
                << tabla << " in " << qPrintable(fichero);
        }
    }

    static qint64 consultado() {
        const auto pagos = ConsultarTiquets({}).totales.TotPago;
        return qRound64(100 * (pagos[0] + pagos[1] + pagos[2]));
    }

    void cerrar() {
        senal(SIGTERM);
        EXPECT_EQ(estadoFinal(), 0);
    }

    // The clock is set to this day, so the names of the zip files and of the month are known
    // beforehand.
    const QDate dia{2027, 5, 3};
};

TEST_F(UnDia, OneAmountGoesAllTheWay) {
    // Comes before montarTienda, whose GuardarParametros also writes out the backup and the number
    // of days set here.
    prepararCierre();
    ASSERT_NO_FATAL_FAILURE(montarTienda());
    cambiarPrecios();

    vender(25);
    EXPECT_EQ(enBalanza("select round(100*sum(netamount)) from htickets").toLongLong(), centimos);
    // The end of the day is ordered only when every ticket sold has been collected, as it empties
    // the scale.
    esperar("the tickets", [&] { return recogido() == vendido(); });
    esperarFinDeDia([&] { placeMarker(path("asorden/gtotal.ord")); });
    cerrar();
    EXPECT_EQ(dicho("Fin de día con errores"), 0);
    EXPECT_EQ(enBalanza("select count(*) from htickets"), "0");
    EXPECT_EQ(consultado(), centimos);
    comprobarBase(Rutas.RutaBaseDatos, centimos);
    comprobarFicheros();
    // The backup was made after the totals, so it already holds the full amount.
    comprobarBase(path("copias/" + enCarpeta(path("copias"), "*.mdb").value(0)), centimos);

    ponerHora(enMadrid(dia.addDays(40), 9));
    arrancar();
    esperarPasadas(0);
    cerrar();
    // The sales have moved: nothing is left in the shop's tables, and the month file has all of
    // it.
    comprobarBase(Rutas.RutaBaseDatos, 0);
    comprobarBase(FicheroDelMes(dia), centimos);

    // False is the good outcome here, as the checks below find every ticket and the full amount
    // back in the shop.
    EXPECT_FALSE(RestaurarMes(FicheroDelMes(dia), [](const QString&, int) {}));
    EXPECT_EQ(recogido(), vendido());
    EXPECT_EQ(consultado(), centimos);
    comprobarBase(Rutas.RutaBaseDatos, centimos);
}

}  // namespace
