/*
 * Prints each distinct message once per run; the lock keeps the set and the output to one thread.
 */
#include "platform/tell_once.h"

#include <cstdio>
#include <mutex>
#include <set>

namespace platform {

void TellOnce(std::string const& fault) {
    static std::mutex lock;
    static std::set<std::string> told;
    std::lock_guard const guard(lock);
    if (told.insert(fault).second) std::fprintf(stderr, "tarmavox: %s\n", fault.c_str());
}

}  // namespace platform
