/*
 * Builds archive bytes in memory from names and contents. rarEntry turns one file into a header
 * with its content behind it, and rarArchive sets the joined entries between the signature with
 * its main header and an end block. All headers go through rarBlock, which adds length and
 * checksum.
 */
#pragma once
#include <QByteArray>
#include <QtEndian>

// An uncompressed RAR archive, because nothing free writes one.

inline quint32 crc32Of(const QByteArray& bytes) {
    quint32 crc = 0xFFFFFFFF;
    for (const char byte : bytes) {
        crc ^= quint8(byte);
        for (int bit = 0; bit < 8; ++bit) crc = (crc >> 1) ^ (crc & 1 ? 0xEDB88320 : 0);
    }
    return ~crc;
}

template <class Number>
QByteArray littleEndian(Number number) {
    QByteArray bytes(sizeof number, 0);
    qToLittleEndian(number, bytes.data());
    return bytes;
}

// The 7 counts checksum, type, flags and the length itself (2 + 1 + 2 + 2), so the main header
// with its 6 field bytes says 13. The checksum is the low half of the CRC-32 over what follows it.
inline QByteArray rarBlock(char type, quint16 flags, const QByteArray& fields) {
    const QByteArray block = type + littleEndian(flags) + littleEndian(quint16(7 + fields.size())) + fields;
    return littleEndian(quint16(crc32Of(block))) + block;
}

inline QByteArray rarEntry(const QByteArray& name, const QByteArray& content, quint32 mode = 0100644) {
    const auto size = littleEndian(quint32(content.size()));
    const char unixSystem = 3, version = 20, stored = 0x30;
    // Packed and unpacked size are the same number, since the content is stored as it is.
    const QByteArray fields = size + size + unixSystem + littleEndian(crc32Of(content)) +
                              littleEndian(quint32(0x5C6F0000)) + version + stored +
                              littleEndian(quint16(name.size())) + littleEndian(mode) + name;
    return rarBlock(0x74, 0x8000, fields) + content;
}

inline QByteArray rarArchive(const QByteArray& entries) {
    // The length is given because the signature ends in a zero byte, which must stay in.
    return QByteArray("Rar!\x1A\x07\x00", 7) + rarBlock(0x73, 0, QByteArray(6, 0)) + entries +
           rarBlock(0x7B, 0x4000, {});
}
