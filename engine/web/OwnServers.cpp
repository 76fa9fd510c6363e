/*
 * Decides whether a web request may connect to a socket address. One in the open internet is
 * allowed at once; for others the environment must name a proxy, or the host and port must have
 * been added before. Add, Remove and MayAsk turn addresses into the same "host:port" text, so the
 * path doesn't count. They share one set, guarded by one mutex.
 */
#include "engine/web/OwnServers.h"

#include <curl/curl.h>
#include <netinet/in.h>

#include <cstdlib>
#include <cstring>
#include <mutex>
#include <set>

namespace engine {

namespace {

std::mutex mutex;
std::set<std::string>& Known() {
    static std::set<std::string> servers;
    return servers;
}

// "127.0.0.1:8000"; "" when it is no address.
std::string ServerOf(const std::string& address) {
    CURLU* parts = curl_url();
    char *host = nullptr, *port = nullptr;
    std::string server;
    // CURLU_DEFAULT_PORT fills in the port of the scheme, so an http address without a port equals
    // one with port 80.
    if (curl_url_set(parts, CURLUPART_URL, address.c_str(), 0) == CURLUE_OK &&
        curl_url_get(parts, CURLUPART_HOST, &host, 0) == CURLUE_OK &&
        curl_url_get(parts, CURLUPART_PORT, &port, CURLU_DEFAULT_PORT) == CURLUE_OK)
        server = std::string(host) + ":" + port;
    curl_free(host);
    curl_free(port);
    curl_url_cleanup(parts);
    return server;
}

bool IsOpen(std::uint32_t place) {
    struct Network {
        std::uint32_t first;
        int bits;
    };
    static constexpr Network closed[] = {
        {0x00000000, 8},  {0x0A000000, 8},  {0x64400000, 10}, {0x7F000000, 8},
        {0xA9FE0000, 16}, {0xAC100000, 12}, {0xC0A80000, 16}, {0xE0000000, 3}, // with broadcasts
    };
    // Equal leading bits leave zero: 0xC0A80105 ^ 0xC0A80000 is 0x105, and shifted by 32 - 16 it
    // is 0, so this place is closed. `place` must be in host byte order.
    for (const Network& network : closed)
        if ((place ^ network.first) >> (32 - network.bits) == 0)
            return false;
    return true;
}

bool IsOpen(const unsigned char (&place)[16]) {
    auto begins = [&](std::initializer_list<unsigned char> bytes) {
        return std::equal(bytes.begin(), bytes.end(), place);
    };
    auto inner = [&](int at) {
        return IsOpen(std::uint32_t(place[at] << 24 | place[at + 1] << 16 | place[at + 2] << 8 |
                                    place[at + 3]));
    };
    if (begins({0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0xFF, 0xFF}) ||
        begins({0, 0x64, 0xFF, 0x9B, 0, 0, 0, 0, 0, 0, 0, 0})) // an IPv4 address inside an IPv6 one
        return inner(12);
    // This has to come before the last test, which would pass 0x20 without a look at the IPv4
    // address inside.
    if (begins({0x20, 0x02}))
        return inner(2);
    // The top three bits must be 001. 0xFE & 0xE0 is 0xE0, so such a place is closed.
    return (place[0] & 0xE0) == 0x20;
}

} // namespace

void OwnServers::Add(const std::string& address) {
    std::lock_guard lock(mutex);
    Known().insert(ServerOf(address));
}

void OwnServers::Remove(const std::string& address) {
    std::lock_guard lock(mutex);
    Known().erase(ServerOf(address));
}

bool OwnServers::MayAsk(const std::string& address, const sockaddr& place) {
    if (place.sa_family == AF_INET) {
        sockaddr_in old;
        // `place` is only the head of a longer structure for IPv6, so the caller must pass a full
        // address of its family.
        std::memcpy(&old, &place, sizeof old);
        if (IsOpen(ntohl(old.sin_addr.s_addr)))
            return true;
    } else if (place.sa_family == AF_INET6) {
        sockaddr_in6 late;
        std::memcpy(&late, &place, sizeof late);
        if (IsOpen(late.sin6_addr.s6_addr))
            return true;
    }
    // Where the device's settings name a proxy, that is the place, and it looks names up itself.
    for (const char* proxy : {"http_proxy", "https_proxy", "HTTPS_PROXY", "all_proxy", "ALL_PROXY"})
        if (const char* set = std::getenv(proxy); set && *set)
            return true;
    std::lock_guard lock(mutex);
    return Known().contains(ServerOf(address));
}

} // namespace engine
