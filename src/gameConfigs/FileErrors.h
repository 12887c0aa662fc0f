#pragma once

#include <string>

#include "Zevrin.CoreModule/Errors.h"

namespace config {

/// Calls `step`, which reads one file. If it fails, throws a FormatError that begins with the file's name.
template <class Step>
auto WithFileNameInErrors(const std::string& fileName, Step step) {
    try {
        return step();
    } catch (const zevrin::Error& error) {
        throw zevrin::FormatError(fileName + ": " + error.what());
    }
}

}  // namespace config
