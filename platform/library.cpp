#include "platform/library.h"

#include <dlfcn.h>

#include "platform/tell_once.h"

namespace platform {

std::optional<Library> Library::Open(Path const& file) {
    // A name without a folder would be looked for among the system's libraries.
    Path const path = file.has_parent_path() ? file : "." / file;
    void* const handle = dlopen(path.c_str(), RTLD_NOW | RTLD_LOCAL);
    if (handle) return Library(handle);
    TellOnce(dlerror());
    return std::nullopt;
}

void* Library::Address(char const* name) const {
    return dlsym(handle_.get(), name);
}

void Library::Closer::operator()(void* handle) const {
    dlclose(handle);
}

}  // namespace platform
