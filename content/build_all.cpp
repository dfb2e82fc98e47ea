/*
 * Runs the makers on a pool of threads, writes the results whose bytes differ from what the data
 * folder holds, and then saves the record of recipes. The workers share one counter, from which
 * each takes the number of its next maker. A maker that throws doesn't stop the others: the first
 * exception caught is kept and thrown again once the workers have ended and the recipes are saved.
 */
#include <atomic>
#include <exception>
#include <filesystem>
#include <fstream>
#include <iterator>
#include <mutex>
#include <stdexcept>
#include <thread>

#include "content/makers.h"
#include "content/recipes.h"

namespace content {
namespace {

bool HoldsAlready(std::filesystem::path const& path, std::string_view bytes) {
    std::ifstream file(path, std::ios::binary);
    return file && std::string(std::istreambuf_iterator(file), {}) == bytes;
}

// Gives whether the file changed. A new file is written beside the old one and then takes its place.
bool Write(std::filesystem::path const& path, tarmavox::Bytes const& bytes) {
    std::string_view const text(reinterpret_cast<char const*>(bytes.data()), bytes.size());
    if (HoldsAlready(path, text)) return false;
    std::filesystem::create_directories(path.parent_path());
    std::filesystem::path const fresh = path.string() + ".new";
    std::ofstream file(fresh, std::ios::binary);
    file.write(text.data(), static_cast<std::streamsize>(text.size()));
    file.close();
    // Checked after the close, which flushes the last bytes and can fail too. Throwing here leaves
    // the old file in place.
    if (!file) throw std::runtime_error("can't write " + fresh.string());
    std::filesystem::rename(fresh, path);
    return true;
}

// Gives whether the file changed.
bool Make(Maker const& maker, std::filesystem::path const& path, Recipes& recipes) {
    bool const isFresh = recipes.WasMadeFrom(maker.file, maker.recipe) && std::filesystem::exists(path);
    bool const changed = !isFresh && Write(path, maker.make());
    // Not reached when making or writing throws, so a failed maker isn't remembered with its new
    // recipe.
    recipes.Remember(maker.file, maker.recipe);
    return changed;
}

}  // namespace

int BuildAll(std::vector<Maker> const& makers, std::string const& dataFolder) {
    std::atomic<std::size_t> next = 0;
    std::atomic<int> written = 0;
    Recipes recipes(dataFolder + ".made");
    std::exception_ptr failure;
    std::mutex failing;
    auto const work = [&] {
        // The increment is atomic and gives the old value, so no two workers get the same number.
        for (std::size_t number; (number = next++) < makers.size();) {
            try {
                Maker const& maker = makers[number];
                written += Make(maker, std::filesystem::path(dataFolder) / maker.file, recipes);
            } catch (...) {
                std::scoped_lock const lock(failing);
                if (!failure) failure = std::current_exception();
            }
        }
    };
    {
        // The threads join when this block ends, so `recipes` and `failure` are read below with no
        // worker running.
        std::vector<std::jthread> workers;
        // The hardware's count may be 0 when it isn't known.
        for (unsigned count = std::max(1u, std::thread::hardware_concurrency()); count > 0; --count)
            workers.emplace_back(work);
    }
    recipes.Save();
    if (failure) std::rethrow_exception(failure);
    return written;
}

}  // namespace content
