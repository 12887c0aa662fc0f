#pragma once

#include <string>

#include "Zevrin.CoreModule/Errors.h"

namespace config {

/// Runs a step that reads one file's content, and turns its error into a FormatError that starts with the file's name.
template <class Step>
auto NamingFile(const std::string& fileName, Step step) {
    try {
        return step();
    } catch (const zevrin::Error& error) {
        throw zevrin::FormatError(fileName + ": " + error.what());
    }
}

}  // namespace config
