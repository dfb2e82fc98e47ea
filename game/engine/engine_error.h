// Why the last load or creation of the engine failed.
#pragma once

namespace tarmavox {

enum class EngineError {
    None = 0,
    CannotOpen = 1,
    ShortRead = 2,  // the file ends too early, or its numbers can't be true
    NoSection = 5,  // the file has no models, or no palettes
    BadRecord = 6,  // a record doesn't begin with its tag, or names what doesn't exist
    NoSuchName = 7,
    NoSuchId = 8,
    TooManyObjects = 9,
    NoSuchTexture = 13,  // a face wants a texture beyond the library
};

// The last failure; success doesn't clear it.
EngineError LastEngineError();
void SetEngineError(EngineError error);

}  // namespace tarmavox
