// The builder's own data: tables and texts in content/data.
#pragma once

#include <string>
#include <string_view>

namespace content {

// The text of a file of content/data. Throws when it can't be read.
std::string ReadSource(std::string_view name);

}  // namespace content
