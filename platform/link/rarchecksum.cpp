/*
 * Steps from block to block of a RAR archive to the first file header and returns the checksum
 * stored there. firstRarChecksum tells the two formats apart by the signature's seventh byte and
 * leaves the file at the first block for inRar4 or inRar5. Without such a header, or when it gives
 * no checksum, the result is empty.
 */
#include "platform/link/rarchecksum.h"

#include <QFile>
#include <QtEndian>

namespace {

std::optional<quint32> inRar4(QFile& file) {
    constexpr int headSize = 20, leastBlock = 7;
    constexpr char fileBlock = 0x74, hasData = char(0x80);
    for (QByteArray head; (head = file.peek(headSize)).size() == headSize;) {
        const char* bytes = head.constData();
        if (bytes[2] == fileBlock) return qFromLittleEndian<quint32>(bytes + 16);
        const qint64 size = qFromLittleEndian<quint16>(bytes + 5);
        const qint64 data = bytes[4] & hasData ? qFromLittleEndian<quint32>(bytes + 7) : 0;
        // A size below 7 can't be a header; with 0 the loop would stay at the same block forever.
        if (size < leastBlock || !file.seek(file.pos() + size + data)) break;
    }
    return {};
}

// Seven bits a byte; the eighth says that another follows.
qint64 readNumber(QFile& file) {
    // At most eight bytes are read, so 56 bits and never a negative number: 0x85 0x01 gives 5 + (1
    // << 7) = 133.
    qint64 number = 0;
    char byte = char(0x80);
    for (int shift = 0; shift < 56 && byte & 0x80 && file.getChar(&byte); shift += 7)
        number |= qint64(byte & 0x7F) << shift;
    return number;
}

std::optional<quint32> inRar5(QFile& file) {
    constexpr int fileBlock = 2, hasExtra = 1, hasData = 2, hasTime = 2, hasChecksum = 4;
    while (file.skip(4) == 4) {  // the block's own checksum
        // The size counts from the byte behind itself, so the position is taken before more is
        // read.
        const qint64 size = readNumber(file), start = file.pos();
        const qint64 type = readNumber(file), flags = readNumber(file);
        if (flags & hasExtra) readNumber(file);
        const qint64 data = flags & hasData ? readNumber(file) : 0;
        if (type != fileBlock) {
            if (!file.seek(start + size + data)) break;
            continue;
        }
        const qint64 fileFlags = readNumber(file);
        readNumber(file);  // size
        readNumber(file);  // attributes
        if (fileFlags & hasTime) file.skip(4);
        const QByteArray sum = file.read(4);
        if (!(fileFlags & hasChecksum) || sum.size() != 4) break;
        return qFromLittleEndian<quint32>(sum.constData());
    }
    return {};
}

}  // namespace

std::optional<quint32> firstRarChecksum(const QString& path) {
    QFile file(path);
    if (!file.open(QIODevice::ReadOnly) || file.read(6) != "Rar!\x1A\x07") return {};
    if (file.read(1) != "\x01") return inRar4(file);
    file.skip(1);
    return inRar5(file);
}
