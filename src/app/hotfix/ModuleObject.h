#pragma once

#include <map>
#include <optional>

#include "engine/script/Convert.h"
#include "gameBase/Prelude.h"

namespace tyrsk {

/// An object of the hot-fix module, or none. Looks up each method only once, even if it does not exist.
class ModuleObject {
public:
    ModuleObject() = default;
    explicit ModuleObject(ScriptRef instance) : instance(std::move(instance)) {}

    explicit operator bool() const { return bool(instance); }
    std::string ClassName() const { return instance.Field("__name").ToString(); }

    /// Returns nothing when the object has no method with this name and number of parameters.
    template <class... Args>
    std::optional<ScriptValue> Call(std::string_view name, const Args&... args) const {
        const ScriptRef method = Method(name, sizeof...(Args));
        if (!method) return std::nullopt;
        return CallScript(method, instance, args...);
    }
    template <class... Args>
    bool CallForFlag(bool whenMissing, std::string_view name, const Args&... args) const {
        return Call(name, args...).value_or(whenMissing).IsTrue();
    }
    /// Returns an empty text when the method is missing, or when its result is not a text.
    template <class... Args>
    std::string CallForText(std::string_view name, const Args&... args) const {
        const ScriptValue result = Call(name, args...).value_or(ScriptValue());
        return result.TryAs<std::string>() ? result.AsText() : "";
    }

private:
    ScriptRef Method(std::string_view name, size_t paramCount) const;

    ScriptRef instance;
    mutable std::map<std::pair<std::string, size_t>, ScriptRef> methods;
};

}  // namespace tyrsk
