#include "platform/link/servervalues.h"

#include "platform/text/codepage.h"

ServerParameters::ServerParameters(const Values& values)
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

qint64 packetLength(const Values& values) {
    qint64 bytes = 11 + (values.size() + 7) / 8;
    for (const Value& value : values) {
        const qint64 letters = value.isText() ? value.text().size() : 0;
        bytes += 2 + letters;
        if (value.isText()) {
            bytes += letters < 251 ? 1 : letters < 65536 ? 3 : 4;
        } else if (!value.isNull()) {
            bytes += 8;
        }
    }
    return bytes;
}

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
        case MYSQL_TYPE_BIT:  // its bytes, the highest first
            return qint64(bytes.toHex().toULongLong(nullptr, 16));
        default:
            return fromAnsi(bytes);
    }
}
