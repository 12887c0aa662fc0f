#include "support/game/RecordingHotFix.h"

#include "Zevrin.CoreModule/Errors.h"

namespace support {

using zevrin::Any;

Any RecordingHotFix::InvokeMethodWith(std::string_view type, std::string_view methodName, const Any&,
                                      std::span<const Any> args) {
    return InvokeMainMethodWith(std::string(type) + "." + std::string(methodName), args);
}

Any RecordingHotFix::InvokeMainMethodWith(std::string_view methodName, std::span<const Any> args) {
    if (methodName == brokenMethod) throw zevrin::Error("broken");
    std::string listed;
    for (const Any& arg : args) listed += (&arg == args.data() ? "" : ", ") + arg.ToString();
    calls.push_back(std::string(methodName) + "(" + listed + ")");
    return {};
}

}  // namespace support
