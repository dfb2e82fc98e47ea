// An X display in memory for one test program: keys and clicks go in, pixels come out.
#pragma once

#include <sys/prctl.h>
#include <sys/wait.h>
#include <unistd.h>

#include <csignal>
#include <cstdint>
#include <cstdlib>
#include <filesystem>
#include <ostream>
#include <string>
#include <vector>

#include "platform/files.h"
#include "platform/palette.h"

namespace platform {

inline void PrintTo(Color const& c, std::ostream* out) {
    *out << int{c.red} << "," << int{c.green} << "," << int{c.blue};
}

class VirtualDisplay {
public:
    static constexpr int kWidth = 1000, kHeight = 700;

    // The display of this program, which DISPLAY points at. Windows stand in its middle.
    static VirtualDisplay& Get() {
        static VirtualDisplay display;
        return display;
    }
    ~VirtualDisplay() {
        kill(server_, SIGTERM);
        waitpid(server_, nullptr, 0);
        std::filesystem::remove_all(folder_);
    }
    VirtualDisplay(VirtualDisplay const&) = delete;
    VirtualDisplay& operator=(VirtualDisplay const&) = delete;

    bool IsOpen() const { return isOpen_; }

    // What a pixel of the screen shows now. The server keeps the screen in a file: a header of big-endian
    // numbers, a colour map, then the pixels.
    Color At(int x, int y) const {
        auto const screen = ReadFile(folder_ / "Xvfb_screen0").value();
        auto const header = [&](int index) {
            std::size_t value = 0;
            for (int i = 0; i < 4; ++i)
                value = value << 8 | std::to_integer<std::size_t>(screen.at(4 * index + i));
            return value;
        };
        std::size_t const pixel = header(0) + 12 * header(19) + y * header(12) + 4 * x;
        auto const part = [&](int i) { return std::to_integer<std::uint8_t>(screen.at(pixel + i)); };
        return {part(2), part(1), part(0)};
    }

    // The same of a window of 640 x 480.
    Color InWindow(int x, int y) const { return At((kWidth - 640) / 2 + x, (kHeight - 480) / 2 + y); }

    // The whole screen, as an X window dump.
    void Photograph(Path const& file) const {
        std::filesystem::copy_file(folder_ / "Xvfb_screen0", file,
                                   std::filesystem::copy_options::overwrite_existing);
    }

    // For example Do("key alt+x") or Do("mousemove 10 20 click 1").
    bool Do(std::string const& actions) const { return std::system(("xdotool " + actions).c_str()) == 0; }

private:
    VirtualDisplay() {
        std::string name = (std::filesystem::temp_directory_path() / "tarmavox-display-XXXXXX").string();
        folder_ = mkdtemp(name.data());
        int numberPipe[2];
        if (pipe(numberPipe) != 0) return;
        std::string const size = std::to_string(kWidth) + "x" + std::to_string(kHeight) + "x24";
        std::string const pipeEnd = std::to_string(numberPipe[1]);
        server_ = fork();
        if (server_ == 0) {
            prctl(PR_SET_PDEATHSIG, SIGTERM);  // a test that crashes takes its display along
            freopen("/dev/null", "w", stderr);
            execlp("Xvfb", "Xvfb", "-displayfd", pipeEnd.c_str(), "-screen", "0", size.c_str(), "-fbdir",
                   folder_.c_str(), "-nolisten", "tcp", nullptr);
            _exit(1);
        }
        close(numberPipe[1]);
        char digit;
        std::string number;
        while (read(numberPipe[0], &digit, 1) == 1 && digit != '\n') number += digit;
        close(numberPipe[0]);
        isOpen_ = !number.empty();
        setenv("DISPLAY", (":" + number).c_str(), 1);
    }

    Path folder_;
    pid_t server_ = -1;
    bool isOpen_ = false;
};

}  // namespace platform
