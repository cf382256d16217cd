/*
 * Runs SQL on a scale's server over one connection, through the non-blocking calls of the MariaDB
 * client library. query and execute go through busyWith, which admits one call at a time and
 * records its errors; inside it, prepared finds or makes the statement, executeWith binds the
 * values and finish sees the library through its waits while events run. open must come first, as
 * prepared throws without a server. A close asked for during a call is put off until that call
 * ends, so that the statement in use stays valid.
 */
#include "platform/link/scaledatabase.h"

#include <errmsg.h>
#include <mysql.h>
#include <poll.h>

#include <QElapsedTimer>
#include <QScopeGuard>
#include <algorithm>

#include "platform/link/giveup.h"
#include "platform/link/keepalive.h"
#include "platform/link/servervalues.h"
#include "platform/pump/pump.h"
#include "platform/text/codepage.h"

namespace {

// What the scale keeps in its memory for this connection.
constexpr qsizetype keptStatements = 200, keptValues = 20'000;
// Takes the place of `patience` in a running call once hurryUp or close has been called.
constexpr int leastPatience = 2000;  // milliseconds

// How a server may ask for the password: none of these gives it away, whoever answers at the address. Those
// that encrypt it do so with a key that the server sends.
constexpr char loginMethods[] =
    "mysql_native_password,mysql_old_password,client_ed25519,parsec,auth_gssapi_client";

// Whatever the server sets for every connection. One that refuses values that don't fit is to do so for every
// row: in a table without transactions it otherwise changes them from the second row of a statement on.
constexpr char settings[] =
    "set character_set_client=latin1,character_set_connection=latin1,character_set_results=latin1,"
    "autocommit=1,"
    "sql_mode=if(@@sql_mode like '%STRICT_TRANS_TABLES%',concat(@@sql_mode,',STRICT_ALL_TABLES'),@@sql_mode)";

// Which of the things that the library waits for has happened within a moment; 0: none.
int look(MYSQL* server, int awaited) {
    pollfd link{mysql_get_socket(server), 0, 0};
    if (awaited & MYSQL_WAIT_READ) link.events |= POLLIN;
    if (awaited & MYSQL_WAIT_WRITE) link.events |= POLLOUT;
    if (poll(&link, 1, 20) <= 0) return 0;
    // Error and hang-up bits count as readable and writable alike, so a broken link wakes the
    // library whichever it awaits, and it can report the failure. The mask keeps out what it
    // didn't ask for.
    return awaited & ((link.revents & ~POLLOUT ? MYSQL_WAIT_READ : 0) |
                      (link.revents & ~POLLIN ? MYSQL_WAIT_WRITE : 0));
}

// Runs in a worker, so it touches no member of ScaleDatabase. The caller owns the handle it
// returns; on failure the handle is closed here and the error thrown.
MYSQL* connect(const ServerAddress& address) {
    MYSQL* server = mysql_init(nullptr);
    const unsigned seconds = unsigned(address.seconds);
    mysql_options(server, MYSQL_OPT_CONNECT_TIMEOUT, &seconds);
    mysql_options(server, MYSQL_OPT_READ_TIMEOUT, &seconds);
    mysql_options(server, MYSQL_OPT_WRITE_TIMEOUT, &seconds);
    mysql_options(server, MYSQL_SET_CHARSET_NAME, "latin1");
    mysql_options(server, MYSQL_INIT_COMMAND, settings);
    // The greeting names the server's usual method; only then the server asks for the one of the account.
    mysql_options(server, MYSQL_DEFAULT_AUTH, "mysql_native_password");
    mysql_options(server, MARIADB_OPT_RESTRICTED_AUTH, loginMethods);
    const unsigned tcp = MYSQL_PROTOCOL_TCP;
    mysql_options(server, MYSQL_OPT_PROTOCOL, &tcp);
    // Must be set before the first _start call.
    mysql_options(server, MYSQL_OPT_NONBLOCK, nullptr);
    const QByteArray host = address.host.toUtf8(), user = address.user.toUtf8(),
                     password = address.password.toUtf8(), database = address.database.toUtf8();
    MYSQL* connected = nullptr;
    // CLIENT_FOUND_ROWS makes an update report the rows it matched, not only those it changed:
    // writing 5 over a 5 counts as one row.
    int awaited =
        mysql_real_connect_start(&connected, server, host.constData(), user.constData(), password.constData(),
                                 database.constData(), unsigned(address.port), nullptr, CLIENT_FOUND_ROWS);
    QElapsedTimer since;
    // The time limit holds for each wait and not for the whole login, as the clock restarts after
    // every step. When it runs out, the library is told of a timeout and ends the attempt itself.
    for (since.start(); awaited != 0;) {
        const int happened = look(server, awaited);
        if (!happened && !since.hasExpired(address.seconds * 1000) && !waitIsGivenUp(since.elapsed()))
            continue;
        awaited = mysql_real_connect_cont(&connected, server, happened ? happened : MYSQL_WAIT_TIMEOUT);
        since.restart();
    }
    if (connected) {
        keepAlive(mysql_get_socket(server));
        return server;
    }
    // The library's own words for this one are garbled.
    const bool isRefused = mysql_errno(server) == CR_PLUGIN_NOT_ALLOWED;
    // The error takes its number and text from the handle, so it is built before the handle is
    // closed.
    const ServerError error(int(mysql_errno(server)), isRefused ? "it asks for the password itself"
                                                                : QString::fromUtf8(mysql_error(server)));
    mysql_close(server);
    throw error;
}

ServerError lastError(MYSQL_STMT* statement) {
    return {int(mysql_stmt_errno(statement)), QString::fromUtf8(mysql_stmt_error(statement))};
}

// Keeps an answer from a failed read out of the next statement.
struct FreeResult {
    MYSQL_STMT* statement;
    ~FreeResult() { mysql_stmt_free_result(statement); }
};

}  // namespace

// The client library numbers its own errors from 2000 to 2999. The 2006, 2014, 2031 and 2032
// thrown in this class fall into that range as well, 1153 does not.
bool ServerError::linkLost() const { return number >= 2000 && number < 3000; }

// A deadlock undoes the whole transaction; after a lock timeout it depends on the server's
// settings whether more than the statement is undone.
bool ServerError::groupLost() const {
    constexpr int locked = 1205, deadlock = 1213;
    return linkLost() || number == locked || number == deadlock;
}

bool ServerError::lacksValue() const {
    constexpr int ofTable = 1364, ofView = 1423;
    return number == ofTable || number == ofView;
}

// The keys are in lower case, so a name with capitals fails the first lookup and is found by the
// second.
Value ServerRows::at(size_t row, const QString& name) const {
    int column = names.value(name, -1);  // most names are asked for in lower case
    if (column < 0) column = names.value(name.toLower(), -1);
    return column < 0 ? Value() : cells[row][size_t(column)];
}

// Events that run during a call may ask to close, which then waits for its end.
template <class Call>
auto ScaleDatabase::busyWith(Call call) -> decltype(call()) {
    // Thrown before the guard and outside the try, so a refusal neither ends the running call's
    // `busy` nor enters `errors`.
    if (busy) throw ServerError(2014, "the scale's database is busy with another statement");
    struct Busy {
        ScaleDatabase& database;
        explicit Busy(ScaleDatabase& database) : database(database) { database.busy = true; }
        ~Busy() {
            // Runs after a result as after an error. `busy` has to be false before close(), which
            // would otherwise only note the wish again.
            database.busy = database.hurry = false;
            if (std::exchange(database.closing, false)) database.close();
        }
    } guard(*this);
    try {
        return call();
    } catch (const ServerError& error) {
        errors.push_back(error);
        throw;
    }
}

// Takes a call of the library through its waits. A quick answer costs no thread and no events; while a slow
// one is waited for, events run.
template <class Start, class Continue, class... Arguments>
void ScaleDatabase::finish(MYSQL_STMT* statement, Start start, Continue proceed, Arguments... arguments) {
    int failed = 0;
    int awaited = start(&failed, statement, arguments...);
    QElapsedTimer since;
    since.start();
    while (awaited != 0) {
        const int happened = look(statement->mysql, awaited);
        // The limit is chosen anew on each turn, so an event can shorten a wait that is already
        // running: if hurryUp comes after 3 seconds, the next turn without an answer is over the
        // 2000 ms and reports a timeout.
        if (!happened && since.elapsed() < (hurry || closing ? leastPatience : patience) &&
            !waitIsGivenUp(since.elapsed())) {
            HacerEventos();
            continue;
        }
        awaited = proceed(&failed, statement, happened ? happened : MYSQL_WAIT_TIMEOUT);
        since.restart();
    }
    if (failed != 0) throw lastError(statement);
}

void ScaleDatabase::executeWith(MYSQL_STMT* statement, const QString& sql, const Values& values) {
    // The library reads one bind for each placeholder, so with too few values it would read past
    // the end of the binds.
    if (mysql_stmt_param_count(statement) != static_cast<unsigned long>(values.size()))
        throw ServerError(2031, u"%1 values for: %2"_qs.arg(values.size()).arg(sql));
    // The binds point to memory that the library reads while executing, so `parameters` has to
    // live until finish returns.
    ServerParameters parameters(values);
    if (!values.isEmpty() && mysql_stmt_bind_param(statement, parameters.binds.data()))
        throw lastError(statement);
    finish(statement, mysql_stmt_execute_start, mysql_stmt_execute_cont);
}

// Closes an earlier connection first. During another call it closes nothing, and busyWith refuses
// with 2014.
void ScaleDatabase::open(const ServerAddress& address) {
    if (!busy) close();
    patience = address.answerSeconds * 1000;
    busyWith([&] { server = inWorker([&] { return connect(address); }); });
}

// Statements are closed while their connection still exists. The packet limit and the known
// columns belong to this server and are forgotten with it, since the next one may differ. Closing
// twice does no harm.
void ScaleDatabase::close() {
    if (busy) {
        closing = true;
        return;
    }
    for (MYSQL_STMT* statement : std::as_const(statements)) mysql_stmt_close(statement);
    statements.clear();
    if (server) mysql_close(server);
    server = nullptr;
    boundValues = knownLimit = 0;
    known.clear();
}

// One query serves two ends: `there` collects entries such as items and items.plu in the server's
// names, to be compared with the expected ones, while `known` keeps type, default and nullability
// under the name that fromServer gives.
QStringList ScaleDatabase::missing() {
    QSet<QString> there;
    for (const auto column :
         query("select table_name,column_name,column_type,column_default,is_nullable,extra"
               " from information_schema.columns where table_schema=database()")) {
        const QString table = column[0].text().toLower(), name = column[1].text().toLower();
        there << table << table + u'.' + name;
        known[table].emplace(
            lastingName(names.fromServer(table, name)),
            ServerColumn(column[2].text(), column[3], column[4].text() == u"YES", column[5].text()));
    }
    return names.missing(there);
}

bool ScaleDatabase::answers() {
    // A query now would be refused with 2014, which says nothing about the other end.
    if (busy) return true;
    const auto restore = qScopeGuard([this, normal = patience] { patience = normal; });
    // Holds for this query alone; the guard puts the usual patience back on both ways out. A
    // failure still enters `errors`.
    patience = 5000;
    try {
        query("select 1");
        return true;
    } catch (const ServerError&) {
        return false;
    }
}

MYSQL_STMT* ScaleDatabase::prepared(const QString& sql) {
    if (!server) throw ServerError(2006, "the scale's database is not open");
    // The key is the SQL as the caller wrote it, so a kept statement is found without translating
    // names again.
    if (MYSQL_STMT* known = statements.value(sql)) return known;
    MYSQL_STMT* statement = mysql_stmt_init(server);
    const QByteArray text = toAnsi(names.toServer(sql));
    try {
        finish(statement, mysql_stmt_prepare_start, mysql_stmt_prepare_cont, text.constData(),
               static_cast<unsigned long>(text.size()));
    } catch (const ServerError&) {
        // It isn't in `statements` yet, so close() would not find it.
        mysql_stmt_close(statement);
        throw;
    }
    boundValues += qsizetype(mysql_stmt_param_count(statement));
    // Room is made before the new statement goes in, so it can't be the one thrown out; which
    // others go follows the order of the hash. Its values are already counted: 19,900 kept and 300
    // new make 20,200, so statements are closed until the sum is at most 20,000 or none is left.
    // One with more than 20,000 values is therefore still kept, alone.
    while (statements.size() >= keptStatements || (boundValues > keptValues && !statements.isEmpty())) {
        boundValues -= qsizetype(mysql_stmt_param_count(statements.begin().value()));
        mysql_stmt_close(statements.begin().value());
        statements.erase(statements.begin());
    }
    return *statements.insert(sql, statement);
}

qint64 ScaleDatabase::execute(const QString& sql, const Values& values) {
    // The server is asked for its limit only where texts may reach it: none has one below 1024.
    const qint64 length = packetLength(values);
    // Worked out before busyWith, inside which a query for the limit would be refused. The tests
    // go from cheap to dear: 500 bytes, or 5000 without a text, never ask for it. The error itself
    // is thrown inside, so that it enters `errors`.
    const bool fits = length < 1024 || std::ranges::none_of(values, &Value::isText) || length < packetLimit();
    return busyWith([&] {
        // The server would end the connection over it.
        if (!fits) throw ServerError(1153, "the texts are longer than the server's max_allowed_packet");
        MYSQL_STMT* statement = prepared(sql);
        const FreeResult freeResult{statement};
        executeWith(statement, sql, values);
        return qint64(mysql_stmt_affected_rows(statement));
    });
}

ServerRows ScaleDatabase::query(const QString& sql, const Values& values) {
    return busyWith([&] {
        MYSQL_STMT* statement = prepared(sql);
        const FreeResult freeResult{statement};
        // Makes storing the result also measure the longest value of each column, from which the
        // buffers get their size. It has to be set before the result is stored.
        const my_bool measure = 1;
        mysql_stmt_attr_set(statement, STMT_ATTR_UPDATE_MAX_LENGTH, &measure);
        executeWith(statement, sql, values);
        ServerRows rows;
        const std::unique_ptr<MYSQL_RES, decltype(&mysql_free_result)> description(
            mysql_stmt_result_metadata(statement), mysql_free_result);
        // A statement that yields no result set, such as an insert, gives empty rows.
        if (!description) return rows;
        finish(statement, mysql_stmt_store_result_start, mysql_stmt_store_result_cont);

        const unsigned count = mysql_num_fields(description.get());
        const MYSQL_FIELD* fields = mysql_fetch_fields(description.get());
        // These get their full size at once, because the binds keep pointers into them until the
        // last fetch.
        std::vector<MYSQL_BIND> binds(count);
        std::vector<QByteArray> buffers(count);
        std::vector<unsigned long> lengths(count);
        std::vector<my_bool> nulls(count);
        for (unsigned i = 0; i < count; ++i) {
            const QString column = QString::fromUtf8(fields[i].name);
            // An alias stays as the SQL gives it; a plain column goes back from the server's name
            // to the program's.
            const bool renamed = column != QString::fromUtf8(fields[i].org_name);
            rows.columns.append(renamed ? column
                                        : names.fromServer(QString::fromUtf8(fields[i].org_table), column));
            rows.names.insert(rows.columns.last().toLower(), int(i));
            buffers[i].resize(qsizetype(qMax(fields[i].max_length, 64ul)));
            binds[i] = MYSQL_BIND{};
            // Whatever its type, each value is fetched as text; cellValue gets the field's
            // description along with the bytes.
            binds[i].buffer_type = MYSQL_TYPE_STRING;
            binds[i].buffer = buffers[i].data();
            binds[i].buffer_length = static_cast<unsigned long>(buffers[i].size());
            binds[i].length = &lengths[i];
            binds[i].is_null = &nulls[i];
        }
        mysql_stmt_bind_result(statement, binds.data());
        int fetched = 0;
        while ((fetched = mysql_stmt_fetch(statement)) == 0) {
            // Starts as a row of null values; cells that are NULL on the server are left so.
            std::vector<Value>& row = rows.cells.emplace_back(count);
            for (unsigned i = 0; i < count; ++i)
                if (!nulls[i]) row[i] = cellValue(fields[i], buffers[i].left(qsizetype(lengths[i])));
        }
        // A value longer than its buffer ends the query with an error, and the rows read so far
        // are dropped.
        if (fetched == MYSQL_DATA_TRUNCATED) throw ServerError(2032, "an answer of the scale was cut");
        if (fetched != MYSQL_NO_DATA) throw lastError(statement);
        return rows;
    });
}
