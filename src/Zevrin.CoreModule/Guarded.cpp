#include "Zevrin.CoreModule/Guarded.h"

#include "Zevrin.CoreModule/Logger.h"
#include "Zevrin.CoreModule/TypeName.h"

namespace zevrin {

void LogEscapedException(std::string_view where, const std::exception& error) {
    Logger::Error("{0}: {1} (in {2})", ShortTypeName(typeid(error)), error.what(), where);
}

void LogEscapedException(const std::type_info& where, const std::exception& error) {
    LogEscapedException(ShortTypeName(where), error);
}

}  // namespace zevrin
