/*
 * Sends up to five ICMP echoes to an IPv4 address and tells whether one was answered.
 * ComprobarPing brings the address into plain form, settles what needs no test, and gives each try
 * a fresh EchoSocket in a worker. A try ends with the matching reply, after a second, or once
 * waits are given up.
 */
#include "platform/link/ping.h"

#include <arpa/inet.h>
#include <netinet/ip.h>
#include <netinet/ip_icmp.h>
#include <poll.h>
#include <sys/socket.h>
#include <unistd.h>

#include <QElapsedTimer>
#include <QStringList>
#include <atomic>
#include <cstring>
#include <optional>

#include "platform/files/paths.h"
#include "platform/link/giveup.h"
#include "platform/pump/pump.h"

namespace {

constexpr int tries = 5;
constexpr int waitMilliseconds = 1000;
constexpr char payload[] = "12345678901234567890123456789012";

struct Echo {
    icmphdr header;
    char data[sizeof payload - 1];
};

// One's complement sum of the 16-bit words, inverted; the checksum field must still be zero.
// Folding once can carry again: 0x1FFFF gives 0x10000, the second fold 0x10001, and its low half 1
// becomes 0xFFFE.
quint16 checksum(const Echo& echo) {
    quint16 words[sizeof echo / 2];
    memcpy(words, &echo, sizeof echo);
    quint32 sum = 0;
    for (const quint16 word : words) sum += word;
    sum = (sum >> 16) + (sum & 0xFFFF);
    return quint16(~(sum + (sum >> 16)));
}

// Most systems let every program send echoes by a datagram socket; a raw one needs rights.
class EchoSocket {
  public:
    EchoSocket() : descriptor(socket(AF_INET, SOCK_DGRAM | SOCK_CLOEXEC, IPPROTO_ICMP)) {
        if (descriptor >= 0) return;
        isRaw = true;
        descriptor = socket(AF_INET, SOCK_RAW | SOCK_CLOEXEC, IPPROTO_ICMP);
    }
    ~EchoSocket() {
        if (descriptor >= 0) close(descriptor);
    }
    EchoSocket(const EchoSocket&) = delete;
    bool isOpen() const { return descriptor >= 0; }

    bool answers(in_addr host) const {
        // Counts across all sockets and threads, so that a late reply to an earlier try doesn't
        // pass for the current one.
        static std::atomic<quint16> lastSequence = 0;
        Echo echo{};
        echo.header.type = ICMP_ECHO;
        echo.header.un.echo.id = quint16(getpid());
        echo.header.un.echo.sequence = ++lastSequence;
        memcpy(echo.data, payload, sizeof echo.data);
        echo.header.checksum = checksum(echo);

        sockaddr_in to{};
        to.sin_family = AF_INET;
        to.sin_addr = host;
        if (sendto(descriptor, &echo, sizeof echo, 0, reinterpret_cast<sockaddr*>(&to), sizeof to) < 0)
            return false;
        QElapsedTimer clock;
        clock.start();
        while (!clock.hasExpired(waitMilliseconds) && !waitIsGivenUp(clock.elapsed())) {
            // Short polls, so that a stop is noticed within the second.
            pollfd ready{descriptor, POLLIN, 0};
            if (poll(&ready, 1, 50) > 0 && isReplyTo(echo)) return true;
        }
        return false;
    }

  private:
    // A raw socket hears all echoes of this machine, behind their IP headers.
    bool isReplyTo(const Echo& echo) const {
        char packet[1500];
        const ssize_t size = recv(descriptor, packet, sizeof packet, MSG_DONTWAIT);
        // The low four bits of an IP header's first byte are its length in 32-bit words: 0x45
        // gives 5 * 4 = 20 bytes to skip.
        const size_t start = isRaw && size > 0 ? size_t(packet[0] & 0x0F) * 4 : 0;
        icmphdr reply;
        if (size < ssize_t(start + sizeof reply)) return false;
        memcpy(&reply, packet + start, sizeof reply);
        // For a datagram socket the kernel sets its own identifier, so ours is compared only on a
        // raw one.
        return reply.type == ICMP_ECHOREPLY && reply.un.echo.sequence == echo.header.un.echo.sequence &&
               (!isRaw || reply.un.echo.id == echo.header.un.echo.id);
    }

    int descriptor;
    bool isRaw = false;
};

}  // namespace

// Missing numbers are filled in as zeros at the end and an empty one counts as 0, so an empty
// address becomes 0.0.0.0.
QString plainAddress(const QString& address) {
    QStringList numbers = address.split(u'.');
    if (numbers.size() > 4) return address;
    for (QString& number : numbers) {
        for (const QChar digit : std::as_const(number))
            if (digit < u'0' || digit > u'9') return address;
        while (number.startsWith(u'0')) number.remove(0, 1);
        if (number.isEmpty()) number = "0";
    }
    while (numbers.size() < 4) numbers.append("0");
    return numbers.join(u'.');
}

bool ComprobarPing(const QString& host) {
    if (hasMarker("noping.txt")) return true;
    const in_addr address{inet_addr(plainAddress(host).toLatin1().constData())};
    if (address.s_addr == INADDR_NONE) return true;
    if (address.s_addr == INADDR_ANY) return false;  // an address not set; the system would ask this machine
    // Given up, it is not even tried: whoever connects again after a failure would wait anew.
    for (int i = 0; i < tries && !waitIsGivenUp(waitMilliseconds); ++i) {
        const bool reached = inWorker([&] {
            const EchoSocket socket;
            // Without a socket nothing can be tested, and the host counts as reachable.
            return !socket.isOpen() || socket.answers(address);
        });
        if (reached) return true;
    }
    return false;
}
