#include "engine/system/LogOutput.h"

#include <cstdio>

namespace engine {

void LogOutput::Open(const std::string&, const std::string& name, const std::string& version) {
    WriteLine(name + " " + version);
}

std::string LogOutput::Path() {
    return {};
}

void LogOutput::WriteLine(std::string_view line) {
    std::fprintf(stderr, "%.*s\n", int(line.size()), line.data());
}

}  // namespace engine
