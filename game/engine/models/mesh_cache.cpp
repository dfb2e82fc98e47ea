#include "game/engine/models/mesh_cache.h"

#include <algorithm>
#include <map>
#include <vector>

#include "game/base/debug.h"

namespace tarmavox {

namespace {

// As many of one model as a lively street needs again and again.
constexpr std::size_t kMostSpares = 64;

struct Entry {
    ObjectPtr mesh;
    bool lent = false;
};

// An entry keeps its index, and the lowest free one is lent first.
std::map<std::uint32_t, std::vector<Entry>>& Meshes() {
    static std::map<std::uint32_t, std::vector<Entry>> meshes;
    return meshes;
}

VRObject const* FindPrototype(std::uint32_t id) {
    VRObject const* const prototype = FindObject(id);
    if (!prototype) DebugPrintf("GetMesh: no model %u", id);
    return prototype;
}

}  // namespace

VRObject* GetMesh(std::uint32_t id) {
    VRObject const* const prototype = FindPrototype(id);
    if (!prototype) return nullptr;
    auto& entries = Meshes()[id];
    if (entries.empty()) {
        DebugPrintf("GetMesh adding %u", id);
        // The first copy has vertices of its own; all further ones share the model's.
        if (ObjectPtr copy = CopyObject(*prototype)) entries.push_back({std::move(copy)});
    }
    auto const free = std::ranges::find(entries, false, &Entry::lent);
    if (free != entries.end()) {
        DebugPrintf("GetMesh %u recycling entry %td.  List size is %zu.", id, free - entries.begin(),
                    entries.size());
        free->lent = true;
        return free->mesh.get();
    }
    DebugPrintf("GetMesh %u creating new entry.  List size is %zu", id, entries.size());
    ObjectPtr clone = CloneObject(*prototype);
    if (!clone) return nullptr;
    return entries.emplace_back(std::move(clone), true).mesh.get();
}

void ReleaseMesh(std::uint32_t id, VRObject* mesh) {
    auto const found = Meshes().find(id);
    if (found == Meshes().end()) return;
    auto& entries = found->second;
    auto const entry = std::ranges::find(entries, mesh, [](Entry const& e) { return e.mesh.get(); });
    if (entry != entries.end()) entry->lent = false;
    while (entries.size() > kMostSpares && !entries.back().lent) entries.pop_back();
}

void FreeAllMeshes() {
    Meshes().clear();
}

}  // namespace tarmavox
