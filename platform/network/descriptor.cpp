/*
 * Closes system handles, and wakes a sleeping thread through an eventfd counter.
 */
#include "platform/network/descriptor.h"

#include <poll.h>
#include <sys/eventfd.h>
#include <unistd.h>

namespace platform {

Descriptor::~Descriptor() {
    if (handle_ >= 0) close(handle_);
}

Doorbell::Doorbell() : counter_(eventfd(0, EFD_NONBLOCK | EFD_CLOEXEC)) {}

void Doorbell::Ring() {
    eventfd_write(Handle(), 1);
}

void Doorbell::Wait(int longestMs, int socketHandle) {
    // poll passes over a negative handle, so -1 means no socket.
    pollfd awaited[] = {{Handle(), POLLIN, 0}, {socketHandle, POLLIN, 0}};
    poll(awaited, 2, longestMs);
    eventfd_t rings = 0;
    // Reading sets the counter to zero, so several earlier rings end just one wait.
    if (awaited[0].revents) eventfd_read(Handle(), &rings);
}

}  // namespace platform
