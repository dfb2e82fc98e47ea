/*
 * Finds IPv4 addresses by name and from the machine's own network interfaces. ResolveAddress reads
 * dotted addresses directly and leaves names to a thread of their own, while the caller's
 * keepWaiting is asked again and again. BroadcastAddresses and LocalAddressText both work from the
 * list of interfaces that are up. Addresses stay in network byte order throughout.
 */
#include "platform/network/addresses.h"

#include <arpa/inet.h>
#include <ifaddrs.h>
#include <net/if.h>
#include <netdb.h>

#include <algorithm>
#include <chrono>
#include <future>
#include <thread>

namespace platform {
namespace {

std::uint32_t NumberOf(sockaddr const* address) {
    return reinterpret_cast<sockaddr_in const*>(address)->sin_addr.s_addr;
}

std::optional<IpAddress> LookUp(std::string const& name, int flags) {
    addrinfo wanted{};
    wanted.ai_family = AF_INET;
    wanted.ai_flags = flags;
    addrinfo* found = nullptr;
    if (getaddrinfo(name.c_str(), nullptr, &wanted, &found) != 0) return std::nullopt;
    IpAddress const address{NumberOf(found->ai_addr)};
    freeaddrinfo(found);
    return address;
}

struct Interface {
    std::uint32_t address, mask;
    bool isLoopback, broadcasts;
};

std::vector<Interface> InterfacesThatAreUp() {
    std::vector<Interface> interfaces;
    ifaddrs* all = nullptr;
    if (getifaddrs(&all) != 0) return interfaces;
    // An interface may come without an address, so the pointers are tested before the family is
    // read.
    for (ifaddrs const* one = all; one; one = one->ifa_next)
        if ((one->ifa_flags & IFF_UP) && one->ifa_addr && one->ifa_netmask &&
            one->ifa_addr->sa_family == AF_INET)
            interfaces.push_back({NumberOf(one->ifa_addr), NumberOf(one->ifa_netmask),
                                  (one->ifa_flags & IFF_LOOPBACK) != 0,
                                  (one->ifa_flags & IFF_BROADCAST) != 0});
    freeifaddrs(all);
    return interfaces;
}

}  // namespace

// A name server may take many seconds and can't be interrupted: whoever gives up leaves the asking thread
// behind.
std::optional<IpAddress> ResolveAddress(std::string const& name, KeepWaiting const& keepWaiting) {
    // AI_NUMERICHOST never asks a name server, so this can run on the caller's thread.
    if (name.find_first_not_of("0123456789.") == std::string::npos) return LookUp(name, AI_NUMERICHOST);
    // The name is copied, because the thread may outlive this call. The future of a packaged_task
    // doesn't wait for the thread when it is destroyed, so giving up returns at once.
    std::packaged_task question([name] { return LookUp(name, 0); });
    auto answer = question.get_future();
    std::thread(std::move(question)).detach();
    while (answer.wait_for(std::chrono::milliseconds(kMsBetweenQuestions)) != std::future_status::ready)
        if (!keepWaiting()) return std::nullopt;
    return answer.get();
}

std::vector<IpAddress> BroadcastAddresses() {
    std::vector<IpAddress> addresses;
    for (Interface const& interface : InterfacesThatAreUp())
        if (interface.isLoopback || interface.broadcasts)
            addresses.push_back(IpAddress{interface.address | ~interface.mask});
    return addresses;
}

std::string LocalAddressText() {
    char text[INET_ADDRSTRLEN] = "";
    for (Interface const& interface : InterfacesThatAreUp()) {
        // Written before the test, so a loopback address remains as the answer when no other
        // interface follows.
        inet_ntop(AF_INET, &interface.address, text, sizeof text);
        if (!interface.isLoopback) break;
    }
    return text;
}

}  // namespace platform
