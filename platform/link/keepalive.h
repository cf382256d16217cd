#pragma once
#include <netinet/in.h>
#include <netinet/tcp.h>
#include <sys/socket.h>

// Ends a connection within half a minute of the other machine's disappearance, also while nothing is sent:
// left alone the system waits for hours.
inline void keepAlive(int socket) {
    const struct {
        int level, option, value;
    } options[] = {{SOL_SOCKET, SO_KEEPALIVE, 1},
                   {IPPROTO_TCP, TCP_KEEPIDLE, 10},
                   {IPPROTO_TCP, TCP_KEEPINTVL, 5},
                   {IPPROTO_TCP, TCP_KEEPCNT, 4},
                   {IPPROTO_TCP, TCP_USER_TIMEOUT, 30'000}};
    for (const auto& [level, option, value] : options)
        setsockopt(socket, level, option, &value, sizeof value);
}
