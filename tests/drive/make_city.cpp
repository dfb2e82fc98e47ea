// Writes the sample city of the tests to a file that the game can be started with.
#include <fstream>

#include "tests/world/test_city.h"

int main(int count, char** arguments) {
    if (count != 2) return 2;
    tarmavox::Bytes const bytes = tarmavox::WriteCityImage(*tarmavox::SampleCity());
    std::ofstream file(arguments[1], std::ios::binary);
    file.write(reinterpret_cast<char const*>(bytes.data()), static_cast<std::streamsize>(bytes.size()));
    return file.flush() ? 0 : 1;
}
