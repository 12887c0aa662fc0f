/*
 * Writes an exception caught by Guarded to the error log, with its type, message and place.
 */
#include "engine/scene/Guarded.h"

#include "Zevrin.CoreModule/Logger.h"
#include "Zevrin.CoreModule/TypeName.h"

namespace engine {

void LogEscapedException(std::string_view where, const std::exception& error) {
    zevrin::Logger::Error("{0}: {1} (in {2})", zevrin::ShortTypeName(typeid(error)), error.what(), where);
}

}  // namespace engine
