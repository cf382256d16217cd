#pragma once
#include <QString>
#include <optional>

// The CRC-32 that a RAR archive gives for its first entry. libarchive doesn't check it for an entry that is
// stored without compression, and doesn't tell it.
std::optional<quint32> firstRarChecksum(const QString& path);
