#include "platform/link/scaledatabase.h"

#include <mysql.h>

#include "platform/pump/pump.h"
#include "platform/text/codepage.h"

namespace {

constexpr qsizetype keptStatements = 200;

MYSQL* connect(const ServerAddress& address) {
    MYSQL* server = mysql_init(nullptr);
    const unsigned seconds = unsigned(address.seconds);
    mysql_options(server, MYSQL_OPT_CONNECT_TIMEOUT, &seconds);
    mysql_options(server, MYSQL_OPT_READ_TIMEOUT, &seconds);
    mysql_options(server, MYSQL_OPT_WRITE_TIMEOUT, &seconds);
    mysql_options(server, MYSQL_SET_CHARSET_NAME, "latin1");
    const unsigned tcp = MYSQL_PROTOCOL_TCP;
    mysql_options(server, MYSQL_OPT_PROTOCOL, &tcp);
    if (mysql_real_connect(server, address.host.toUtf8().constData(), address.user.toUtf8().constData(),
                           address.password.toUtf8().constData(), address.database.toUtf8().constData(),
                           unsigned(address.port), nullptr, CLIENT_FOUND_ROWS))
        return server;
    const ServerError error(int(mysql_errno(server)), QString::fromUtf8(mysql_error(server)));
    mysql_close(server);
    throw error;
}

// What the statement reads while it runs.
struct Parameters {
    std::vector<MYSQL_BIND> binds;
    std::vector<QByteArray> texts;
    std::vector<qint64> wholes;
    std::vector<double> numbers;

    explicit Parameters(const Values& values)
        : binds(size_t(values.size())), texts(binds.size()), wholes(binds.size()), numbers(binds.size()) {
        for (size_t i = 0; i < binds.size(); ++i) {
            const Value& value = values[qsizetype(i)];
            MYSQL_BIND& bind = binds[i];
            bind = MYSQL_BIND{};
            if (value.isNull()) {
                bind.buffer_type = MYSQL_TYPE_NULL;
            } else if (value.isText()) {
                texts[i] = toAnsi(value.text());
                bind.buffer_type = MYSQL_TYPE_STRING;
                bind.buffer = texts[i].data();
                bind.buffer_length = static_cast<unsigned long>(texts[i].size());
            } else if (value.number() == double(value.whole())) {
                wholes[i] = value.whole();
                bind.buffer_type = MYSQL_TYPE_LONGLONG;
                bind.buffer = &wholes[i];
            } else {
                numbers[i] = value.number();
                bind.buffer_type = MYSQL_TYPE_DOUBLE;
                bind.buffer = &numbers[i];
            }
        }
    }
};

Value cellValue(const MYSQL_FIELD& field, const QByteArray& bytes) {
    switch (field.type) {
        case MYSQL_TYPE_TINY:
        case MYSQL_TYPE_SHORT:
        case MYSQL_TYPE_INT24:
        case MYSQL_TYPE_LONG:
        case MYSQL_TYPE_LONGLONG:
        case MYSQL_TYPE_YEAR:
            return qint64(bytes.toLongLong());
        case MYSQL_TYPE_FLOAT:
        case MYSQL_TYPE_DOUBLE:
        case MYSQL_TYPE_DECIMAL:
        case MYSQL_TYPE_NEWDECIMAL:
            return bytes.toDouble();
        default:
            return fromAnsi(bytes);
    }
}

}  // namespace

bool ServerError::linkLost() const { return number >= 2000 && number < 3000; }

Value ServerRows::at(size_t row, const QString& name) const {
    const int column = names.value(name.toLower(), -1);
    return column < 0 ? Value() : cells[row][size_t(column)];
}

void ScaleDatabase::open(const ServerAddress& address) {
    close();
    try {
        server = inWorker([&] { return connect(address); });
    } catch (const ServerError& error) {
        fail(error.number, error.description);
    }
}

void ScaleDatabase::close() {
    for (MYSQL_STMT* statement : std::as_const(statements)) mysql_stmt_close(statement);
    statements.clear();
    if (server) mysql_close(server);
    server = nullptr;
}

void ScaleDatabase::fail(int number, const QString& description) {
    errors.emplace_back(number, description);
    throw ServerError(number, description);
}

MYSQL_STMT* ScaleDatabase::run(const QString& sql, const Values& values) {
    if (!server) fail(2006, "the scale's database is not open");
    MYSQL_STMT* statement = statements.value(sql);
    if (!statement) {
        statement = mysql_stmt_init(server);
        const QByteArray text = toAnsi(sql);
        if (mysql_stmt_prepare(statement, text.constData(), static_cast<unsigned long>(text.size())) != 0) {
            const ServerError error(int(mysql_stmt_errno(statement)),
                                    QString::fromUtf8(mysql_stmt_error(statement)));
            mysql_stmt_close(statement);
            fail(error.number, error.description);
        }
        if (statements.size() >= keptStatements) {
            mysql_stmt_close(statements.begin().value());
            statements.erase(statements.begin());
        }
        statements.insert(sql, statement);
    }
    if (mysql_stmt_param_count(statement) != static_cast<unsigned long>(values.size()))
        fail(2031, u"%1 values for: %2"_qs.arg(values.size()).arg(sql));
    Parameters parameters(values);
    if ((!values.isEmpty() && mysql_stmt_bind_param(statement, parameters.binds.data())) ||
        mysql_stmt_execute(statement) != 0)
        fail(int(mysql_stmt_errno(statement)), QString::fromUtf8(mysql_stmt_error(statement)));
    return statement;
}

qint64 ScaleDatabase::execute(const QString& sql, const Values& values) {
    MYSQL_STMT* statement = run(sql, values);
    const auto rows = qint64(mysql_stmt_affected_rows(statement));
    mysql_stmt_free_result(statement);
    return rows;
}

ServerRows ScaleDatabase::query(const QString& sql, const Values& values) {
    MYSQL_STMT* statement = run(sql, values);
    ServerRows rows;
    MYSQL_RES* description = mysql_stmt_result_metadata(statement);
    if (!description) return rows;
    const my_bool measure = 1;
    mysql_stmt_attr_set(statement, STMT_ATTR_UPDATE_MAX_LENGTH, &measure);
    const int stored = mysql_stmt_store_result(statement);

    const unsigned count = mysql_num_fields(description);
    const MYSQL_FIELD* fields = mysql_fetch_fields(description);
    std::vector<MYSQL_BIND> binds(count);
    std::vector<QByteArray> buffers(count);
    std::vector<unsigned long> lengths(count);
    std::vector<my_bool> nulls(count);
    for (unsigned i = 0; i < count; ++i) {
        rows.columns.append(QString::fromUtf8(fields[i].name));
        rows.names.insert(rows.columns.last().toLower(), int(i));
        buffers[i].resize(qsizetype(qMax(fields[i].max_length, 64ul)));
        binds[i] = MYSQL_BIND{};
        binds[i].buffer_type = MYSQL_TYPE_STRING;
        binds[i].buffer = buffers[i].data();
        binds[i].buffer_length = static_cast<unsigned long>(buffers[i].size());
        binds[i].length = &lengths[i];
        binds[i].is_null = &nulls[i];
    }
    int fetched = stored;
    if (stored == 0) {
        mysql_stmt_bind_result(statement, binds.data());
        while ((fetched = mysql_stmt_fetch(statement)) == 0) {
            std::vector<Value>& row = rows.cells.emplace_back(count);
            for (unsigned i = 0; i < count; ++i)
                if (!nulls[i]) row[i] = cellValue(fields[i], buffers[i].left(qsizetype(lengths[i])));
        }
    }
    const ServerError error(int(mysql_stmt_errno(statement)), QString::fromUtf8(mysql_stmt_error(statement)));
    mysql_free_result(description);
    mysql_stmt_free_result(statement);
    if (fetched != MYSQL_NO_DATA) fail(error.number, error.description);
    return rows;
}
