// A shared library that is opened while the program runs.
#pragma once

#include <memory>
#include <optional>

#include "platform/files.h"

namespace platform {

class Library {
public:
    // Nothing when the file is no library, or needs something that isn't there.
    static std::optional<Library> Open(Path const& file);

    // An exported function; null when there is none of that name. It can be called while the library lives.
    template <typename FunctionPointer>
    FunctionPointer Find(char const* name) const {
        return reinterpret_cast<FunctionPointer>(Address(name));
    }

private:
    struct Closer {
        void operator()(void* handle) const;
    };

    explicit Library(void* handle) : handle_(handle) {}
    void* Address(char const* name) const;

    std::unique_ptr<void, Closer> handle_;
};

}  // namespace platform
