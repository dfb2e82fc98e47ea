/*
 * Keeps the player's bindings in a KIFF file, one chunk of six 32-bit words for each.
 * LoadInputBindings drops what IsValidBinding refuses and lets FillGaps add usual controls.
 * SaveInputBindings writes the newest `since` of the action table as the version, which tells the
 * next load what actions the file knew.
 */
#include "game/input/input_file.h"

#include <algorithm>

#include "game/formats/kiff.h"

namespace tarmavox {

namespace {

constexpr Tag kShortcuts = "SCUT"_tag;
// This order is the file's layout, for reading and writing alike. Changing it would make saved
// files unreadable.
constexpr std::int32_t Binding::*kWords[] = {&Binding::device,    &Binding::action,
                                             &Binding::control,   &Binding::modifierSet,
                                             &Binding::isCommand, &Binding::modifierMask};

// The one that knows all actions.
std::uint32_t NewestVersion() {
    return std::ranges::max(AllActions(), {}, &ActionFacts::since).since;
}

// An action without a control gets those of its usual ones that are free, if no file of that version knew it.
void FillGaps(BindingList& bindings, std::uint32_t version) {
    BindingList const read = bindings;
    for (Binding const& usual : DefaultDrivingBindings()) {
        // Every `since` is at least 1, so version 0 lets all usual controls through to the test
        // below.
        if (FactsOf(usual.action).since <= version) continue;
        auto const isInTheWay = [&](Binding const& binding) {
            return binding.device == usual.device &&
                   (binding.action == usual.action || binding.control == usual.control);
        };
        if (std::ranges::none_of(read, isInTheWay)) bindings.push_back(usual);
    }
}

}  // namespace

std::optional<BindingList> LoadInputBindings(std::filesystem::path const& file) {
    auto const kiff = KIFF::Open(file);
    if (!kiff) return std::nullopt;
    if (kiff->Header().creator != kShortcuts || kiff->Header().type != kShortcuts)
        return DefaultDrivingBindings();
    BindingList bindings;
    bool whole = kiff->IsComplete();
    for (KiffChunk const& chunk : kiff->Chunks()) {
        ByteReader in(chunk.data);
        Binding binding;
        for (auto const word : kWords) binding.*word = in.I32Le();
        // A record with bytes left over is still used, but the file no longer counts as whole.
        whole = whole && in.Ok() && in.Left() == 0;
        if (in.Ok() && IsValidBinding(binding)) bindings.push_back(binding);
    }
    // In a whole file, an action without controls was left so by the player and stays so. A
    // damaged one may have lost them, so its version counts as 0.
    FillGaps(bindings, whole ? kiff->Header().version : 0);
    return bindings;
}

bool SaveInputBindings(BindingList const& bindings, std::filesystem::path const& file) {
    KiffWriter out({kShortcuts, kShortcuts, NewestVersion()});
    for (Binding const& binding : bindings) {
        ByteWriter record;
        for (auto const word : kWords) record.U32Le(static_cast<std::uint32_t>(binding.*word));
        out.Add(0, record.Data());
    }
    return out.Save(file);
}

}  // namespace tarmavox
