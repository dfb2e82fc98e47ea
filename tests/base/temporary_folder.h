// A folder for the files of one test.
#pragma once

#include <cstdlib>
#include <filesystem>
#include <fstream>
#include <string>

namespace tarmavox {

class TemporaryFolder {
public:
    TemporaryFolder() {
        std::string name = (std::filesystem::temp_directory_path() / "tarmavox-test-XXXXXX").string();
        // mkdtemp writes the unique name over the X's, so it needs a string that it may change.
        path_ = mkdtemp(name.data());
    }
    // A copy would remove the folder while the original still uses it.
    TemporaryFolder(TemporaryFolder const&) = delete;
    ~TemporaryFolder() { std::filesystem::remove_all(path_); }

    std::filesystem::path operator/(char const* name) const { return path_ / name; }
    std::filesystem::path Make(char const* name, std::string const& content = "") const {
        std::filesystem::create_directories((path_ / name).parent_path());
        // The stream is a temporary that closes at the end of this statement, so the content is
        // written before the path is returned.
        std::ofstream(path_ / name, std::ios::binary) << content;
        return path_ / name;
    }

private:
    std::filesystem::path path_;
};

}  // namespace tarmavox
